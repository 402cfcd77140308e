/*
 * Lists the members' requests for help and offers one button, here and on the HUD, that answers
 * them all. The panel opens with a list already fetched; later pushes make OnHelpDataChange fetch
 * a new one, and both ways end in RefreshUI. The buttons don't change the list themselves: they
 * send the request, and the rows follow when a push arrives.
 */
#include "features/alliance/help/AllianceHelpPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "engine/widgets/Label.h"
#include "features/alliance/NewAllianceManager.h"
#include "hud/HudEntry.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"

REGISTER_COMPONENT(AllianceHelpInfoItem)
REGISTER_COMPONENT(AllianceHelpPanel)

namespace {

// Helps everybody who asks, without a look at the list.
const HudEntry helpAll{{
    .name = "BtnWatchtowerHelp",
    .place = HudPlace::Warnings,
    .order = 3,
    .icon = "handshake",
    .caption = "",
    .open = [] { NewAllianceManager::instance().HelpAllRequest(); },
    .isShown = [] { return NewAllianceManager::instance().AllianceHelpCount > 0; },
    .changedBy = {MsgDef::MSG_ALLIANCE_HELP_COUNT_UPDATE, MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE},
}};

// A level of a building or of research.
std::string Describe(int itemId) {
  // Generic because the rows of buildings and research are different types that both have Name and
  // Level.
  auto text = [](const char* key, const auto& row) {
    return Text::Format(Language::GetLang(key), Language::GetLang(row.Name), row.Level);
  };
  // Buildings are looked up first, so an id found in both tables would be described as a building.
  if (auto* row = ConfigLoader::Row<ConfBuilding>(itemId)) return text("alliance_panel_7", *row);
  if (auto* row = ConfigLoader::Row<ConfResearch>(itemId)) return text("alliance_panel_8", *row);
  // An unknown id is logged and gives an empty text, so its row still appears with the name and
  // the progress.
  Log::Error(itemId, "不是建筑也不是科技");
  return "";
}

}  // namespace

void AllianceHelpInfoItem::Show(const pb::AllianceHelp& help) {
  avatar->Init(help);
  playerNameLabel->SetText(help.nickname());
  helpDesciptionLabel->SetText(Describe(help.itemid()));
  progressBar->SetPart(help.helpcount(), help.helpmax());
  progressLabel->SetText(Concat(help.helpcount(), "/", help.helpmax()));
}

void AllianceHelpPanel::OnCreate() {
  RefreshOn({Packet(ProtoDef::PUSH_ALLIANCE_HELP_COUNT_TOTAL), Packet(ProtoDef::PUSH_ALLIANCE_HELP_BEHELP),
             Packet(ProtoDef::PUSH_ALLIANCE_HELP_COUNT_ADD), Packet(ProtoDef::PUSH_ALLIANCE_HELP_COUNT_SUB),
             Packet(ProtoDef::PUSH_LOGIN_PUSH)},
            &AllianceHelpPanel::OnHelpDataChange);
  LoopGrid->CreateScrollView<AllianceHelpInfoItem>(&loopData);
}

void AllianceHelpPanel::Show(const AllianceHelpRequests& requests) {
  RefreshUI(*requests.list);
}

void AllianceHelpPanel::OnHelpDataChange() {
  // A push only says that something has changed; the list itself is always fetched whole.
  NewAllianceManager::instance().GetHelpInfoListRequest(
      {this, [this](const auto& data) { RefreshUI(*data); }});
}

void AllianceHelpPanel::RefreshUI(const pb::AllianceHelpListResp& data) {
  loopData.assign(data.alliancehelp().begin(), data.alliancehelp().end());
  // Moves the player's own requests to the front, keeping the order within both groups, and
  // returns the part behind them. With 2 own requests among 5, others holds 3.
  const auto others = std::ranges::stable_partition(
      loopData, [](const pb::AllianceHelp& help) { return help.uid() == PlayerInfo::Uid(); });
  LoopGrid->RefreshData();
  // The player can't help himself, so a list of only his own requests leaves the button unusable,
  // though LabNo stays hidden.
  helpAllButton->SetUsable(!others.empty());
  LabNo->SetActive(loopData.empty());
}

void AllianceHelpPanel::OnHelpAllButtonClick() {
  NewAllianceManager::instance().HelpAllRequest();
}
