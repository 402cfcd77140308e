/*
 * Turns what marches and raids have brought about into mails: each public function builds a
 * report, fills it from the march and the outcome, and hands it to Mails::Send. In a fight the
 * joiners come first, then Battles::Finish, which works on all of them, and then Send, which
 * copies the report. Fights against monsters travel whole inside their mails; those between
 * players get an id from NextReport, and scouts' reports go by the march's id, so that the client
 * can ask for them. Where a banner is shown, it comes last, as it needs the id of the mail.
 */
#include "standin/mail/MarchReports.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "standin/Rules.h"
#include "standin/mail/Mails.h"
#include "standin/requests/Wall.h"
#include "standin/world/Bosses.h"
#include "standin/world/Map.h"
#include "standin/world/Sites.h"
#include "standin/world/Travellers.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;
using Notice = pb::BattleMessage;
using MarchReports::Outcome;

// What he has won, or lost at home.
void AddGoods(pb::DBReportJoiner& own, const Amounts& goods) {
  // The goods are filed under the joiner's user, who must therefore be filled in before.
  own.mutable_reward()->set_ownerid(own.user().uid());
  *own.mutable_reward()->mutable_reward() = Mails::ToReward(goods);
}

// The player's own side when he is away from home: the soldiers come from the outcome, the heroes
// from the march, and what he won is attached.
pb::DBReportJoiner OwnJoiner(Player& player, const March& march, const Outcome& outcome) {
  pb::DBReportJoiner own = Battles::Own(player, outcome.soldiers, march.heroes());
  AddGoods(own, outcome.gain);
  return own;
}

// Against whoever is no player.
void TellHunt(Player& player, const March& march, const Point& place, const Outcome& outcome,
              Mails::Subject subject, int name, int level, int bandit = 0) {
  pb::UserMailMsg mail;
  // A reference into the mail, so the report is filled in place. It gets no report id, and so
  // reaches the client together with its mail.
  pb::DBReportFight& fight = *mail.mutable_pvereportmsgs();
  *fight.mutable_attacker()->add_joiners() = OwnJoiner(player, march, outcome);
  fight.mutable_attacker()->mutable_baseinfo()->set_monsterid(bandit);
  *fight.mutable_defender()->mutable_baseinfo() = Battles::At(place);
  // Needs the attacker's joiner in place, since it works out the result from the joiners.
  Battles::Finish(fight, outcome.isWon);
  // The name is the number of a text, which the client looks up; the level is shown as a number.
  const int64_t id = Mails::Send(player, subject, mail, {std::to_string(name), std::to_string(level)});
  // Hunts leave `bandit` at 0, so any other id marks a camp and selects the banners of a rally.
  const bool isCamp = bandit != 0;
  Mails::Announce(player,
                  outcome.isWon ? isCamp ? Notice::PVE_RALLY_BOSS_WIN : Notice::PVE_WIN
                  : isCamp      ? Notice::PVE_RALLY_BOSS_LOSE
                                : Notice::PVE_LOSE,
                  id);
}

// Ids of fights between players, which are asked for one by one.
int64_t NextReport(Player& player) {
  auto& last = player.Kept<pb::ReportFightResp>();
  // Greater than the last id even within one moment: with now at 1000 and a lower last id, the
  // first report gets 10000 and the next 10001. The last one is kept with the player, so the row
  // goes on after deleted mails.
  last.set_reportid(std::max(last.reportid() + 1, player.now * 10));
  return last.reportid();
}

// ---- what a scout sees

