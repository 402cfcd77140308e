/*
 * Fills the plate and the timers over the throne and its towers. ShowPoint clears the optional
 * groups, places the lines and hands over to SecUpdate, which works out the rest from the point's
 * record and the current time at each pass. The steps of a pass build on one another: ShowName
 * writes the plate that ShowOccupation compares with, and the width of the state line is measured
 * after UpdateOccupation and UpdateProtection have set its texts. Those two share the throne
 * group, the first for a point with a march, the second for the throne's peace and for points
 * without one.
 */
#include "world/points/WorldMapThroneItem.h"

#include "core/Login.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/alliance/AllianceFlag.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/war/ThroneTower.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"
#include "world/points/WorldPoint.h"

REGISTER_COMPONENT(WorldMapThroneItem)

namespace {

using Point = pb::WorldPointMsg;

// kFriend and kFoe colour the holder's name, kFree a place that nobody holds. The key label uses
// kFoe too, while a super encampment runs.
constexpr Color kFree = Color::Rgb(0xFFFFFF), kFriend = Color::Rgb(0xAEE75C), kFoe = Color::Rgb(0xFF0000);
constexpr int kTurn = 6;  // seconds for each of the two texts of a tower's buff

bool IsWar() {
  return KingBattleManager::instance().IsKingBattle();
}

// Falls back to 0, with which the countdown in UpdateOccupation ends at the record's firetime
// itself.
int OccupyTime() {
  return Parameters::Int("KingWarOccupyTime", 0);
}

}  // namespace

// WorldPointKinds.cpp gives this overlay to THRONE and DARKNESS alone, so whatever isn't the
// throne is handled as a tower. The point must be set.
bool WorldMapThroneItem::IsThrone() const {
  return point->pointtype() == Point::THRONE;
}

// The groups are switched off first because several of the updates return early without touching
// theirs, and what an earlier point had shown would stay.
void WorldMapThroneItem::ShowPoint() {
  for (SceneObject* group : {keyLabel->object, throne->object, shell, garrison, superEncamp})
    group->SetActive(false);
  // The towers stand close around the throne: its own name lies on its steps, and that of the tower behind
  // it over the tower's roof.
  constexpr float kOnSteps = -24, kOnRoof = 130;
  // Behind means a larger y than x: a tower on (597, 601) has its name lifted over the roof, one
  // on (601, 597) has it below its foot.
  const bool isBehind = !IsThrone() && point->point().y() > point->point().x();
  // Those beside it keep theirs away from the throne's.
  constexpr float kAside = 50;
  constexpr int kMiddle = 1198, kNear = 4;
  // The sum of x and y tells how far to the side the tower stands. On (602, 603) it is 1205, 7
  // over the middle, so the lines move by 50; on (597, 601) it is exactly 1198 and they stay
  // centred.
  const int aside = IsThrone() ? 0 : point->point().x() + point->point().y() - kMiddle;
  lines->SetLocalPosition({aside > kNear    ? kAside
                           : aside < -kNear ? -kAside
                                            : 0,
                           IsThrone() ? OnMap(kOnSteps)
                           : isBehind ? OnMap(kOnRoof)
                                      : BelowFoot(2) + 15,
                           0});
  SecUpdate();
}

void WorldMapThroneItem::ShowName() {
  // A march that is known on the point tells the holder's name, alliance and banner. If there is
  // only a march id and the march isn't known, the record's own occupyname, tag and banner serve
  // instead.
  if (point->allianceid() > 0 || point->marchid() > 0) {
    auto march = MarchOn(*point);
    const int64_t holder = march ? march->owner().aid() : point->allianceid();
    throneNameLabel->SetText(
        march ? UiUtils::NameOf(march->owner())
              : UiUtils::GetUserNameWithAllianceTag(point->expandinfo().occupyname(), point->atag()));
    // The test for holder > 0 keeps a holder without an alliance from counting as a friend of a
    // player who has none either.
    throneNameLabel->SetColor(holder > 0 && holder == MyAlliance() ? kFriend : kFoe);
    const std::string& banner = march ? march->allianceflag() : point->expandinfo().allianceflag();
    flag->SetActive(!banner.empty());
    if (!banner.empty()) flag->SetData(banner);
  } else {
    if (IsThrone()) {
      throneNameLabel->SetText(Language::GetLang("worldmap_throne_label"));
    } else if (auto* tower = ThroneTower::Of(*point)) {
      throneNameLabel->SetText(Language::GetLang(tower->name));
    }
    throneNameLabel->SetColor(kFree);
    flag->SetActive(false);
  }
  // The plate follows the length of its text, with 28 to spare, so it has to be sized after the
  // text is set.
  throneName->SetWidth(throneNameLabel->Width() + 28);
}

