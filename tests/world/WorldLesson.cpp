#include "core/Login.h"
#include "engine/drawing/Camera.h"
#include "proto/WorldMsg.pb.h"
#include "tests/monkey/Hand.h"
#include "tests/monkey/Lesson.h"
#include "tests/monkey/Play.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/marches/WorldMapMarch.h"
#include "world/points/WorldPoint.h"

namespace {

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
  if (points.empty() || Play::Dice(5) == 0) {
    const Vector2Int home = Login::instance().city;
    return Travel::ToTile(home.x + Play::Dice(60) - 30, home.y + Play::Dice(60) - 30);
  }
  const SceneObject& point = *Play::OneOf(points)->object;
  if (Camera* camera = Camera::OfLayer(point.Layer())) {
    Hand::Tap(Vector2(camera->WorldToScreen(point.Position())));
  }
}

void Open(UIDataInfo& panel) {
  UIManager::instance().OpenUI(panel);
}

const Lesson world{
    {.open = {[] { Open(UIConst::watchTowerPanel); }, [] { Open(UIConst::miniMapPanel); },
              [] { Open(UIConst::worldMapMonsterSearchPanel); },
              [] { Open(UIConst::WorldMapServerlistPanel); }, [] { Open(UIConst::defaultFormationPanel); }},
     .visit = Visit,
     .events = {"attack", "march hunt 50", "march gather 50", "march raid 50", "march scout 50"},
     .held = Hold}};

}  // namespace
