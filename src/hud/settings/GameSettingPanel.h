// Everything that the player can set or look up about the game, one cell each.
#pragma once

#include "engine/widgets/Image.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

class GameSettingCell : public Component {
  COMPONENT(GameSettingCell, Component, icon, caption, Click)
 public:
  void Show(int entry, const std::string& text);

 private:
  void Click();
  Image* icon = nullptr;
  Label* caption = nullptr;
};

class GameSettingPanel : public BasePanel {
  COMPONENT(GameSettingPanel, BasePanel, baseTitle, IGrid_SLG, LabVer, ResVer, worldTime, uuid, mvfn)
 public:
  void OnShow(const Args& args) override;
  void ClickBtn(const SceneObject& cell);  // named by the number of its entry

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void OnLanguage(const Message&) { OnShow({}); }

  BaseTitle* baseTitle = nullptr;
  UIGrid_SLG* IGrid_SLG = nullptr;
  Label *LabVer = nullptr, *ResVer = nullptr;
  Label* worldTime = nullptr;
  Label *uuid = nullptr, *mvfn = nullptr;
};

class ContactUsPanel : public BasePanel {
  COMPONENT(ContactUsPanel, BasePanel)
 public:
  void OnShow(const Args& args) override;
};
