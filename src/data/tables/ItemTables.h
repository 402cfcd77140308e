// Items, resources and rewards.
#pragma once

#include "data/tables/Table.h"

// Items of the bag and the shops.
struct ConfItem {
  struct Item {
    int Id;
    std::string_view Version;
    int Quality, Rank;
    int BagType;  // bag tab that lists the item
    int Usage;
    int ShopQuick;   // quick-shop type; readers that buy the item use its absolute value
    int BundleType;  // bundle offered when the item is missing
    int KeyId;
    // effect id and value, by ","; speed-ups are 1051014 to 1051018 with seconds
    std::string_view EffectBuff;
    int Time, EventScore, Price, UseLimit, Batch, Stack, Name, Description;
    std::string_view DropPath;   // where to obtain it: values by ","
    int OtherPathType;           // how OtherPath is shown: 1, 2 or 3
    std::string_view OtherPath;  // further sources: values by ","
    std::string_view Icon;
    std::string_view Param;  // one or two numbers for the name's text, by ","
    std::string_view Tag;    // corner label shown on the icon when not empty
  };
  TableRows<Item> dict;
};

// Item compositions.
struct ConfItemCompose {
  struct Item {
    int Id;
    sintint Condition;  // item id to count consumed
    sintint Target;     // item id to count produced
  };
  TableRows<Item> dict;
};

// Random-value items.
struct ConfItemRandom {
  struct Item {
    int Id;
    int ItemID, Property, RandomDown, RandomUp, ToRes;
  };
  TableRows<Item> dict;
};

// Resources (food, gold and the like) as items.
struct ConfProperty {
  struct Item {
    int Id;
    int Name;
    std::string_view Icon;
    int Desc;
    int ShopQuick;      // quick-shop type that sells the resource
    int BundleType;     // bundle offered when the resource is short
    double EventScore;  // event score per unit
    int Quality;
  };
  TableRows<Item> dict;
};

// Reward packs named by other tables.
struct ConfReward {
  struct Item {
    int Id;
    int Random;
    // records by ";": id and count by ","; an id that begins with 1 is an item or resource, any
    // other a ConfReward row
    std::string_view Reward;
  };
  TableRows<Item> dict;
};
