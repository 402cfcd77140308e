// The bar below a conversation: what the player types, the game's emoji, and in the world's channel a switch
// that sends it over everybody's screen.
#pragma once

#include "engine/device/Device.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextInput.h"
#include "features/chat/ui/ChatEmoji.h"

class ChatNewBottom : public Component {
  COMPONENT(ChatNewBottom, Component, bg, txtInput, btnBroadcast, chatEmoji, OnSendMessage, OnBroadCast,
            OpenEmoji, KeyboardShow, KeyboardHide)
 public:
  // The phone calls these on the object "ChatBottomView", with its keyboard's height in pixels.
  void KeyboardShow(const std::string& height);
  void KeyboardHide(const std::string& height);

  void SetChannel(int64_t typeId);  // none for those that nobody writes to

 protected:
  void OnCreate() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  void OnSendMessage();
  void OnBroadCast();
  void OpenEmoji();  // or closes them
  void ShowEmoji(bool isShown);
  void ShowHint();
  void ShowBroadCast();
  void OnNativeKeyboard(float height) { Device::SetKeyboardHeight(static_cast<int>(height)); }
  void OnNativeKeyboardHidden() { Device::SetKeyboardHeight(0); }
  void SendMessage(bool useBroadCast, bool buyAndUse);
  void TakeBack();  // what nobody may have heard
  void OnUnsaid(const Message&) { TakeBack(); }

  int64_t conversation = 0;
  Image* bg = nullptr;
  TextInput* txtInput = nullptr;
  Button* btnBroadcast = nullptr;  // in the world's channel
  ChatEmoji* chatEmoji = nullptr;
};
