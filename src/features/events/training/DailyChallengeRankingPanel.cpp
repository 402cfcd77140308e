/*
 * Shows a ranking, of one training or overall, and fetches it in parts. Show empties the list and
 * calls AskFrom, and each answer goes through Take and may lead to the next request. Showing the
 * panel again starts a new round, and answers from an older round are dropped. AllRank feeds the
 * scrolling list, while the player's own line is a separate item.
 */
#include "features/events/training/DailyChallengeRankingPanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/widgets/ShowRank.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(DailyChallengeRankingGridItem)
REGISTER_COMPONENT(DailyChallengeRankingPanel)

namespace {

// The list comes in two parts.
constexpr int kPart = 50, kMost = 100;

}  // namespace

void DailyChallengeRankingGridItem::Init(const pb::DailyTrainRankItemData* entry) {
  photo->SetActive(entry != nullptr);
  // 0 stands for nobody here, and ItemClick does nothing on it.
  uid = entry ? entry->info().uid() : 0;
  if (!entry) {
    RankIcon->SetActive(false);
    for (Label* label : {LabRank, Lab1, Lab2, LabNumber_3_1, LabNumber_3_2, LabServerId}) label->SetText("-");
    return;
  }
  const pb::SimpleUserProfileResp& player = entry->info();
  photo->Init(player);
  Lab1->SetText(UiUtils::NameOf(player));
  Lab2->SetText(
      player.tag().empty() ? "-" : Text::Format(Language::GetLang("rank_panel_7"), player.alliancename()));
  ShowRank(*RankIcon, *LabRank, entry->rank(), entry->stagepass() > 0);
  LabNumber_3_1->SetText(NumberUtils::GetNumberFormatComma(entry->stagepass()));
  LabNumber_3_2->SetText(NumberUtils::GetNumberFormatComma(entry->deadsoldier()));
  LabServerId->SetText(Concat(entry->serverid()));
}

void DailyChallengeRankingGridItem::ItemClick() {
  if (uid != 0 && uid != PlayerInfo::Uid()) UserGeneral::instance().GeneralOtherViewRequest(uid);
}

void DailyChallengeRankingPanel::OnCreate() {
  rankGrid->CreateScrollView<DailyChallengeRankingGridItem>(&AllRank);
}

void DailyChallengeRankingPanel::Show(const TrainingRanking& ranking) {
  std::string title = Language::GetLang("dailyChallengeRank1");
  if (ranking.type >= 1) {
    auto* training = DailyChallengeManage::GetDailyTrainDataByType(ranking.type);
    title = training
                ? Text::Format(Language::GetLang("dailyChallengeRank2"), Language::GetLang(training->Name))
                : "";
  }
  basePopup->SetTitle(title);
  AllRank.clear();
  rankGrid->RefreshData();
  nobody->SetActive(false);
  myRank->Init(nullptr);
  // Raised before AskFrom, which captures it: an answer still under way for another ranking then
  // no longer matches.
  ++round;
  AskFrom(ranking.type, 0);
}

void DailyChallengeRankingPanel::AskFrom(int type, int start) {
  pb::DailyTrainRankingReq request;
  // Any type below 1 asks for the overall ranking: the flag is then set and the training type sent
  // as 0.
  request.set_type(type < 1);
  request.set_dailytraintype(std::max(type, 0));
  request.set_start(start);
  request.set_amount(kPart);
  Ask(this, ProtoDef::DailyTrainRank, request, [=, this, asked = round](const auto& told) {
    if (asked != round) return;
    Take(told);
    // A full part of 50 from 0 asks again from 50. After that 50 + 50 < 100 is false, so it ends
    // at two requests; a shorter part ends it at once.
    const bool hasMore = told.list_size() >= kPart && start + kPart < kMost;
    if (hasMore) AskFrom(type, start + kPart);
  });
}

void DailyChallengeRankingPanel::Take(const pb::DailyTrainRankDataRsp& told) {
  myRank->Init(told.has_mydata() ? &told.mydata() : nullptr);
  AllRank.insert(AllRank.end(), told.list().begin(), told.list().end());
  // Sorted anew after each part; entries of equal rank keep the order in which they came.
  std::ranges::stable_sort(AllRank, {}, &pb::DailyTrainRankItemData::rank);
  rankGrid->RefreshData();
  nobody->SetActive(AllRank.empty());
}
