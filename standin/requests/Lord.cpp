// How the lord shows himself, and what he sees of other lords.
#include "data/tables/EquipmentTables.h"
#include "engine/text/Text.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Requests.h"
#include "standin/Roles.h"
#include "standin/Rules.h"
#include "standin/requests/Statistics.h"
#include "standin/throne/Throne.h"
#include "standin/world/Guests.h"
#include "standin/world/Map.h"

namespace {

using Lord = pb::UserGeneralMsg;

// Both bounds are included: with 3 and 12, a text of length 12 passes and one of 13 is refused.
void CheckText(const std::string& text, int shortest, int longest) {
  const int length = Text::Length(text);
  if (length < shortest || length > longest) throw Refusal("the text is too short or too long");
  if (text.find_first_of("/\\") != std::string::npos) throw Refusal("slashes aren't allowed");
}

// All checks on the name come before the payment, so a refused name costs nothing.
Lord Rename(Player& player, const pb::BuildingReqMsg& request) {
  constexpr int kRenameItem = 1040011;
  const std::string& name = request.stringparam();
  CheckText(name, 3, 12);
  if (name.starts_with(' ') || name.ends_with(' ')) throw Refusal("a name has no space at its ends");
  player.PayItem(kRenameItem, request.isimmediately());
  player.state.mutable_general()->set_name(name);
  return player.state.general();
}

// The shortest length is 0, so a player can clear his motto.
Lord ChangeMotto(Player& player, const pb::BuildingReqMsg& request) {
  CheckText(request.stringparam(), 0, 128);
  player.state.mutable_general()->set_signature(request.stringparam());
  return player.state.general();
}

// He has no other looks than his portrait's.
Lord ChangePortrait(Player& player, const pb::BuildingReqMsg& request) {
  // Two different uses of -1: as an item it asks for the default portrait, as a hero's state it
  // marks a hero that is listed but not owned. Such a hero is no valid portrait.
  constexpr int kDefault = -1, kNotOwned = -1;
  bool isKnown = request.itemid() == kDefault;
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    if (hero.heroid() == request.itemid() && hero.state() != kNotOwned) isKnown = true;
  }
  if (!isKnown) throw Refusal("the hero isn't the player's");
  player.state.mutable_general()->set_photo(request.itemid());
  return player.state.general();
}

// ---- other lords

pb::WorldPointMsg HomeOf(Player& player, int64_t uid) {
  // The search goes from the player himself to his guests, then to the map, and last to the people
  // around the throne. The first match wins.
  if (uid == player.state.gameuid()) return WorldMapRules::OwnCity(player);
  for (const pb::WorldMarchResp& guest : Guests::Of(player)) {
    if (guest.owneruid() != uid) continue;
    // Just the owner is filled in here, so a caller finds neither a place nor artifacts in this
    // answer.
    pb::WorldPointMsg home;
    *home.mutable_owner() = guest.owner();
    return home;
  }
  constexpr int kFirstCity = 200000;
  // A city's uid holds its tile: 200000 + 5 * kTiles + 7 stands for x 5 and y 7. The kingdom isn't
  // part of it, which is why several have to be tried.
  const auto place = static_cast<int>(uid - kFirstCity);
  // The player's own kingdom goes first, as the likeliest. It comes up again in the loop, which
  // costs a second look but changes no result.
  std::vector<int> kingdoms{player.state.serverid()};
  for (int kingdom = 1; kingdom <= Roles::kKingdoms; ++kingdom) kingdoms.push_back(kingdom);
  for (int kingdom : kingdoms) {
    auto city =
        WorldMapRules::At(player, kingdom, place / WorldMapRules::kTiles, place % WorldMapRules::kTiles);
    // The owner has to be compared, since the sum above turns a uid into some tile whether or not
    // its lord lives there.
    if (city && city->owner().uid() == uid) return *std::move(city);
  }
  // Many members of alliances live where no map shows them.
  for (Throne::Person& person : Throne::Everybody(player)) {
    if (person.profile.uid() != uid) continue;
    pb::WorldPointMsg home;
    *home.mutable_owner() = std::move(person.profile);
    return home;
  }
  throw Refusal("there is no lord " + std::to_string(uid));
}

