// The notice of the start-up: an update, a maintenance, news. It may come before any other panel works.
#pragma once

#include <functional>

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "startup/EasterEgg.h"

struct AlertVO {
  bool displayClose = true, displayConfirm = true, displayCancel = false;
  bool haveEgg = false;  // the hidden bird and hat can be found
  std::string title, content, confirm, cancel, desc;
  int time = 0;  // seconds to count down; they take the place of `desc`

  // A button hides the panel first. The countdown goes on all the same.
  std::function<void()> onClose, onConfirm, onCancel;
  std::function<void()> onTimeHandler, onEggHandler;
};

class AlertPanel : public Component {
  COMPONENT(AlertPanel, Component, frame, lblTitle, btnClose, listView, lblContent, lblConfirm, btnConfirm,
            lblCancel, btnCancel, lblDesc, bird, hat, OnClose, OnConfirm, OnCancel)
 public:
  // Again while it is shown: takes over the new notice and its countdown.
  void Show(AlertVO notice);
  void OnClose() { Answer(vo.onClose); }
  void OnConfirm() { Answer(vo.onConfirm); }
  void OnCancel() { Answer(vo.onCancel); }

 private:
  void Answer(std::function<void()> action);
  void updateTime();
  void FoundEgg(bool& found);

  AlertVO vo;
  bool birdOk = false, hatOk = false;

  Widget* frame = nullptr;  // as high as its text, which scrolls when it is long
  Label *lblTitle = nullptr, *lblContent = nullptr, *lblConfirm = nullptr, *lblCancel = nullptr;
  Label* lblDesc = nullptr;
  Button *btnClose = nullptr, *btnConfirm = nullptr, *btnCancel = nullptr;
  ScrollView* listView = nullptr;
  EasterEgg *bird = nullptr, *hat = nullptr;
};