// The key of the name under which the report shows the place; none where it shows who is there.
std::string NameOf(const Point& place) {
  switch (place.pointtype()) {
    case Point::THRONE:
      return "worldmap_throne_label";
    case Point::DARKNESS:
      // Finds the tower whose tile lies in the square that begins at the place's point. With the
      // point at 100, 200 and a width of 3, the tile 102, 201 is 2 and 1 away and matches, while
      // 103, 201 is 3 away and doesn't.
      for (const auto& tower : ServerTable<ConfWorldBuilding>().dict) {
        const std::vector<int> tile = NumberList(tower.Position);
        const int x = tile[0] - place.point().x(), y = tile[1] - place.point().y();
        if (x >= 0 && x < place.width() && y >= 0 && y < place.width()) return std::to_string(tower.Name);
      }
      return "";
    case Point::ALLIANCE_TOWER:
      return "alliance_fort_name";
    case Point::ALLIANCE_FLAG:
      return "alliance_btn_alliance_flag";
    case Point::RESOURCE: {
      auto* field = ServerTable<ConfMapResource>().dict.TryGetValue(place.resourceid());
      // A field that somebody holds gets no name, so that Scout falls back on the owner's.
      return field && !place.has_owner() ? std::to_string(field->Name) : "";
    }
    default:
      return "";
  }
}

// Adds one party to the scout's report. It borrows the joiner of a fight in which nobody falls, so
// profile, soldiers, heroes and buffs are made the same way as in the reports of fights.
void AddPlayer(Player& player, const March& march, pb::ScoutReprot& seen) {
  pb::ScoutReprotPlayerInfo& info = *seen.add_playerinfos();
  const pb::DBReportJoiner troops = Battles::Other(player, march, 0);
  *info.mutable_userprofile() = troops.user();
  for (const pb::DBReportFightUnit& unit : troops.armys()) {
    pb::ArmyMsg& army = *info.mutable_armyinfo()->add_armymsgs();
    army.set_armyid(unit.id());
    army.set_armynum(unit.num());
  }
  info.mutable_armyinfo()->set_totalnum(troops.summary().totalnum());
  for (const pb::DBReportHeroFightUnit& hero : troops.heros()) *info.add_heroinfos() = hero.hero();
  *info.mutable_buffs() = troops.buffers();
  // Summed over the calls, as a garrison may add several parties.
  seen.set_alltotalnum(seen.alltotalnum() + troops.summary().totalnum());
}

// What a raid would find there.
void AddStores(const Point& city, pb::ScoutReprotOtherMessage& seen) {
  // A level of 0 counts as 1, so that the stores are never empty. A city of level 12 shows 288000
  // food, 252000 wood and 72000 stone, but no ore, and a city value of 7000.
  const int level = std::max(city.level(), 1);
  pb::UserResourceMsg& stores = *seen.mutable_rewardallreadyget();
  stores.set_food(int64_t{24000} * level);
  stores.set_wood(int64_t{21000} * level);
  if (level >= 10) stores.set_stone(int64_t{6000} * level);
  if (level >= 15) stores.set_ore(int64_t{2500} * level);
  seen.set_citymaxvalue(1000 + 500 * level);
  seen.set_cityvalue(seen.citymaxvalue());
}

}  // namespace

void MarchReports::Hunt(Player& player, const March& march, const Point& beast, const Outcome& outcome) {
  auto* row = ServerTable<ConfMapMonster>().dict.TryGetValue(beast.monsterid());
  // A monster that isn't in the table leaves no mail and no banner.
  if (!row) return;
  TellHunt(player, march, beast, outcome, outcome.isWon ? Mails::HuntWon : Mails::HuntLost, row->Name,
           row->Level);
}

void MarchReports::StormCamp(Player& player, const March& march, const Point& camp, const Outcome& outcome) {
  // The camp is known by the march's boss, not by the place on the map. The row's id goes along,
  // which is how TellHunt tells a camp from a hunt.
  auto* row = ServerTable<ConfMapBandit>().dict.TryGetValue(march.rallybossid());
  if (!row) return;
  TellHunt(player, march, camp, outcome, outcome.isWon ? Mails::CampWon : Mails::CampLost, row->Name,
           row->Level, row->Id);
}

