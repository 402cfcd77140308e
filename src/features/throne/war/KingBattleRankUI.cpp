/*
 * Fills three windows about points in the war for the throne from one shared source, the ranking
 * held by KingBattleManager. Each window draws what is already held, and GetRankInfo asks for
 * fresh data. MSG_KINGRANKINFOUPDATE then runs that window's AddRankData again, so drawing must
 * also work while no ranking is there. Two windows take the player's texts from Own, while the
 * window of own points reads the three kinds itself.
 */
#include "features/throne/war/KingBattleRankUI.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EventWarTables.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(KingBattleRankUI)
REGISTER_COMPONENT(KingBattleMyScoreUI)
REGISTER_COMPONENT(KingBattleRewardReviewUI)

namespace {

KingBattleManager& War() {
  return KingBattleManager::instance();
}

std::string Comma(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}

// The player's own place and points, as far as they are known.
struct Own {
  // The tildes stay while no ranking is held or it has no ownerinteger. A place of 0 replaces only
  // the points: rank 0 with points of 1500 keeps "~" as the place.
  std::string rank = "~", points = "~";
  Own() {
    const auto ranking = War().myKingRankInfo();
    if (ranking && ranking->has_ownerinteger()) {
      const pb::KingCityIntegral& own = ranking->ownerinteger();
      if (own.rank() > 0) rank = Concat(own.rank());
      points = Comma(KingBattleManager::Sum(own));
    }
    rank = RankPlace::Own("common.myrank", rank);
    points = RankPlace::Own("common.mypoint", points);
  }
};

RankPlace PlaceOf(const pb::RankData& player) {
  const pb::SimpleUserProfileResp& info = player.info();
  // An empty tag counts as no alliance, and the detail then stays empty. Tag "ABC" and name
  // "Player" give "[ABC] Player", without the tag just "Player".
  const bool hasAlliance = !info.tag().empty();
  return {.rank = player.rank(),
          .name = hasAlliance ? Text::Format("[{0}] {1}", info.tag(), info.name()) : info.name(),
          .score = player.score(),
          .detail = hasAlliance ? Text::Format(Language::GetLang("rank_panel_7"), info.alliancename()) : "",
          .face = RankPlace::Face{info.head(), info.headurl(), info.headskin()}};
}

}  // namespace

// ---- the ranking

void KingBattleRankUI::OnCreate() {
  RefreshOn({MsgDef::MSG_KINGRANKINFOUPDATE}, &KingBattleRankUI::AddRankData);
}

void KingBattleRankUI::OnShow(const Args&) {
  board->ShowRewards(RankReward::From(ConfigLoader::Get<ConfEventKingBattleRankReward>().dict));
  AddRankData();
  War().GetRankInfo();
}

void KingBattleRankUI::AddRankData() {
  std::vector<RankPlace> places;
  if (const auto ranking = War().myKingRankInfo()) {
    for (const pb::RankData& player : ranking->infos()) places.push_back(PlaceOf(player));
  }
  // With no ranking held the board gets an empty list and the tildes from Own.
  const Own own;
  board->ShowPlaces(std::move(places), own.rank, own.points);
}

void KingBattleRankUI::ShowMyScore() {
  UIManager::instance().OpenUI(UIConst::KingBattleMyScoreUI);
}

// ---- the player's own points

void KingBattleMyScoreUI::OnCreate() {
  RefreshOn({MsgDef::MSG_KINGRANKINFOUPDATE}, &KingBattleMyScoreUI::AddRankData);
}

void KingBattleMyScoreUI::OnShow(const Args&) {
  // Asks only when nothing is held yet, while the other two windows ask whenever they are shown.
  if (!War().myKingRankInfo()) War().GetRankInfo();
  AddRankData();
}

void KingBattleMyScoreUI::AddRankData() {
  const auto ranking = War().myKingRankInfo();
  // Without a ranking an empty message stands in, and its fields read as 0, so this window shows
  // zeros where the others show tildes.
  const pb::KingCityIntegral own = ranking ? ranking->ownerinteger() : pb::KingCityIntegral();
  score1->SetText(Comma(own.integral2type1()));
  score2->SetText(Comma(own.integral2type2()));
  score3->SetText(Comma(own.integral2type3()));
  myscore->SetText(Text::Format(Language::GetLang("common_caption"), Language::GetLang("king_battle_mypoint"),
                                Comma(KingBattleManager::Sum(own))));
}

// ---- what they bring

void KingBattleRewardReviewUI::OnCreate() {
  // The grid is given the address of the member list, so OnShow refills that list in place and
  // then calls RefreshData.
  rewardUIGrid->CreateScrollView<EventRankRewardItem>(&rewards);
  RefreshOn({MsgDef::MSG_KINGRANKINFOUPDATE}, &KingBattleRewardReviewUI::AddRankData);
}

void KingBattleRewardReviewUI::OnShow(const Args&) {
  // Between the battles those of both, each named.
  constexpr int kTowers = 1, kThrone = 2;
  // 0 means that neither battle is on, which turns off the filter below.
  const int type = War().IsKingBattle() ? kThrone : War().IsLittleWar() ? kTowers : 0;
  rewards.clear();
  for (const auto& row : ConfigLoader::Get<ConfEventKingBattleScoreReward>().dict) {
    if (type != 0 && row.Type != type) continue;
    const std::string points = Text::Format(Language::GetLang("king_battle_rankpoint"), Comma(row.Score));
    // The battle is named only when rows of both kinds are listed together. A row of Type 1 takes
    // the first text, any other Type the second.
    const char* battle = row.Type == kTowers ? "kingbattle_des1" : "kingbattle_des2";
    rewards.push_back({type != 0 ? points : Concat(Language::GetLang(battle), '\n', points), row.Reward});
  }
  rewardUIGrid->RefreshData();
  AddRankData();
  War().GetRankInfo();
}

void KingBattleRewardReviewUI::AddRankData() {
  const Own own;
  myRankLabel->SetText(own.rank);
  myScoreLabel->SetText(own.points);
}

void KingBattleRewardReviewUI::ShowMyScore() {
  UIManager::instance().OpenUI(UIConst::KingBattleMyScoreUI);
}
