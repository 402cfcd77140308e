// Looks of the castle, the frame and the troops: bought, activated, put on, taken off, and gone when their
// time is over.
#include "standin/requests/Skins.h"

#include <algorithm>

#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/world/Map.h"
#include "standin/world/Traces.h"

namespace {

using Copy = pb::UserSkinMsg;

// Throws a Refusal for an unknown id, so callers use the row without a check of their own.
const ConfPlayerSkin::Item& RowOf(int skinId) {
  auto* row = ServerTable<ConfPlayerSkin>().dict.TryGetValue(skinId);
  if (!row) throw Refusal("there is no skin " + std::to_string(skinId));
  return *row;
}

// A skin leads to its look by SkinType, and different skins may share one look. OfSkins relies on
// that to count a look once.
const ConfPlayerSkinGroup::Item& LookOf(int skinId) {
  return ServerTable<ConfPlayerSkinGroup>().dict.at(RowOf(skinId).SkinType);
}

// Searches by the id of the copy, not by the skin's id, since a player may hold several copies of
// one skin. The reference points into the player's state, so what Activate writes through it stays
// there.
Copy& Find(Player& player, int64_t id) {
  for (Copy& copy : *player.state.mutable_userskins()) {
    if (copy.id() == id) return copy;
  }
  throw Refusal("the player has no such skin");
}

// An activation time of 0 means not yet activated. With Times below 1 the skin has no end.
// Otherwise the end itself is already too late: activated at 1000 with Times 600, it is active at
// 1599 and over at 1600.
bool IsActive(const Copy& copy, int64_t now) {
  return copy.activation_time() > 0 && (RowOf(copy.skinid()).Times < 1 || copy.end_time() > now);
}

// What others see of him has changed.
void TellMap(Player& player) {
  Traces::Tell(player, WorldMapRules::OwnCity(player));
}

// Keeps one entry for each place: a new skin overwrites the one worn there, and the old copy stays
// in the player's possession. Callers check beforehand that the copy is active.
void PutOn(Player& player, const Copy& copy) {
  const int place = LookOf(copy.skinid()).Type;
  auto& worn = *player.state.mutable_userskinequips();
  auto known = std::ranges::find(worn, place, [](auto& one) { return one.skin_type(); });
  pb::UserSkinEquipMsg& one = known == worn.end() ? *worn.Add() : *known;
  // Both ids are kept because TakeOff looks for the copy's id, while Worn answers with the skin's
  // id.
  one.set_id(copy.id());
  one.set_skin_type(place);
  one.set_skinid(copy.skinid());
  TellMap(player);
}

void TakeOff(Player& player, int64_t id) {
  auto& worn = *player.state.mutable_userskinequips();
  auto rest = std::remove_if(worn.begin(), worn.end(), [&](auto& one) { return one.id() == id; });
  // Taking off what isn't worn is no error. It leaves before TellMap, as nothing that others see
  // has changed.
  if (rest == worn.end()) return;
  worn.erase(rest, worn.end());
  TellMap(player);
}

// New ids continue from the highest one held: with copies 1, 2 and 5 the next is 6. Once copy 5 is
// gone, its number can come back, so a worn entry must not outlive its copy.
void Add(Player& player, int skinId, int64_t count, pb::AddUserSkinsResp& added) {
  int64_t last = 0;
  for (const Copy& copy : player.state.userskins()) last = std::max(last, copy.id());
  for (int64_t i = 0; i < count; ++i) {
    Copy& copy = *player.state.add_userskins();
    copy.set_id(++last);
    // No activation time is set, so IsActive says no until Activate has been called for the copy.
    copy.set_skinid(skinId);
    *added.add_userskinmsg() = copy;
  }
}

// Counts copies whether they are activated or not.
int64_t CountCopies(const Player& player, int skinId) {
  return std::ranges::count(player.state.userskins(), skinId, &Copy::skinid);
}

void GiveCopies(Player& player, int skinId, int64_t amount) {
  // An id without a row is passed over silently here, while RowOf would refuse it.
  if (!ServerTable<ConfPlayerSkin>().dict.contains(skinId)) return;
  pb::AddUserSkinsResp added;
  Add(player, skinId, amount, added);
  player.Push(ProtoDef::PUSH_USERSKIN_ADD, added);
}

// ---- requests

pb::EmptyResp Buy(Player& player, const pb::UserSkinBuyReq& request) {
  constexpr int kForResource = 1, kMost = 100;
  const ConfPlayerSkin::Item& row = RowOf(request.skinid());
  // Param holds the price of one copy as two numbers, which go to Pay as a pair. A row with
  // another count of numbers can't be bought.
  const std::vector<int> price = NumberList(row.Param);
  if (row.Condition != kForResource || price.size() != 2) throw Refusal("the skin isn't for sale");
  // Checked before Pay, so that zero or a negative number reaches neither the payment nor the loop
  // in Add.
  if (request.num() < 1 || request.num() > kMost) throw Refusal("not such a number");
  // Payment comes before the copies: if Pay throws, none are added.
  player.Pay({{price[0], price[1]}}, request.num());
  GiveCopies(player, row.Id, request.num());
  return {};
}

pb::ActivateUserSkinResp Activate(Player& player, const pb::ActivateUserSkinReq& request) {
  Copy& copy = Find(player, request.id());
  // A copy is activated once. A second time would start its term anew.
  if (copy.activation_time() > 0) throw Refusal("the skin has been activated");
  copy.set_activation_time(static_cast<int32_t>(player.now));
  const int lasts = RowOf(copy.skinid()).Times;
  // Without a term the end time stays 0, which Shown later tells as -1.
  if (lasts > 0) copy.set_end_time(copy.activation_time() + lasts);
  // Activating also puts the skin on, in place of whatever was worn there. The times must be set
  // by now, as the reply below copies them.
  PutOn(player, copy);
  pb::ActivateUserSkinResp reply;
  *reply.mutable_userskinmsg() = copy;
  return reply;
}

pb::UserSkinPutOnResp TakeOn(Player& player, const pb::UserSkinPutOnReq& request) {
  const Copy& copy = Find(player, request.id());
  if (!IsActive(copy, player.now)) throw Refusal("the skin isn't active");
  PutOn(player, copy);
  pb::UserSkinPutOnResp reply;
  reply.set_id(copy.id());
  return reply;
}

pb::UserSkinTakeOffResp TakeOffOne(Player& player, const pb::UserSkinTakeOffReq& request) {
  // Called just for its refusal when the player has no such copy. A copy that he has but doesn't
  // wear passes, and TakeOff then does nothing.
  Find(player, request.id());
  TakeOff(player, request.id());
  pb::UserSkinTakeOffResp reply;
  reply.set_id(request.id());
  return reply;
}

// Of any player: his city shows them.
pb::UserSkinEquipsResp GetInfo(Player& player, const pb::UseSkinEquipInfosReq& request) {
  pb::UserSkinEquipsResp reply;
  // His own skins come straight from his state, so these entries carry the ids of copies.
  if (request.roleid() == player.state.gameuid()) {
    *reply.mutable_userskinequipmsg() = player.state.userskinequips();
    return reply;
  }
  constexpr int kFirstCity = 200000;
  // The id of another lord tells the tile of his city: 200000 + 5 * kTiles + 7 leads to 5 and 7.
  const auto place = static_cast<int>(request.roleid() - kFirstCity);
  if (place < 0) return reply;
  const auto city = WorldMapRules::At(player, player.state.serverid(), place / WorldMapRules::kTiles,
                                      place % WorldMapRules::kTiles);
  // The tile may be empty or belong to someone else, so the owner is compared. The answer is then
  // an empty list, not a refusal.
  if (!city || city->owner().uid() != request.roleid()) return reply;
  for (const pb::UserSkinEquipInfoResp& skin : city->expandinfo().userskinequiplist()) {
    pb::UserSkinEquipMsg& worn = *reply.add_userskinequipmsg();
    // The id of the copy isn't read from the city, so the skin's id stands in both fields.
    worn.set_id(skin.skinid());
    worn.set_skin_type(LookOf(skin.skinid()).Type);
    worn.set_skinid(skin.skinid());
  }
  return reply;
}

// ---- what happens by itself

void RunOut(Player& player) {
  auto& copies = *player.state.mutable_userskins();
  // Runs backwards, because erasing moves the later copies down. Going forwards, the copy after an
  // erased one would be skipped.
  for (int i = copies.size(); i-- > 0;) {
    // The first test spares copies not yet activated. IsActive is false for them too, and without
    // it they would be erased.
    if (copies[i].activation_time() < 1 || IsActive(copies[i], player.now)) continue;
    pb::UserSkinTimeOutResp gone;
    // The id is noted before the erasing, since TakeOff and the message need it afterwards.
    gone.set_id(copies[i].id());
    copies.erase(copies.begin() + i);
    TakeOff(player, gone.id());
    player.Push(ProtoDef::PUSH_USERSKIN_DEAD, gone);
  }
}

// Each look counts once, whether it is worn or not.
Amounts OfSkins(const Player& player) {
  Amounts buffs;
  std::set<int> counted;
  for (const Copy& copy : player.state.userskins()) {
    if (!IsActive(copy, player.now)) continue;
    const ConfPlayerSkinGroup::Item& look = LookOf(copy.skinid());
    // Comes after the test for activity, so a copy not in use doesn't block an active one of the
    // same look.
    if (!counted.insert(look.Id).second) continue;
    for (const auto& buff : ToAmounts(look.EffectBuff)) buffs.push_back(buff);
  }
  return buffs;
}

// Three presents, still to be activated: a castle, troops and a frame.
void Begin(Player& player) {
  pb::AddUserSkinsResp added;
  // Calls Add and not GiveCopies, so nothing is pushed to the client and the filled message is
  // dropped.
  for (int skinId : {1620701, 1620401, 1620005}) Add(player, skinId, 1, added);
}

const Goods goods{162, {CountCopies, GiveCopies}};
constexpr int Skin = 18;
const Buffs::Source skins{Skin, OfSkins};
const Due runOut(RunOut);
const Beginning beginning{"skins", Begin};
const Requests requests{
    {ProtoDef::USERSKIN_ACTIVATE_AND_TAKEON, Activate},
    {ProtoDef::USERSKIN_TAKEON, TakeOn},
    {ProtoDef::USERSKIN_TAKEOFF, TakeOffOne},
    {ProtoDef::USERSKIN_BUY_BY_RESOURCE, Buy},
    {ProtoDef::USERSKIN_GET_INFO, GetInfo},
};

}  // namespace

// The numbers of Place are compared with the Type that PutOn took from the look's row, so the enum
// and the table must agree.
int Skins::Worn(const Player& player, Place place) {
  for (const pb::UserSkinEquipMsg& one : player.state.userskinequips()) {
    if (one.skin_type() == place) return one.skinid();
  }
  return 0;
}

// The worn entries hold no times, so each is matched with its copy by id. An entry without a copy
// is left out.
std::vector<pb::UserSkinEquipInfoResp> Skins::Shown(const Player& player) {
  std::vector<pb::UserSkinEquipInfoResp> shown;
  for (const pb::UserSkinEquipMsg& one : player.state.userskinequips()) {
    for (const Copy& copy : player.state.userskins()) {
      if (copy.id() != one.id()) continue;
      pb::UserSkinEquipInfoResp& skin = shown.emplace_back();
      skin.set_skinid(copy.skinid());
      skin.set_activation_time(copy.activation_time());
      skin.set_end_time(copy.end_time() > 0 ? copy.end_time() : -1);
    }
  }
  return shown;
}
