/*
 * Keeps the list of places a caravan can visit and the merchants the player owns, sends the
 * market's requests, and does the arithmetic for planning and following a trip. Most answers come
 * back through the handlers registered in OnStart, which store them and tell the panels by
 * messages. A member list also sets a timer that asks for the next one when the merchant on offer
 * changes, as long as the market panel is open. The trip itself isn't stored here: its state is
 * read from the market march in WorldMapMarch on each call.
 */
#include "features/alliance/market/MarketManager.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/tables/SystemTables.h"
#include "engine/values/Log.h"
#include "features/alliance/market/MarketInfoPanel.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/BuffDef.h"
#include "player/PlayerInfo.h"
#include "player/RoleData.h"
#include "player/UserBuff.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(MarketManager)

namespace {

constexpr int kTradesToday = 19;  // the day's counter

// The fraction of the buff's value is dropped, so 2.9 counts as 2.
int BuffOf(int type) {
  return static_cast<int>(UserBuff::instance().GetBuffValue(type).GetValue());
}

}  // namespace

bool MarketManager::IsFort(const pb::AllianceMember& member) {
  return member.type() == 1;
}

// ---- requests

void MarketManager::OnStart() {
  BaseGameSingleton::OnStart();
  // These handlers are tied to the packet and not to a request, so a member list is handled the
  // same way whichever caller asked for it.
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &MarketManager::OnGreeted);
  Listen(Packet(ProtoDef::PUSH_MARKET_GET_MEMBER), &MarketManager::OnMembers);
  Listen(Packet(ProtoDef::MARKET_TRADE), &MarketManager::OnTrade);
  Listen(Packet(ProtoDef::MARKET_BUY_MERCHANT), &MarketManager::OnMerchantBought);
}

void MarketManager::GetMemberRequest() {
  NetworkService::GameClientSend(ProtoDef::MARKET_GET_MEMBER, pb::EmptyReq());
}

void MarketManager::TradeRequest(const std::vector<pb::PointMsg>& myList) {
  pb::WorldMarketDepartReq request;
  request.mutable_points()->Assign(myList.begin(), myList.end());
  NetworkService::GameClientSend(ProtoDef::MARKET_TRADE, request);
  SDKManager::instance().SDKTrackGameEvent(SDKManager::TRACK_EVENT_TYPE_SOCIAL, "caravan_market", "1");
}

void MarketManager::BuyMerchantRequest(int merchantId) {
  NetworkService::GameClientSend(ProtoDef::MARKET_BUY_MERCHANT, Plain::Int32(merchantId));
}

void MarketManager::GetInfoRequest() {
  Ask(this, ProtoDef::MARKET_GET_INFO, pb::EmptyReq(), [](const auto& trip) {
    // IsTrading is read when the answer arrives, so the panel follows the trip only if it is still
    // going on by then.
    UIManager::Open(MarketTrip{trip, IsTrading()});
  });
}

void MarketManager::TradeCompleteRequest() {
  NetworkService::GameClientSend(ProtoDef::IMMEDIATELY_USER_MARKET, pb::EmptyReq());
}

void MarketManager::ClearData() {
  // Without the cancel, the timer would still fire after the data was cleared. A check left
  // pending would make the next list be taken for the answer to a login.
  renewal.Cancel();
  isChecking = false;
}

// Whoever looks at the market may have hired a merchant, or set out, without hearing of it.
void MarketManager::OnGreeted(const Message&) {
  // With the panel closed there is nothing to bring up to date, and an unmarked answer would open
  // it.
  if (!UIManager::instance().Opening(UIConst::MarketPanel)) return;
  isChecking = true;
  GetMemberRequest();
}

