/*
 * Keeps the lord's record, profile and power as the server last sent them, and works out levels,
 * experience and VIP from that record and the config tables. OnStart ties packets to handlers.
 * Login fills the state, later packets replace the record or the power as a whole, and a handler
 * that reports a gain compares the old value with the new one before it sends an event. Requests
 * mostly just send, and their effect comes back through those handlers. Views of other lords go
 * through a queue, where AskForView sends for the front viewer and TakeViewer removes him and asks
 * for the next.
 */
#include "features/hero/UserGeneral.h"

#include <cmath>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/ShopTables.h"
#include "features/hero/GeneralOtherPanel.h"
#include "features/hero/GeneralUpgradePanel.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/BuffDef.h"
#include "player/Rewards.h"
#include "player/SwitchServerData.h"
#include "player/bag/BagUse.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManageMessager.h"
#include "ui/toasts/UILogPanel.h"

REGISTER_COMPONENT(UserGeneral)

namespace {

// Covers items whose effect is PROMPTLY_ADD_VIP_POINT. The VIP level is looked up at each call, so
// the refusal follows the record as it is at that moment.
const BagUse vipPoints{
    {.isFor = [](const ConfItem::Item&, int effect) { return effect == BuffDef::PROMPTLY_ADD_VIP_POINT; },
     .refusal =
         [](const ConfItem::Item&) {
           return UserGeneral::instance().CanUpVipLevel() ? "" : Language::GetLang("hero_level_max");
         }}};

constexpr int kVipSwitch = 8, kSecondInfoSwitch = 32;

// What is still missing to the last row of a table of levels.
template<class Table>
int64_t MissingToTheTop(int level, int64_t have) {
  // Adds the Exp of the current level's row and of those above it, then takes off what is already
  // earned inside the current level. With rows 1, 2, 3 of 100, 200, 300, level 2 and 50 earned, it
  // gives 200 - 50 + 300 = 450.
  int64_t sum = 0;
  for (const auto& row : ConfigLoader::Get<Table>().dict) {
    if (row.Id >= level) sum += row.Exp;
    if (row.Id == level) sum -= have;
  }
  return sum;
}

int Portions(int64_t points, int each) {
  // Rounds up, since a part of an item can't be used: 450 points in items of 200 make 2.25, so 3
  // items. An item worth nothing gives 0 instead of a division by zero.
  if (each <= 0) return 0;
  return static_cast<int>(std::ceil(static_cast<float>(points) / static_cast<float>(each)));
}

}  // namespace

UserGeneral::UserGeneral()
    : general(std::make_unique<pb::UserGeneralMsg>()), profile(std::make_unique<pb::UserProfileMsg>()) {}
// Defined here because unique_ptr needs the complete protobuf types to delete them, and the header
// only declares those.
UserGeneral::~UserGeneral() = default;

void UserGeneral::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserGeneral::OnRecvLoginMsg);
  Listen(Packet(ProtoDef::PUSH_USERGENERAL_UPDATE), &UserGeneral::OnRecvUserGeneralUpdate);
  // The answer to EQUIP_UPBODY is read as a whole UserGeneralMsg too, so it shares the handler of
  // the pushed record.
  Listen(Packet(ProtoDef::EQUIP_UPBODY), &UserGeneral::OnRecvUserGeneralUpdate);
  for (int opcode :
       std::initializer_list<int>{ProtoDef::GENERAL_CHANGE_NAME, ProtoDef::GENERAL_CHANGE_PHOTO,
                                  ProtoDef::GENERAL_CHANGE_CATCH, ProtoDef::GENERAL_CHANGE_IMAGE}) {
    Listen(Packet(opcode), &UserGeneral::OnRecvGeneralChange);
  }
  Listen(Packet(ProtoDef::PUSH_GENERALVIEW_MSG), &UserGeneral::OnRecvGeneralOtherView);
  Listen(Packet(ProtoDef::PUSH_POWER_MSG), &UserGeneral::OnRecvPowerMsg);
  for (int opcode : Packets()) Listen(Packet(opcode), &UserGeneral::OnTalents);
  Listen(Packet(ProtoDef::PUSH_GENERAL_UPGRADE), &UserGeneral::OnRecvGeneralUpdate);
  Listen(Packet(ProtoDef::VIP_GET_FREE), &UserGeneral::OnRecvVipGetFree);
  Listen(Packet(ProtoDef::VIP_GET_POINT), &UserGeneral::OnRecvVipGetPoint);
}

