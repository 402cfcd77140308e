// Broadcasts near the top of the screen, over whatever panel is open: two at a time, the newer one below.
// Over a panel they lie on its title bar, beside the title. A toast takes their place for as long as it
// shows, and what comes meanwhile waits. So do those that would cover the player's gold there, or the notice
// of a battle.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "features/chat/ChatVO.h"

class ChatBroadcast : public Component {
  COMPONENT(ChatBroadcast, Component, lblTitle, runlightView, lblMessage, btnTranslate, OnClose, OnTranslator)
 public:
  void Show(ChatLine line);
  void Hide();
  bool IsShow() const { return chatVO != nullptr; }
  std::function<void()> hideCallback;

 protected:
  void OnEnable() override;

 private:
  void Run();
  void OnClose() { Hide(); }
  void OnTranslator();

  Label* lblTitle = nullptr;       // which player has sent it
  Widget* runlightView = nullptr;  // a longer text runs through it three times
  Label* lblMessage = nullptr;
  SceneObject* btnTranslate = nullptr;
  ChatLine chatVO;
  TweenHandle tween;
};

class ChatBroadcastGroup : public Component {
  COMPONENT(ChatBroadcastGroup, Component, slots, Show, Hide)
 public:
  struct Room {
    Vector2 first;            // where the upper one is
    Vector2 next = {0, -60};  // from there to the lower one
    size_t count = 2;
    bool operator==(const Room&) const = default;
  };

  void Show();  // what waits in the BroadCastManager
  void Hide();  // until the toast is gone

 protected:
  void OnCreate() override;
  void OnStart() override { Show(); }
  void OnFrame() override;

 private:
  void Return();
  void Place();

  Room room;
  std::vector<ChatBroadcast*> slots;  // in the order in which they were shown
};
