/*
 * Keeps the player's side of the fortune game: the gifts by slot, the number of the next draw and
 * the state of the day's coins. Requests go out through Ask, and their answers, like the pushes
 * from the server, are written into these fields before a message or a callback tells others.
 * Readers such as GetAliveGift and GetGetGiftCost work out their results from the fields on each
 * call and store nothing. Answers are merged into RewardInfo slot by slot, so a new round has to
 * empty it first.
 */
#include "features/minigames/oracle/UranaiManager.h"

#include <random>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "features/events/ActivityManager.h"
#include "features/events/ActivityTemplate.h"
#include "features/quests/UserMission.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/SwitchServerData.h"
#include "player/UserResource.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UranaiManager)

namespace {

void BeginRound(const ActivityPointer&) {
  // TakeGifts only adds or overwrites slots, so without this a slot that the new answer does not
  // name would keep its gift from the round before.
  UranaiManager::instance().RewardInfo.clear();
  UranaiManager::instance().GetInfoRequest({});
}

const EventPage events{
    {.templateId = UranaiManager::EVENT_TYPE,
     .ask = BeginRound,
     .panels = {&UIConst::UranaiGiftPanel, &UIConst::UranaiHistoryPanel, &UIConst::UranaiResPanel}}};

}  // namespace

void UranaiManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &UranaiManager::OnRecvLogin);
  Listen(Packet(ProtoDef::PUSH_URANAI_DAILY_STATE), &UranaiManager::OnRecvPushDailyState);
}

void UranaiManager::ClearData() {
  RewardInfo.clear();
  CurrDrawNum = GainDivinationMoneyState = TotalRechargeGoldNum = 0;
}

bool UranaiManager::IsUranaiOpen() {
  constexpr int kSwitch = 18;
  return SwitchServerData::instance().GetSwitchBool(kSwitch) &&
         ActivityManager::instance().GetActivityOpen(EVENT_TYPE) > 0;
}

// ---- requests

void UranaiManager::OpenUI() {
  // The panel opens from the callback, after Take, and so finds the new table when it first draws
  // itself.
  GetInfoRequest({this, [] { UIManager::instance().OpenUI(UIConst::UranaiPanel); }});
}

void UranaiManager::GetInfoRequest(Granted<> then) {
  Ask(this, ProtoDef::URANAI_GET_INFO, pb::EmptyReq(), [this, then](const auto& table) {
    Take(table);
    then();
  });
}

// They are mixed first, so that nobody knows where his gifts will lie.
void UranaiManager::SetGiftRequest(std::vector<int> select, Granted<> then) {
  // The list came by value, so the mixing leaves the order in the caller's own selection alone.
  std::ranges::shuffle(select, std::mt19937(std::random_device()()));
  pb::MultiInt32Req request;
  request.mutable_params()->Assign(select.begin(), select.end());
  Ask(this, ProtoDef::URANAI_SET_GIFT, request, [this, then](const auto& table) {
    // Take comes first: those who hear the success message draw the slots from RewardInfo, which
    // must hold the new gifts by then.
    Take(table);
    Dispatcher::Send(MsgDef::MSG_URANAI_SET_GIFT_SUCCESS);
    then();
  });
}

void UranaiManager::GetGiftRequest(Granted<pb::DivinationDarwInfoResp> then) {
  Ask(
      this, ProtoDef::URANAI_GET_GIFT, pb::EmptyReq(),
      [this, then](const auto& draw) {
        // The table is brought up to date before the caller hears of the draw, so IsSetGift inside
        // the callback already counts this gift as taken. Whoever needs the state before the draw
        // must read it before asking.
        TakeGifts(draw.rewardinfo(), draw.currdrawnum());
        then(draw);
      },
      then.Refused());
}

void UranaiManager::GetResByDailyRequest() {
  Ask(this, ProtoDef::URANAI_GET_RES_BY_DAILY, pb::EmptyReq(), [this](const auto& coins) {
    Take(coins);
    Dispatcher::Send(MsgDef::MSG_URANAI_DAILY_STATE_UPDATE);
  });
}

