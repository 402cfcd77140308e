/*
 * Shows a ranking and its rewards in two lists, bound once to vectors that the board owns. Callers
 * hand over places and rewards separately; the board replaces the vector and has the list draw
 * again. Places come either as server messages, which are turned into RankPlace here, or ready
 * made with pictures and details.
 */
#include "features/events/ranking/EventRankBoard.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "engine/text/Text.h"
#include "player/widgets/ShowGoods.h"
#include "player/widgets/ShowRank.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(EventRankItem)
REGISTER_COMPONENT(EventRankRewardItem)
REGISTER_COMPONENT(EventRankBoard)

std::string RankReward::RangeOf(std::string_view rank) {
  const std::vector<int> ranks = NumberList(rank);
  if (ranks.empty()) return "";
  // A single number or two equal ones give one place: 4 and 4 become "4", while 4 and 10 become
  // "4-10".
  return ranks.front() == ranks.back() ? Concat(ranks.front()) : Concat(ranks.front(), '-', ranks.back());
}

// `what` is a language key, but `value` is put in as it stands, so it must be formatted already.
std::string RankPlace::Own(const char* what, const std::string& value) {
  return Text::Format(Language::GetLang("common_caption"), Language::GetLang(what), value);
}

std::string RankPlace::OwnPoints(int64_t points) {
  return Own("common.mypoint", NumberUtils::GetNumberFormatComma(points));
}

void EventRankItem::Show(const RankPlace& place) {
  ShowRank(*sprRank, *lblRank, place.rank);
  // The optional parts are switched off as well as on, so a row that is filled again keeps nothing
  // of the place before.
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
  ShowGoods(*rewards, reward.reward);
}

void EventRankBoard::OnCreate() {
  // The lists keep the addresses of these members, so later calls change the vectors' contents and
  // then tell the list.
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
    // Face and flag stay empty, so these rows show no picture.
    players.push_back({place.rank(), UiUtils::AddBrackets(place.alliancetag(), place.name()), place.score(),
                       place.serverid()});
  }
  playerList->RefreshData();
  nobody->SetActive(players.empty());
  myRank->SetText(RankPlace::Own("common.myrank", ownRank));
  myPoint->SetText(RankPlace::OwnPoints(ownPoints));
}

void EventRankBoard::ShowPlaces(std::vector<RankPlace> places, const std::string& ownRank,
                                const std::string& ownPoints) {
  players = std::move(places);
  playerList->RefreshData();
  // Tested on the member, as `places` has been moved from.
  nobody->SetActive(players.empty());
  myRank->SetText(ownRank);
  myPoint->SetText(ownPoints);
}

void EventRankBoard::ShowRewards(std::vector<RankReward> all) {
  // Replaced before the reset, so that the list starts again with the new rows.
  rewards = std::move(all);
  rewardList->ResetToBegin();
  playerList->ResetToBegin();
}
