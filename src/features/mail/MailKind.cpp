#include "features/mail/MailKind.h"

#include <algorithm>
#include <iterator>

namespace {

using enum MailType;

constexpr MailKind Plain(MailType type) {
  return {type, "MailSystemPanel"};
}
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
    Shrunk(MONSTER, "MailPvEPanel"),
    Shrunk(RESOURCE, "MailCollectionPanel"),
    Shrunk(RESOURCE_SEND, ""),
    Shrunk(SEND_RESOURCE, "MailSendResPanel"),
    Shrunk(ALLIANCE_MARKET, "MailMarketPanel"),
    Shrunk(RALLY_BOSS, "MailPvEPanel"),
    Plain(MASSACRE),
    Shrunk(BARBARIAN, "BarbarianMail"),
    Shrunk(BOSS_CALL_PERSONAL_WAR, "BossPersonMail"),
    Shrunk(BOSS_CALL_ALLIANCE_WAR, "BossAllianceMail"),
    Shrunk(BOSS_ROOKIE, "BossPersonMail"),
    Shrunk(FIND_NPC, "MailFindNpcPanel"),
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
  return found == std::end(kKinds) ? nullptr : &*found;
}

bool MailKind::IsShrunk(int type) {
  const MailKind* kind = Find(type);
  return kind && kind->isShrunk;
}
