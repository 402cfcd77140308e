// The kingdom's offices: good ones for the king's friends, bad ones for his enemies.
#pragma once

#include <optional>

#include "features/throne/hall/KingBattleOfficialInfo.h"
#include "player/widgets/GeneralImage.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// Once the offices of that kingdom have been asked for.
struct KingdomOffices {
  static constexpr UIDataInfo& panel = UIConst::KingBattleOfficialPanel;
  int server = 0;  // 0: the player's own
  // The king gives him the office that he taps.
  std::optional<pb::SimpleUserProfileResp> player = {};
};

class KingBattleOfficialPanelItem : public LoopGridItem<const ConfEventKingBattleOfficial::Item*> {
  COMPONENT(KingBattleOfficialPanelItem, LoopGridItem<const ConfEventKingBattleOfficial::Item*>, card, Red,
            ItemClick)
 protected:
  void Show(const ConfEventKingBattleOfficial::Item* const& office) override;

 private:
  void ItemClick();
  KingBattleOfficialInfo* card = nullptr;
  SceneObject* Red = nullptr;
};

class KingBattleOfficialPanel : public PanelWith<KingdomOffices> {
  COMPONENT(KingBattleOfficialPanel, PanelWith<KingdomOffices>, BaseTitle, LabKingdomName, LabKingName,
            GeneralImage, tabs, LoopGrid, BtnKingClick, BtnInfoClick)
 public:
  const KingdomOffices& Shown() const { return shown; }

 protected:
  void OnCreate() override;
  void Show(const KingdomOffices& offices) override;

 private:
  void ShowTab(int tab);
  void RefreshLeft();
  void RefreshRight();
  void BtnKingClick();
  void BtnInfoClick();

  ::BaseTitle* BaseTitle = nullptr;
  Label *LabKingdomName = nullptr, *LabKingName = nullptr;
  ::GeneralImage* GeneralImage = nullptr;
  BaseSimpleTab* tabs = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  KingdomOffices shown;
  int curTab = 1;  // the type of the offices
  std::vector<const ConfEventKingBattleOfficial::Item*> loopData;
};