void MarketManager::OnMembers(const Message& message) {
  const auto list = GameBase::Packet::Read<pb::AllianceMemberListResp>(message);
  myMerchant.assign(list.mymarkets().begin(), list.mymarkets().end());
  freeMerchant = list.marketid();
  refreshTime = list.time();
  // The exchange uses the mark up, so only the first list after a login skips ShowPlaces. Lists
  // after that replace the places again.
  if (!std::exchange(isChecking, false)) {
    ShowPlaces(list);
  } else if (IsTrading()) {
    Dispatcher::Send(MsgDef::MSG_MARKET_TRADE_START);
  } else {  // the places that he has chosen stay
    MsgDef::MSG_MARKET_NEW_MERCHANT.Send(freeMerchant);
  }
  constexpr int kLeast = 5;
  // The next request is at least 5 seconds away. If the server's time has already passed, or is 0,
  // the timer would otherwise be due at once, and each answer would bring the next request.
  renewal.Set(std::max(refreshTime, TimeUtils::GetCurrentTimeSec() + kLeast), [this] { Renew(); });
}

void MarketManager::ShowPlaces(const pb::AllianceMemberListResp& list) {
  allianceMember.clear();
  for (const pb::AllianceMember& member : list.members()) {
    // Each list makes new const objects, so a panel that still holds members of the last list
    // keeps them alive and unchanged.
    allianceMember.push_back(std::make_shared<const pb::AllianceMember>(member));
  }
  if (UIManager::instance().Opening(UIConst::MarketPanel)) {
    Dispatcher::Send(MsgDef::MSG_ALL_UPDATE);
  } else {
    UIManager::instance().OpenUI(UIConst::MarketPanel);
  }
}

// The offer has changed. The answer opens the panel, so nobody asks once the player has turned to something
// else.
void MarketManager::Renew() {
  if (UIManager::instance().Opening(UIConst::MarketPanel)) GetMemberRequest();
}

void MarketManager::OnTrade(const Message&) {
  Dispatcher::Send(MsgDef::MSG_MARKET_TRADE_START);
}

void MarketManager::OnMerchantBought(const Message& message) {
  const int merchantId = GameBase::Packet::Read<pb::Int32Resp>(message).param();
  // An id that is already owned is logged and not announced, which keeps a repeated answer from
  // adding the merchant twice.
  if (IsHaveMerchant(merchantId)) return Log::Error("???", merchantId);
  myMerchant.push_back(merchantId);
  MsgDef::MSG_MARKET_NEW_MERCHANT.Send(merchantId);
}

// ---- merchants

const ConfBuildingMatket::Item* MarketManager::MerchantOf(int merchantId) {
  auto* row = ConfigLoader::Row<ConfBuildingMatket>(merchantId);
  if (!row) Log::Error("???", merchantId);
  return row;
}

bool MarketManager::IsHaveMerchant(int merchantId) const {
  return std::ranges::count(myMerchant, merchantId) > 0;
}

bool MarketManager::IsUnlockMerchant(int merchantId) {
  auto* row = MerchantOf(merchantId);
  // A merchant without a row counts as locked. Otherwise the castle's level has to reach the row's
  // Unlock, equality included.
  return row && row->Unlock <= CityManager::instance().GetBuildingLevel(BuildingType::CASTLE);
}

std::vector<int> MarketManager::GetUnlockMerchant() const {
  std::vector<int> merchants;
  for (const auto& row : ConfigLoader::Get<ConfBuildingMatket>().dict) {
    if (IsUnlockMerchant(row.Id)) merchants.push_back(row.Id);
  }
  // False sorts before true, so merchants not yet owned lead, and the negated id puts higher ids
  // first within each group. With 1, 2 and 3 unlocked and 3 owned, the order is 2, 1, 3.
  std::ranges::sort(merchants, {}, [this](int id) { return std::pair(IsHaveMerchant(id), -id); });
  return merchants;
}

// ---- counts

int MarketManager::GetCurAccessCount() {
  return BuffOf(BuffDef::Buff_MARKET_ACCESS_NUMBER);
}

int MarketManager::GetAccessCount(int level) {
  // 0 stands for the highest level here, so it can't be used to ask about a market that isn't
  // built.
  if (level == 0) level = CityManager::GetBuildingMaxLevelInExcel(BuildingType::MARKET);
  auto* row = CityManager::GetBuildingByTypeAndLevelInExcel(BuildingType::MARKET, level);
  if (!row) return 0;
  for (const auto& [effect, value] : row->EffectBuff) {
    if (effect == BuffDef::Buff_MARKET_ACCESS_NUMBER) return static_cast<int>(value);
  }
  return 0;
}