void MarchReports::HitBoss(Player& player, const March& march, const Point& boss,
                           const std::vector<March>& team, int64_t damage, const Outcome& outcome) {
  const Bosses::Facts facts = Bosses::Of(boss);
  pb::UserMailMsg mail;
  pb::DBReportFight& fight = *mail.mutable_pvereportmsgs();
  *fight.mutable_attacker()->add_joiners() = OwnJoiner(player, march, outcome);
  for (const March& member : team) {
    // The team may contain the player's own march, which is in the report already and would be
    // counted twice.
    if (member.owneruid() != player.state.gameuid()) {
      *fight.mutable_attacker()->add_joiners() = Battles::Other(player, member, 0);
    }
  }
  int64_t left = damage, soldiers = 0;  // who brings more hits more
  auto& joiners = *fight.mutable_attacker()->mutable_joiners();
  for (const pb::DBReportJoiner& joiner : joiners) soldiers += joiner.summary().totalnum();
  // Shares the damage by the number of soldiers, from the last joiner to the first, so that the
  // player gets what rounding leaves over. With 100 damage and three equal armies the others get
  // 33 each and he gets 34; the shares add up exactly.
  for (int i = joiners.size() - 1; i >= 0; --i) {
    joiners[i].set_hurtboos(
        i == 0 ? left : damage * joiners[i].summary().totalnum() / std::max<int64_t>(soldiers, 1));
    left -= joiners[i].hurtboos();
  }
  *fight.mutable_defender()->mutable_baseinfo() = Battles::At(boss);
  // Set after the base info has been assigned, which would overwrite it.
  fight.mutable_defender()->mutable_baseinfo()->set_monsterid(facts.row);
  // The last hit may be greater than the health that is left, and the bar stops at 0.
  fight.mutable_defender()->set_bosshp(std::max<int64_t>(facts.health - damage, 0));
  Battles::Finish(fight, true);  // whoever hits it has won something
  // The place decides first: a boss of the newcomers stays one whatever the type of the march.
  const Mails::Subject subject = boss.pointtype() == Point::ROOKIE_BOSS          ? Mails::FirstBossHit
                                 : march.type() == March::BOSS_CALL_PERSONAL_WAR ? Mails::OwnBossHit
                                                                                 : Mails::BossHit;
  const int64_t id = Mails::Send(player, subject, mail,
                                 {std::to_string(facts.name), NumberUtils::GetNumberFormatComma(damage)});
  Mails::Announce(player, Notice::PVE_RALLY_BOSS_WIN, id);
}

// `fallen` is the part of the defenders that falls, and `fallenFriends` that of the other marches
// in the team. The player's own losses are already in the outcome's soldiers.
void MarchReports::Raid(Player& player, const March& march, const Battles::March& defenders, double fallen,
                        const std::vector<March>& team, double fallenFriends, const Outcome& outcome) {
  pb::DBReportFight fight;
  // Must be set before sending: with an id, Send keeps the report back until the client asks for
  // it.
  fight.set_reportid(NextReport(player));
  *fight.mutable_attacker()->add_joiners() = OwnJoiner(player, march, outcome);
  for (const March& member : team) {
    if (member.owneruid() != player.state.gameuid()) {
      *fight.mutable_attacker()->add_joiners() = Battles::Other(player, member, fallenFriends);
    }
  }
  *fight.mutable_attacker()->mutable_baseinfo() = Battles::At(WorldMapRules::OwnCity(player));
  *fight.mutable_defender()->add_joiners() = Battles::Other(player, defenders, fallen);
  *fight.mutable_defender()->mutable_baseinfo() = Battles::At(march.targetpointinfo());
  Battles::Finish(fight, outcome.isWon);
  const int64_t id = Mails::Send(player, outcome.isWon ? Mails::AttackWon : Mails::AttackLost, fight,
                                 {defenders.owner().name()});
  // Both types of rally march count, whether it is gathering or fighting. It changes the banner
  // only; the mail's subject is the same as for a lone attack.
  const bool isRally =
      march.type() == March::ALLIANCE_RALLY_BATTLE || march.type() == March::ALLIANCE_RALLY_ASSEMBLY;
  Mails::Announce(player,
                  outcome.isWon ? isRally ? Notice::PVP_RALLY_WIN : Notice::PVP_WIN
                  : isRally     ? Notice::PVP_RALLY_LOSE
                                : Notice::PVP_LOSE,
                  id);
}

