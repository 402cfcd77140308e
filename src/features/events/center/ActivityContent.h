// Shows one event at a time under a title bar: its page, or its intro while it is closed. The return button
// walks back through what the page has opened, and then to the list.
#pragma once

#include "features/events/ActivityTemplate.h"
#include "ui/widgets/BasePopup.h"

class ActivityContent : public Component {
  COMPONENT(ActivityContent, Component, title, bg_default, pages, btnInfo, OnClickInfo)
 public:
  Action OnBackHandler;  // nothing is left to go back to

  void Open(const ActivityPointer& event);
  void Hide();
  void CloseUI();
  void OnReturn();
  void OnClickInfo() const;  // the rules of the event
  // Another page of the event takes the place of this one, to which the return button leads back.
  void ShowView(const std::string& layout);
  void ShowDefault() { bg_default->SetActive(true); }
  void HideDefault() { bg_default->SetActive(false); }
  const ActivityPointer& Event() const { return vo; }

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void OnPhase();
  void ShowPage(ActivityTemplate* page);
  void Push(SceneObject* page);

  BaseTitle* title = nullptr;
  SceneObject *bg_default = nullptr, *pages = nullptr, *btnInfo = nullptr;
  ActivityPointer vo;
  bool showsIntro = false;
  std::vector<Ref<SceneObject>> stack;            // the last one is in sight
  std::map<std::string, Ref<SceneObject>> views;  // by layout
};
