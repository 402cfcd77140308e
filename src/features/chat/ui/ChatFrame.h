// The chat's window. It slides in from the left over the running game, which stays in use beside it, and out
// again when another panel opens.
//
//   ChatFrame::OpenUI();                              // on the channel of the last time
//   ChatFrame::OpenUI({.type = ChatType::ALLIANCE});
#pragma once

#include "engine/motion/Tween.h"
#include "features/chat/ui/ChatRightNewPage.h"
#include "ui/PanelWith.h"
#include "ui/widgets/TabBars.h"

struct ChatOpening {
  static constexpr UIDataInfo& panel = UIConst::ChatFrame;
  std::optional<ChatType> type{};         // none: the channel of the last time
  std::optional<ChatPlayerVO> partner{};  // begins a private talk
  static ChatOpening From(const Args& args);
};

class ChatFrame : public PanelWith<ChatOpening> {
  COMPONENT(ChatFrame, PanelWith<ChatOpening>, window, chatTab, rightPage, net, CloseSelf)
 public:
  static void OpenUI(ChatOpening opening = {});
  static void CloseUI();
  void CloseSelf() override;                     // slides out
  static void ShowConnection(SceneObject* net);  // covers it while there is none

 protected:
  void OnCreate() override;
  void OnDisable() override;
  void OnFrame() override;
  void Show(const ChatOpening& opening) override;

 private:
  enum Tab { World, Alliance, Personal };
  void NameTabs();
  void ClickChatype(int tab);
  void ShowSender(const ChatVO& line);
  void Refresh();
  void ShowBadges();
  void OnOtherUIOpen(const Message& message);

  void Slide(bool isIn, Action arrived);

  Widget* window = nullptr;
  BaseTabNew* chatTab = nullptr;
  ChatRightNewPage* rightPage = nullptr;
  SceneObject* net = nullptr;  // covered while there is no connection
  bool isOpen = false;         // or on its way in
  float shown = 0;             // how much of the way in it has made
  TweenHandle slide;
  int keyboardHeight = 0;
};