void MarchReports::Defend(Player& player, const March& raid, const Raids::Stand& stand, const Amounts& lost) {
  pb::DBReportFight fight;
  fight.set_reportid(NextReport(player));
  *fight.mutable_attacker()->add_joiners() = Battles::Other(player, raid, stand.fallen);
  // Battles::At takes a point of the map, and there is only a march here, so place and owner are
  // copied from it by hand.
  fight.mutable_attacker()->mutable_baseinfo()->set_x(raid.startpoint().x());
  fight.mutable_attacker()->mutable_baseinfo()->set_y(raid.startpoint().y());
  *fight.mutable_attacker()->mutable_baseinfo()->mutable_owner() = raid.owner();
  fight.mutable_defender()->mutable_joiners()->Add(stand.defenders.begin(), stand.defenders.end());
  // The losses go to the first defender, so the stand must have at least one, and the first has to
  // be the player himself.
  AddGoods(*fight.mutable_defender()->mutable_joiners(0), lost);
  *fight.mutable_defender()->mutable_baseinfo() = Battles::At(WorldMapRules::OwnCity(player));
  // Finish asks whether the attacker has won, which is the opposite of the city being held.
  Battles::Finish(fight, !stand.isHeld);
  const int64_t id =
      Mails::Send(player, stand.isHeld ? Mails::DefenceWon : Mails::DefenceLost, fight, {raid.ownername()});
  Mails::Announce(player, stand.isHeld ? Notice::PVP_WIN : Notice::PVP_LOSE, id);
}

// Reports a wave of barbarians and returns how many of them the first defender has defeated, or 0
// if the gang is unknown. No banner is shown.
int64_t MarchReports::HoldOff(Player& player, int gang, int difficulty, const Raids::Stand& stand) {
  auto* row = ServerTable<ConfEventGangMonster>().dict.TryGetValue(gang);
  if (!row) return 0;
  pb::UserMailMsg mail;
  pb::DBReportFight& fight = *mail.mutable_pvereportmsgs();
  *fight.mutable_attacker()->mutable_baseinfo() = Battles::At(WorldMapRules::OwnCity(player));
  fight.mutable_attacker()->mutable_baseinfo()->set_monsterid(gang);
  // Their side has no list of soldiers, just totals. Of 500 with a fallen part of 0.25, 125 are
  // dead; fractions are cut off.
  pb::DBReportSummary& barbarians = *fight.mutable_attacker()->add_joiners()->mutable_summary();
  barbarians.set_totalnum(row->TroopAmount);
  barbarians.set_totaldead(static_cast<int64_t>(stand.fallen * row->TroopAmount));
  fight.mutable_defender()->mutable_joiners()->Add(stand.defenders.begin(), stand.defenders.end());
  fight.set_openlevel(difficulty);
  Battles::Finish(fight, stand.isHeld);  // the result tells whether the defenders have won
  Mails::Send(player, stand.isHeld ? Mails::BarbariansWon : Mails::BarbariansLost, mail,
              {std::to_string(row->Name), std::to_string(row->Level)});
  // Send got a copy of the mail, so the report can still be read here, with the totals that Finish
  // has set.
  return fight.defender().joiners(0).summary().totalkilled();
}

int64_t MarchReports::Scout(Player& player, const March& march, const Point& place) {
  pb::ScoutReprot seen;
  seen.set_pointtype(place.pointtype());
  // Called without soldiers or heroes, only for the player's profile and his buffs.
  const pb::DBReportJoiner own = Battles::Own(player, {}, {});
  *seen.mutable_selfplayerinfo()->mutable_userprofile() = own.user();
  *seen.mutable_selfplayerinfo()->mutable_buffs() = own.buffers();
  pb::ScoutReprotOtherMessage& other = *seen.mutable_othermessage();
  *other.mutable_point() = place.point();
  other.set_marchid(march.marchid());
  // A building's id goes before that of a resource; a place with neither gives 0.
  other.set_targetitemid(place.abuildid() > 0 ? place.abuildid() : place.resourceid());
  if (place.pointtype() == Point::PLAYER_CITY) {
    // A city's defenders are made up from its owner's power: 10000 of it puts 3000 on the wall.
    AddPlayer(player,
              Battles::Defenders(place, Battles::kDefence * static_cast<double>(place.owner().power())),
              seen);
    AddStores(place, other);
    if (place.firetime() > player.now) {
      other.set_firespeed(5);
      // The time that is left, not the moment of the end: a fire until 1060 seen at 1000 gives 60.
      other.set_fireendtime(static_cast<int32_t>(place.firetime() - player.now));
    }
  } else {
    // Elsewhere both the garrison and the march that holds the place are listed. With neither, the
    // report shows no soldiers.
    for (const March& member : Sites::Garrison(player, place)) AddPlayer(player, member, seen);
    if (auto holder = Travellers::Find(player, place.marchid())) AddPlayer(player, *holder, seen);
  }
  // An empty name also chooses the subject: the mail is then about the owner instead of the place.
  const std::string name = NameOf(place);
  return name.empty() ? Mails::Send(player, Mails::Scouted, seen, {place.owner().name()})
                      : Mails::Send(player, Mails::ScoutedPlace, seen, {name});
}

