// The lord's equipment: what he wears.
#include "data/tables/EquipmentTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

enum State { Forging = 1, InBag, Worn };

const ConfEquipment::Item& RowOf(const pb::UserEquipmentMsg& piece) {
  return ServerTable<ConfEquipment>().dict.at(piece.itemid());
}

// At most one piece is worn in a place. The lord's record tells of those.
pb::UserGeneralMsg Wear(Player& player, const pb::BuildingReqMsg& request) {
  auto& pieces = *player.state.mutable_equipmentlist()->mutable_userequipmentlist();
  auto wanted = std::ranges::find(pieces, request.id(), [](auto& piece) { return piece.equipid(); });
  if (wanted == pieces.end() || wanted->state() == Forging) throw Refusal("there is no such piece");
  const ConfEquipment::Item& row = RowOf(*wanted);
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  if (request.isimmediately() && row.Condition > lord.level()) throw Refusal("the lord's level is too low");
  lord.mutable_fightingequip()->Clear();
  lord.mutable_developmentequip()->Clear();
  for (pb::UserEquipmentMsg& piece : pieces) {
    const int before = piece.state();
    if (piece.equipid() == request.id()) {
      piece.set_state(request.isimmediately() ? Worn : InBag);
    } else if (before == Worn && request.isimmediately() && RowOf(piece).Type == row.Type &&
               RowOf(piece).Parts == row.Parts) {
      piece.set_state(InBag);
    }
    if (piece.state() != before) player.Push(ProtoDef::PUSH_USEREQUIPMENT, piece);
    constexpr int Development = 1;
    if (piece.state() != Worn) continue;
    auto* worn =
        RowOf(piece).Type == Development ? lord.mutable_developmentequip() : lord.mutable_fightingequip();
    *worn->add_userequipmentlist() = piece;
  }
  return lord;
}

Amounts OfEquipment(const Player& player) {
  Amounts buffs;
  for (const pb::UserEquipmentMsg& piece : player.state.equipmentlist().userequipmentlist()) {
    if (piece.state() != Worn) continue;
    for (const auto& buff : ToAmounts(RowOf(piece).EffectBuff)) buffs.push_back(buff);
  }
  return buffs;
}

// The simplest piece of each kind for half of the places.
void Begin(Player& player) {
  std::set<std::pair<int, int>> places;
  int64_t id = 1;
  for (const ConfEquipment::Item& row : ServerTable<ConfEquipment>().dict) {
    if (row.Level != 0 || row.Parts % 2 == 0 || !places.emplace(row.Type, row.Parts).second) continue;
    pb::UserEquipmentMsg& piece = *player.state.mutable_equipmentlist()->add_userequipmentlist();
    piece.set_equipid(id++);
    piece.set_itemid(row.Id);
    piece.set_state(InBag);
  }
}

constexpr int Equipment = 2;
const Buffs::Source worn{Equipment, OfEquipment};
const Beginning beginning{"equipment", Begin};
const Requests requests{{ProtoDef::EQUIP_UPBODY, Wear}};

}  // namespace
