/*
 * Shows an alliance's history on three tabs that share one vector of lines and one grid. The
 * member log comes with the panel and serves the first visit to its tab; later visits, and the
 * other two tabs, send a request whose answer fills the grid. Fill turns the logs of a reply into
 * lines, newest first, and the list is rebuilt whole on each visit.
 */
#include "features/alliance/logs/AllianceLogPanelV2.h"

#include <algorithm>

#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"

REGISTER_COMPONENT(AllianceLogItem)
REGISTER_COMPONENT(AllianceLogPanelV2)

namespace {
enum Page { Members, Events, Battles };
}

void AllianceLogItem::Show(const AllianceLogLine& line) {
  background->SetSprite(std::string(line.background));
  contentLabel->SetText(line.text);
}

void AllianceLogPanelV2::OnCreate() {
  // The grid is given the address of lines, so Fill changes that vector in place and then resets
  // the grid.
  grid->CreateScrollView<AllianceLogItem>(&lines);
}

void AllianceLogPanelV2::Show(const AllianceMemberLogs& logs) {
  // Stored before InitTab, so that the first TabClick for Members finds it.
  opened = logs.reply;
  auto text = [](const char* key) { return Language::GetLang(key); };
  baseTab->InitTab(
      "", text("main_btn_2"),
      {{text("alliance_btn_member")}, {text("alliance_btn_event")}, {text("attliance_btn_battle")}}, Members,
      [this](int tab) { TabClick(tab); }, [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
}

// A page shows with its log, unless the player has gone on to another one by then.
template<class Reply>
Granted<std::shared_ptr<Reply>> AllianceLogPanelV2::Filler(int tab) {
  return {this, [this, tab](const auto& reply) {
            if (baseTab->GetTab() == tab) Fill(reply->logs());
          }};
}

void AllianceLogPanelV2::TabClick(int index) {
  NewAllianceManager& alliance = NewAllianceManager::instance();
  switch (index) {
    case Members:
      // The exchange empties opened, so the next visit asks the server. The local pointer keeps
      // the reply alive while Fill reads it.
      if (const auto first = std::exchange(opened, nullptr)) return Fill(first->logs());
      return alliance.GetMemberLogListRequest(Filler<pb::GetAllianceMemberLogResp>(index));
    case Events:
      return alliance.GetEventLogListRequest(Filler<pb::GetAllianceEventLogResp>(index));
    default:
      return alliance.GetBattleLogListRequest(Filler<pb::GetAllianceBattleLogResp>(index));
  }
}

template<class Logs>
void AllianceLogPanelV2::Fill(const Logs& logs) {
  lines.clear();
  for (const auto& log : logs) lines.push_back(LogLineOf(log));
  // Entries of equal time keep the order of the reply: times 5, 9, 5 become 9 and then the two 5s
  // as they came.
  std::ranges::stable_sort(lines, std::greater(), &AllianceLogLine::time);
  grid->ResetToBegin();
  LabNo->SetActive(lines.empty());
}
