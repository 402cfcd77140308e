// The hall of a kingdom's king: who reigns, what he has to say, and the skills that the treasury pays for.
// The player's own king also rules from here.
#pragma once

#include "data/tables/EventWarTables.h"
#include "engine/widgets/Image.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

// Only once its record has come: KingBattleHallPanel::OpenUI.
struct KingdomHall {
  static constexpr UIDataInfo& panel = UIConst::KingBattleHallPanel;
  int server = 0;
};

class KingBattleHallPanelItem : public LoopGridItem<const ConfEventKingBattleSkill::Item*> {
  COMPONENT(KingBattleHallPanelItem, LoopGridItem<const ConfEventKingBattleSkill::Item*>, Icon, LabName,
            LabDes, BtnClick)
 protected:
  void Show(const ConfEventKingBattleSkill::Item* const& skill) override;

 private:
  void BtnClick();
  Image* Icon = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr;
};

class KingBattleHallPanel : public PanelWith<KingdomHall> {
  COMPONENT(KingBattleHallPanel, PanelWith<KingdomHall>, BaseTitle, IconCountry, LabCountry, IconKing,
            LabKing, LabNotice, IconKingdomCoin, LabKingdomCoin, TypeKingYes, LoopGrid, BtnInfoClick,
            BtnNoticeClick, BtnSkillRecordClick, BtnOfficialClick, BtnSettingClick, BtnGiftClick,
            BtnJumpClick)
 public:
  static void OpenUI(int server);

 protected:
  void OnCreate() override;
  void Show(const KingdomHall& hall) override;

 private:
  void Refresh();
  bool IsOwnKing() const;
  void BtnInfoClick();
  void BtnNoticeClick();
  void BtnSkillRecordClick();
  void BtnOfficialClick();
  void BtnSettingClick();
  void BtnGiftClick();
  void BtnJumpClick();

  ::BaseTitle* BaseTitle = nullptr;
  Image *IconCountry = nullptr, *IconKingdomCoin = nullptr;
  GeneralPhoto* IconKing = nullptr;
  Label *LabCountry = nullptr, *LabKing = nullptr, *LabNotice = nullptr, *LabKingdomCoin = nullptr;
  std::vector<SceneObject*> TypeKingYes;  // for the king in his own hall
  UILoopGrid* LoopGrid = nullptr;
  int serverId = 0;
  std::vector<const ConfEventKingBattleSkill::Item*> loopData;
};
