// What the store and the window for gold are opened with.
#pragma once

#include "engine/values/Value.h"
#include "ui/UIConst.h"

struct StorePage {
  static constexpr UIDataInfo& panel = UIConst::PurchasePanel;
  int type = 0;    // a PurchaseType; 0: what is best just now
  int detail = 0;  // for the page

  static StorePage From(const Args& args) {
    return {static_cast<int>(args[0].ToInt()), static_cast<int>(args[1].ToInt())};
  }
};

struct RechargePage {
  static constexpr UIDataInfo& panel = UIConst::RechargePanel;
  int type = 0;  // Specials or Gold; 0: what is best just now
  int pack = 0;  // to move to

  static RechargePage From(const Args& args) {
    return {static_cast<int>(args[0].ToInt()), static_cast<int>(args[1].ToInt())};
  }
};
