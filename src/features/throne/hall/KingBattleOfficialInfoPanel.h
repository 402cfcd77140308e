// One office of a kingdom: its effects, who holds it, and what the player can do about it.
#pragma once

#include <optional>

#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/throne/hall/KingBattleOfficialInfo.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

struct KingdomOffice {
  static constexpr UIDataInfo& panel = UIConst::KingBattleOfficialInfoPanel;
  int id = 0;
  int server = 0;  // 0: the player's own
  // It only tells of the office that he holds.
  std::optional<pb::SimpleUserProfileResp> holder = {};
};

class KingBattleOfficialInfoPanelItem : public Component {
  COMPONENT(KingBattleOfficialInfoPanelItem, Component, LabName, Labvalue)
 public:
  void Init(int buff, int64_t value, bool isGood);

 private:
  Label *LabName = nullptr, *Labvalue = nullptr;
};

class KingBattleOfficialInfoPanel : public PanelWith<KingdomOffice> {
  COMPONENT(KingBattleOfficialInfoPanel, PanelWith<KingdomOffice>, popup, card, GridBuff, BtnAppoint, BtnView,
            BtnCancel, BtnChat, BtnConfirm, Slider, LabTime, Appoint, View, Dismiss, Chat)
 protected:
  void OnCreate() override;
  void Show(const KingdomOffice& office) override;
  void SecUpdate() override;

 private:
  void RefreshUI();
  void Appoint();
  void View();
  void Dismiss();
  void Chat();

  BasePopup* popup = nullptr;
  KingBattleOfficialInfo* card = nullptr;
  UITable_SLG* GridBuff = nullptr;
  Button *BtnAppoint = nullptr, *BtnView = nullptr, *BtnCancel = nullptr, *BtnChat = nullptr,
         *BtnConfirm = nullptr;
  ProgressBar* Slider = nullptr;
  Label* LabTime = nullptr;
  const ConfEventKingBattleOfficial::Item* excel = nullptr;
  KingdomOffice shown;
  pb::SimpleUserProfileResp holder;  // none: without a uid
};