// Order matters here: the name before the occupation, and both users of the throne group before
// its width is taken.
void WorldMapThroneItem::SecUpdate() {
  if (!point) return;
  const int now = TimeUtils::GetCurrentTimeSec();
  ShowName();
  if (point->marchid() > 0) UpdateOccupation(now);
  UpdateProtection(now);
  const bool tellsTime = protecttimelabel->object->IsActiveSelf();
  // The time counts only while its label is on. With a state text 100 wide and a time 60 wide the
  // plate gets 100 + 60 + 8 + 28 = 196, without the time 128.
  throne->SetWidth(timeStateLabel->Width() + (tellsTime ? protecttimelabel->Width() + 8 : 0) + 28);
  UpdateShell(now);
  UpdateSuperEncamp(now);
}

// ---- who holds it, and for the throne how long he still must: towers aren't won

void WorldMapThroneItem::UpdateOccupation(int now) {
  const pb::SimpleUserProfileResp& owner = point->owner();
  // Stays empty unless the point has an alliance and its owner a tag; ShowOccupation then gets an
  // empty name.
  const std::string holder = point->allianceid() > 0 && !owner.tag().empty() ? UiUtils::NameOf(owner) : "";
  if (IsThrone()) {
    if (!IsWar()) return;
    ShowOccupation(holder, now);
    throne->SetActive(true);
    timeStateLabel->SetText(Language::GetLang("throne_occupy_tips"));
    // Counts down from the record's firetime. With 3600 seconds to hold, a firetime of 1000 and
    // the time at 1600, 3000 seconds are left; the lower bound of 0 keeps an elapsed time from
    // turning negative.
    protecttimelabel->SetText(TimeUtils::GetDDHHMMSS(std::max(OccupyTime() + point->firetime() - now, 0)));
    return UpdateGarrison(now);
  }
  auto march = MarchOn(*point);
  if (!march) return;
  if (IsWar()) {
    ShowOccupation(holder, now);
    return UpdateGarrison(now);
  }
  // Outside a war the tower's name line comes from the march itself, not from the record's owner,
  // and the buff isn't updated.
  ShowOccupation(UiUtils::GetUserNameWithAllianceTag(march->ownername(), march->owner().tag()), now);
}

void WorldMapThroneItem::ShowOccupation(const std::string& name, int now) {
  // True as soon as less than a second of the super encampment is left, and also for a record that
  // has none, where the time is 0.
  const bool isOver = point->superencamptime() - now < 1;
  keyLabel->SetActive(!isOver || name != throneNameLabel->Text());  // the plate above tells it already
  keyLabel->SetText(isOver ? name : Language::GetLang("alliance_build_state_garrisoned"));
}

// Between two wars nobody can attack the throne: it shows when the next one begins.
void WorldMapThroneItem::UpdateProtection(int now) {
  if (!IsWar() && IsThrone() && point->shieldtime() > now) {
    const int next = KingBattleManager::instance().NextActOpenTime();
    // Without a known next war, 0 or less, only the state text stays and the time label goes off,
    // which SecUpdate takes into account for the width.
    protecttimelabel->SetText(next > 0 ? TimeUtils::GetDDHHMMSS(std::max(next - now, 0)) : "");
    protecttimelabel->SetActive(next > 0);
    timeStateLabel->SetText(Language::GetLang("throne_protect_tips"));
    throne->SetActive(true);
  } else if (point->marchid() < 1) {
    // Only for a point without a march. With one, the group may have been switched on by
    // UpdateOccupation in the same pass and must stay.
    throne->SetActive(false);
  }
}

