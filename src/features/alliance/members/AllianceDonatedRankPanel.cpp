/*
 * Ranks the alliance's members by what they donated and lets the player act on one of them. A tab
 * asks the manager for its ranking; the answer is copied into ranks, which the grid draws, while
 * the player's own entry goes to the separate bottom row. The same answer gives the popup its
 * posts for the menu that a tap on a row opens. A push about members or a login asks again for the
 * tab in view.
 */
#include "features/alliance/members/AllianceDonatedRankPanel.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/members/AllianceMemberOperatePanel.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/widgets/ShowRank.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceDonatedRankItem)
REGISTER_COMPONENT(AllianceDonatedRankPanel)

namespace {

// The kinds count from 1 and the tabs from 0, so callers pass tab + 1: tab 1 asks for Weekly,
// which is 2.
enum Kind { Daily = 1, Weekly, Total };

std::string T(const char* key) {
  return Language::GetLang(key);
}

}  // namespace

// ---- a row

void AllianceDonatedRankItem::Init(const pb::AlliacneRankInfo* info) {
  // Null stands for a player without a place in the ranking: dashes take the place of his texts,
  // and photo and rank icon are hidden.
  photo->SetActive(info != nullptr);
  if (!info) {
    RankIcon->SetActive(false);
    for (Label* label : {LabRank, Lab1, Lab2, LabNumber2, LabNumber3}) label->SetText("-");
    return;
  }
  const auto* post = NewAllianceManager::GetAllianceOfficialData(info->arank());
  Lab1->SetText(Concat(info->name(), " (", post ? Language::GetLang(post->ShortName) : "", ')'));
  Lab1->SetColor(isMyRank ? Color::Rgb(0xFFA63E) : Theme::kText);
  // Held at 0, so that a last sign-out stamped later than the current time doesn't give a negative
  // span.
  const int64_t away = std::max<int64_t>(TimeUtils::GetCurrentTimeSec() - info->lastoutline(), 0);
  Lab2->SetText(info->online()
                    ? T("dontated_online")
                    : Text::Format(T("dontated_outline"), TimeUtils::GetDDHHMMSS(static_cast<int>(away))));
  Lab2->SetColor(info->online() ? Theme::kGood : Theme::kDimmed);
  photo->Init(*info);
  ShowRank(*RankIcon, *LabRank, info->rank(), info->donate() > 0);
  LabNumber2->SetText(NumberUtils::GetNumberFormatComma(info->donate()));
  LabNumber3->SetText(NumberUtils::GetNumberFormatComma(info->honor()));
}

void AllianceDonatedRankItem::ItemClick() {
  if (isMyRank || !IsIndexExit()) return;
  const pb::AlliacneRankInfo& member = m_datas.At<pb::AlliacneRankInfo>(m_index);
  if (member.uid() == PlayerInfo::Uid()) return;
  if (auto* panel = handleUI<AllianceDonatedRankPanel>()) panel->OnMember(member, *object);
}

// ---- the panel

void AllianceDonatedRankPanel::OnCreate() {
  grid->CreateScrollView<AllianceDonatedRankItem>(&ranks);
  RefreshOn({Packet(ProtoDef::PUSH_ALLIANCE_PANEL2_DATA_CHANGE), Packet(ProtoDef::PUSH_LOGIN_PUSH)},
            &AllianceDonatedRankPanel::OnMembersChanged);
}

void AllianceDonatedRankPanel::OnShow(const Args&) {
  baseTab->InitTab(
      "", T("dontated"), {{T("dontated_type_1")}, {T("dontated_type_2")}, {T("dontated_type_3")}}, 0,
      [this](int tab) { ShowItemsData(tab); }, [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
}

void AllianceDonatedRankPanel::ShowItemsData(int tab) {
  ShowResetTime(tab + 1);
  NewAllianceManager::instance().AllianceRankRequest(tab + 1, {this, [this, tab](const auto& ranking) {
                                                                 // The answer may come after the player has gone on
                                                                 // to another tab; filling then would put one tab's
                                                                 // ranking under another.
                                                                 if (baseTab->GetTab() != tab) return;
                                                                 // A push that reloads the tab in view keeps the
                                                                 // scroll position; another tab, or the first answer
                                                                 // with shownTab at -1, starts at the top.
                                                                 Fill(*ranking, shownTab != tab);
                                                                 shownTab = tab;
                                                               }});
}

void AllianceDonatedRankPanel::Fill(const pb::GetAllianceRankResp& ranking, bool isNew) {
  // The grid was given the address of ranks, so the rows are replaced in place before it is told
  // to redraw.
  ranks.assign(ranking.infos().begin(), ranking.infos().end());
  isNew ? grid->ResetToBegin() : grid->RefreshData();
  auto own = std::ranges::find(ranks, PlayerInfo::Uid(), [](auto& row) { return row.uid(); });
  BottomItem->Init(own == ranks.end() ? nullptr : &*own);
  popup->SetAlliance(ranking);
  NoRankInfo->SetActive(ranks.empty());
}

void AllianceDonatedRankPanel::ShowResetTime(int kind) {
  std::string time;
  // Total has no reset, so time stays empty and the label is blanked.
  if (kind == Daily) time = TimeUtils::GetDate(Parameters::Int("AllianceRankReset", 0));
  if (kind == Weekly) time = TimeUtils::GetDateByDayofWeek(1);
  resetTime->SetText(time.empty() ? "" : Text::Format(T("dontated_resettime"), time));
}

void AllianceDonatedRankPanel::OnMembersChanged() {
  ShowItemsData(baseTab->GetTab());
  UIManager::instance().CloseUI(UIConst::AllianceAppointOfficerPanel);
}

void AllianceDonatedRankPanel::OnMember(const pb::AlliacneRankInfo& member, const SceneObject& row) {
  popup->Init({.uid = member.uid(),
               .name = member.name(),
               .x = member.x(),
               .y = member.y(),
               .rank = static_cast<AllianceRank>(member.arank())},
              row);
}
