// Another player's lord: his figure with what he wears, his name, alliance and motto, and how he has fought.
// UserGeneral::GeneralOtherViewRequest opens it.
#pragma once

#include "features/hero/GeneralDetails.h"
#include "features/hero/GeneralOffice.h"
#include "player/widgets/GeneralImage.h"
#include "player/widgets/ItemCommon.h"
#include "proto/AllianceMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

// A place for one piece of equipment. Its object's name tells kind and slot: "2_1".
class GeneralEquipOtherItem : public Component {
  COMPONENT(GeneralEquipOtherItem, Component, ItemCommon, NoIcon)
 public:
  void Init(const pb::UserEquipmentList& resEquip, const pb::UserEquipmentList& battleEquip);

 private:
  ::ItemCommon* ItemCommon = nullptr;
  Image* NoIcon = nullptr;
};

struct OtherLord {
  static constexpr UIDataInfo& panel = UIConst::generalOtherPanel;
  pb::GeneralViewMsg view;
  int64_t uid = 0;
};

class GeneralOtherPanel : public PanelWith<OtherLord> {
  COMPONENT(GeneralOtherPanel, PanelWith<OtherLord>, Equip, Panel1, Image, slots, artifact, noArtifact,
            LabName, LabAlliance, LabKingdom, LabCatch, Grid, BtnMyOfficial, kingsButtons, inviteButton,
            inviteButtonLabel, BtnCopyClick, BtnAllianceClick, BtnRightClick, BtnOfficial, BtnKingBox)
 protected:
  void Show(const OtherLord& lord) override;

 private:
  void ShowEquipment(const pb::GeneralViewMsg& view);
  void ShowInvited(bool isInvited);
  void BtnCopyClick();
  void BtnAllianceClick();
  void BtnRightClick();  // talks to him
  void BtnOfficial();    // the king gives him an office
  void BtnKingBox();     // and a chest

  SceneObject *Equip = nullptr, *Panel1 = nullptr;
  GeneralImage* Image = nullptr;
  std::vector<GeneralEquipOtherItem*> slots;
  ItemCommon* artifact = nullptr;
  SceneObject* noArtifact = nullptr;
  Label *LabName = nullptr, *LabAlliance = nullptr, *LabKingdom = nullptr, *LabCatch = nullptr;
  UILoopGrid* Grid = nullptr;
  GeneralOffice* BtnMyOfficial = nullptr;
  SceneObject* kingsButtons = nullptr;
  Button* inviteButton = nullptr;
  Label* inviteButtonLabel = nullptr;
  pb::AllianceMemberInfo player;  // as an invitation names him
  pb::SimpleUserProfileResp profile;
};
