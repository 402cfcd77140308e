/*
 * Runs the input bar of a conversation, with its emojis and, on the world channel, a switch for
 * broadcasts. SetChannel prepares the bar for a conversation and brings back text that the
 * ChatManager holds as unsaid. OnSendMessage chooses between a plain message, a broadcast with an
 * item the player has, and one that has to be bought first. Each way ends in SendMessage, which
 * reads the text from the field at that moment.
 */
#include "features/chat/ui/ChatNewBottom.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatBroadCastPanel.h"
#include "player/UserResource.h"
#include "sdk/NativeCaller.h"
#include "ui/Emoji.h"
#include "ui/IosNativeInput.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ChatNewBottom)

namespace {
constexpr int kBar = 76;  // high without the emojis
}  // namespace

void ChatNewBottom::OnCreate() {
  txtInput->label->SetEmoji(&DefaultEmojiProvider::instance());
  Listen(ChatManager::CHAT_UNSAID, &ChatNewBottom::OnUnsaid);
  Refresher::On(this, {}, &ChatNewBottom::ShowHint);
  chatEmoji->onHidden = [this] { Get<Widget>()->SetHeight(kBar); };  // the back key hides it too
  chatEmoji->clickEmoji = [this](const std::string& name) { txtInput->OnText(Concat('[', name, ']')); };
}

void ChatNewBottom::OnStart() {
  if (Device::ThisPlatform() == Device::Platform::Android) NativeCaller::RegisterKeyBoard();
  if (auto* native = txtInput->Get<IosNativeInput>()) {
    native->mKeyboardChangeHandler.Add(this, &ChatNewBottom::OnNativeKeyboard);
    native->mKeyboardWillHideHandler.Add(this, &ChatNewBottom::OnNativeKeyboardHidden);
  }
}

// What the phone tells while the bar is hidden finds nobody.
void ChatNewBottom::OnDisable() {
  ShowEmoji(false);
  // ChatFrame takes its bottom margin from this height in every frame, so a value left behind
  // would keep the page raised.
  Device::SetKeyboardHeight(0);
}

void ChatNewBottom::KeyboardShow(const std::string& height) {
  Log::Warning("KeyboardShow ", height);
  // Text that is no number leaves the height unchanged. Fractions are cut off, so 812.7 gives 812.
  if (auto pixels = Text::Parse<float>(height)) Device::SetKeyboardHeight(static_cast<int>(*pixels));
}

void ChatNewBottom::KeyboardHide(const std::string& height) {
  Log::Warning("KeyboardHide ", height);
  Device::SetKeyboardHeight(0);
}

// The conversation makes room for them.
void ChatNewBottom::ShowEmoji(bool isShown) {
  constexpr int kEmoji = 290;
  chatEmoji->SetActive(isShown);
  // With the emojis the bar is 76 + 290 = 366 high.
  Get<Widget>()->SetHeight(isShown ? kBar + kEmoji : kBar);
}

void ChatNewBottom::SetChannel(int64_t typeId) {
  conversation = typeId;
  ShowEmoji(false);
  SetActive(typeId != IdOf(ChatType::ALLIANCE_INVITE));
  btnBroadcast->SetActive(typeId == IdOf(ChatType::WORLD));
  ShowHint();
  // Has to follow the button's SetActive, because the look depends on whether the button is
  // active.
  ShowBroadCast();
  TakeBack();
}

void ChatNewBottom::ShowHint() {
  const char* channel = conversation == IdOf(ChatType::WORLD)      ? "chat.type.world.name"
                        : conversation == IdOf(ChatType::ALLIANCE) ? "chat.type.alliance.name"
                                                                   : nullptr;
  const std::string hint = Language::GetLang("chat.input.tip");
  txtInput->SetPlaceholder(channel ? Concat('[', Language::GetLang(channel), "] ", hint) : hint);
}

void ChatNewBottom::TakeBack() {
  const std::string text = ChatManager::instance().TakeUnsaid(conversation);
  if (text.empty()) return;
  // What has been typed since stays behind the returned text: "hello" coming back to a field with
  // "you" gives "hello you".
  txtInput->SetText(txtInput->Text().empty() ? text : Concat(text, ' ', txtInput->Text()));
}

void ChatNewBottom::ShowBroadCast() {
  // Asks for the button's own flag, which holds even while the bar around it is hidden.
  const bool isOn = btnBroadcast->object->IsActiveSelf() && ChatManager::instance().isBroadCastState;
  bg->SetSprite(isOn ? "row_selected" : "title_bar");
  btnBroadcast->SetSprites(isOn ? "button_gold" : "button_neutral");
}

void ChatNewBottom::OnBroadCast() {
  ChatManager::instance().isBroadCastState = !ChatManager::instance().isBroadCastState;
  ShowBroadCast();
}

void ChatNewBottom::OpenEmoji() {
  ShowEmoji(!chatEmoji->object->IsActiveSelf());
}

void ChatNewBottom::OnSendMessage() {
  // The filtered text goes back into the field, since SendMessage takes it from there.
  txtInput->SetText(ChatManager::FilterEmoji(txtInput->Text()));
  if (Text::Trim(txtInput->Text()).empty()) return;
  // The switch keeps its state when the channel changes. The button is active on the world channel
  // only, so elsewhere the message goes out as a plain one.
  const bool isBroadCast = btnBroadcast->object->IsActive() && ChatManager::instance().isBroadCastState;
  if (!isBroadCast) return SendMessage(false, false);
  if (UserResource::instance().GetItemAmout(ChatVO::ITEM_BROADCAST_ID) > 0) return SendMessage(true, false);
  // The bar may be gone by the time the item is paid for, so the callback holds a Ref and checks
  // it.
  UIManager::Open(BroadCastOffer{[bar = Ref<ChatNewBottom>(this)] {
    if (bar) bar->SendMessage(true, true);
  }});
}

// What comes too early stays in the field.
void ChatNewBottom::SendMessage(bool useBroadCast, bool buyAndUse) {
  ChatManager& chat = ChatManager::instance();
  const std::string text = txtInput->Text();
  if (!chat.CheckChat()) return;
  useBroadCast ? chat.SendBroadCast(buyAndUse, text) : chat.SendMessage(text);
  txtInput->SetText("");
  ShowEmoji(false);
}
