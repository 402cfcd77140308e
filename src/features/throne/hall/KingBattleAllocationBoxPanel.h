// The chests that a kingdom has won in the throne's war. The king gives his own to players; everybody can get
// one of them.
#pragma once

#include <optional>

#include "data/tables/EventWarTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "player/widgets/ItemCommon.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

// Once it has been asked who got which.
struct KingdomBoxes {
  static constexpr UIDataInfo& panel = UIConst::kingBattleAllocationBoxPanel;
  enum Kind : int { LittleKing = 1, BigKing, ServerKing };  // the type of the chests
  Kind kind = BigKing;
  int server = 0;  // 0: the player's own
  // Whom the king gives a chest; none: he chooses from a list.
  std::optional<pb::SimpleUserProfileResp> player = {};
};

class KingBattleAllocationItem : public LoopGridItem<const ConfEventKingBattleBundle::Item*> {
  COMPONENT(KingBattleAllocationItem, LoopGridItem<const ConfEventKingBattleBundle::Item*>, sprite, nameLabel,
            numLabel, scroll, grid_, btn, OnBtnAllocationClick)
 protected:
  void Show(const ConfEventKingBattleBundle::Item* const& box) override;

 private:
  void OnBtnAllocationClick();
  Image* sprite = nullptr;
  Label *nameLabel = nullptr, *numLabel = nullptr;
  ScrollView* scroll = nullptr;
  UIGrid_SLG* grid_ = nullptr;
  Button* btn = nullptr;
};

class KingBattleAllocationBoxPanel : public PanelWith<KingdomBoxes> {
  COMPONENT(KingBattleAllocationBoxPanel, PanelWith<KingdomBoxes>, title, LabDes, grid, BtnHistory,
            OnHistoryBtnClick, BtnInfoClick)
 public:
  const KingdomBoxes& Shown() const { return shown; }
  void Give(const ConfEventKingBattleBundle::Item& box);

 protected:
  void OnCreate() override;
  void Show(const KingdomBoxes& boxes) override;

 private:
  void Refresh() { grid->RefreshData(); }
  static void Give(int box, const pb::SimpleUserProfileResp& player);
  void OnHistoryBtnClick();
  void BtnInfoClick();

  BaseTitle* title = nullptr;
  Label* LabDes = nullptr;
  UILoopGrid* grid = nullptr;
  SceneObject* BtnHistory = nullptr;
  KingdomBoxes shown;
  std::vector<const ConfEventKingBattleBundle::Item*> boxes;
};
