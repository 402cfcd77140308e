#include "features/mail/views/MailPosition.h"

#include "ui/UIManager.h"
#include "world/Travel.h"

REGISTER_COMPONENT(MailPosition)

void MailPosition::Show(int newX, int newY, int newServerId, bool newIsCity) {
  x = newX;
  y = newY;
  serverId = newServerId;
  isCity = newIsCity;
  label->SetText(Concat("[u]X:", x, " Y:", y));
}

// The mailbox closes, and so does the chat where somebody has shared the mail. This is gone then.
void MailPosition::OnClickPosition() {
  auto go = [tileX = x, tileY = y, kingdom = serverId, city = isCity] {
    Travel::ToTile(tileX, tileY, kingdom, city);
  };
  UIManager::instance().ClearPopUI();
  go();
}
