// A small shop for what the player lacks just now: experience, energy, medals, shards, an item or a resource.
// It shows how far he is, and most of them close by themselves once he has enough.
//
// Every quick shop is this class with a layout of its own name. What they differ in is the table in the
// source file.
#pragma once

#include <optional>

#include "data/tables/ItemTables.h"
#include "engine/widgets/ProgressBar.h"
#include "features/hero/UserHeroMsg.h"
#include "features/shop/MainCityEffectItem.h"
#include "features/shop/PackAdvert.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"
#include "ui/widgets/TabBars.h"

class QuickShop : public Component {
  COMPONENT(QuickShop, Component, basePopup, sprite_curRes, label_level, slider_curRes, label_resProcess,
            loopGrid_shop, label_noItems, list, resTap, topPurchase)
 public:
  // The kinds of shops that no other table names.
  enum ShopType {
    PLAYEREXP = 5,
    HEROEXP = 6,
    HEROSTATEXP = 7,
    VIPPOINT = 10,
    VIPTIME = 11,
    PLAYERENERGY = 39
  };

  static void OpenForLord(ShopType type);                         // experience or energy
  static void OpenForVip(ShopType type);                          // points or time
  static void OpenForHero(int resource, const HeroRecord& hero);  // experience or medals
  static void OpenForShards(const ConfHeroShard::Item& shard, int64_t count);
  static void OpenForItem(const ConfItem::Item& item, int64_t count);
  static void OpenForResource(int id, int64_t count = 0);  // 0: as much as he likes
  static UIDataInfo& PanelOf(int resource);

  struct Need {
    int64_t have = 0, want = 1;
    std::string text;
    bool isMet = false;
    std::optional<float> bar = {};  // where it shows something else than how much there is
  };
  struct Subject {
    int shopType = 0;
    int id = 0;         // a resource, item or shard
    int64_t count = 1;  // that is needed
    HeroRecord hero = {};
  };

  void Open(BasePanel& panel, const Subject& wanted, std::function<void()> goBack = nullptr);
  void Refresh();
  void ShowNeed();  // closes the shop once it is met
  const Subject& About() const { return subject; }
  int64_t Missing() const { return need.want - need.have; }

 protected:
  void OnCreate() override;

 private:
  void ListGoods();
  void ShowTabs();
  void Sort();

  Ref<BasePanel> window;
  BasePopup* basePopup = nullptr;
  Image* sprite_curRes = nullptr;
  Label* label_level = nullptr;
  ProgressBar* slider_curRes = nullptr;
  Label* label_resProcess = nullptr;
  Widget* list = nullptr;
  UILoopGrid* loopGrid_shop = nullptr;
  SceneObject* label_noItems = nullptr;
  BaseSimpleTab* resTap = nullptr;  // food, wood, stone and ore, for who wants no certain amount of one
  PackAdvert* topPurchase = nullptr;

  const struct QuickShopKind* kind = nullptr;
  Subject subject;
  Need need;
  std::vector<const ConfShopQuick::Item*> shopItems;
};

class QuickShopPanel : public PanelWith<QuickShop::Subject> {
  COMPONENT(QuickShopPanel, PanelWith<QuickShop::Subject>, shop)
 protected:
  void Show(const QuickShop::Subject& subject) override;
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void Refresh() { shop->Refresh(); }
  QuickShop* shop = nullptr;
};
