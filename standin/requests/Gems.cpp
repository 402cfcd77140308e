// Gems: drawings are put to use, after which gems are made, raised, set into equipment, and smelted.
#include "data/tables/EquipmentTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

using Piece = pb::UserEquipmentMsg;

// Gems lie loose in the bag, as stacks in the player's LoginPushMsg, or sit in one of three
// sockets of a piece of equipment, and the handlers here move them between the two. A handler
// looks up the table row, makes its own checks, pays, and then changes the records, so a request
// refused by those checks costs nothing. Ids run in sequence: a drawing at level 0, its gem at
// level 1, then the higher levels. Create, Upgrade and Smelt rely on this when they step an id by
// one. CountPower works out the power afresh from bag and equipment.
const ConfGem::Item& RowOf(int gem) {
  auto* row = ServerTable<ConfGem>().dict.TryGetValue(gem);
  if (!row) throw Refusal("there is no gem " + std::to_string(gem));
  return *row;
}

Amounts CostOf(const ConfGem::Item& row) {
  Amounts cost = ToAmounts(row.CostResource);
  for (const auto& item : ToAmounts(row.CostItem)) cost.push_back(item);
  return cost;
}

// ---- what the player has

pb::UserEquipmentGemMsg& Stack(Player& player, int gem) {
  // A missing stack is added with no amount, so the caller can write to the result at once. Asking
  // may therefore change the record, which is why CountGems, with its const player, searches for
  // itself.
  auto& gems = *player.Kept<pb::LoginPushMsg>().mutable_gemlist();
  for (pb::UserEquipmentGemMsg& stack : gems) {
    if (stack.itemid() == gem) return stack;
  }
  pb::UserEquipmentGemMsg& stack = *gems.Add();
  stack.set_itemid(gem);
  return stack;
}

int64_t CountGems(const Player& player, int gem) {
  for (const pb::UserEquipmentGemMsg& stack : player.Kept<pb::LoginPushMsg>().gemlist()) {
    if (stack.itemid() == gem) return stack.itemaount();
  }
  return 0;
}

void GiveGems(Player& player, int gem, int64_t amount) {
  const ConfGem::Item* row = ServerTable<ConfGem>().dict.TryGetValue(gem);
  // An id without a table row is passed over in silence here, while RowOf refuses it.
  if (!row) return;
  pb::UserEquipmentGemMsg& stack = Stack(player, gem);
  // A negative amount takes gems away, as Upgrade does with -1. The sum is made in 64 bits and
  // can't fall below 0: a stack of 2 less 5 becomes 0. An emptied stack stays in the list.
  stack.set_itemaount(static_cast<int32_t>(std::max<int64_t>(stack.itemaount() + amount, 0)));
  player.Push(ProtoDef::PUSH_USERGEM, stack);
}

bool IsInUse(Player& player, int map) {
  const auto& maps = player.Kept<pb::LoginPushMsg>().blueprintlist();
  return std::ranges::count(maps, map, &pb::UserEquipmentGemBlueprintMsg::itemid) > 0;
}

// ---- gems in equipment

int32_t GemIn(const Piece& piece, int socket) {
  // An empty socket reads as 0, which is also what Set is given to clear one.
  return socket == 1 ? piece.part1() : socket == 2 ? piece.part2() : piece.part3();
}

void Set(Player& player, Piece& piece, int socket, int gem) {
  if (socket == 1) piece.set_part1(gem);
  if (socket == 2) piece.set_part2(gem);
  if (socket == 3) piece.set_part3(gem);
  // The lord's record tells of what he wears.
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  // A worn piece is held a second time, as a copy in one of these two lists. The copy is matched
  // by equipid and overwritten whole, which has to happen after the socket is set above, or the
  // old gem would be sent out with the lord.
  for (auto* worn : {lord.mutable_fightingequip(), lord.mutable_developmentequip()}) {
    for (Piece& known : *worn->mutable_userequipmentlist()) {
      if (known.equipid() != piece.equipid()) continue;
      known = piece;
      player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, lord);
    }
  }
}

