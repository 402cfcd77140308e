// Short notices above everything else: lines of text, gains over things in the scene, tips that stack up, and
// broadcasts. The panel stays open; each notice opens it again.
//
//   UIManager::ShowLog(text);                                            // a line
//   OpenUI(UIConst::uiLogPanel, {text, target, color});                  // over a thing in the scene
//   UILogPanel::ShowPowerChange(change);
#pragma once

#include "ui/BaseUI.h"
#include "ui/toasts/LogItemsPool.h"
#include "ui/toasts/Tips.h"

// One line of text.
class UILogItem : public Component {
  COMPONENT(UILogItem, Component, msg, backLoop, back)
 public:
  void Init(const std::string& text);
  Label* msg = nullptr;

 private:
  SceneObject* backLoop = nullptr;  // behind a short text
  SceneObject* back = nullptr;      // behind a long one, which takes several lines
};

class UILogPanel : public BasePanel {
  COMPONENT(UILogPanel, BasePanel, resAddItem, wellItem, powerItem, expItem, itemParent, itemPrefab, gains,
            broadCast)
 public:
  void OnShow(const Args& args) override;

  static void ShowWellItemAni(int resKey, int value, int beishu);
  static void ShowPowerChange(int64_t powerChange);
  static void ShowExpChange(int64_t expChange);

  bool IsOptional(std::string_view field) const override { return field == "broadCast"; }

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override;

 private:
  static UILogPanel* Opened();
  void PlaceLines(int height);  // of the newest
  UILogPanel& WithGains();
  void ShowMsg(const std::string& text);
  void ShowMsg(const std::string& text, SceneObject* target, const Color& color);
  void ShowBroadcast(const Message& message);

  ResAddTip3D* resAddItem = nullptr;
  WellResTip* wellItem = nullptr;
  PowerTip* powerItem = nullptr;
  ExpTip* expItem = nullptr;
  SceneObject* itemParent = nullptr;
  UILogItem* itemPrefab = nullptr;
  SceneObject* gains = nullptr;      // of power and experience
  SceneObject* broadCast = nullptr;  // the marquee of server broadcasts, with its operations Show and Hide

  LogItemsPool powerTipsPool, expTipsPool, wellTipsPool;
  Ref<UILogItem> preLogItem, curLogItem;
  TweenHandle preSeq, curSeq;
};