void UranaiManager::GetResInfoRequest(Granted<> then) {
  Ask(this, ProtoDef::URANAI_GET_RES_INFO, pb::EmptyReq(), [this, then](const auto& coins) {
    Take(coins);
    then();
  });
}

// ---- what the server tells

template<class List>
void UranaiManager::TakeGifts(const List& gifts, int draw) {
  // The server's number is turned into an index from 0: draw 1 becomes 0 and draw 4 becomes 3. A 0
  // stays 0, so the index is not negative.
  CurrDrawNum = std::max(draw - 1, 0);
  for (const pb::DivinationRewardInfo& gift : gifts) RewardInfo[gift.rewardindex()] = gift;
  Dispatcher::Send(MSG_URANAI_TABLE_UPDATE);
}

void UranaiManager::Take(const pb::DivinationRewardPondResp& table) {
  GainDivinationMoneyState = table.gaindivinationmoneystate();
  TakeGifts(table.rewardinfo(), table.currdrawnum());
}

void UranaiManager::Take(const pb::DivinationMoneyUIResp& coins) {
  TotalRechargeGoldNum = coins.totalrechargegoldnum();
  GainDivinationMoneyState = coins.gaindivinationmoneystate();
}

void UranaiManager::OnRecvLogin(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::LoginPushMsg>(message);
  Take(push.divinationinfo());
}

void UranaiManager::OnRecvPushDailyState(const Message& message) {
  GainDivinationMoneyState = GameBase::Packet::Read<pb::Int32Resp>(message).param();
  Dispatcher::Send(MsgDef::MSG_URANAI_DAILY_STATE_UPDATE);
}

// ---- questions

int UranaiManager::GetGetGiftCost() const {
  const std::vector<int> costs = Parameters::Ints("FreeDrawCost");
  // The index picks the price directly: with three costs, CurrDrawNum 2 gives the third, and 3
  // gives -1.
  return CurrDrawNum < std::ssize(costs) ? costs[CurrDrawNum] : -1;
}

UranaiManager::DailyState UranaiManager::GetDailyState() const {
  // Asked first, because the day's points stay high after the coins were claimed and would make
  // them look claimable again.
  if (GainDivinationMoneyState != 0) return Claimed;
  const std::vector<int> condition = Parameters::Ints("FreeDrawConditionDaily");
  // The first number is the points needed. Without a condition in the tables the state stays at
  // Working.
  return !condition.empty() && UserMission::instance().TotalDailyPoint >= condition[0] ? Claimable : Working;
}

bool UranaiManager::IsShowBigRedPoint() const {
  return GetDailyState() == Claimable ||
         UserResource::instance().GetResourceByType(RewardIds::URANAI) >= GetGetGiftCost();
}

int UranaiManager::GetLastGift() const {
  int slot = -1, latest = 0;
  for (const auto& [index, gift] : RewardInfo) {
    // An untouched gift has drawnum 0 and cannot beat the starting 0. With drawnum 0, 2 and 1 in
    // slots 0, 1 and 2 the answer is slot 1.
    if (gift.drawnum() > latest) slot = index, latest = gift.drawnum();
  }
  return slot;
}

std::vector<int> UranaiManager::GetAliveGift() const {
  std::vector<int> slots;
  for (const auto& [index, gift] : RewardInfo) {
    if (gift.drawnum() < 1) slots.push_back(index);
  }
  return slots;
}

UranaiManager::Gift UranaiManager::GiftAt(int slot) const {
  auto* gift = RewardInfo.TryGetValue(slot);
  auto* row = gift ? ConfigLoader::Row<ConfPurchaseFreeDrawShop>(gift->rewardid()) : nullptr;
  // A slot without an entry, an id without a row and a row without items all give null, so callers
  // may read the first item of any gift they get.
  return row && !row->ItemID.empty() ? row : nullptr;
}
