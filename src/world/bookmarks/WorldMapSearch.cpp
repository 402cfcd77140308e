/*
 * Takes the player to what a search on the map has found: it moves the camera, clears the search
 * panel away, brings back the bottom bar and marks the target. The kind of target decides which
 * mark is used and how it is placed.
 */
#include "world/bookmarks/WorldMapSearch.h"

#include "data/Language.h"
#include "features/tutorial/GuidePanel.h"
#include "hud/MainBtnCityGuid.h"
#include "hud/MainPanel.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMapCamera.h"

REGISTER_COMPONENT(WorldMapSearch)

void WorldMapSearch::SearchTarget(const pb::WorldSearchResp& res) {
  // A failed search leaves the panel open, so the player can try again.
  if (res.result() != 1) return UIManager::Tell("uilog_3");
  WorldMapCamera* camera = WorldMapCamera::Instance;
  if (!camera) return;  // the player has left the map
  camera->LocatePosByAnim(static_cast<float>(res.x()), static_cast<float>(res.y()), PlayerInfo::Kingdom());
  UIManager& panels = UIManager::instance();
  if (panels.Opening(UIConst::worldMapMonsterSearchPanel))
    panels.CloseUI(UIConst::worldMapMonsterSearchPanel);
  MainPanel::ShowBottom(true);

  constexpr int kMonster = 1, kCamp = 6;
  // The order matters: a monster is taken first whatever its resarea. Type 6 with resarea 3 goes
  // the second way, as does type 2 with resarea 0; type 2 with resarea 3 goes the last.
  if (res.type() == kMonster) {
    camera->ChangeTargetPosByMonsterPrefabPos(res.x(), res.y());
  } else if (res.type() == kCamp || res.resarea() == 0) {
    camera->ChangeTargetPosPrefabPosByTwo(res.x(), res.y());
  } else {
    camera->ChangeTargetPosPrefabPos(res.x(), res.y());
  }
  // Else the finger that waits for a touch would send a new player back to his quest.
  WorldTargetPos* mark = res.type() == kMonster ? camera->worldTargetPosByMonster : camera->worldTargetPos;
  if (mark && MainBtnCityGuid::IsForNewcomer()) GuidePanel::ShowGuid(mark->object, true);
}