// The messages are emptied in place, so references handed out by UserGeneralMsg() and
// UserProfileMsg() stay valid. Level() falls back to 0, which OnRecvUserGeneralUpdate takes as a
// sign that there is no earlier record to compare with.
void UserGeneral::ClearData() {
  MyKingOffical = 0;
  viewers.clear();
  profile->Clear();
  Power = 0;
  general->Clear();
  Talents = {};
  // A level window that is still queued keeps its own record. Later levels will no longer be added
  // to it.
  newLevel.reset();
}

void UserGeneral::OnRecvLoginMsg(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  *general = login->general();
  *profile = login->profile();
  // Set directly and not through OnRecvPowerMsg, so the power that comes with a login isn't shown
  // as a gain.
  Power = login->power();
  GameUid = login->gameuid();
  TakeLogin(*login);
  Dispatcher::Send(MsgDef::MSG_USERGENERAL_UPDATE);
}

// During a login a record may come before the login's own: nothing was gained then.
void UserGeneral::OnRecvUserGeneralUpdate(const Message& message) {
  // These three have to be read before the assignment below, which overwrites the record they come
  // from.
  const bool isKnown = Level() > 0;
  const int oldVip = general->viplevel();
  const int64_t oldExp = GetTotalExp();
  *general = GameBase::Packet::Read<pb::UserGeneralMsg>(message);
  Dispatcher::Send(MsgDef::MSG_USERGENERAL_UPDATE);
  if (!isKnown) return;
  if (general->viplevel() != oldVip) {
    UIManager::Tell("vip_panel_10", general->viplevel());
  }
  // Totals are compared because exp starts again with each level. Going from level 1 with 90 of
  // 100 to level 2 with 20 changes the total from 90 to 120, a gain of 30, where exp alone would
  // seem to drop by 70.
  if (int64_t gained = GetTotalExp() - oldExp) {
    MsgDef::MSG_GENERAL_EXP_ADD.Send(gained);
    UILogPanel::ShowExpChange(gained);
  }
}

void UserGeneral::OnRecvGeneralChange(const Message& message) {
  *general = GameBase::Packet::Read<pb::UserGeneralMsg>(message);
  Dispatcher::Send(MsgDef::MSG_USERGENERAL_UPDATE);
  const int opcode = GameBase::Packet::Of(message).PacketCmdID;
  // OnStart binds four opcodes to this handler, so the last branch stands for
  // GENERAL_CHANGE_IMAGE. A fifth opcode bound here would get that text as well.
  const char* told = opcode == ProtoDef::GENERAL_CHANGE_NAME    ? "general_panel_21"
                     : opcode == ProtoDef::GENERAL_CHANGE_PHOTO ? "general_panel_19"
                     : opcode == ProtoDef::GENERAL_CHANGE_CATCH ? "general_panel_23"
                                                                : "general_panel_20";
  UIManager::Tell(told);
  if (opcode == ProtoDef::GENERAL_CHANGE_NAME) Dispatcher::Send(MsgDef::MSG_GENERAL_RENAME_SUCCESS);
}

void UserGeneral::OnRecvPowerMsg(const Message& message) {
  const int64_t old = Power;
  Power = GameBase::Packet::Read<pb::LongPairMsg>(message).val();
  // A power below 1 means that none was known yet. The first value is then stored without being
  // announced as a change.
  if (old < 1 || Power == old) return;
  MsgDef::MSG_POWER_UPDATE.Send(Power - old);
  UILogPanel::ShowPowerChange(Power - old);
}

void UserGeneral::OnRecvGeneralUpdate(const Message& message) {
  auto reached = GameBase::Packet::Read<pb::GeneralUpgradeMsg>(message);
  // While an earlier level window still waits, this level joins it: both rewards are merged, the
  // newer message replaces the older and the count of levels grows by one. The merge has to come
  // first, because it still reads the waiting reward.
  if (auto waiting = newLevel.lock()) {
    *reached.mutable_reward() = Rewards::RewardMsgMerge({waiting->reached.reward(), reached.reward()});
    *waiting = {std::move(reached), waiting->levels + 1};
    return;
  }
  auto told = std::make_shared<ReachedLordLevel>(std::move(reached));
  // newLevel only watches the record, and the queued lambda owns it. Once the queue lets go of the
  // lambda, lock() yields nothing and the next level gets a window of its own.
  newLevel = told;
  UIManageMessager::instance().EqueueMainUI([told] { UIManager::Open(*told); });
}

