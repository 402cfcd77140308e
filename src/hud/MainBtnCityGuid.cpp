/*
 * Counts the idle time down and then asks whether to point at the button. QuestGuid changes the
 * condition and the pause, yet its first countdown starts from 5 seconds too; its own 2 count from
 * the first Wait.
 */
#include "hud/MainBtnCityGuid.h"

#include "city/CityManager.h"
#include "engine/scene/Time.h"
#include "features/tutorial/GuidePanel.h"
#include "player/UserQueue.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(MainBtnCityGuid)
REGISTER_COMPONENT(QuestGuid)

void MainBtnCityGuid::OnFrame() {
  timeCD -= Time::Frame();
  if (timeCD >= 0) return;
  // Comes before the question, so that a refusal is followed by a full pause and not by another
  // try on the next frame.
  Wait();
  PointIfNeeded();
}

void MainBtnCityGuid::PointIfNeeded() {
  if (IsNeeded()) GuidePanel::ShowGuid(object, false);
}

bool MainBtnCityGuid::IsForNewcomer() {
  constexpr int kLastLevel = 10;  // of the castle, while its owner counts as new
  const int castle = CityManager::instance().GetCastleLevel();
  return castle > 0 && castle <= kLastLevel;
}

bool MainBtnCityGuid::IsNeeded() const {
  return IsForNewcomer() && UIManager::instance().CanDragCamera3D();
}

bool QuestGuid::IsNeeded() const {
  return MainBtnCityGuid::IsNeeded() && UserQueue::instance().HaveFreeBuildingQueue();
}
