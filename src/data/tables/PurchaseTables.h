// What is sold for money.
//
// A Price or TargetPrice is the Id of a ConfPurchase row; a TrackType is the kind of purchase that each order
// reports.
#pragma once

#include "data/tables/Table.h"

// Store price points.
struct ConfPurchase {
  struct Item {
    int Id;
    std::string_view ProductId;  // store product id of the price point
    int GoldPrice;
    float CN;
    float US;  // shown until the store has told its own price
    float DE, HK, AU, NZ, SG, MY, PH, ID, CA;
  };
  TableRows<Item> dict;
};

// Gold packs.
struct ConfPurchaseGold {
  struct Item {
    int Id;
    int Price, GoldReward;
    int FirstBonus;  // extra gold of the first purchase
    std::string_view Icon;
    int TrackType, Name;
  };
  TableRows<Item> dict;
};

// Gift bundles.
struct ConfPurchaseBundle {
  struct Item {
    int Id;
    int Prev, Count, Type;
    int Discount;   // discount shown (percentage)
    int Recommend;  // 1: may be offered on entering the city
    int Order;
    int Tab;  // ConfPurchaseBundleTab tab that lists it
    int Time, Price, Gold, Reward;
    std::string_view Name, Banner, IconBundle, Character;
    int IsHot, ShowType, TrackType, Color;
  };
  TableRows<Item> dict;
};

// Tabs of the bundle shop.
struct ConfPurchaseBundleTab {
  struct Item {
    int Id;
    int Order;
    std::string_view Icon;  // a selected tab shows it with "_yes"
    int Name;
  };
  TableRows<Item> dict;
};

// Alliance gifts of bundles.
struct ConfPurchaseBundleAlliance {
  struct Item {
    int Id;
    int BundleId;  // ConfPurchaseBundle id
    int Reward;
  };
  TableRows<Item> dict;
};

// Bundle pushes.
struct ConfPurchaseBundlePush {
  struct Item {
    int Id;
    int Condition, Param, Bundle, Time;
  };
  TableRows<Item> dict;
};

// First-purchase and recommended offers.
struct ConfPurchaseFirst {
  struct Item {
    int Id;  // 1450001 is the very first offer
    int Next;
    int TargetGold;  // with DesValue the numbers in the offer's text
    int Reward, Price, Gold, DesValue, Name, Desc1, Desc2, Desc3;
    std::string_view Desc1color;  // hexadecimal digits, or two colours by "," from top to bottom
    std::string_view Desc2color, Desc3color, Icon, IconBundle, Iconback, MainIcon, Banner, Character;
    int Color, Discount, TrackType;
  };
  TableRows<Item> dict;
};

// Daily offers.
struct ConfPurchaseDaily {
  struct Item {
    int Id;
    int Day, Price, Gold, Reward;
    int SubscribeReward;  // a subscriber's extra
    int Count;            // below 1: no limit
    int Discount;
    std::string_view name;
    int TrackType;
  };
  TableRows<Item> dict;
};

// Month and week cards.
struct ConfPurchaseMonthCard {
  struct Item {
    int Id;
    int Unlock, Price;
    int GoldReward;  // gold granted on purchase
    int DailyReward, Times;
    std::string_view name, Desc, icon, Color;
    int TrackType;
  };
  TableRows<Item> dict;
};

// Growth fund steps.
struct ConfPurchaseFund {
  struct Item {
    int Id;
    int Unlock;  // unlock value of the step; steps are listed by it, ascending
    int Gold, TrackType, Name;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Series purchases by day.
struct ConfPurchaseSeries {
  struct Item {
    int Id;
    int Day, Price, Reward, Gold, TrackType, EventId;
  };
  TableRows<Item> dict;
};

// Purchase-count rebates.
struct ConfPurchaseTarget {
  struct Item {
    int Id;
    int EventId, Reward;
    int TargetPrice;  // ConfPurchase price point that must be bought
    int Count;        // purchases needed
    int TrackType;
  };
  TableRows<Item> dict;
};

// Accumulated purchase rewards.
struct ConfPurchaseTotal {
  struct Item {
    int Id;
    int EventId;
    int TargetGold;  // gold spent or bought that reaches the reward
    int Reward;
    std::string_view Banner;
    int TrackType;
  };
  TableRows<Item> dict;
};

// Alliance treasure purchase goals.
struct ConfPurchaseAllianceTreasure {
  struct Item {
    int Id;
    int EventId, TargetType, TargetGold, Reward, TrackType;
  };
  TableRows<Item> dict;
};

// Pick-your-own boxes.
struct ConfPurchaseOptional {
  struct Item {
    int Id;
    int Type, Price, Gold;
    int Count;  // times it can be claimed
    int Number, Discount;
    std::string_view name;
    int TrackType;
  };
  TableRows<Item> dict;
};

// Items offered in the pick-your-own boxes.
struct ConfPurchaseOptionalShop {
  struct Item {
    int Id;
    int Type;        // box kind that offers it
    sintint ItemID;  // offered item, item id to count
  };
  TableRows<Item> dict;
};

// Price-return offers.
struct ConfPurchaseReturn {
  struct Item {
    int Id;
    std::string_view Cost;  // price: cost type and amount by ","
    int Reward;
    int ReturnTime;  // seconds until the price is returned (shown in days)
    std::string_view name;
    int Desc;
  };
  TableRows<Item> dict;
};

// Level-based offers.
struct ConfPurchaseLevel {
  struct Item {
    int Id;
    int StartPrice, UpdatePrice, UpdateCount, LevelTime;
  };
  TableRows<Item> dict;
};

// Free draws.
struct ConfPurchaseFreeDraw {
  struct Item {
    int Id;
    int Num, Unlock, Name;
  };
  TableRows<Item> dict;
};

// Free-draw prizes.
struct ConfPurchaseFreeDrawShop {
  struct Item {
    int Id;
    int Type;
    sintint ItemID;  // prize: one entry, item id to count
    int Weight;
  };
  TableRows<Item> dict;
};