void MarchReports::Gather(Player& player, const March& march, const Amounts& goods) {
  const Point& field = march.targetpointinfo();
  pb::UserMailMsg mail;
  pb::ReportGatherMail& report = *mail.mutable_reportgather();
  *report.mutable_rewards() = Mails::ToReward(goods);
  report.set_x(field.point().x());
  report.set_y(field.point().y());
  report.set_resid(field.resourceid());
  auto* row = ServerTable<ConfMapResource>().dict.TryGetValue(field.resourceid());
  // A field missing from the table still gets its mail, with "0" in place of the name.
  Mails::Send(player, Mails::Gathered, mail, {std::to_string(row ? row->Name : 0)});
}

void MarchReports::Deliver(Player& player, const March& march, const pb::RewardMsg& goods) {
  const Point& ally = march.targetpointinfo();
  pb::UserMailMsg mail;
  pb::ReportResourceTrade& report = *mail.mutable_trade();
  // The card is headed by who stands at the other end.
  const bool isToAlly = march.type() == March::ALLIANCE_TRADE;
  *report.mutable_sender() = isToAlly ? ally.owner() : march.owner();
  // For the warehouse the card stays the player's own, and only the name is replaced. It is
  // translated here, because it goes in as a plain name and not as a key.
  if (!isToAlly) report.mutable_sender()->set_name(Mails::TextOf(player, "alliance_depot_name"));
  *report.mutable_reward() = goods;
  report.set_x(ally.point().x());
  report.set_y(ally.point().y());
  if (isToAlly) {
    Mails::Send(player, Mails::Transport, mail, {ally.owner().name()});
  } else {
    // Whatever is neither a trade nor a fetch counts as stored. These two subjects need no
    // parameters.
    Mails::Send(player, march.type() == March::WAREHOUSE_FETCH ? Mails::Fetched : Mails::Stored, mail);
  }
}

void MarchReports::Trade(Player& player, const pb::WorldMarketDetailResp& trip) {
  pb::UserMailMsg mail;
  *mail.mutable_marketresp() = trip;
  constexpr int kVisited = 1;  // not those where it was robbed on the way
  // The mail carries the whole trip, but its text only this count: stops with the states 1, 1 and
  // 2 give "2".
  const auto visited = std::ranges::count(trip.details(), kVisited, &pb::MarketDetail::state);
  Mails::Send(player, Mails::Trade, mail, {std::to_string(visited)});
}

void MarchReports::Visit(Player& player, const March& march, const Amounts& gift) {
  const Point& place = march.targetpointinfo();
  pb::UserMailMsg mail;
  pb::ReportVisitNpc& report = *mail.mutable_visitnpc();
  // The place keeps the id of its visitor's host in the field for monsters, and the table of NPCs
  // is searched by the same id below.
  report.set_npcid(place.monsterid());
  *report.mutable_reward() = Mails::ToReward(gift);
  report.set_x(place.point().x());
  report.set_y(place.point().y());
  auto* row = ServerTable<ConfMapNpc>().dict.TryGetValue(place.monsterid());
  Mails::Send(player, Mails::Visit, mail, {std::to_string(row ? row->Name : 0)});
}
