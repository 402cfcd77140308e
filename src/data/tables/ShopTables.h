// Shops and VIP levels.
#pragma once

#include "data/tables/Table.h"

// Item shop goods.
struct ConfShop {
  struct Item {
    int Id;
    int Type, Order, ItemId, Num;
    sintint Price;  // resource id to price
  };
  TableRows<Item> dict;
};

// Quick-buy offers shown where an item or effect is needed.
struct ConfShopQuick {
  struct Item {
    int Id;
    int Type;  // what the ShopQuick columns of other tables name
    int Order, ItemId, Num;
    sintint Price;  // resource id to price
    int BuyType;    // 1: used at once when bought
    int UseType;    // 0: use only; 1: buy only; else what the player can
  };
  TableRows<Item> dict;
};

// VIP shop goods.
struct ConfShopVip {
  struct Item {
    int Id;
    int Unlock;  // VIP level required
    int ItemId, Num, MaxNum, Discount;
    sintint Price;                 // resource id to price
    std::string_view VipDiscount;  // sprite of the discount badge
  };
  TableRows<Item> dict;
};

// Alliance shop goods.
struct ConfShopAlliance {
  struct Item {
    int Id;
    int Unlock;  // alliance level required
    int ItemId;
    sintint PriceAlliance;  // price on the alliance side (resource id to amount)
    sintint PricePlayer;    // price on the member side (resource id to amount)
  };
  TableRows<Item> dict;
};

// Daily-training shop goods.
struct ConfShopDailyTrain {
  struct Item {
    int Id;
    int Type, Order;
    int Limit;  // training whose progress unlocks it; 0: none
    int Param;  // progress of that training needed to buy
    int ItemId, Num, MaxNum;
    sintint Price;  // resource id to price
  };
  TableRows<Item> dict;
};

// Event score shop goods. Never loaded.
struct ConfShopEventScore {
  struct Item {
    int Id;
    int Type, Order, Limit, Param, ItemId, Num, MaxNum;
    sintint Price;  // resource id to price
  };
  TableRows<Item> dict;
};

// VIP levels.
struct ConfVip {
  struct Item {
    int Id;
    int Exp;       // VIP points of the level
    int Reward;    // free box
    int Exchange;  // ConfVipBundle id of the level's paid box
    sintint EffectBuff;
  };
  TableRows<Item> dict;
};

// VIP paid boxes.
struct ConfVipBundle {
  struct Item {
    int Id;
    int Price, Reward, TrackType;
  };
  TableRows<Item> dict;
};
