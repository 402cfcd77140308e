// The lord's equipment: forged, strengthened, melted and worn.
#include "data/tables/EquipmentTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Work.h"
#include "standin/rules/CityRules.h"

namespace {

using Piece = pb::UserEquipmentMsg;

// Starts at 1, so a record whose state was never set is none of these.
enum State { Forging = 1, InBag, Worn };

const ConfEquipment::Item& RowOf(const Piece& piece) {
  return ServerTable<ConfEquipment>().dict.at(piece.itemid());
}

// The level is part of the row, so a piece of one set and place has a row per level. Null means
// there is no such level, which Strengthen takes as the end.
const ConfEquipment::Item* RowAt(int set, int place, int level) {
  using Item = ConfEquipment::Item;
  return ServerTable<ConfEquipment>().dict.First<&Item::Group, &Item::Parts, &Item::Level>(set, place, level);
}

auto& PiecesOf(Player& player) {
  return *player.state.mutable_equipmentlist()->mutable_userequipmentlist();
}

// Passes over the piece in the forge, so it can't be strengthened, melted or worn before it is
// collected.
Piece& Ready(Player& player, int64_t id) {
  for (Piece& piece : PiecesOf(player)) {
    if (piece.equipid() == id && piece.state() != Forging) return piece;
  }
  throw Refusal("there is no such piece");
}

Piece* InForge(Player& player) {
  for (Piece& piece : PiecesOf(player)) {
    if (piece.state() == Forging) return &piece;
  }
  return nullptr;
}

// The new id is one above the highest in the list: after 1, 2 and 5 comes 6, and an empty list
// starts with 1. The reference returned points into the player's list.
Piece& Add(Player& player, int row, State state) {
  int64_t last = 0;
  for (const Piece& piece : PiecesOf(player)) last = std::max(last, piece.equipid());
  Piece& piece = *PiecesOf(player).Add();
  piece.set_equipid(last + 1);
  piece.set_itemid(row);
  piece.set_state(state);
  return piece;
}

// An id that isn't there is ignored. References to the removed piece must not be used afterwards.
void Remove(Player& player, int64_t id) {
  auto& pieces = PiecesOf(player);
  auto gone = std::ranges::find(pieces, id, [](auto& piece) { return piece.equipid(); });
  if (gone != pieces.end()) pieces.erase(gone);
}

// Resources and items in one list, as paid for forging or for reaching this row's level. Refunds
// and melting read the same list, so they match what was paid.
Amounts CostOf(const ConfEquipment::Item& row) {
  Amounts cost = ToAmounts(row.CostResource);
  for (const auto& item : ToAmounts(row.CostItem)) cost.push_back(item);
  return cost;
}

// The lord's record tells of what he wears.
void Dress(Player& player) {
  constexpr int Development = 1;
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  // The two lists are copies, built anew each time. Without clearing them, pieces taken off would
  // stay and the others would double. Any change to a worn piece needs another call of Dress.
  lord.mutable_fightingequip()->Clear();
  lord.mutable_developmentequip()->Clear();
  for (const Piece& piece : PiecesOf(player)) {
    if (piece.state() != Worn) continue;
    auto* worn =
        RowOf(piece).Type == Development ? lord.mutable_developmentequip() : lord.mutable_fightingequip();
    *worn->add_userequipmentlist() = piece;
  }
}

// ---- forging

// At once for gold, or in the forge's queue until it is collected.
Piece Forge(Player& player, const pb::BuildingReqMsg& request) {
  constexpr int Speed = 1050340;
  auto* row = ServerTable<ConfEquipment>().dict.TryGetValue(request.itemid());
  // Higher levels are reached through Strengthen, so only the rows of level 0 can be forged.
  if (!row || row->Level != 0) throw Refusal("that can't be forged");
  // Compares set and place, not the row, so a piece that has since been strengthened or is still
  // in the forge also counts.
  for (const Piece& piece : PiecesOf(player)) {
    if (RowOf(piece).Group == row->Group && RowOf(piece).Parts == row->Parts)
      throw Refusal("the player has such a piece");
  }
  // The shortened time serves both ways: it is the wait in the queue and the time to be paid off
  // at once.
  const int64_t seconds = Buffs::Shorter(player, row->Time, Speed, row->Time);
  if (request.isimmediately()) {
    auto* set = ServerTable<ConfEquipmentGroup>().dict.TryGetValue(row->Group);
    // Only a set whose Instant is 1 lets missing materials be bought. For the others the player
    // must hold them in full, though the piece itself is still made at once.
    if (!set || set->Instant != 1) {
      for (const auto& [item, amount] : ToAmounts(row->CostItem)) {
        if (player.Count(item) < amount) throw Refusal("the materials of this set can't be bought");
      }
    }
    player.PayAtOnce(CostOf(*row), 1, seconds);
    // Finished at once, the piece brings its power here. One from the queue brings it in Collect,
    // so neither is counted twice.
    player.GivePower(row->FightValue);
    return Add(player, row->Id, InBag);
  }
  // The queue is sought before the payment, so a refusal here costs the player nothing.
  pb::UserQueueMsg& queue = Work::FreeQueue(player, Work::Equipment, seconds);
  player.Pay(CostOf(*row));
  // The piece is added before the work starts because the queue is given its id, and the finishing
  // time can be copied from the queue only afterwards.
  Piece& piece = Add(player, row->Id, Forging);
  Work::Start(player, queue, row->Id, piece.equipid(), seconds);
  piece.set_finishtime(queue.finishtime());
  return piece;
}

Piece Collect(Player& player, const pb::EmptyReq&) {
  Piece* piece = InForge(player);
  if (!piece) throw Refusal("nothing is forged");
  // A busy forge queue has to be past its time before it is ended. If none is busy any more, the
  // loop does nothing and the piece is handed over all the same.
  for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
    if (queue.type() != Work::Equipment || Work::Idle(queue)) continue;
    if (queue.finishtime() > player.now) throw Refusal("the forge is still at work");
    Work::End(player, queue);
  }
  piece->set_state(InBag);
  player.GivePower(RowOf(*piece).FightValue);
  return *piece;
}

