// How the lord shows himself to others: his name, his motto and his portrait, each changed in a panel of its
// own.
#pragma once

#include <functional>

#include "engine/widgets/Button.h"
#include "engine/widgets/TextInput.h"
#include "player/dialogs/RenamePanel.h"
#include "player/widgets/GeneralImage.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

// Adds the lord's photo to RenamePanel and supplies the request: Rename passes on the name and the
// gold flag that the base class gives it.
class GeneralRenamePanel : public RenamePanel {
  COMPONENT(GeneralRenamePanel, RenamePanel, Photo)
 public:
  // Goes both to Begin and into the request, so the two always speak of the same item.
  static constexpr int ITEM_ID = 1040011;
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void Rename(const std::string& name, bool isForGold) override;

 private:
  void OnRecvUserGeneralUpdate();

  GeneralPhoto* Photo = nullptr;
};

// Keeps no copy of the motto: the text box holds it from OnShow until BtnClick reads it.
class GeneralChangeCatchPanel : public BasePanel {
  COMPONENT(GeneralChangeCatchPanel, BasePanel, Input, BtnClick)
 public:
  void OnShow(const Args& args) override;

 private:
  void BtnClick();

  TextInput* Input = nullptr;
};

// He may look like any hero whom he has.
class GeneralChangeImagePanel : public BasePanel {
  COMPONENT(GeneralChangeImagePanel, BasePanel, GeneralPhoto, LabName, CenterImage, Grid, Button, LabNoHero,
            BtnClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void Preview(int heroId);
  void BtnClick();
  void OnRecvUserGeneralUpdate(const Message&);

  ::GeneralPhoto* GeneralPhoto = nullptr;
  Label* LabName = nullptr;
  GeneralImage* CenterImage = nullptr;
  UIGrid_SLG* Grid = nullptr;
  ::Button* Button = nullptr;
  SceneObject* LabNoHero = nullptr;
  // The portrait he had at opening, and the one in the preview, which BtnClick sends. They are
  // equal at first.
  int myHero = 0, showHero = 0;
};

class GeneralChangeImagePanelItem : public Component {
  COMPONENT(GeneralChangeImagePanelItem, Component, Toggle, GeneralPhoto, LabName, ItemClick)
 public:
  void Init(int newHeroId, bool isSelected, std::function<void(int heroId)> newAction);

 private:
  // Init must come first, since calling an empty std::function throws.
  void ItemClick() { action(heroId); }

  ::Toggle* Toggle = nullptr;
  ::GeneralPhoto* GeneralPhoto = nullptr;
  Label* LabName = nullptr;
  int heroId = 0;
  // The panel's lambda holds a bare pointer to the panel, so it must not be called once the panel
  // is gone.
  std::function<void(int)> action;
};
