/*
 * Keeps what the client knows of the player's own alliance in step with what the server pushes.
 * OnStart ties each push to a handler, which updates the fields and, for most of them, sends a
 * message to whoever shows them. Whatever changes the alliance itself ends in TellAlliance, which
 * passes the id on to PlayerInfo, closes windows that no longer fit and announces the id; the
 * fields must be set before it is called. The replies to requests work on the same fields and
 * caches, so a change of alliance or of its size drops the caches.
 */
#include "features/alliance/NewAllianceManager.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/alliance/join/AllianceBeInvitedPanel.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/UserQueue.h"
#include "proto/LoginMsg.pb.h"
#include "ui/CoveredWindows.h"
#include "ui/PlayerText.h"
#include "ui/UIManageMessager.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(NewAllianceManager)

namespace {

// For the pushes that carry a single number: the counts and the rank.
int ParamOf(const Message& message) {
  return GameBase::Packet::Read<pb::Int32Resp>(message).param();
}

// Where he looks for an alliance, or founds one.
bool IsForSeekers(const UIDataInfo& panel) {
  // Compared by address: a panel is recognised as the very object in UIConst, and a copy of it
  // wouldn't match.
  return &panel == &UIConst::AllianceEnteryPanel || &panel == &UIConst::AllianceJoinPanel ||
         &panel == &UIConst::AllianceCreationPanel || &panel == &UIConst::AllianceBeInvitedPanel;
}
bool IsForMembers(const UIDataInfo& panel) {
  return panel.forMembers;
}

void Welcome(const NewAllianceManager& alliance) {
  // Takes tag and name from the manager, so it may only be called once they are those of the new
  // alliance.
  UIManager::Tell("alliance_panel_2",
                  AsWritten(UiUtils::AddBrackets(alliance.AllianceTag, alliance.AllianceName)));
}

}  // namespace

void NewAllianceManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &NewAllianceManager::OnRecvLoginPush);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_HELP_BEHELP), &NewAllianceManager::OnRecvAllianceHelpBehelp);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_APPLY_ACCEPTED), &NewAllianceManager::OnRecvApplyAccepted);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_BE_INVITED), &NewAllianceManager::OnRecvAllianceBeInvited);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_NAME_OR_TAG_CHANGE), &NewAllianceManager::OnRecvNameOrTagChangePush);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_EXP_CHANGE), &NewAllianceManager::OnRecvExpChangePush);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_MY_RANK_CHANGE), &NewAllianceManager::OnRecvMyRankChange);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_BE_KICKED), &NewAllianceManager::OnRecvAllianceBeKicked);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_MEMBERSIZE_CHANGE), &NewAllianceManager::OnRecvMembersizeChange);
  // All seven counts share one handler, which tells them apart by the command of the packet. A new
  // one needs a line here and a case in OnRecvCount.
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_HELP_COUNT_TOTAL), &NewAllianceManager::OnRecvCount);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_HELP_COUNT_ADD), &NewAllianceManager::OnRecvCount);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_HELP_COUNT_SUB), &NewAllianceManager::OnRecvCount);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_APPROVAL_COUNT), &NewAllianceManager::OnRecvCount);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_GIFT_PANEL1_COUNT), &NewAllianceManager::OnRecvCount);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_GIFT_PANEL3_COUNT), &NewAllianceManager::OnRecvCount);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_GIFT_PANEL3_COUNT_ADD), &NewAllianceManager::OnRecvCount);
}

// What is of no use to him any more goes. True when something did.
bool NewAllianceManager::TellAlliance() {
  // PlayerInfo learns the id first, so that windows being closed and listeners to the message find
  // the same alliance there as here.
  PlayerInfo::SetAllianceId(AllianceId);
  // With an alliance the seekers' panels go, without one those for members. The result tells
  // OnRecvLoginPush whether the player was looking at one of them.
  const bool hasClosed = CoveredWindows::Close(AllianceId > 0 ? IsForSeekers : IsForMembers);
  MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE.Send(AllianceId);
  return hasClosed;
}

