#include "features/events/ranking/EventRankBoard.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "player/Rewards.h"

REGISTER_COMPONENT(EventRankItem)
REGISTER_COMPONENT(EventRankRewardItem)
REGISTER_COMPONENT(EventRankBoard)

std::string RankReward::RangeOf(std::string_view rank) {
  const std::vector<int> ranks = NumberList(rank);
  if (ranks.empty()) return "";
  return ranks.front() == ranks.back() ? Concat(ranks.front()) : Concat(ranks.front(), '-', ranks.back());
}

std::string RankPlace::Tagged(const std::string& tag, const std::string& name) {
  return tag.empty() ? name : Concat('[', tag, ']', name);
}

void EventRankItem::Show(const RankPlace& place) {
  const bool isAmongFirst = place.rank >= 1 && place.rank <= 3;
  sprRank->SetActive(isAmongFirst);
  if (isAmongFirst) sprRank->SetSprite(Concat("icon_rank_", place.rank));
  lblRank->SetText(isAmongFirst ? "" : Concat(place.rank));
  picture->SetActive(place.face || !place.flag.empty());
  generalPhoto->SetActive(place.face.has_value());
  if (place.face) {
    generalPhoto->Init(place.face->photo, place.face->url, Looks::GetSkinGroupId(place.face->skin));
  }
  allianceFlag->SetActive(!place.flag.empty());
  if (!place.flag.empty()) allianceFlag->SetData(place.flag);
  lblServer->SetActive(place.serverId != 0);
  lblServer->SetText(Concat('#', place.serverId));
  lblName->SetText(place.name);
  lblDetail->SetActive(!place.detail.empty());
  lblDetail->SetText(place.detail);
  lblPoint->SetText(NumberUtils::GetNumberFormatComma(place.score));
}

void EventRankRewardItem::Show(const RankReward& reward) {
  lblRank->SetText(reward.rank);
  rewards->Clear();
  for (auto [id, count] : Rewards::GetRewardMsgToDictionary(reward.reward)) {
    if (auto* icon = rewards->AddItem<ItemCommon>()) icon->InitItem(id, count);
  }
}

void EventRankBoard::OnCreate() {
  playerList->CreateScrollView<EventRankItem>(&players);
  rewardList->CreateScrollView<EventRankRewardItem>(&rewards);
}

// The tabs share the width, which is known by now.
void EventRankBoard::OnStart() {
  tabs->InitTab({{Language::GetLang("common.rankinfo")}, {Language::GetLang("common.rankreward")}}, 0,
                [this](int tab) {
                  for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(static_cast<int>(i) == tab);
                });
}

void EventRankBoard::ShowPlayers(const std::vector<pb::PlayerRankInfo>& places, const std::string& ownRank,
                                 int64_t ownPoints) {
  players.clear();
  for (const pb::PlayerRankInfo& place : places) {
    players.push_back({place.rank(), RankPlace::Tagged(place.alliancetag(), place.name()), place.score(),
                       place.serverid()});
  }
  playerList->RefreshData();
  nobody->SetActive(players.empty());
  myRank->SetText(Language::GetLang("common.myrank") + " " + ownRank);
  myPoint->SetText(Language::GetLang("common.mypoint") + " " + NumberUtils::GetNumberFormatComma(ownPoints));
}

void EventRankBoard::ShowPlaces(std::vector<RankPlace> places, const std::string& ownRank,
                                const std::string& ownPoints) {
  players = std::move(places);
  playerList->ResetToBegin();
  nobody->SetActive(players.empty());
  myRank->SetText(ownRank);
  myPoint->SetText(ownPoints);
}

void EventRankBoard::ShowRewards(std::vector<RankReward> all) {
  rewards = std::move(all);
  rewardList->RefreshData();
}
