// The beauties: levels, skills, skins, equipment and their shop.
#pragma once

#include "data/tables/Table.h"

// Beauties.
struct ConfBeauty {
  struct Item {
    int Id;
    int Unlock;                  // castle level; below 1: by a bundle only
    int BundleType;              // bundle offered to unlock her
    std::string_view SkinPhase;  // skin stages; empty: none
    std::string_view SkillPhase;
    int MaxAffection;
    std::string_view AffectionSkill;  // skill ids of the affection stages, by ","
    int Order, Building;
    std::string_view GreetText;          // text keys by ",", used in turn
    std::string_view TapSound;           // sounds played on a tap, by ","
    std::string_view PokerSuccessSound;  // sound of a won card game
    std::string_view PokerFailSound;     // sound of a lost card game
    std::string_view TapText;            // tap text keys by ","
    std::string_view GiftText;
    int Name, Age, Birthday, Job, Height, Like, Past;
    std::string_view Skin;  // skin ids of the beauty, by ","
    std::string_view Icon, StarEquip1, StarEquip2, StarEquip3, StarEquip4, StarEquip5;
    std::string_view StarCost;   // costs of the star stages
    std::string_view StarSkill;  // skill ids of the star stages, by ","
  };
  TableRows<Item> dict;
};

// Beauty levels.
struct ConfBeautyLevel {
  struct Item {
    int Id;
    int BeautyID, Level;
    sintint EffectBuff;
    sintint ResourceCost;  // cost of the next level
    int FightValue, Evaluate;
  };
  TableRows<Item> dict;
};

// Beauty skills.
struct ConfBeautySkill {
  struct Item {
    int Id;
    sintint EffectBuff;
    std::string_view Name, Icon;
    int FightValue;  // power added to the beauty
    int Evaluate;
  };
  TableRows<Item> dict;
};

// Beauty skins.
struct ConfBeautySkin {
  struct Item {
    int Id;
    int BundleType;  // purchase bundle type that sells the skin
    int Name, Des;
    std::string_view Icon, Model;
  };
  TableRows<Item> dict;
};

// Beauty equipment.
struct ConfBeautyEquipment {
  struct Item {
    int Id;
    std::string_view Compose;  // item ids consumed to compose it, by ","
    int Quality, Name, Desc;
    std::string_view Icon;
    int BundleType;  // bundle offered for it
    int EventScore, ToGold;
  };
  TableRows<Item> dict;
};

// Beauty shop goods.
struct ConfBeautyShop {
  struct Item {
    int Id;
    int Unlock, ItemID, Num;
    std::string_view Cost;  // price: cost type and amount by ","
    int Weight;
  };
  TableRows<Item> dict;
};
