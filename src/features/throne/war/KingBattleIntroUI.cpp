/*
 * Shows the event's texts and countdown at once from local data, then asks the server for the
 * alliances and the player's points. Show sends that request, and OnRecvInfoMsg fills in the rest
 * when the answer arrives, so the blocks stay hidden until then. A change of phase or of the
 * activity list runs Show again, which also renews the request. Points come by two messages, the
 * info answer and the ranking update, and both end in ShowScore.
 */
#include "features/throne/war/KingBattleIntroUI.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/ranking/EventRankBoard.h"
#include "features/throne/KingBattleManager.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/widgets/ShowGoods.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "world/Travel.h"

REGISTER_COMPONENT(KingBattleAlliance)
REGISTER_COMPONENT(KingBattleIntroUI)

namespace {

KingBattleManager& War() {
  return KingBattleManager::instance();
}

}  // namespace

void KingBattleAlliance::Show(const pb::KingCityAllianceInfo& alliance) {
  SetActive(true);
  // Hides the time again, so Count has to come after Show. The holder's block is only given Show
  // and therefore has no time.
  time->SetActive(false);
  flag->SetData(alliance.allianceflag());
  nameLabel->SetText(UiUtils::AddBrackets(alliance.allianceiconid(), alliance.alliancename()));
}

void KingBattleAlliance::Count(int seconds, bool isHolding) {
  time->SetActive(true);
  time->InitStartTime(seconds, isHolding, "");
}

void KingBattleIntroUI::OnCreate() {
  Listen(Packet(ProtoDef::KING_BATTLE_ACTIVITY_INFO), &KingBattleIntroUI::OnRecvInfoMsg);
  Listen(MsgDef::MSG_KINGRANKINFOUPDATE, &KingBattleIntroUI::OnRecvRankInfoMsg);
  Refresher::On(this, {MsgDef::MSG_KINGACTINFO_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST},
                &KingBattleIntroUI::OnPhase);
  for (KingBattleAlliance* block : {leftalliance, myalliancescore, zhanjualliancescore}) {
    block->SetActive(false);
  }
  myscorelabel->SetActive(false);
  lblSubTitle->SetActive(false);
}

void KingBattleIntroUI::Show(const ActivityPointer& event) {
  using State = KingBattleManager::KingBattleState;
  ActivityIntroTemplate::Show(event);
  const ConfEvent::Item* row = event->Item();
  const State state = War().CurState();
  lblTitle->SetText(state == State::SmallBattle ? Language::GetLang("kingbattle_des1")
                                                : ActivityManager::GetNameByEventId(event->id));
  lblSubTitle->SetText(row ? Language::GetLang(row->Summary) : "");
  lblDesc->SetText(row ? Language::GetLang(row->Desc) : "");
  // An event without a list of times falls back on its start time. During OnBigBattle this value
  // isn't used: the countdown then runs to the next opening.
  const int end = event->activityTimeList.empty() ? event->startTime
                                                  : ActivityVO::GetLeftTime(event->activityTimeList.front());
  activityTimeCommon->InitEndTime(state == State::OnBigBattle ? War().NextActOpenTime() : end,
                                  state == State::King          ? Language::GetLang("kingbattle_reign_ends")
                                  : state == State::OnBigBattle ? Language::GetLang("little_war_lab4")
                                                                : "");
  ShowKinds(*loopGrid, row ? row->ItemShow : "");
  NetworkService::GameClientSend(ProtoDef::KING_BATTLE_ACTIVITY_INFO, pb::EmptyReq());
}

void KingBattleIntroUI::OnPhase() {
  const auto event = ActivityManager::instance().GetActivityByEventID(War().activityEventID);
  if (event && Content()) Show(event);  // a panel around it does so itself
}

void KingBattleIntroUI::OnRecvInfoMsg(const Message& message) {
  const auto info = GameBase::Packet::Read<pb::KingCityActInfoResp>(message);
  using State = KingBattleManager::KingBattleState;
  // Reads the phase at the moment the answer arrives, which may differ from the one when it was
  // asked for. The comparison relies on the order of the enum's values. Up to OnBigBattle only the
  // subtitle is shown; after it the points take its place and the alliances follow.
  const bool isBefore = War().CurState() <= State::OnBigBattle;
  lblSubTitle->SetActive(isBefore);
  myscorelabel->SetActive(!isBefore);
  if (isBefore) return;
  ShowScore(info.onwerintegral());
  const pb::KingCityAllianceInfo& holder = info.currkingcityallianceinfo();
  if (info.has_currkingcityallianceinfo()) leftalliance->Show(holder);
  auto show = [&](KingBattleAlliance* block, bool isThere, const pb::KingCityAllianceInfo& alliance) {
    if (!isThere) return;
    block->Show(alliance);
    // The flag tells the time widget whether this alliance is the present holder. With no holder
    // the message reads as its defaults, so the test for an id above 0 keeps two ids of 0 from
    // counting as a match.
    block->Count(alliance.occuptiontime(),
                 holder.allianceid() > 0 && holder.allianceid() == alliance.allianceid());
  };
  // The server's block alone isn't enough: the player must also be in an alliance at this moment.
  show(myalliancescore, info.has_ownerkingcityallianceinfo() && PlayerInfo::HasAlliance(),
       info.ownerkingcityallianceinfo());
  show(zhanjualliancescore, info.has_maxtimekingcityallianceinfo(), info.maxtimekingcityallianceinfo());
}

void KingBattleIntroUI::OnRecvRankInfoMsg(const Message& message) {
  auto* ranking = MsgDef::MSG_KINGRANKINFOUPDATE.In(message);
  if (ranking && ranking->has_ownerinteger()) ShowScore(KingBattleManager::Sum(ranking->ownerinteger()));
}

void KingBattleIntroUI::ShowScore(int64_t score) {
  // The two sources can arrive in any order, so a lower number never replaces a higher one: 500
  // followed by 300 still shows 500.
  myScore = std::max(myScore, score);
  myscorelabel->SetText(RankPlace::OwnPoints(myScore));
}

void KingBattleIntroUI::ShowRank() {
  UIManager::instance().OpenUI(UIConst::KingBattleRankUI);
}

void KingBattleIntroUI::ShowReward() {
  UIManager::instance().OpenUI(UIConst::KingBattleRewardReviewUI);
}

void KingBattleIntroUI::GoToCenter() {
  const std::vector<int> place = Parameters::Ints("KingCastlePos");
  // Without both coordinates nothing happens and the open windows stay. Otherwise they are cleared
  // first, and a parameter of 10 and 20 leads to tile 9, 20.
  if (place.size() < 2) return;
  UIManager::instance().ClearPopUI();
  Travel::ToTile(place[0] - 1, place[1]);
}
