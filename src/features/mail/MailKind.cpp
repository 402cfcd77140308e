/*
 * Holds one constant table that says, for each type of mail listed in it, which layout shows it
 * and what may be done with it. Find searches the table by type and IsShrunk builds on Find, so a
 * type without a row gives null and counts as not shrunk. The table never changes, so a pointer
 * from Find stays good.
 */
#include "features/mail/MailKind.h"

#include <algorithm>
#include <iterator>

namespace {

using enum MailType;

constexpr MailKind Plain(MailType type) {
  return {type, "MailSystemPanel"};
}
// The third value lands in isShrunk by its place in the struct, so reordering MailKind's fields
// would change what this sets.
constexpr MailKind Shrunk(MailType type, std::string_view view) {
  return {type, view, true};
}
constexpr MailKind FromKeepers(MailType type) {
  return {.type = type, .view = "MailSystemPanel", .words = MailKind::OwnWords};
}

constexpr MailKind kKinds[] = {
    {.type = BATTLE_REPORT, .view = "MailPvPPanel", .needsReport = true, .canShare = true},
    {.type = SCOUT, .view = "MailDetectPanel", .needsReport = true},
    Plain(SCOUT_REVERSE),
    Plain(BE_SCOUTED),
    Shrunk(MONSTER, "MailFightPanel"),
    Shrunk(RESOURCE, "MailGoodsPanel"),
    Shrunk(RESOURCE_SEND, ""),
    Shrunk(SEND_RESOURCE, "MailGoodsPanel"),
    Shrunk(ALLIANCE_MARKET, "MailGoodsPanel"),
    Shrunk(RALLY_BOSS, "MailFightPanel"),
    Plain(MASSACRE),
    Shrunk(BARBARIAN, "MailFightPanel"),
    Shrunk(BOSS_CALL_PERSONAL_WAR, "MailFightPanel"),
    Shrunk(BOSS_CALL_ALLIANCE_WAR, "MailFightPanel"),
    Shrunk(BOSS_ROOKIE, "MailFightPanel"),
    Shrunk(FIND_NPC, "MailGoodsPanel"),
    {.type = ALLIANCE_MAIL,
     .view = "MailSystemPanel",
     .canTranslate = true,
     .words = MailKind::OwnWordsUnderKey},
    Plain(ALLIANCE_SYSTEM_MAIL),
    Plain(ALLIANCE_DONATE),
    Plain(SYSTEM),
    FromKeepers(GM_CLIENT_VERSION),
    FromKeepers(GM_CLIENT_FORWARD),
    FromKeepers(GM),
    FromKeepers(GM_405),
    Plain(SYSTEM_GIFT),
};

}  // namespace

const MailKind* MailKind::Find(int type) {
  auto found = std::ranges::find(kKinds, static_cast<MailType>(type), &MailKind::type);
  // Falling off the end means the type has no row.
  return found == std::end(kKinds) ? nullptr : &*found;
}

bool MailKind::IsShrunk(int type) {
  const MailKind* kind = Find(type);
  return kind && kind->isShrunk;
}