void CancelForging(Player& player, const pb::UserQueueMsg& queue) {
  const Piece* piece = InForge(player);
  if (!piece) return;
  // Gives back the part of the cost that the city's rules allow. No power is taken, since a piece
  // in the forge hasn't brought any yet.
  player.Give(CostOf(RowOf(*piece)), CityRules::Get().refund);
  // The push reads the piece, so it must come before the removal.
  player.Push(ProtoDef::PUSH_EQUIP_DEL, *piece);
  Remove(player, queue.targetid());
}

// ---- what becomes of a piece

Piece Strengthen(Player& player, const pb::BuildingReqMsg& request) {
  // The piece keeps its id and moves to the row of the next level. Unlike the companions' levels,
  // the price stands in the row that is reached, not in the one that is left.
  Piece& piece = Ready(player, request.id());
  const ConfEquipment::Item& row = RowOf(piece);
  auto* next = RowAt(row.Group, row.Parts, row.Level + 1);
  if (!next) throw Refusal("the piece is at its highest level");
  player.Pay(CostOf(*next));
  piece.set_itemid(next->Id);
  // Still refers to the old table row, although itemid has changed, so this is the difference:
  // from 100 to 140 the lord gains 40.
  player.GivePower(next->FightValue - row.FightValue);
  // The lord's record holds a copy of the piece, which would otherwise keep the old level.
  if (piece.state() == Worn) {
    Dress(player);
    player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, player.state.general());
  }
  return piece;
}

// All that went into the pieces comes back but for drawings, and so do their gems.
pb::EmptyResp Melt(Player& player, const pb::MultiInt64Req& request) {
  constexpr int Development = 1;
  // A set, so an id sent twice is melted and paid back once.
  const std::set<int64_t> ids(request.params().begin(), request.params().end());
  if (ids.empty()) throw Refusal("nothing is chosen");
  // Each piece is checked before any is removed. A refusal in the loop below would come after some
  // were already gone.
  for (int64_t id : ids) {
    const Piece& piece = Ready(player, id);
    if (piece.state() == Worn || RowOf(piece).Type == Development) throw Refusal("this isn't melted");
  }
  const std::vector<int> lost = NumberList(Parameter("EquipmentDrawing"));
  std::map<int, int64_t> returned;
  int64_t power = 0;
  for (int64_t id : ids) {
    // A copy on purpose: the original is erased at the end of this round.
    const Piece piece = Ready(player, id);
    const ConfEquipment::Item& row = RowOf(piece);
    // Adds up the cost of each level on the way: a piece of level 2 returns the rows 0, 1 and 2,
    // which are the forging and two strengthenings.
    for (int level = 0; level <= row.Level; ++level) {
      auto* reached = RowAt(row.Group, row.Parts, level);
      if (!reached) continue;
      for (const auto& [what, amount] : CostOf(*reached)) {
        // Drawings are the exception, named by a parameter rather than by a constant.
        if (std::ranges::count(lost, what) == 0) returned[what] += amount;
      }
    }
    // An empty place holds no positive id, so it is skipped.
    for (int gem : {piece.part1(), piece.part2(), piece.part3()}) {
      if (gem > 0) ++returned[gem];
    }
    power += row.FightValue;
    Remove(player, id);
  }
  player.Give(Amounts(returned.begin(), returned.end()));
  player.GivePower(-power);
  return {};
}