int MarketManager::GetAccessUnlockLevel(int index) {
  const int highest = CityManager::GetBuildingMaxLevelInExcel(BuildingType::MARKET);
  // Going up from 1 finds the lowest level that fits. If levels 1 to 3 give 1, 1 and 2 places,
  // index 2 yields level 3. The count has to match exactly; an index that no level gives is logged
  // and yields 0.
  for (int level = 1; level <= highest; ++level) {
    if (GetAccessCount(level) == index) return level;
  }
  Log::Error("???", index);
  return 0;
}

int MarketManager::GetUsedTradeCount() {
  return static_cast<int>(DayCount::GetValue(kTradesToday));
}

int MarketManager::GetMaxTradeCount() {
  if (CityManager::instance().GetBuildingLevel(BuildingType::MARKET) == 0) return 0;
  const int count = Parameters::Int("MarketCount", 0);
  // The buff adds trips only to a positive base count: a base of 2 with a buff of 1 gives 3, but a
  // base of 0 stays 0.
  return count > 0 ? count + BuffOf(BuffDef::Buff_TRADE_ADDITIONAL_TIMES) : 0;
}

// ---- the trip that goes on

bool MarketManager::IsTrading() {
  return WorldMapMarch::instance().GetMarketMarchResp() != nullptr;
}

// A caravan keeps when it set out and how long it takes where others keep how they gather.
float MarketManager::GetProcess() {
  const auto march = WorldMapMarch::instance().GetMarketMarchResp();
  // No march, or one without a duration, counts as finished, which also avoids dividing by zero.
  // The result isn't limited to 1: a trip of 600 seconds begun at 1000 stands at 0.25 at 1150, and
  // at 1.5 at 1900.
  if (!march || march->gatherspeed() < 1) return 1;
  return static_cast<float>(TimeUtils::GetCurrentTimeSec() - march->gatherstarttime()) /
         static_cast<float>(march->gatherspeed());
}

int MarketManager::GetRemainTime() {
  const auto march = WorldMapMarch::instance().GetMarketMarchResp();
  if (!march) return 0;
  // The same trip has 1000 + 600 - 1150 = 450 seconds left; once overdue it stays at 0.
  return std::max(march->gatherstarttime() + march->gatherspeed() - TimeUtils::GetCurrentTimeSec(), 0);
}

std::array<int, 2> MarketManager::GetTarget() {
  const auto march = WorldMapMarch::instance().GetMarketMarchResp();
  return march ? std::array{march->targetpoint().x(), march->targetpoint().y()} : std::array{0, 0};
}

// ---- planning a trip

double MarketManager::GetTradeDistance(int x1, int y1, int x2, int y2) {
  // One -1 is enough to replace both coordinates with the player's city, so a tile can't be named
  // by half.
  if (x2 == -1 || y2 == -1) {
    const Vector2Int home = PlayerInfo::City();
    x2 = home.x;
    y2 = home.y;
  }
  const auto x = static_cast<float>(x2 - x1), y = static_cast<float>(y2 - y1);
  return std::sqrt(x * x + y * y);
}

int MarketManager::GetTradeTime(double distance) {
  const int pace = Parameters::Int("MarketSpeed", 0);
  // A missing or zero speed gives a time of 0 instead of being passed on to the march formula.
  if (pace < 1) return 0;
  constexpr int kCaravans = pb::WorldMarchResp::ALLIANCE_MARKETER;
  const float more = UserBuff::instance().GetBuffValue(BuffDef::Buff_MARCH_SPEED).GetRate({kCaravans});
  // The buff is a rate on top of the base speed: 0.25 with a pace of 40 gives 50.
  return WorldMapMarch::CalcMarketMarchTime(distance, 0, (more + 1) * pace);
}

