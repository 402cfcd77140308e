// Panels that are a list of switches, each with a line that explains it: the device's options, and what the
// server tells a player who is away.
#pragma once

#include <span>

#include "engine/widgets/Button.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

class SettingRow : public Component {
  COMPONENT(SettingRow, Component, Name, Des, toggle)
 public:
  Label *Name = nullptr, *Des = nullptr;
  Toggle* toggle = nullptr;
};

class SwitchListPanel : public BasePanel {
  COMPONENT(SwitchListPanel, BasePanel, basePopup, IGrid_SLG)
 protected:
  // A switch's explanation is the text of its key with "_des" behind.
  void ShowSwitches(std::string_view title, std::span<const std::string_view> keys);
  void RefreshSwitches();
  virtual bool IsOn(size_t index) = 0;
  virtual void Flip(size_t index) = 0;

 private:
  void ToogleClick(Toggle& toggle);  // named by its number

  BasePopup* basePopup = nullptr;
  UIGrid_SLG* IGrid_SLG = nullptr;
  size_t count = 0;
};

// The device's options. They are kept as soon as they are changed.
class GameCommonSettingPanel : public SwitchListPanel {
  COMPONENT(GameCommonSettingPanel, SwitchListPanel)
 public:
  void OnShow(const Args& args) override;

 protected:
  bool IsOn(size_t index) override;
  void Flip(size_t index) override;
};

// What the server tells a player who is away. It hears of a change when the panel closes.
class GamePushSettingPanel : public SwitchListPanel {
  COMPONENT(GamePushSettingPanel, SwitchListPanel)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void OnDestroy() override;
  bool IsOn(size_t index) override;
  void Flip(size_t index) override;

 private:
  void OnTold(const Message&) { RefreshSwitches(); }
  bool isChanged = false;
};
