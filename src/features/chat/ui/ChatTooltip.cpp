/*
 * Places a small menu by a chat line and carries out its commands. Show has to come first, as it
 * keeps the line that copying and reporting read later.
 */
#include "features/chat/ui/ChatTooltip.h"

#include "engine/device/Device.h"
#include "features/chat/ChatManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ChatTooltip)

void ChatTooltip::Show(const ChatLine& line, const Widget& bubble) {
  vo = line;
  SetActive(true);
  Widget::ArrangePending();  // it may have been hidden until now
  // Above the bubble, or as near to that as the view reaches.
  const Rect view = Get<Widget>()->LocalRect(), over = bubble.LocalRect();
  Vector3 place = object->ToLocal(bubble.object->ToWorld({over.Center().x, over.Top()}));
  const float halfWidth = static_cast<float>(menu->Width()) / 2,
              halfHeight = static_cast<float>(menu->Height()) / 2;
  place.x = std::clamp(place.x, view.x + halfWidth, view.Right() - halfWidth);
  // Adding half the height rests the menu's lower edge on the bubble. With a half height of 40, a
  // bubble top at 100 and a view top at 160, the centre would be 140 and is held at 120. The menu
  // must fit into the view, since clamp needs its lower bound not above the upper.
  place.y = std::clamp(place.y + halfHeight, view.y + halfHeight, view.Top() - halfHeight);
  menu->object->SetLocalPosition(place);
}

void ChatTooltip::OnClickCopy() {
  Hide();
  UIManager::Tell("common.copy.success");
  Device::CopyToClipboard(vo->Copied());
}

void ChatTooltip::OnReport() {
  Hide();
  ChatManager::ChatReport(*vo);
}