Piece& Find(Player& player, int64_t id) {
  constexpr int Forging = 1;
  // A piece still being forged is passed over as if it weren't there, so its sockets can't be
  // changed.
  for (Piece& piece : *player.state.mutable_equipmentlist()->mutable_userequipmentlist()) {
    if (piece.equipid() == id && piece.state() != Forging) return piece;
  }
  throw Refusal("there is no such piece");
}

// The gem that was there before goes back to the bag.
Piece PutOnOrOff(Player& player, const pb::BuildingReqMsg& request) {
  Piece& piece = Find(player, request.id());
  const ConfGem::Item& gem = RowOf(request.itemid());
  // Read before Set overwrites the socket, because the old gem must still be known when it is
  // handed back.
  const int there = GemIn(piece, gem.Parts);
  // The flag set means putting on, otherwise taking off. Taking off needs the named gem to be the
  // very one in the socket.
  if (request.isimmediately()) {
    if (ServerTable<ConfEquipment>().dict.at(piece.itemid()).Type != gem.Type)
      throw Refusal("the gem is for other equipment");
    if (gem.Condition > player.state.general().level()) throw Refusal("the lord's level is too low");
    player.Pay({{gem.Id, 1}});
  } else if (there != gem.Id) {
    throw Refusal("this gem isn't there");
  }
  // Putting gem 12 where gem 11 sits costs one 12 and returns one 11. Taking 12 off writes 0 and
  // returns the 12.
  Set(player, piece, gem.Parts, request.isimmediately() ? gem.Id : 0);
  if (there > 0) GiveGems(player, there, 1);
  return piece;
}

// ---- what becomes of them

pb::UserEquipmentGemBlueprintMsg Activate(Player& player, const pb::BuildingReqMsg& request) {
  const ConfGem::Item& map = RowOf(request.itemid());
  // Level 0 marks a drawing. With the next check, a drawing can be activated only once.
  if (map.Level != 0) throw Refusal("that is no drawing");
  if (IsInUse(player, map.Id)) throw Refusal("the drawing is in use");
  player.Pay(CostOf(map));
  pb::UserEquipmentGemBlueprintMsg& used = *player.Kept<pb::LoginPushMsg>().add_blueprintlist();
  used.set_itemid(map.Id);
  return used;
}

pb::UserEquipmentGemMsg Create(Player& player, const pb::BuildingReqMsg& request) {
  const ConfGem::Item& gem = RowOf(request.itemid());
  // The drawing's id is one below that of its level 1 gem: gem 501 needs drawing 500. The drawing
  // isn't used up, so it serves for further gems. Higher levels come from Upgrade.
  if (gem.Level != 1 || !IsInUse(player, gem.Id - 1)) throw Refusal("there is no drawing of it in use");
  player.Pay(CostOf(gem));
  GiveGems(player, gem.Id, 1);
  return Stack(player, gem.Id);
}

pb::EmptyResp Upgrade(Player& player, const pb::BuildingReqMsg& request) {
  const ConfGem::Item& gem = RowOf(request.itemid());
  const ConfGem::Item& next = RowOf(gem.Id + 1);
  // An id above 0 names the piece whose gem is raised in its socket; otherwise a loose gem is
  // meant.
  Piece* piece = request.id() > 0 ? &Find(player, request.id()) : nullptr;
  if (gem.Level < 1 || (piece ? GemIn(*piece, gem.Parts) != gem.Id : CountGems(player, gem.Id) < 1))
    throw Refusal("the player has no such gem there");
  player.Pay(CostOf(next));
  if (piece) {
    Set(player, *piece, gem.Parts, next.Id);
    player.Push(ProtoDef::PUSH_USEREQUIPMENT, *piece);
  } else {
    // The old gem is taken here, apart from the cost paid above. In a socket the new id simply
    // replaces the old one, and the bag stays as it is.
    GiveGems(player, gem.Id, -1);
    GiveGems(player, next.Id, 1);
  }
  return {};
}

