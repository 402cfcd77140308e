/*
 * Gathers the members of every alliance and the strangers into one list, marking the player's own
 * entry.
 */
#include "standin/alliance/Lords.h"

std::vector<Lord> Lord::All(Player& player) {
  std::vector<Lord> lords;
  auto add = [&](const Alliances::Member& member, const Alliances::Record& alliance) {
    lords.push_back({member, alliance, member.uid() == player.state.gameuid()});
  };
  for (const Alliances::Record& alliance : Alliances::All(player)) {
    for (const auto& member : Alliances::MembersOf(player, alliance.allianceid())) add(member, alliance);
  }
  for (const Alliances::Member& stranger : Alliances::Strangers(player)) add(stranger, {});
  // In an alliance he is already among its members, and would be listed twice.
  if (Alliances::OwnId(player) < 1) add(Alliances::Self(player), {});
  return lords;
}
