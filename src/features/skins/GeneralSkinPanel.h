// The lord's looks, by kind: what each one looks like and brings, and putting it on and taking it off. What
// isn't usable yet is got in the shop (GeneralSkinShopPanel).
//
//   UIManager::Open(SkinChoice{.hasAll = true});
//   alone
#pragma once

#include "engine/drawing/Camera.h"
#include "engine/widgets/DropDown.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ScrollView.h"
#include "features/skins/UserSkin.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/TabBars.h"

// One look in the list.
class GeneralSkinPanelRightItemItem : public Component {
  COMPONENT(GeneralSkinPanelRightItemItem, Component, Bg, Icon, LabName, Sel, Red, Lock, Worn, EffectNode,
            ItemClick)
 public:
  void Init(UserSkin::Type newType, int newGroup);
  void RefreshState(int shownGroup);

 private:
  void ItemClick();

  Image *Bg = nullptr, *Icon = nullptr;
  Label* LabName = nullptr;
  SceneObject *Sel = nullptr, *Red = nullptr, *Lock = nullptr, *Worn = nullptr, *EffectNode = nullptr;
  UserSkin::Type type = UserSkin::NONE;
  int groupId = 0;  // 0: the usual look
};

// A model, as a camera of its own sees it.
class SkinModelView : public Component {
  COMPONENT(SkinModelView, Component, render)
 public:
  void Show(const std::string& model);
  // The castle where it stands in the city; false when there is none on the screen.
  bool ShowCity();
  void Hide();

 protected:
  void OnDestroy() override { Hide(); }

 private:
  std::pair<int, int> PixelSize() const;
  void Display(std::shared_ptr<Texture> texture);

  Picture* render = nullptr;
  std::string shown;  // of the models that all panels share
  Ref<SceneObject> cityCamera;
};

// How a frame looks around a portrait, a message and a name.
class SkinFrameView : public Component {
  COMPONENT(SkinFrameView, Component, photo, chatArrow, chatBorder, chatDeco, chatName, nameBorder, name,
            nameLevel, castle)
 public:
  void Show(int skinGroup);
  void Hide() { castle->Hide(); }

 private:
  GeneralPhoto* photo = nullptr;
  Image *chatArrow = nullptr, *chatBorder = nullptr, *chatDeco = nullptr, *nameBorder = nullptr;
  Label *chatName = nullptr, *name = nullptr, *nameLevel = nullptr;
  SkinModelView* castle = nullptr;
};

// The looks of one kind.
class GeneralSkinPanelPanel : public Component {
  COMPONENT(GeneralSkinPanelPanel, Component, PopupList, ScrollView, Grid, Type1Btn, Type2Btn, Type3Btn,
            Type4, LabDes, LabTime, LabName, ScrollViewBuff, GridBuff, NoBuff, Model, Frame, BtnWorld,
            LabWorld, Panel1BtnClick, OpenShop, TakeOn, BtnBuffClick)
 public:
  void Init(UserSkin::Type newType);
  void Select(int groupId);
  void SecUpdate();
  void RefreshState();
  void RefreshTopLeft();

 private:
  void PopupListCallBack(int groupId);
  void RefreshTopRight();
  void RefreshBottomLeft();
  void Panel1BtnClick();
  void OpenShop();
  void TakeOn();
  void BtnBuffClick();

  DropDown* PopupList = nullptr;
  ::ScrollView *ScrollView = nullptr, *ScrollViewBuff = nullptr;
  UIGrid_SLG *Grid = nullptr, *GridBuff = nullptr;
  SceneObject *Type1Btn = nullptr, *Type2Btn = nullptr, *Type3Btn = nullptr, *Type4 = nullptr;  // by state
  Label *LabDes = nullptr, *LabTime = nullptr, *LabName = nullptr;
  SceneObject* NoBuff = nullptr;
  SkinModelView* Model = nullptr;
  SkinFrameView* Frame = nullptr;
  SceneObject* BtnWorld = nullptr;
  Label* LabWorld = nullptr;

  UserSkin::Type type = UserSkin::NONE;
  int showPopup = 0;        // the one that the filter leaves; 0: all
  int showSkinGroup = 0;    // the chosen one
  bool showsWorld = false;  // the castle as on the map instead of in the city
  std::vector<GeneralSkinPanelRightItemItem*> entries;
};

struct SkinChoice {
  static constexpr UIDataInfo& panel = UIConst::GeneralSkinPanel;
  bool hasAll = true;  // all kinds, on tabs; else frames alone
  static SkinChoice From(const Args&) { return {}; }
};

class GeneralSkinPanel : public PanelWith<SkinChoice> {
  COMPONENT(GeneralSkinPanel, PanelWith<SkinChoice>, BaseTabNew, BaseTitle, Tabbed, Alone)
 protected:
  void Show(const SkinChoice& wanted) override;
  void OnCreate() override;
  void OnDisable() override;
  void SecUpdate() override;

 private:
  void TabClick(int index);
  void Refresh();

  ::BaseTabNew* BaseTabNew = nullptr;
  ::BaseTitle* BaseTitle = nullptr;
  GeneralSkinPanelPanel *Tabbed = nullptr, *Alone = nullptr;
  GeneralSkinPanelPanel* shown = nullptr;
};
