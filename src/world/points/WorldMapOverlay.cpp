/*
 * Holds what the overlays of the world map share, and fills two kinds of them: the level plate and
 * the boss panel. Init keeps the point's record and calls ShowPoint, which each kind overrides; a
 * language change calls it again for those that listen. Level plates look up the point's type in
 * kLevels, which gives the picture, its height and the way to the level. Boss panels keep
 * leaveTime, from which the remaining time is worked out anew each second.
 */
#include "world/points/WorldMapOverlay.h"

#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "engine/theme/signs/SignShapes.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(WorldMapOverlay)
REGISTER_COMPONENT(WorldMapItem_3D1)
REGISTER_COMPONENT(WorldMapItem_3D_Boss)

using Point = pb::WorldPointMsg;

// ---- all of them

void WorldMapOverlay::Init(SceneObject* target, const Value& data) {
  if (auto* info = data.As<PointInfo>()) {
    // ShowPoint reads this record, so it must be set first. The base class gets the target only
    // afterwards, so an override of ShowPoint can't count on the new target.
    point = info->pointMsg;
    ShowPoint();
  }
  BaseItem_3D::Init(target, data);
}

void WorldMapOverlay::ShowAgainInOtherLanguages() {
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &WorldMapOverlay::OnLanguage);
}

// On a screen 750 high a height stays as it is; on one 1500 high, -22 becomes -44.
float WorldMapOverlay::OnMap(float height) {
  constexpr float kUsual = 750;  // units from the screen's lower to its upper edge
  return height * static_cast<float>(UiUtils::screenHeight()) / kUsual;
}

int64_t WorldMapOverlay::MyAlliance() {
  return PlayerInfo::AllianceId();
}
bool WorldMapOverlay::IsMine() const {
  // An owner that isn't set reads as a default message, whose uid must not be taken for the
  // player's.
  return point->has_owner() && point->owner().uid() == PlayerInfo::Uid();
}
bool WorldMapOverlay::IsOfMyAlliance() const {
  return MyAlliance() > 0 && point->allianceid() == MyAlliance();
}

// ---- levels

namespace {

template<class Table>
int LevelOf(int id) {
  auto* row = ConfigLoader::Row<Table>(id);
  return row ? row->Level : 0;
}

// What a level stands on. Each is one picture, since hundreds of them are in view.
using namespace sign;
const ThemeIcons::Sign kPlates[] = {
    {"beastlevel", " beastlevel ",
     [](SignBrush& b) {
       b.Piece(Box(-20, -20, 40, 40, 13), {0xe8604a, 0x9c3022});
     }},
    {"fieldlevel", " fieldlevel ",
     [](SignBrush& b) {
       b.Piece(Box(-20, -20, 40, 40, 13), {0x8fc45a, 0x4c7a30});
     }},
    {"citylevel", " citylevel ",
     [](SignBrush& b) {
       b.Piece(Box(-20, -20, 40, 40, 10), kGold);
       b.Paint(Box(-17.5f, -17, 35, 34, 8), 0x33221a);
     }},
};
// The pictures must be known before an overlay names them, so Add runs while the globals are set
// up; the constant is only there to make that call.
const bool kIsAdded = ThemeIcons::Add(kPlates);

struct LevelLook {
  Point::WorldPointType type;
  const char* ground;  // beasts are red, so that they are told from fields at a glance
  float y;
  int (*level)(const Point& point);
};
constexpr LevelLook kLevels[] = {
    {Point::MONSTER, "beastlevel", -22,
     [](const Point& p) { return LevelOf<ConfMapMonster>(p.monsterid()); }},
    {Point::RESOURCE, "fieldlevel", -34,
     [](const Point& p) { return LevelOf<ConfMapResource>(p.resourceid()); }},
    {Point::RALLY_BOSS, "beastlevel", -36,
     [](const Point& p) { return LevelOf<ConfMapBanditGroup>(p.monsterid()); }},
};

}  // namespace

void WorldMapItem_3D1::ShowPoint() {
  levelCenter->SetActive(false);
  for (const LevelLook& look : kLevels) {
    // A type that isn't in kLevels leaves the plate hidden. So does a level of 0, which LevelOf
    // gives for an id without a row.
    if (look.type != point->pointtype()) continue;
    const int level = look.level(*point);
    levelCenter->SetActive(level > 0);
    levelCenter->SetSprite(look.ground);
    levelCenter->object->SetLocalPosition({0, OnMap(look.y), 0});
    centerLevelLabel->SetText(Concat(level));
  }
}

// ---- bosses

void WorldMapItem_3D_Boss::ShowPoint() {
  const pb::WorldPointExpandInfo& more = point->expandinfo();
  const pb::SimpleUserProfileResp& owner = point->owner();
  if (more.allianceboss().bossid() > 0) {
    constexpr int kPersonal = 1;
    // Type 1 shows the owner's name alone; other types put the alliance before it, as in
    // "(ABC)Name".
    nameLabel->SetText(more.allianceboss().type() == kPersonal
                           ? owner.name()
                           : Concat('(', owner.alliancename(), ')', owner.name()));
    ShowHealth(more.allianceboss().currenthp(), more.allianceboss().bossid());
    leaveTime = more.allianceboss().leavetime();
  } else if (more.rookieboss().bossid() > 0) {
    const auto& rows = ConfigLoader::Get<ConfEventBossNewPlayer>().dict;
    nameLabel->SetText(owner.name());
    // The message's own bossid only tells that there is such a boss. The full health is looked up
    // by the BossId of the table's first row, or by 0 if the table is empty.
    ShowHealth(more.rookieboss().currenthp(), rows.empty() ? 0 : rows.begin()->BossId);
    leaveTime = more.rookieboss().leavetime();
  }
  UpdateTime();
}

void WorldMapItem_3D_Boss::ShowHealth(int64_t current, int bossId) {
  auto* row = ConfigLoader::Row<ConfTroopBoss>(bossId);
  const int64_t whole = row ? row->Hp : 0;
  sliderLabel->SetText(PartOf(current, whole));
  slider->SetPart(current, whole);
}

void WorldMapItem_3D_Boss::UpdateTime() {
  // Once the boss is due to have left, the time stays at zero: 1000 - 1003 gives 0, not -3.
  timeLabel->SetText(TimeUtils::FormatTimeWithDay(std::max(leaveTime - TimeUtils::ServerTime(), 0)));
}
