/*
 * Shows a boss that stands on the world map and opens the rally against him. The base panel does
 * the common work: it keeps the tile, has the subclass's Find turn the map point into a plain
 * Boss, and fills the widgets from that. The subclasses differ in the part of the message and the
 * table row they read, and in how they look for a running attack.
 */
#include "features/events/boss/BossPointPanel.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/boss/NewbieBossManager.h"
#include "player/PlayerInfo.h"
#include "player/widgets/ShowGoods.h"
#include "proto/WorldMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/PlayerText.h"
#include "ui/UIManager.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/march/AssemblyChooseTimePanel.h"

REGISTER_COMPONENT(BossPointPanel)
REGISTER_COMPONENT(WorldMapBossPanel)
REGISTER_COMPONENT(WorldMapNewbieBossPanel)

namespace {

using Bosses = BossActivityManager;
constexpr int kPersonal = static_cast<int>(BossType::Personal);  // the others belong to alliances

const pb::AllianceBossInfo& InfoOf(const pb::WorldPointMsg& point) {
  return point.expandinfo().allianceboss();
}

}  // namespace

void BossPointPanel::Show(const GridClickInfo& tile) {
  // Kept as a copy, since the click on attack needs the tile after Show has returned.
  gridInfo = tile;
  if (!gridInfo.pointMsg) return CloseSelf();
  const Boss boss = Find(*gridInfo.pointMsg);
  bossNameLabel->SetText(Language::GetLang(boss.nameId));
  modelTexture->SetSprite(boss.model.empty() ? "" : ModelSprites::Of(boss.model));
  const auto& place = gridInfo.pointMsg->point();
  labelXY->SetText(Text::Format(Language::GetLang("monster_x_y"), place.x(), place.y()));
  leaveTime = boss.leaveTime;
  // Paints the countdown at once instead of at the next tick, so leaveTime has to be set before.
  SecUpdate();
  hpLabel->SetText(PartOf(boss.hp, boss.fullHp));
  hpSlider->SetPart(boss.hp, boss.fullHp);
  ShowGoods(*rewardGrid, boss.reward);
  // The button and the hint exclude each other. A player without an alliance who has called his
  // own boss sees the button, but set unusable, and no hint.
  btnAttack->SetActive(boss.isMine);
  btnAttack->SetUsable(boss.isOpen);
  desLabel->SetActive(!boss.isMine);
  desLabel->SetText(boss.hint);
}

void BossPointPanel::SecUpdate() {
  // Stops at 0 when the time has passed: with a leaveTime of 1000 at second 1010, max(-10, 0)
  // gives 0.
  timeLabel->SetText(TimeUtils::FormatTimeWithDay(std::max(leaveTime - TimeUtils::GetCurrentTimeSec(), 0)));
}

void BossPointPanel::OnBtnAttackClick() {
  // The first condition that fails picks the text: the alliance, then the tower, then the running
  // attack.
  const char* refusal = !PlayerInfo::HasAlliance() ? "camp_panel_tips1"
                        : !CityManager::instance().GetMaxBuildByType(BuildingType::HORN_TOWER)
                            ? "camp_panel_tips2"
                        : IsUnderAttack() ? "newbie_boss.only.tip"
                                          : nullptr;
  CloseSelf();
  if (refusal) return UIManager::Tell(refusal);
  UIManager::Open(RallyTarget{gridInfo});
}

// ---- called by players and alliances

void WorldMapBossPanel::Show(const GridClickInfo& tile) {
  BossPointPanel::Show(tile);
  // The base returns early for a tile without a point message, but this method still goes on, so
  // the pointer is checked again.
  const bool isPersonal = tile.pointMsg && InfoOf(*tile.pointMsg).type() == kPersonal;
  bossPersonalImage->SetActive(isPersonal);
  bossAllianceImage->SetActive(!isPersonal);
}

BossPointPanel::Boss WorldMapBossPanel::Find(const pb::WorldPointMsg& point) const {
  const pb::AllianceBossInfo& info = InfoOf(point);
  // The present hp comes from the map point, the full hp from the boss's id. If no table row is
  // found, the name id and the reward stay 0 and the picture is empty.
  Boss boss{.hp = info.currenthp(), .fullHp = Bosses::HpOf(info.bossid()), .leaveTime = info.leavetime()};
  if (auto* row = Bosses::GetConfAllianceBossItemByBossId(info.bossid())) {
    boss.nameId = row->Name;
    boss.model = row->Model;
    boss.reward = row->Reward;
  }
  // A personal boss belongs to his caller alone, who still needs an alliance to rally. An
  // alliance's boss is open to its members, so isOpen keeps its default of true.
  if (info.type() == kPersonal) {
    boss.isMine = info.callowneruid() == PlayerInfo::Uid();
    boss.isOpen = PlayerInfo::HasAlliance();
    boss.hint = Text::Format(Language::GetLang("boss.attack_personal.tip"), AsWritten(point.owner().name()));
  } else {
    // Asking for an alliance first keeps a player without one from matching, whatever the ids are.
    boss.isMine = PlayerInfo::HasAlliance() && PlayerInfo::AllianceId() == point.allianceid();
    boss.hint =
        Text::Format(Language::GetLang("boss.attack_alliance.tip"), AsWritten(point.owner().alliancename()));
  }
  return boss;
}

bool WorldMapBossPanel::IsUnderAttack() const {
  return WorldMapMarch::instance().CheckHasRallyAllianceBoss();
}

// ---- called by new players

BossPointPanel::Boss WorldMapNewbieBossPanel::Find(const pb::WorldPointMsg& point) const {
  const pb::RookieBossPointInfo& info = point.expandinfo().rookieboss();
  // The full hp is filled in below, since the id it depends on comes from the table row and not
  // from the message.
  Boss boss{.hp = info.currenthp(), .leaveTime = info.leavetime()};
  if (auto* row = NewbieBossManager::GetNewbieBossItem()) {
    boss.nameId = row->Name;
    boss.model = row->Model;
    boss.fullHp = Bosses::HpOf(row->BossId);
    boss.reward = row->Reward;
  }
  boss.isMine = info.callowneruid() == PlayerInfo::Uid();
  boss.isOpen = PlayerInfo::HasAlliance();
  boss.hint = Text::Format(Language::GetLang("newbie_boss.attack.tip"), AsWritten(point.owner().name()));
  return boss;
}

bool WorldMapNewbieBossPanel::IsUnderAttack() const {
  return !WorldMapMarch::instance().CheckNewBossIsAttack();
}
