// A page of the lord's panel: the kingdom's artifacts, who has each of them and what it does, and the
// player's own to wear.
#pragma once

#include <memory>

#include "engine/widgets/Button.h"
#include "player/tips/TipCard.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"

namespace pb {
class ArtifactInfo;
class ArtifactInfoList;
}  // namespace pb

class GeneralArtifactEquipItem : public Component {
  COMPONENT(GeneralArtifactEquipItem, Component, ItemCommon, HaveEquiped, ItemClick)
 public:
  void Init(const pb::ArtifactInfo& artifact, bool isSelected);

 private:
  void ItemClick();

  ::ItemCommon* ItemCommon = nullptr;
  SceneObject* HaveEquiped = nullptr;
};

class GeneralArtifactPage : public Component {
  COMPONENT(GeneralArtifactPage, Component, GridPanel4, EquipTip, BtnArtifactEquip, BtnArtifactUnEquip,
            haveUserLabel, labelXY, getLabel, fightDesLabel, BtnArtifactEquipClick, BtnArtifactUnEquipClick,
            BtnArtifactLabelXY, BtnArtifactExplain)
 public:
  GeneralArtifactPage();
  ~GeneralArtifactPage() override;

  void Open();  // asks the server how things stand
  void Select(int id);

 protected:
  void OnCreate() override;

 private:
  void OnRecvArtifactEquipList(const Message& message);
  void Refresh();
  const pb::ArtifactInfo* Chosen() const;
  void RefreshPanel4(const pb::ArtifactInfo& artifact);

  void BtnArtifactEquipClick();
  void BtnArtifactUnEquipClick();
  void BtnArtifactLabelXY();
  void BtnArtifactExplain();

  UIGrid_SLG* GridPanel4 = nullptr;
  TipCard* EquipTip = nullptr;
  SceneObject *BtnArtifactEquip = nullptr, *BtnArtifactUnEquip = nullptr;
  Label *haveUserLabel = nullptr, *labelXY = nullptr, *getLabel = nullptr, *fightDesLabel = nullptr;

  std::unique_ptr<pb::ArtifactInfoList> artifacts;  // by their ids
  int chosen = 0;
};