// The shortest way for each set of places by the one that it ends at.
int MarketManager::GetTotalTradeTime(const Members& myList) {
  const size_t count = myList.size();
  if (count == 0) return 0;
  auto leg = [&](size_t from, size_t to) {
    const auto& a = myList[from]->info();
    const bool isHome = to == count;
    return GetTradeTime(GetTradeDistance(a.x(), a.y(), isHome ? -1 : myList[to]->info().x(),
                                         isHome ? -1 : myList[to]->info().y()));
  };
  // Column count holds the way home from each place. The first leg of a trip uses it too, since
  // the distance is the same in both directions.
  std::vector<std::vector<int>> legs(count, std::vector<int>(count + 1));
  for (size_t from = 0; from < count; ++from) {
    for (size_t to = 0; to <= count; ++to) legs[from][to] = leg(from, to);
  }
  // As a 64-bit number, the int32 maximum can have a leg added to it without overflow.
  constexpr int64_t kNever = std::numeric_limits<int32_t>::max();
  // best[visited][last] is the least time to leave home, see the places whose bits are set in
  // visited, and stand at last. Each further place doubles the number of rows, so time and memory
  // grow quickly with the list.
  std::vector<std::vector<int64_t>> best(size_t{1} << count, std::vector<int64_t>(count, kNever));
  for (size_t first = 0; first < count; ++first) best[size_t{1} << first][first] = legs[first][count];
  // Adding a place always makes the mask larger, so in ascending order each row is final before it
  // is read. Say home to A takes 10, home to B 12 and A to B 4: the row for both holds 14 ending
  // at B and 16 ending at A.
  for (size_t visited = 1; visited < best.size(); ++visited) {
    for (size_t last = 0; last < count; ++last) {
      if (best[visited][last] == kNever) continue;
      for (size_t next = 0; next < count; ++next) {
        if (visited >> next & 1) continue;
        int64_t& time = best[visited | size_t{1} << next][next];
        time = std::min(time, best[visited][last] + legs[last][next]);
      }
    }
  }
  // The last row has all bits set, and only the way home is still to be added. In the example both
  // ends give 26, as 14 + 12 and 16 + 10.
  int64_t shortest = kNever;
  for (size_t last = 0; last < count; ++last) {
    shortest = std::min(shortest, best.back()[last] + legs[last][count]);
  }
  return static_cast<int>(shortest);
}

MarketManager::Members MarketManager::GetAllianceMemberWithoutMe() const {
  Members others = allianceMember;
  // Only a member entry with the player's own uid goes; the fortress stays whatever uid it
  // carries. The work is done on a copy, so allianceMember keeps the server's order.
  std::erase_if(others, [me = PlayerInfo::Uid()](const Member& member) {
    return member->type() == 0 && member->info().uid() == me;
  });
  AllianceMemberListSort(others);
  return others;
}

bool MarketManager::OffersNewMerchant(const pb::AllianceMember& member) const {
  return member.marketid() >= 1 && !IsHaveMerchant(member.marketid());
}

void MarketManager::AllianceMemberListSort(Members& myList) const {
  std::ranges::stable_sort(myList, {}, [this](const Member& member) {
    const auto& at = member->info();
    // The tuple is compared from left to right: fortress first, then places with a merchant the
    // player lacks, then the higher caravan value, then the shorter way from the city. The uid
    // settles what is still equal, so the order doesn't change between lists.
    return std::tuple(!IsFort(*member), !OffersNewMerchant(*member), -member->caravan(),
                      GetTradeDistance(at.x(), at.y(), -1, -1), at.uid());
  });
}

bool MarketManager::IsShowWarningForGoMarketUseTime() {
  constexpr std::string_view kKey = "lastMarketWarningDay";
  const std::string today = TimeUtils::GetTimeSecondsWithComma(TimeUtils::GetCurrentTimeSec());
  // Asking also records: the call that returns true stores the string, and further calls return
  // false while it stays the same. Call this only when the warning will really be shown.
  if (LocalDataManager::GetString(kKey) == today) return false;
  LocalDataManager::SetString(kKey, today);
  return true;
}