// ---- levels

int UserGeneral::Level() const {
  return general->level();
}

int64_t UserGeneral::GetExpCur() const {
  return general->exp();
}

int64_t UserGeneral::GetExpMax() const {
  auto* row = ConfigLoader::Row<ConfPlayerLevel>(Level());
  return row ? row->Exp : 0;
}

bool UserGeneral::CanUpGeneralLevel() const {
  // Takes the number of rows for the highest level, so the Ids in the table have to run from 1
  // without gaps.
  return Level() < static_cast<int>(ConfigLoader::Get<ConfPlayerLevel>().dict.size());
}

float UserGeneral::GetExpSlider() const {
  const int64_t max = GetExpMax();
  // The bar is full at the highest level, and also when the table has no row or no Exp for this
  // level, which keeps the division away from zero.
  if (!CanUpGeneralLevel() || max <= 0) return 1;
  return static_cast<float>(GetExpCur()) / static_cast<float>(max);
}

std::string UserGeneral::GetExpSliderText() const {
  std::string text = NumberUtils::GetNumberFormatComma(GetExpCur());
  if (CanUpGeneralLevel()) text += "/" + NumberUtils::GetNumberFormatComma(GetExpMax());
  return text;
}

int64_t UserGeneral::GetTotalExp() const {
  int64_t sum = GetExpCur();
  for (const ConfPlayerLevel::Item& row : ConfigLoader::Get<ConfPlayerLevel>().dict) {
    // Stops at the current level, so the rows have to be in rising order of Id.
    if (row.Id >= Level()) break;
    sum += row.Exp;
  }
  return sum;
}

int64_t UserGeneral::UpMaxGeneralLevelPoint() const {
  return MissingToTheTop<ConfPlayerLevel>(Level(), GetExpCur());
}

int UserGeneral::UpMaxGeneralLevelNeedNum(int exp) const {
  return Portions(UpMaxGeneralLevelPoint(), exp);
}

// ---- VIP

bool UserGeneral::IsVipOpen() {
  return SwitchServerData::instance().GetSwitchBool(kVipSwitch);
}

bool UserGeneral::IsVipActive() const {
  // An expiry time equal to the current second still counts as active.
  return general->vipexpiretime() >= TimeUtils::GetCurrentTimeSec();
}

bool UserGeneral::CanUpVipLevel() const {
  return general->viplevel() < static_cast<int>(ConfigLoader::Get<ConfVip>().dict.size());
}

int64_t UserGeneral::UpMaxVipLevelPoint() const {
  return MissingToTheTop<ConfVip>(general->viplevel(), general->vippoints());
}

int UserGeneral::UpMaxVipLevelNeedNum(int exp) const {
  return Portions(UpMaxVipLevelPoint(), exp);
}

bool UserGeneral::IsVipRechargeBoxHaveBuy(int showLevel) const {
  for (const pb::ItemSpecMsg& box : general->vipbundlerecord()) {
    // The first record for this level decides: a count of 1 means bought. Without a record the box
    // counts as not bought.
    if (box.itemid() == showLevel) return box.itemcount() == 1;
  }
  return false;
}

void UserGeneral::VipGetFreeRequest() {
  NetworkService::GameClientSend(ProtoDef::VIP_GET_FREE, pb::EmptyReq());
}

void UserGeneral::VipGetPointRequest() {
  NetworkService::GameClientSend(ProtoDef::VIP_GET_POINT, pb::EmptyReq());
}

void UserGeneral::OnRecvVipGetFree(const Message& message) {
  Rewards::ShowRewardMsg(GameBase::Packet::Read<pb::RewardMsg>(message));
  Dispatcher::Send(MsgDef::MSG_VIP_UPDATE);
}

