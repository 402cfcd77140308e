/*
 * Invents fights between two cities near the player and writes their reports on demand. Shared
 * picks attacker and defender and puts both into one report number inside a chat line. Find takes
 * that number apart and reckons the fight again, so no report has to be stored. Both go through
 * Between, which lets the stronger city win and leaves soldiers, losses and kills to Battles.
 */
#include "standin/chat/Fights.h"

#include <algorithm>

#include "standin/chat/Talk.h"
#include "standin/mail/Battles.h"
#include "standin/world/Wars.h"

namespace {

using City = pb::WorldPointMsg;

constexpr int64_t kLords = 100'000;  // their ids' last digits tell them apart

const City* CityOf(Player& player, int64_t lord) {
  const auto& cities = Wars::CitiesNear(player);
  auto found = std::ranges::find_if(cities, [&](auto& city) { return city.owner().uid() % kLords == lord; });
  return found == cities.end() ? nullptr : &*found;
}

double PowerOf(const City& city) {
  return Battles::kDefence * static_cast<double>(city.owner().power());
}

pb::DBReportFight Between(Player& player, const City& attacker, const City& defender) {
  constexpr double kOfWinner = 0.1, kOfLoser = 0.7;  // so many fall
  // When both are equally strong the defender wins.
  const bool isWon = PowerOf(attacker) > PowerOf(defender);
  pb::DBReportFight fight;
  auto join = [&](pb::DBReportMarch& side, const City& city, bool hasWon) {
    *side.add_joiners() =
        Battles::Other(player, Battles::Defenders(city, PowerOf(city)), hasWon ? kOfWinner : kOfLoser);
    *side.mutable_baseinfo() = Battles::At(city);
  };
  join(*fight.mutable_attacker(), attacker, isWon);
  join(*fight.mutable_defender(), defender, !isWon);
  // Finish counts the fallen of both sides, so both must have joined before it.
  Battles::Finish(fight, isWon);
  return fight;
}

}  // namespace

std::optional<pb::ChatInfo> Fights::Shared(Player& player, int64_t number) {
  const auto& cities = Wars::CitiesNear(player);
  const int64_t count = std::ssize(cities);
  // A fight needs two cities, and a count of 0 would break the remainder below.
  if (count < 2) return {};
  const City& attacker = cities[static_cast<size_t>(number % count)];
  // The attacker shares his own aid, so he can never be found as his own foe.
  auto isFoe = [&](const City& city) { return city.owner().aid() != attacker.owner().aid(); };
  auto defender = std::ranges::find_if(cities, isFoe);
  const auto speaker = Talk::Find(player, attacker.owner().uid());
  if (defender == cities.end() || !speaker) return {};

  constexpr int kBattle = 101;
  // Lords ending in 00012 and 00345 give 12 * 100000 + 345 = 1200345. Find gets 12 back by
  // division and 345 as the remainder.
  const int64_t report = attacker.owner().uid() % kLords * kLords + defender->owner().uid() % kLords;
  constexpr int kAttackerWon = 2;
  const int result = Between(player, attacker, *defender).result();
  const std::string& name = defender->owner().name();
  return Talk::By(player, speaker->person, Talk::World,
                  "[url=" + std::to_string(report) + "*True*" + name + '*' + std::to_string(result) + '*' +
                      std::to_string(kBattle) +
                      (result == kAttackerWon ? "*mail_attack_won" : "*mail_attack_lost") + "*mail_attack*" +
                      std::to_string(player.now) + "**," + name + ";*$] [/url]");
}

std::optional<pb::DBReportFight> Fights::Find(Player& player, int64_t report) {
  const City *attacker = CityOf(player, report / kLords), *defender = CityOf(player, report % kLords);
  if (!attacker || !defender) return {};
  pb::DBReportFight fight = Between(player, *attacker, *defender);
  fight.set_reportid(report);
  return fight;
}
