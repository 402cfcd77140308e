/*
 * Shows who or what holds a point of the map, what a scout costs and how long he is under way, and
 * sends him through a payment in food. Show fills the panel once; UpdateState runs again through
 * SecUpdate, so an open panel can change between offering a scout and offering the last report.
 * The tile is kept as it was at the click, which is why OnBtnScout asks the map again before it
 * orders anything.
 */
#include "world/panels/errands/WorldMapSpyPanel.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "features/mail/UserMail.h"
#include "player/GoldPrices.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapTerrain.h"
#include "world/bookmarks/WorldMapScout.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/errands/MarchWay.h"

REGISTER_COMPONENT(WorldMapSpyPanel)

namespace {

using Point = pb::WorldPointMsg;

constexpr int kKnownMinutes = 30;  // how long a scout's report holds

}  // namespace

void WorldMapSpyPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  // The rest of the setup, UpdateHead included, reads pointMsg unchecked, so a tile with no point
  // ends here.
  if (!gridInfo.pointMsg) return CloseSelf();
  UpdateState();
  UpdateHead();
  const pb::PointMsg& place = gridInfo.pointMsg->point();
  posLabel->SetText(Concat("[u]X:", place.x(), " Y:", place.y(), " K:", gridInfo.pointMsg->k()));
  costFoodLabel->SetText(NumberUtils::GetNumberFormatComma(Cost()));
  MarchWay::Measure(gridInfo, {this, [this](const MarchWay& way) {
                                 costTimeLabel->SetText(TimeUtils::GetDDHHMMSS(way.Seconds("MarchSpeedSpy")));
                               }});
}

int WorldMapSpyPanel::Cost() {
  // Show prints this and OnBtnScout charges it, so both follow the lord's level. Without a table
  // row it is 0.
  auto* level = ConfigLoader::Row<ConfPlayerLevel>(PlayerInfo::LordLevel());
  return level ? level->SpyCost : 0;
}

// ---- what was found before

void WorldMapSpyPanel::UpdateState() {
  if (!gridInfo.pointMsg) return;
  const Point& point = *gridInfo.pointMsg;
  const WorldMapScout& scouts = WorldMapScout::instance();
  const int now = TimeUtils::GetCurrentTimeSec();
  // A tower is looked up by its building, anything else by its owner's uid, so a report on a
  // player counts at whichever of his places is clicked.
  auto* known = point.pointtype() == Point::ALLIANCE_TOWER
                    ? scouts.allianceBuildDic.TryGetValue(point.abuildid())
                    : scouts.scoutDic.TryGetValue(point.owner().uid());
  const bool isScout = known && known->time() > now;
  // The copy gives OnSkipMail its mailid, and is emptied once the report has run out.
  scoutState = isScout ? *known : pb::WorldScoutState();
  alreadyScout->SetActive(isScout);
  for (SceneObject* part : {btnScout, costs}) part->SetActive(!isScout);
  btnReport->SetActive(isScout);
  if (isScout) {
    // time() is the report's end, so its age is what has gone of the 30 minutes: 1500 seconds left
    // are 25 minutes, which makes it 5 minutes old. With 1800 left the result would be 0 and is
    // raised to 1.
    const int minutes = std::max(kKnownMinutes - (scoutState.time() - now) / 60, 1);
    desLabel->SetText(
        Text::Format(Language::GetLang(minutes == 1 ? "scout_recent_1" : "scout_recent"), minutes));
  }
}

void WorldMapSpyPanel::OnSkipMail() {
  UserMail::instance().OpenMailPanel(scoutState.mailid(), static_cast<int>(MailTab::SCOUT));
}

// ---- whom it is about

void WorldMapSpyPanel::UpdateHead() {
  const Point& point = *gridInfo.pointMsg;
  const int type = point.pointtype(), x = point.point().x(), y = point.point().y();
  const bool isCity = type == Point::PLAYER_CITY;
  head->SetActive(isCity);
  otherPhoto->SetActive(!isCity);
  auto nameBuilding = [&](const char* kind) {
    playerName->SetText(Text::Format("[{0}] {1}", point.atag(), Language::GetLang(kind)));
  };
  switch (type) {
    case Point::PLAYER_CITY:
      head->Init(point.owner());
      playerName->SetText(UiUtils::NameOf(point.owner()));
      break;
    case Point::ENCAMPMENT:
      playerName->SetText(UiUtils::NameOf(point.owner()));
      break;
    case Point::RESOURCE: {
      constexpr int kFood = 1000001, kOre = 1000004;
      auto* field = ConfigLoader::Row<ConfMapResource>(point.resourceid());
      // Goods 1000001 to 1000004 become icon numbers 1 to 4; for another resource or a missing row
      // no icon is set.
      if (field && field->Resource >= kFood && field->Resource <= kOre) {
        otherIcon->InitResIcon(field->Resource - kFood + 1);
      }
      playerName->SetText(UiUtils::NameOf(point.owner()));
      break;
    }
    case Point::DARKNESS:
      otherIcon->InitWorldBuildingIcon(x, y);
      playerName->SetText(WorldMapMarch::GetWorldPointName_WorldBuilding(x, y));
      break;
    case Point::THRONE:
      otherIcon->InitKingBattle();
      playerName->SetText(WorldMapMarch::GetWorldPointName_WorldBuilding(x, y));
      break;
    case Point::RALLY_BOSS:
      otherIcon->InitBanditIcon();
      break;
    case Point::ALLIANCE_TOWER:
      otherIcon->InitAllianceBuildingIcon(point.abuildid());
      nameBuilding("alliance_fort_name");
      break;
    case Point::ALLIANCE_FLAG:
      otherIcon->InitAllianceBuildingIcon(point.abuildid());
      nameBuilding("alliance_btn_alliance_flag");
      break;
    default:
      otherIcon->InitAllianceBuildingIcon(point.abuildid());
  }
}

void WorldMapSpyPanel::OnBtnPosClick() {
  const pb::PointMsg& place = gridInfo.pointMsg->point();
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    camera->QuickLocateCity(static_cast<float>(place.x()), static_cast<float>(place.y()), 0);
  }
  CloseSelf();
}

// ---- the order

void WorldMapSpyPanel::OnBtnScout() {
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  const WorldMapTerrain* map = WorldMapTerrain::Instance;
  const auto now = map ? map->GetGridInfo(gridInfo.x, gridInfo.y).pointMsg : nullptr;
  // No map, no point there any more, or one of another kind all lead to the same tip, before
  // anything is paid.
  if (!now || now->pointtype() != gridInfo.pointMsg->pointtype()) return UIManager::Tell("march_tip2");
  // Without the test for above 0, an owner and a player who both have 0 would count as allies.
  if (now->owner().aid() > 0 && now->owner().aid() == PlayerInfo::AllianceId()) {
    return UIManager::Tell("scout_tip2");
  }
  const sintint cost{{RewardIds::FOOD, Cost()}};
  // The order is sent from the callback, which holds a copy of the place and a Ref instead of a
  // bare pointer to the panel. If the panel is gone by then, the scout still leaves and only the
  // closing is skipped.
  GoldPrices::SpendResourceAndItem(
      [panel = Ref<WorldMapSpyPanel>(this), place = gridInfo.pointMsg->point()] {
        pb::WorldMarchReq order;
        order.mutable_targetpoint()->set_x(place.x());
        order.mutable_targetpoint()->set_y(place.y());
        order.set_marchtype(pb::WorldMarchReq::SCOUT);
        WorldMap::instance().SendReqMarch(order);
        if (panel) panel->CloseSelf();
      },
      &cost, nullptr);
}