// How soon the tower fires at the throne.
void WorldMapThroneItem::UpdateShell(int now) {
  const int since = point->firetime();
  // The icon needs a war, a tower, a firetime that already lies in the past and a terrain to ask
  // for the throne's record.
  if (!IsWar() || IsThrone() || since <= 0 || since >= now || !WorldMapTerrain::Instance) {
    return shell->SetActive(false);
  }
  const GridClickInfo target =
      WorldMapTerrain::Instance->GetGridInfo(WorldMapDef::WorldThronePos.x, WorldMapDef::WorldThronePos.y);
  if (!target.pointMsg || !target.pointMsg->has_owner() ||
      target.pointMsg->allianceid() == point->allianceid()) {
    return;
  }
  shell->SetActive(true);
  // The casts keep the quotient a fraction: an interval of 30 with a cooldown of 120 fills the
  // icon to 1 - 0.25 = 0.75.
  shellForeIcon->SetFillAmount(
      1 - static_cast<float>(KingBattleManager::instance().TimeInterval(since)) /
              static_cast<float>(KingBattleManager::instance().getTimeInterValCdTime(since)));
}

// ---- the tower's buff

void WorldMapThroneItem::UpdateGarrison(int now) {
  const int seconds = point->expandinfo().towerbufftime() - now,
            level = point->expandinfo().currtowerbufflevel();
  garrison->SetActive(seconds > 0 || level > 1);
  // Level 1 is drawn as an empty bar although a fifth would be due; level 3 fills it to 0.6 and
  // level 5 wholly.
  garrisonBar->SetValue(level == 1 ? 0 : static_cast<float>(level) / 5);
  garrisonLabel->SetText(Text::Format(Language::GetLang("king_battle_buff_panel_3"), level));
  // A towerbufftime of 0 means that no growth is pending, so nothing is asked. Otherwise the
  // request is repeated at each pass until a newer record brings another time.
  if (seconds < 1 && point->expandinfo().towerbufftime() > 0) {
    // It has grown, and the server knows how far.
    const pb::PointMsg& place = point->point();
    return WorldMap::instance().SendReqPoint(place.x(), place.y(), place.k(), true, false);
  }
  // Own towers also tell when the next level comes, all of them at the same time.
  const bool tellsTime = level <= 1 || now / kTurn % 2 == 1;
  // From level 2 the two texts take turns: at second 1000, 1000 / 6 is 166, even, and the level
  // stays; at 1002 it is 167, odd, and the time replaces it. Up to level 1 the time is always
  // told.
  if (seconds > 0 && IsOfMyAlliance() && tellsTime) {
    // The next level is at least 2, so level 0 announces 2 just as level 1 does.
    garrisonLabel->SetText(Text::Format(Language::GetLang("king_battle_buff_panel_4"), std::max(2, level + 1),
                                        TimeUtils::GetDDHHMMSS(seconds)));
  }
}

void WorldMapThroneItem::UpdateSuperEncamp(int now) {
  const int left = point->superencamptime() - now;
  const bool isShown = !IsThrone() && left > 0 && MarchOn(*point);
  superEncamp->SetActive(isShown);
  // The colour is set at every pass, so that the label turns white again once the encampment ends
  // or its march is no longer known.
  keyLabel->SetColor(isShown ? kFoe : kFree);
  if (!isShown) return;
  keyLabel->SetActive(true);
  keyLabel->SetText(Language::GetLang("alliance_build_state_garrisoned"));
  encampLabel->SetText(
      Text::Format(Language::GetLang("active_super_garrison_desc4"), TimeUtils::GetDDHHMMSS(left)));
}

void WorldMapThroneItem::OnClickShield() {
  // A click can come while no point is set, so the pointer is tested here and again for the level,
  // which is then left empty. Members of the holding alliance get the full panel if it exists, the
  // others a short explanation.
  if (point && point->allianceid() == MyAlliance() && UIManager::HasPanel(UIConst::kingBattleBuffsPanel)) {
    return UIManager::instance().OpenUI(UIConst::kingBattleBuffsPanel, {});
  }
  const std::string level = point ? Concat(point->expandinfo().currtowerbufflevel()) : "";
  ConfirmPanel::OpenConfirmPanel([] {}, Language::GetLang("worldmap_btn27"),
                                 Text::Format(Language::GetLang("king_battle_buff_panel_5"), level),
                                 Language::GetLang("button_confirm"));
}