void UserGeneral::OnRecvVipGetPoint(const Message& message) {
  auto points = GameBase::Packet::Read<pb::VipPointRewardMsg>(message);
  // The window depends on the VIP switch, but the update is sent either way, so listeners refresh
  // even when no window opens.
  if (IsVipOpen()) UIManager::Open(UIConst::VipPointPanel, points);
  Dispatcher::Send(MsgDef::MSG_VIP_UPDATE);
}

// ---- the lord's own looks, and other lords

bool UserGeneral::IsSecondGeneralInfo() {
  return SwitchServerData::instance().GetSwitchBool(kSecondInfoSwitch);
}

void UserGeneral::GeneralChangeNameRequest(const std::string& name, int itemId, bool useGold) {
  pb::BuildingReqMsg request;
  request.set_stringparam(name);
  request.mutable_item1()->set_itemid(itemId);
  // The choice to pay with gold travels in the isimmediately field, beside the item that could pay
  // for the change.
  request.set_isimmediately(useGold);
  NetworkService::GameClientSend(ProtoDef::GENERAL_CHANGE_NAME, request);
}

void UserGeneral::GeneralChangePhotoRequest(int id) {
  pb::BuildingReqMsg request;
  request.set_itemid(id);
  NetworkService::GameClientSend(ProtoDef::GENERAL_CHANGE_PHOTO, request);
}

void UserGeneral::GeneralChangeCatchRequest(const std::string& text, Granted<> then) {
  pb::BuildingReqMsg request;
  request.set_stringparam(text);
  // Sent with Ask and not with GameClientSend, so that the caller's callback can be run on the
  // answer.
  Ask(this, ProtoDef::GENERAL_CHANGE_CATCH, request, [then] { then(); });
}

void UserGeneral::GeneralChangeImageRequest(int id) {
  pb::BuildingReqMsg request;
  request.set_itemid(id);
  NetworkService::GameClientSend(ProtoDef::GENERAL_CHANGE_IMAGE, request);
}

void UserGeneral::GeneralOtherViewRequest(int64_t id) {
  // The id is captured here because the view that arrives doesn't carry it, and OtherLord needs
  // both.
  GetOtherGeneralInfoRequest(id, {this, [id](const pb::GeneralViewMsg& view) {
                                    UIManager::Open(OtherLord{view, id});
                                  }});
}

// One after another, since an answer doesn't say whom it is about.
void UserGeneral::GetOtherGeneralInfoRequest(int64_t id, ViewCallback action) {
  constexpr int kPatience = 10;  // seconds
  // If the front viewer's answer never came, the queue would stay blocked, since a request goes
  // out at once only for a sole viewer. Asked at 100, a call at 110 still joins the queue, while
  // one at 111 drops those who wait, without running their callbacks, and starts afresh.
  if (TimeUtils::GetCurrentTimeSec() > askedAt + kPatience) viewers.clear();
  viewers.push_back({id, std::move(action)});
  // With others ahead, nothing is sent now. TakeViewer asks for this one when his turn comes.
  if (viewers.size() == 1) AskForView();
}

void UserGeneral::AskForView() {
  if (viewers.empty()) return;
  askedAt = TimeUtils::GetCurrentTimeSec();
  // The view itself arrives as PUSH_GENERALVIEW_MSG, so nothing is done with it here. The lambda
  // that takes an int discards the front viewer's callback, and the queue moves on.
  Ask(this, ProtoDef::GENERAL_GET_OTHER_INFO, Plain::Int64(viewers.front().id), {},
      [this](int) { TakeViewer(); });
}

UserGeneral::ViewCallback UserGeneral::TakeViewer() {
  if (viewers.empty()) return {};
  // The callback is moved out before pop_front destroys its entry, and the pop comes before
  // AskForView, which reads the new front. So the next request is already sent when the caller
  // runs the returned callback.
  ViewCallback action = std::move(viewers.front().action);
  viewers.pop_front();
  AskForView();
  return action;
}

void UserGeneral::OnRecvGeneralOtherView(const Message& message) {
  TakeViewer()(GameBase::Packet::Read<pb::GeneralViewMsg>(message));
}

void UserGeneral::GetPlayerPower(int64_t userId, Granted<int64_t> action) {
  Ask(this, ProtoDef::CHAT_GET_PLAYER_POWER, Plain::Pair(userId, 0),
      [action](const auto& power) { action(power.val()); });
}