void NewAllianceManager::EnterAllianceData(const Info& allianceBasicInfo, bool isCreat) {
  AllianceId = allianceBasicInfo.allianceid();
  AllianceTag = allianceBasicInfo.tag();
  AllianceName = allianceBasicInfo.name();
  AllianceLevel = allianceBasicInfo.level();
  // The record doesn't tell the player's rank, so it is derived: a founder leads, and anyone else
  // starts at the bottom.
  MyRank = isCreat ? AllianceRank::R6 : AllianceRank::R1;
  // Must come before TellAlliance: a listener that asks for the members at once would otherwise
  // get the old alliance's list, if it is still fresh.
  ClearAllCache();
  TellAlliance();
}

void NewAllianceManager::ClearData() {
  // Resets silently. LeaveAllianceData is this plus the announcement, for a player who really has
  // no alliance any more.
  AllianceId = AllianceLevel = 0;
  AllianceTag.clear();
  AllianceName.clear();
  MyRank = AllianceRank::NONE;
  AllianceApprovalCount = AllianceHelpCount = AllianceGiftPanel1Count = AllianceGiftPanel3Count = 0;
  ClearAllCache();
}

void NewAllianceManager::LeaveAllianceData() {
  ClearData();
  TellAlliance();
}

void NewAllianceManager::OnRecvLoginPush(const Message& message) {
  // Has to be read before TellAlliance, which overwrites what PlayerInfo answers. The welcome
  // below needs both: none before and one now, and a seekers' panel that was closed. An ordinary
  // login thus shows none.
  const bool hadNone = !PlayerInfo::HasAlliance();
  // Without an alliance the push has none of this, which reads as empty.
  const auto push = GameBase::Packet::Read<pb::LoginPushMsg>(message);
  const pb::LoginPushAllianceMsg& own = push.allianceinfo();
  AllianceId = own.allianceid();
  AllianceTag = own.tag();
  AllianceName = own.name();
  AllianceLevel = own.level();
  MyRank = static_cast<AllianceRank>(own.rank());
  // He has founded one, or was taken in, while the connection was lost.
  if (TellAlliance() && hadNone && PlayerInfo::HasAlliance()) Welcome(*this);
}

void NewAllianceManager::SetAllianceApprovalCount(int value) {
  // The exchange stores the new value and returns the old one. From 3 to 3 nothing is sent; from 3
  // to 5 the 5 is in place before the listeners hear of it.
  if (std::exchange(AllianceApprovalCount, value) == value) return;
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_APPROVAL_COUNT_UPDATE);
}

void NewAllianceManager::SetAllianceHelpCountTotal(int value) {
  if (std::exchange(AllianceHelpCount, value) == value) return;
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_HELP_COUNT_UPDATE);
}

void NewAllianceManager::SetAllianceHelpCountAdd(int value) {
  // A difference, not a total, so it isn't compared with the old count and the message goes out
  // even for 0.
  AllianceHelpCount += value;
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_HELP_COUNT_UPDATE);
}

void NewAllianceManager::SetAllianceHelpCountSub(int value) {
  // Never falls below 0, and a negative value takes nothing away: 3 less 5 gives 0, and 3 less -2
  // stays 3.
  AllianceHelpCount = std::max(AllianceHelpCount - std::max(value, 0), 0);
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_HELP_COUNT_UPDATE);
}

void NewAllianceManager::SetAllianceGiftPanel1Count(int value) {
  if (std::exchange(AllianceGiftPanel1Count, value) == value) return;
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_GIFT_PANEL1_COUNT_UPDATE);
}

void NewAllianceManager::SetAllianceGiftPanel3Count(int value) {
  if (std::exchange(AllianceGiftPanel3Count, value) == value) return;
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_GIFT_PANEL3_COUNT_UPDATE);
}

void NewAllianceManager::SetAllianceGiftPanel3CountAdd(int value) {
  AllianceGiftPanel3Count += value;
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_GIFT_PANEL3_COUNT_UPDATE);
}

