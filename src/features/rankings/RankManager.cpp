/*
 * Fetches ranking lists from the server, keeps each for 60 seconds, and answers what the panels
 * ask about a kind of ranking. Find hands out a list that is still fresh, or asks and stores the
 * reply under its type. A change of alliance drops the alliance lists early. Titles and column
 * heads come from tables tied together by position alone, so a new ranking needs the same place in
 * kLocal, kGlobal and kTexts.
 */
#include "features/rankings/RankManager.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/scene/Time.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/RoleData.h"
#include "player/SwitchServerData.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RankManager)

namespace {

using Request = pb::RankListReq;
using Type = RankManager::RankType;
constexpr int kLikes = 4;  // the day's count that has a bit for each ranking

constexpr Type kLocal[] = {Request::ALLIANCE_POWER, Request::ALLIANCE_KILL, Request::POWER,
                           Request::LEVEL,          Request::KILL,          Request::CASTLE_LEVEL,
                           Request::RANGER_LEVEL};
constexpr Type kGlobal[] = {
    Request::FULL_ALLIANCE_POWER, Request::FULL_ALLIANCE_KILL, Request::FULL_POWER,       Request::FULL_LEVEL,
    Request::FULL_KILL,           Request::FULL_CASTLE_LEVEL,  Request::FULL_RANGER_LEVEL};

// Both views have the same rankings in the same order, with the same texts.
struct Texts {
  const char *title, *value, *second;
};
constexpr Texts kTexts[] = {{"rank_panel_9", "rank_panel_17", nullptr},
                            {"rank_panel_10", "rank_panel_18", nullptr},
                            {"rank_panel_11", "rank_panel_17", nullptr},
                            {"rank_panel_12", "rank_panel_19", "rank_panel_20"},
                            {"rank_panel_13", "rank_panel_18", nullptr},
                            {"rank_panel_21", "rank_panel_21", "general_detail_17"},
                            {"rank_panel_23", "rank_panel_19", "rank_panel_20"}};

bool IsGlobal(Type type) {
  return std::ranges::count(kGlobal, type) > 0;
}

// The place in the view's array is also the place in kTexts: LEVEL and FULL_LEVEL both stand at 3
// and share the fourth entry. A type in neither array gives 7, the end, and so null.
const Texts* TextsOf(Type type) {
  // Choosing between the arrays by reference compiles only while both have the same length.
  const auto& all = IsGlobal(type) ? kGlobal : kLocal;
  const auto place = std::ranges::find(all, type) - all;
  return place < std::ssize(kTexts) ? &kTexts[place] : nullptr;
}

std::string Say(const char* key) {
  return key ? Language::GetLang(key) : "";
}

}  // namespace

void RankManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &RankManager::OnAllianceChanged);
}

void RankManager::OnAllianceChanged(const Message&) {
  // A kept alliance list also holds the place of the alliance that the player had when it was
  // fetched. Players' lists don't depend on that and stay.
  std::erase_if(rankData, [](auto& entry) { return IsAllianceRank(entry.first); });
}

// With a fresh list, the callback runs before Find returns; otherwise it runs when the reply
// comes. The list is shared and constant, so a holder can go on using it after its entry here is
// replaced or erased.
void RankManager::Find(RankType type, Granted<List> then) {
  auto known = rankData.find(type);
  if (known != rankData.end() && Time::UnscaledNow() < known->second.until) return then(known->second.list);
  constexpr int kLast = 99;
  Request request;
  request.set_type(type);
  request.set_end(kLast);
  Ask(this, ProtoDef::RANK_GET_LIST, request, [this, type, then](const auto& reply) {
    auto list = std::make_shared<const pb::RankListResp>(reply);
    rankData[type] = {list, Time::UnscaledNow() + RANK_DATA_VALID_TIME};
    then(list);
  });
}

// Changes no count here: the cards redraw their buttons on the day count's own message. The reward
// parameter holds a resource type, then an amount; with fewer than two numbers nothing is told.
void RankManager::RankGiveLikeRequest(RankType type) {
  AudioManager::instance().PlayEffect("U_039");
  Ask(this, ProtoDef::RANK_GIVE_LIKE, Plain::Int32(type), [] {
    const std::vector<int> reward = Parameters::Ints("RankPraiseReward");
    if (reward.size() < 2) return;
    UIManager::Tell("rank_panel_8", reward[1], RewardIds::GetResourceNameByType(reward[0]));
  });
}

// ---- the kinds

std::span<const Type> RankManager::GetFirstPageType(View view) {
  return view == View::GLOBAL ? kGlobal : kLocal;
}

// The list's cache, faces, names, own id and clicks all depend on this, so a new alliance ranking
// has to be added here too.
bool RankManager::IsAllianceRank(RankType type) {
  return type == Request::ALLIANCE_POWER || type == Request::ALLIANCE_KILL ||
         type == Request::FULL_ALLIANCE_POWER || type == Request::FULL_ALLIANCE_KILL;
}

bool RankManager::IsShowGlobal(RankType type) {
  constexpr int kShowsKingdoms = 5;
  return IsGlobal(type) && SwitchServerData::instance().GetSwitchBool(kShowsKingdoms);
}

// A type without texts counts as having two columns.
bool RankManager::IsShow2Tab(RankType type) {
  const Texts* texts = TextsOf(type);
  return !texts || !texts->second;
}

bool RankManager::CanGiveLike(RankType type) {
  // The type's number is the bit's place: a count of 5, binary 101, means that types 0 and 2 have
  // had their praise.
  return (DayCount::GetValue(kLikes) >> type & 1) == 0;
}

bool RankManager::CanGiveLikeTotal() {
  // Bits 0 to 13, which make 16383. Higher bits are masked off so that they can't affect the
  // comparison.
  constexpr int64_t kAll = (1 << RANK_COUNT) - 1;
  return (DayCount::GetValue(kLikes) & kAll) != kAll;
}

// ---- texts

std::string RankManager::GetRankTitle(RankType type) {
  const Texts* texts = TextsOf(type);
  return texts ? Say(texts->title) : "";
}

std::string RankManager::GetPanel2Tab2(RankType type) {
  return Language::GetLang(IsAllianceRank(type) ? "rank_panel_15" : "rank_panel_16");
}

std::string RankManager::GetPanel2Tab3(RankType type) {
  const Texts* texts = TextsOf(type);
  return texts ? Say(texts->value) : "";
}

std::string RankManager::GetPanel2Tab4(RankType type) {
  const Texts* texts = TextsOf(type);
  return texts ? Say(texts->second) : "";
}

std::string RankManager::GetPanel2Title(RankType type) {
  return Concat(GetRankTitle(type), " - ",
                Language::GetLang(IsGlobal(type) ? "rank_panel_3" : "rank_panel_4"));
}
