// The quests that lead into the chat.
#include "features/chat/ui/ChatFrame.h"
#include "features/quests/QuestTargets.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"

namespace {

void GotoAlliance(const QuestTrip& trip) {
  // Without an alliance there is no channel to open, so the player gets a message and the window
  // he came from stays as it is.
  if (!PlayerInfo::HasAlliance()) return UIManager::Tell("general_panel_35");
  trip.CloseSelf();
  ChatFrame::OpenUI({.type = ChatType::ALLIANCE});
}

const QuestTargets targets{
    {{51}, GotoAlliance},
    {{63},
     [](const QuestTrip& trip) {
       trip.CloseSelf();
       ChatFrame::OpenUI({.type = ChatType::PERSONAL});
     }},
};

}  // namespace