void NewAllianceManager::OnRecvCount(const Message& message) {
  const int value = ParamOf(message);
  switch (GameBase::Packet::Of(message).PacketCmdID) {
    case ProtoDef::PUSH_ALLIANCE_HELP_COUNT_TOTAL:
      Log::Info("联盟帮助红点=", value);
      return SetAllianceHelpCountTotal(value);
    case ProtoDef::PUSH_ALLIANCE_HELP_COUNT_ADD:
      Log::Info("联盟帮助红点+", value);
      return SetAllianceHelpCountAdd(value);
    case ProtoDef::PUSH_ALLIANCE_HELP_COUNT_SUB:
      Log::Info("联盟帮助红点-", value);
      return SetAllianceHelpCountSub(value);
    case ProtoDef::PUSH_ALLIANCE_APPROVAL_COUNT:
      return SetAllianceApprovalCount(value);
    case ProtoDef::PUSH_ALLIANCE_GIFT_PANEL1_COUNT:
      return SetAllianceGiftPanel1Count(value);
    case ProtoDef::PUSH_ALLIANCE_GIFT_PANEL3_COUNT:
      return SetAllianceGiftPanel3Count(value);
    case ProtoDef::PUSH_ALLIANCE_GIFT_PANEL3_COUNT_ADD:
      // New boxes to claim also mean that no gift is left to send, as far as the badges go. The
      // first count sends its message only if it wasn't 0 already.
      SetAllianceGiftPanel1Count(0);
      return SetAllianceGiftPanel3CountAdd(value);
    default:
      break;
  }
}

// A member has helped with something that the player builds or researches.
void NewAllianceManager::OnRecvAllianceHelpBehelp(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::AllianceHelpPush>(message);
  const UserQueueMsg* queue = UserQueue::instance().GetQueueById(push.queueid());
  // The queue may be gone by the time the push arrives; then there is nothing to name and no text
  // appears.
  if (!queue) return;
  auto tell = [&](const char* text, int subject) {
    UIManager::Tell(text, AsWritten(push.nickname()), Language::GetLang(subject));
  };
  // What targetId refers to depends on the type: a row of the research table, or one of the
  // player's buildings. If it can't be found, the text is left out.
  if (queue->type == UserQueue::SCIENCE) {
    auto* row = ConfigLoader::Row<ConfResearch>(static_cast<int>(queue->targetId));
    if (row) tell("alliance_help_tip_3", row->Name);
  } else if (queue->type == UserQueue::BUILDING) {
    const auto& buildings = CityManager::instance().MyAllBuildings();
    auto* building = buildings.TryGetValue(queue->targetId);
    if (building && (*building)->BuildData()) tell("alliance_help_tip_2", (*building)->BuildData()->Name);
  }
}

void NewAllianceManager::OnRecvApplyAccepted(const Message& message) {
  const auto accepted = GameBase::Packet::Read<pb::AllianceCreateResp>(message);
  // Before Welcome, which reads the tag and name set here.
  EnterAllianceData(accepted.info(), false);
  Welcome(*this);
}

void NewAllianceManager::OnRecvAllianceBeInvited(const Message& message) {
  // Queued instead of opened on the spot. The lambda holds its own copy of the record, since the
  // message may be gone when its turn comes.
  UIManageMessager::instance().EqueueMainUI(
      [alliance = GameBase::Packet::Read<pb::AllianceCreateResp>(message).info()] {
        UIManager::Open(AllianceInvitation{alliance});
      });
}

void NewAllianceManager::OnRecvNameOrTagChangePush(const Message& message) {
  const auto change = GameBase::Packet::Read<pb::StringPairMsg>(message);
  if (change.key() == "1") AllianceTag = change.value();
  if (change.key() == "2") AllianceName = change.value();
}

void NewAllianceManager::OnRecvExpChangePush(const Message& message) {
  // The level travels in the field itemid. Only a change of level is announced; a push that leaves
  // it the same ends here.
  const int level = GameBase::Packet::Read<pb::ItemLongSpecMsg>(message).itemid();
  if (std::exchange(AllianceLevel, level) == level) return;
  MsgDef::MSG_ALLIANCE_ALLIANCE_LEVEL_UPDATE.Send(level);
}

void NewAllianceManager::OnRecvMyRankChange(const Message& message) {
  MyRank = static_cast<AllianceRank>(ParamOf(message));
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_MY_RANK_UPDATE);
}

void NewAllianceManager::OnRecvMembersizeChange(const Message&) {
  // The push's content isn't needed: that the number of members changed is enough to make the kept
  // lists and records out of date.
  ClearAllCache();
}

void NewAllianceManager::OnRecvAllianceBeKicked(const Message&) {
  // First out, then told: the members' windows are closed by the time the text appears.
  LeaveAllianceData();
  UIManager::Tell("alliance_label_self_kicked_out");
}