// All that a gem was made of comes back.
pb::EmptyResp Smelt(Player& player, const pb::UserItemList& request) {
  constexpr int Battle = 2;
  Amounts gems;
  for (const pb::ItemSpecMsg& chosen : request.itemlist()) {
    const ConfGem::Item& gem = RowOf(chosen.itemid());
    if (gem.Type != Battle || gem.Level < 1 || chosen.itemcount() < 1) throw Refusal("that isn't smelted");
    // Choices are only gathered here and paid together after the loop, so one bad entry refuses
    // the whole request.
    gems.emplace_back(gem.Id, chosen.itemcount());
  }
  if (gems.empty()) throw Refusal("nothing is chosen");
  player.Pay(gems);
  for (const auto& [id, count] : gems) {
    // A level 3 gem with id 503 brings back the costs of 503, 502 and 501, times the count. The
    // loop ends before level 0, so the cost of the drawing isn't returned.
    for (int level = RowOf(id).Level, part = id; level > 0; --level, --part) {
      player.Give(CostOf(RowOf(part)), static_cast<double>(count));
    }
  }
  return {};
}

// ---- their power

int64_t PowerOf(int gem) {
  auto* row = ServerTable<ConfGem>().dict.TryGetValue(gem);
  // An id without a row is worth 0 instead of being refused, since CountPower passes in empty
  // sockets too.
  return row ? row->FightValue : 0;
}

void CountPower(Player& player) {
  int64_t power = 0;
  for (const pb::UserEquipmentGemMsg& stack : player.Kept<pb::LoginPushMsg>().gemlist()) {
    power += PowerOf(stack.itemid()) * stack.itemaount();
  }
  for (const Piece& piece : player.state.equipmentlist().userequipmentlist()) {
    for (int gem : {piece.part1(), piece.part2(), piece.part3()}) power += PowerOf(gem);
  }
  pb::GeneralPowerMsg& counted = player.Kept<pb::GeneralPowerMsg>();
  // Only the change since the last count is given: 500 before and 620 now gives 120, and another
  // run without changes gives 0. The new total must be stored afterwards, or the same gain would
  // be given again.
  player.GivePower(power - counted.gempower());
  counted.set_gempower(power);
}

// ---- the beginning

// A few of each, half of the drawings in use, and enough to go on with.
void Begin(Player& player) {
  constexpr int GemExp = 1000009, UncutGem = 1043120;
  for (const ConfGem::Item& gem : ServerTable<ConfGem>().dict) {
    const bool isCommon = gem.Group % 2 == 1;
    if (gem.Level == 0 && isCommon) {
      player.Kept<pb::LoginPushMsg>().add_blueprintlist()->set_itemid(gem.Id);
    }
    // In an odd group, levels 1, 2 and 3 start with 3, 2 and 1 gems; in an even group only level 1
    // does, with 3.
    if (gem.Level >= 1 && gem.Level <= (isCommon ? 3 : 1)) {
      Stack(player, gem.Id).set_itemaount(4 - gem.Level);
    }
  }
  player.Give({{GemExp, 6000}, {UncutGem, 20}});
}

const Goods gems{120, {CountGems, GiveGems}};
const Beginning beginning{"gems", Begin};
const Due power(CountPower);
const Requests requests{{ProtoDef::GEM_PUT_ON_OR_OFF, PutOnOrOff},
                        {ProtoDef::GEM_MAP_ACTIVE, Activate},
                        {ProtoDef::GEM_CREATE, Create},
                        {ProtoDef::GEM_UPGRADE, Upgrade},
                        {ProtoDef::GEM_SMELT, Smelt}};

}  // namespace
