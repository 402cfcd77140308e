#include <cmath>

#include "core/Login.h"
#include "engine/device/Display.h"
#include "engine/drawing/Camera.h"
#include "proto/WorldMsg.pb.h"
#include "standin/world/Map.h"
#include "tests/monkey/Hand.h"
#include "tests/monkey/Lesson.h"
#include "tests/monkey/Play.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/marches/WorldMapMarch.h"
#include "world/points/WorldPoint.h"

namespace {

// The whole message is kept as text under the march's id, so a difference in any printed field can
// be noticed.
void Hold(Held& held) {
  for (const auto& [id, march] : WorldMapMarch::instance().GetMyMarchList()) {
    held(Concat("march ", id), march->ShortDebugString());
  }
}

// A tap on one of the things around, or a look elsewhere.
void Visit() {
  if (!Travel::IsOnMap()) return;
  std::vector<WorldPointBase*> points;
  for (SceneObject* root : SceneObject::Roots()) {
    for (WorldPointBase* point : root->AllInChildren<WorldPointBase>()) points.push_back(point);
  }
  // The empty list is tested first, which keeps OneOf below from choosing among nothing. Otherwise
  // a throw of 0 also leads to a tile around the city.
  if (points.empty() || Play::Dice(5) == 0) {
    const Vector2Int home = Login::instance().city;
    return Travel::ToTile(home.x + Play::Dice(60) - 30, home.y + Play::Dice(60) - 30);
  }
  const SceneObject& point = *Play::OneOf(points)->object;
  // The camera that draws the point's layer gives its place on the screen; with no such camera
  // there is no tap.
  if (Camera* camera = Camera::OfLayer(point.Layer())) {
    Hand::Tap(Vector2(camera->WorldToScreen(point.Position())));
  }
}

void Open(UIDataInfo& panel) {
  UIManager::instance().OpenUI(panel);
}

// A tap on the nearest thing of a type; 0 stands for free ground.
void VisitNearest(int type) {
  constexpr int kReach = 80;
  constexpr double kLoading = 30, kFlight = 2;
  // The lambda's return type is deduced, so both of its returns must have the same optional type.
  const auto place = Play::standin->game.WithPlayer([&](Player& player) {
    const int homeX = player.state.x(), homeY = player.state.y();
    std::optional<pb::PointMsg> nearest;
    if (type == 0) return WorldMapRules::FreeNear(player, homeX + 4, homeY + 4, 3);
    auto distance = [&](const pb::PointMsg& point) {
      // The longer of the two ways counts: a point 3 across and 7 up is 7 away.
      return std::max(std::abs(point.x() - homeX), std::abs(point.y() - homeY));
    };
    // Walks over the map grid by grid, so a grid at the edge may also bring points somewhat beyond
    // the reach.
    for (int x = homeX - kReach; x <= homeX + kReach; x += WorldMapRules::kGrid) {
      for (int y = homeY - kReach; y <= homeY + kReach; y += WorldMapRules::kGrid) {
        for (const pb::WorldPointMsg& point : WorldMapRules::Grid(player, 1, x, y)) {
          // Strictly nearer, so the first of several equally near points is kept.
          const bool isNearer = !nearest || distance(point.point()) < distance(*nearest);
          if (point.pointtype() == type && isNearer) nearest = point.point();
        }
      }
    }
    return nearest;
  });
  if (!place) return;
  Travel::ToTile(place->x(), place->y());
  Play::StepUntil(Travel::IsOnMap, kLoading);
  // The camera needs time to reach the tile; the tap then goes to the middle of the screen, where
  // the tile should be.
  Play::For(kFlight);
  Hand::Tap({static_cast<float>(Display::Width()) / 2, static_cast<float>(Display::Height()) / 2});
}

std::vector<std::function<void()>> Ways() {
  std::vector<std::function<void()>> ways;
  for (UIDataInfo* panel :
       {&UIConst::watchTowerPanel, &UIConst::miniMapPanel, &UIConst::worldMapMonsterSearchPanel,
        &UIConst::WorldMapServerlistPanel, &UIConst::defaultFormationPanel}) {
    // Captures the pointer by value, since the loop variable is gone when the function runs.
    ways.push_back([panel] { Open(*panel); });
  }
  // Starts at 0 for free ground. A type that isn't found nearby does nothing when its turn comes.
  for (int type = 0; type <= pb::WorldPointMsg::ROOKIE_BOSS; ++type) {
    ways.push_back([type] { VisitNearest(type); });
  }
  return ways;
}

// Built before main begins, when the panels of UIConst may not be set up yet; Ways therefore only
// takes their addresses and reads them later.
const Lesson world{
    {.open = Ways(),
     .visit = Visit,
     .events = {"attack", "march hunt 50", "march gather 50", "march raid 50", "march scout 50"},
     .held = Hold}};

}  // namespace
