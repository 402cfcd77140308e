// Another player's lord: his figure with what he wears, his name, alliance and motto, and how he has fought.
// UserGeneral::GeneralOtherViewRequest opens it.
#pragma once

#include "player/widgets/GeneralImage.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

namespace pb {
class GeneralViewMsg;
class UserEquipmentList;
}  // namespace pb

// A place for one piece of equipment. Its object's name tells kind and slot: "2_1".
class GeneralEquipOtherItem : public Component {
  COMPONENT(GeneralEquipOtherItem, Component, ItemCommon, NoIcon)
 public:
  void Init(const pb::UserEquipmentList& resEquip, const pb::UserEquipmentList& battleEquip);

 private:
  ::ItemCommon* ItemCommon = nullptr;
  Image* NoIcon = nullptr;
};

class GeneralOtherPanelItem : public Component {
  COMPONENT(GeneralOtherPanelItem, Component, LabKey, LabValue)
 public:
  void Init(const std::string& key, const std::string& value);  // without a value: a heading

 private:
  Label *LabKey = nullptr, *LabValue = nullptr;
};

class GeneralOtherPanel : public BasePanel {
  COMPONENT(GeneralOtherPanel, BasePanel, Title, Equip, Panel1, Image, slots, artifact, LabName, LabAlliance,
            LabKingdom, LabCatch, Grid, IconMyOfficial, BtnCopyClick)
 public:
  void OnShow(const Args& args) override;  // pb::GeneralViewMsg, the player's id

 private:
  void ShowEquipment(const pb::GeneralViewMsg& view, int64_t id);
  void ShowDetails(const pb::GeneralViewMsg& view);
  void BtnCopyClick();

  BaseTitle* Title = nullptr;
  SceneObject *Equip = nullptr, *Panel1 = nullptr;
  GeneralImage* Image = nullptr;
  std::vector<GeneralEquipOtherItem*> slots;
  ItemCommon* artifact = nullptr;
  Label *LabName = nullptr, *LabAlliance = nullptr, *LabKingdom = nullptr, *LabCatch = nullptr;
  UIGrid_SLG* Grid = nullptr;
  ::Image* IconMyOfficial = nullptr;  // of his office in the kingdom
};