// At most one piece is worn in a place.
pb::UserGeneralMsg Wear(Player& player, const pb::BuildingReqMsg& request) {
  // In this request isimmediately tells the direction: true puts the piece on, false takes it off.
  // The level is asked for only when putting on.
  const Piece& wanted = Ready(player, request.id());
  const ConfEquipment::Item& row = RowOf(wanted);
  if (request.isimmediately() && row.Condition > player.state.general().level())
    throw Refusal("the lord's level is too low");
  for (Piece& piece : PiecesOf(player)) {
    // Remembered so that the client is told just of the pieces whose state really changes.
    const int before = piece.state();
    if (piece.equipid() == request.id()) {
      piece.set_state(request.isimmediately() ? Worn : InBag);
    } else if (before == Worn && request.isimmediately() && RowOf(piece).Type == row.Type &&
               RowOf(piece).Parts == row.Parts) {
      piece.set_state(InBag);
    }
    if (piece.state() != before) player.Push(ProtoDef::PUSH_USEREQUIPMENT, piece);
  }
  // After the loop, when the states are final, so the copies in the record agree with them.
  Dress(player);
  return player.state.general();
}

// Of the pieces that are worn, the gems in them, and the sets of which there are enough.
Amounts OfEquipment(const Player& player) {
  Amounts buffs;
  auto add = [&](const sintint& effects) {
    for (const auto& buff : ToAmounts(effects)) buffs.push_back(buff);
  };
  std::map<int, int> sets;
  for (const Piece& piece : player.state.equipmentlist().userequipmentlist()) {
    if (piece.state() != Worn) continue;
    add(RowOf(piece).EffectBuff);
    // Counts the worn pieces of each set; those in the bag were passed over above.
    ++sets[RowOf(piece).Group];
    for (int id : {piece.part1(), piece.part2(), piece.part3()}) {
      // An empty place or an id without a row finds nothing and adds nothing.
      if (auto* gem = ServerTable<ConfGem>().dict.TryGetValue(id)) add(gem->EffectBuff);
    }
  }
  for (auto [id, count] : sets) {
    auto* set = ServerTable<ConfEquipmentGroup>().dict.TryGetValue(id);
    // The steps add up: five pieces bring the effects for 2 and for 4, and six bring those of all
    // three.
    if (set && count >= 2) add(set->EffectBuff_2);
    if (set && count >= 4) add(set->EffectBuff_4);
    if (set && count >= 6) add(set->EffectBuff_6);
  }
  return buffs;
}

// ---- pieces as rewards

int64_t CountPieces(const Player& player, int row) {
  // Counts the very row, so the same piece at another level isn't included, while one still in the
  // forge is.
  return std::ranges::count(player.state.equipmentlist().userequipmentlist(), row, &Piece::itemid);
}

void GivePieces(Player& player, int row, int64_t amount) {
  if (!ServerTable<ConfEquipment>().dict.contains(row)) return;
  // Each becomes a piece of its own with its own id, and the client is told of each. Zero or less
  // adds none.
  for (int64_t i = 0; i < amount; ++i) {
    const Piece& piece = Add(player, row, InBag);
    player.Push(ProtoDef::PUSH_USEREQUIPMENT, piece);
  }
  // The limit at zero matches the loop: a negative amount adds no pieces, so it must not take
  // power either.
  player.GivePower(ServerTable<ConfEquipment>().dict.at(row).FightValue * std::max<int64_t>(amount, 0));
}

const Goods pieces{113, {CountPieces, GivePieces}};

// ---- the beginning

// The simplest piece of each kind for half of the places.
void Begin(Player& player) {
  std::set<std::pair<int, int>> places;
  for (const ConfEquipment::Item& row : ServerTable<ConfEquipment>().dict) {
    // The order of the tests matters: emplace comes last, so a row of a higher level or an even
    // place doesn't occupy the pair. Of several rows for one Type and place, the first in the
    // table is given.
    if (row.Level != 0 || row.Parts % 2 == 0 || !places.emplace(row.Type, row.Parts).second) continue;
    Add(player, row.Id, InBag);
    player.state.set_power(player.state.power() + row.FightValue);
  }
}

// Enough for a set, and to raise it a little.
void GiveMaterials(Player& player) {
  constexpr int Parts = 1000017, Leather = 1043101, Steel = 1043102, Drawing = 1043110;
  player.Give({{Parts, 12000}, {Leather, 150}, {Steel, 60}, {Drawing, 6}});
}

constexpr int Equipment = 2;
const Buffs::Source worn{Equipment, OfEquipment};
const Beginning beginning{"equipment", Begin};
const Beginning materials{"forging", GiveMaterials};
// Connects the forge's kind of work with what is to happen when it is cancelled.
const Work::Jobs jobs{{Work::Equipment}, CancelForging};

const Requests requests{
    {ProtoDef::EQUIP_BUILD, Forge},  {ProtoDef::EQUIP_GET, Collect}, {ProtoDef::EQUIP_UPDATE, Strengthen},
    {ProtoDef::EQUIP_MELTING, Melt}, {ProtoDef::EQUIP_UPBODY, Wear},
};

}  // namespace