// The best that his level lets him wear, but for a place that he has nothing for yet.
void Dress(Lord& lord, int64_t uid) {
  // Keyed by type and part. A place whose pieces are all above the lord's level keeps a null
  // pointer, and the second loop passes over it.
  std::map<std::pair<int, int>, const ConfEquipment::Item*> best;
  for (const ConfEquipment::Item& piece : ServerTable<ConfEquipment>().dict) {
    auto& known = best[{piece.Type, piece.Parts}];
    // The highest condition within the level wins; of two equal ones the later row does.
    if (piece.Condition <= lord.level() && (!known || known->Condition <= piece.Condition)) known = &piece;
  }
  for (const auto& [place, piece] : best) {
    // Leaves about one place in five bare, and the same ones at every view, as it depends on
    // nothing but uid and place. For uid 200003, type 1 and part 1 the sum is 200005, so that
    // place stays empty.
    if (!piece || (uid + place.first + place.second) % 5 == 0) continue;
    constexpr int kWorn = 3, kFighting = 2;
    auto& list = place.first == kFighting ? *lord.mutable_fightingequip() : *lord.mutable_developmentequip();
    pb::UserEquipmentMsg& worn = *list.add_userequipmentlist();
    worn.set_equipid(piece->Id);
    worn.set_itemid(piece->Id);
    worn.set_state(kWorn);
  }
}

// Makes up a record from level and power alone, so it stays the same until they change. At level
// 10 he has won 70 attacks and 20 defences, and lost 20 and 10, which sums to 90 fights won and 30
// lost.
pb::GeneralBattleMsg BattlesOf(const pb::SimpleUserProfileResp& owner) {
  const int level = owner.level();
  pb::GeneralBattleMsg battles;
  battles.set_attackwin(level * 7);
  battles.set_attacklost(level * 2);
  battles.set_defencewin(level * 2);
  battles.set_defencelost(level);
  battles.set_fightwin(battles.attackwin() + battles.defencewin());
  battles.set_fightlost(battles.attacklost() + battles.defencelost());
  battles.set_scouttimes(level * 3);
  battles.set_killarmy(owner.power() / 9);
  battles.set_lostarmy(owner.power() / 21);
  battles.set_curearmy(owner.power() / 34);
  return Statistics::Rated(battles);
}

// The view itself goes out as a push and the answer is empty. An unknown uid ends in HomeOf's
// refusal, before anything is pushed.
pb::EmptyReq View(Player& player, const pb::Int64Req& request) {
  const int64_t uid = request.param();
  const pb::WorldPointMsg home = HomeOf(player, uid);
  const pb::SimpleUserProfileResp& owner = home.owner();
  pb::GeneralViewMsg view;
  Lord& lord = *view.mutable_general();
  if (uid == player.state.gameuid()) {
    lord = player.state.general();
    *view.mutable_battlereport() = Statistics::Rated(Statistics::Battles(player));
  } else {
    constexpr const char* kMottos[] = {"Walls first, then gold.", "Trade, don't raid!", "",
                                       "[b]Bold[/b] & <free>", "Asleep until noon"};
    lord.set_name(owner.name());
    lord.set_serverid(owner.k());
    lord.set_level(owner.level());
    lord.set_photo(owner.head());
    // Picked by uid, so a lord keeps his motto: uid 200003 leaves 3 and gets the fourth.
    lord.set_signature(kMottos[static_cast<size_t>(uid) % std::size(kMottos)]);
    Dress(lord, uid);
    *view.mutable_battlereport() = BattlesOf(owner);
    // Lords found among the guests or around the throne show no artifacts, because HomeOf gives
    // just their owner data.
    for (int id : home.expandinfo().artifactinfo().artifactlist()) {
      pb::ArtifactInfo& artifact = *lord.mutable_commonartifact()->add_artifactlist();
      artifact.set_itemid(id);
      artifact.set_state(1);
      artifact.set_equipped(1);
      artifact.set_owneruid(uid);
    }
  }
  view.set_alliancename(owner.alliancename());
  view.set_alliancetag(owner.tag());
  view.set_allianceid(owner.aid());
  view.set_totalpower(owner.power());
  view.set_headskin(owner.headskin());
  // A lord without an office leaves the field unset. If he held several, the last in the list
  // would be shown.
  for (const pb::KingdomOfficial& office : player.Kept<pb::KingdomOfficialInfoResp>().officiallist()) {
    if (office.has_player() && office.player().uid() == uid) view.set_kingofficial(office.id());
  }
  player.Push(ProtoDef::PUSH_GENERALVIEW_MSG, view);
  return {};
}

const Requests requests{
    {ProtoDef::GENERAL_CHANGE_NAME, Rename},          {ProtoDef::GENERAL_CHANGE_CATCH, ChangeMotto},
    {ProtoDef::GENERAL_CHANGE_PHOTO, ChangePortrait}, {ProtoDef::GENERAL_CHANGE_IMAGE, ChangePortrait},
    {ProtoDef::GENERAL_GET_OTHER_INFO, View},
};

}  // namespace
