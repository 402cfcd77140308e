/*
 * Works out which buttons a player's row gets from his march, the rally leader's state and the
 * viewer's rank. Of settles the leader button and the players without a march, and hands the
 * others to Choose, a chain of conditions where the first match wins, so the order of its cases is
 * part of the rules. Whatever was chosen, contrast is dropped at the end if the report carries no
 * buffs.
 */
#include "world/panels/troops/TroopButtons.h"

#include "features/alliance/NewAllianceManager.h"
#include "player/PlayerInfo.h"
#include "proto/Report.pb.h"
#include "world/marches/MarchKinds.h"
#include "world/marches/WorldMapMarch.h"

namespace {

using March = pb::WorldMarchResp;

// The first case that fits.
void Choose(const March& march, bool isOwn, bool isOfficer, TroopButtons& shown) {
  const int type = march.type(), state = march.marchstate();
  auto is = [type](std::initializer_list<int> types) { return MarchKinds::IsOneOf(type, types); };
  const WorldMapMarch& marches = WorldMapMarch::instance();
  const auto leader = marches.GetMarchResp(march.teamid());
  // A leader that can't be found counts as waiting; only one who is marching or returning makes
  // this false.
  const bool isWaiting =
      !leader || !MarchKinds::IsOneOf(leader->marchstate(), {March::MARCHING, March::RETURNING});
  const bool stays = state == March::ENCAMPING || state == March::RALLY_ASSEMBLING;

  // Has to come before the general own-march cases: an own RALLY_BOSS march that is ENCAMPING
  // would otherwise get callback.
  if (isOwn && state != March::MARCHING &&
      is({March::ALLIANCE_RALLY_BATTLE, March::RALLY_BOSS, March::BOSS_CALL_PERSONAL_WAR,
          March::BOSS_CALL_ALLIANCE_WAR, March::ROOKIE_BOSS_PERSONAL_WAR})) {
    shown = {};
  } else if (marches.IsRallyCaptain(march.teamid()) && isWaiting &&
             is({March::ALLIANCE_RALLY_ASSEMBLY, March::RALLY_BOSS_JOINER, March::RALLY_KING_WAR,
                 March::RALLY_KING_WAR_JOINER, March::KING_CITY_LEADER_MARCH, March::KING_JOIN_MARCH})) {
    // Stands before the own cases, so a captain's own waiting ALLIANCE_RALLY_ASSEMBLY march gets
    // recall and details, not callback.
    shown.recall = shown.details = true;
  } else if (!isOwn && is({March::ALLIANCE_RALLY_BATTLE, March::RALLY_BOSS, March::RALLY_KING_WAR})) {
    shown.contrast = shown.details = true;
  } else if (isOwn && state == March::RALLY_ASSEMBLING && isWaiting &&
             is({March::ALLIANCE_RALLY_ASSEMBLY, March::RALLY_BOSS_JOINER, March::RALLY_KING_WAR_JOINER})) {
    shown.callback = true;
  } else if (!isOwn && is({March::ALLIANCE_RALLY_ASSEMBLY, March::RALLY_BOSS_JOINER,
                           March::RALLY_KING_WAR_JOINER, March::KING_JOIN_MARCH})) {
    shown.contrast = true;
  } else if (!isOwn && isOfficer && is({March::ALLIANCE_BUILDING, March::KING_CITY_LEADER_MARCH})) {
    // In a mail isOfficer is false, so an encamping ALLIANCE_BUILDING march of somebody else falls
    // through to contrast alone.
    shown.recall = shown.details = true;
  } else if (isOwn && (stays || state == March::MARCHING)) {
    shown.callback = true;
  } else if (!isOwn && state == March::ENCAMPING) {
    shown.contrast = true;
  } else if (!isOwn && (state == March::MARCHING || state == March::RETURNING)) {
    shown.details = true;
  } else if (isOwn && state == March::RETURNING) {
    shown = {};
  } else {
    // Only somebody else's march can get recall here, since an own assembling one was taken by a
    // case above.
    shown.recall = state == March::RALLY_ASSEMBLING;
    shown.contrast = type != March::ALLIANCE_RALLY_BATTLE;
  }
}

}  // namespace

TroopButtons TroopButtons::Of(const pb::ScoutReprotPlayerInfo& player, bool isMail) {
  TroopButtons shown;
  if (player.has_march()) {
    const March& march = player.march();
    const bool isOwn = player.userprofile().uid() == PlayerInfo::Uid();
    const bool isOfficer = !isMail && NewAllianceManager::instance().IsAtLeastR4();
    const bool isGarrison =
        MarchKinds::IsOneOf(
            march.type(), {March::ALLIANCE_BUILDING, March::RALLY_KING_WAR, March::KING_CITY_LEADER_MARCH}) &&
        MarchKinds::IsOneOf(march.marchstate(), {March::ENCAMPING, March::RALLY_ASSEMBLING});
    // Set before Choose, whose two resets can't undo it: one takes other march types, the other
    // only returning marches.
    shown.setLeader = isOfficer && march.teamid() >= 1 && isGarrison;
    Choose(march, isOwn, isOfficer, shown);
  } else {
    shown.contrast = shown.details = true;
  }
  shown.contrast = shown.contrast && player.buffs_size() > 0;
  return shown;
}
