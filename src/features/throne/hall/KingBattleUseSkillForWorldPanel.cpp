/*
 * Lets the king aim a skill on the world map. While the panel is open, the main screen is hidden
 * and the camera is in skill mode; OnDisable takes both back. A tapped city comes in through the
 * static SelectPlayer and is kept in gridInfo, ShowTarget draws it, and UseSkill sends the skill
 * to its owner. OnFrame follows the camera to keep the coordinates and the compass current.
 */
#include "features/throne/hall/KingBattleUseSkillForWorldPanel.h"

#include <cmath>

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EventWarTables.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"
#include "world/WorldServerList.h"
#include "world/bookmarks/Collect.h"

REGISTER_COMPONENT(KingBattleUseSkillForWorldPanel)

void KingBattleUseSkillForWorldPanel::Show(const SkillAim& aim) {
  skill = aim.skill;
  // A target from an earlier use must not carry over to this skill.
  gridInfo = {};
  auto* row = ConfigLoader::Row<ConfEventKingBattleSkill>(skill);
  labSkill->SetText(row ? Language::GetLang(row->Name) : "");
  ShowTarget();
  if (WorldMapCamera* camera = WorldMapCamera::Instance) camera->IsUseSkill = true;
  if (BaseUI* screen = UIManager::instance().GetUI(UIConst::mainPanel)) {
    // Remembered, so that OnDisable can show the same object again.
    main = screen->object;
    main->SetActive(false);
  }
}

// However it is closed, the map is as before.
void KingBattleUseSkillForWorldPanel::OnDisable() {
  PanelWith::OnDisable();
  // The camera may be gone by now, and its skill mode with it.
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    camera->IsUseSkill = false;
    camera->HideTargetMarks();
  }
  if (main) main->SetActive(true);
  main = nullptr;
}

void KingBattleUseSkillForWorldPanel::OnFrame() {
  PanelWith::OnFrame();
  if (main && main->IsActiveSelf()) main->SetActive(false);  // a new login has brought it up
  WorldMapCamera* camera = WorldMapCamera::Instance;
  // The rest runs only when the focus has moved. curFocusPoint starts at (-1, -1), so the first
  // real point counts as a move.
  if (!camera || camera->GetFocusPoint() == curFocusPoint) return;
  curFocusPoint = camera->GetFocusPoint();
  const Vector2Int tile = WorldServerList::ResizeToMapPos(curFocusPoint.x, curFocusPoint.y);
  labelXY->SetText(Text::Format(Language::GetLang("main_x_y"), tile.x, tile.y));
  const Vector2Int home = PlayerInfo::City();
  const double distance = std::hypot(curFocusPoint.x - home.x, curFocusPoint.y - home.y);
  // Two limits keep the compass from flickering at a single border. If they were 5 and 10, it
  // would appear beyond 10 and vanish below 5, while a distance of 7 would leave it as it is.
  if (distance > WorldMapDef::BackCitySize.y) {
    compass->UpdateData(curFocusPoint);
  } else if (distance < WorldMapDef::BackCitySize.x) {
    compass->Hide();
  }
}

// ---- the target

bool KingBattleUseSkillForWorldPanel::SelectPlayer(const GridClickInfo& city) {
  auto* panel = UIManager::instance().Get<KingBattleUseSkillForWorldPanel>(SkillAim::panel);
  if (!panel) return false;
  // city.pointMsg has to be set, since its owner is read without a test.
  const bool isOwn = city.pointMsg->owner().uid() == PlayerInfo::Uid();
  // Only EXILE is barred from the player's own city; other skills may be aimed at it.
  if (isOwn && panel->skill == KingBattleManager::EXILE) {
    UIManager::Tell("king_skill_not_self");
    return false;
  }
  panel->gridInfo = city;
  panel->ShowTarget();
  return true;
}

void KingBattleUseSkillForWorldPanel::ShowTarget() {
  const bool isChosen = gridInfo.pointMsg && gridInfo.pointMsg->has_owner();
  button->SetUsable(isChosen);
  if (!isChosen) return labTarget->SetText(Language::GetLang("king_skill_aim"));
  const pb::SimpleUserProfileResp& owner = gridInfo.pointMsg->owner();
  labTarget->SetText(UiUtils::NameOf(owner));
}

void KingBattleUseSkillForWorldPanel::UseSkill() {
  // The same condition as in ShowTarget, needed here before the owner's uid is read.
  if (!gridInfo.pointMsg || !gridInfo.pointMsg->has_owner()) {
    return UIManager::Tell("king_battle_use_skill_panel_11");
  }
  // The target goes by uid, so the name stays empty; KingBattleUseSkillPanel does the reverse for
  // a skill aimed by name.
  KingBattleManager::instance().SendUseSkill(skill, gridInfo.pointMsg->owner().uid(), "");
  // Closes without waiting for an answer, and OnDisable then restores the main screen.
  CloseSelf();
}

// ---- ways over the map

void KingBattleUseSkillForWorldPanel::BtnMiniMapClick() {
  UIManager::instance().OpenUI(UIConst::miniMapPanel);
}

void KingBattleUseSkillForWorldPanel::BtnCollectClick() {
  Collect::instance().SendCollectRep();
  UIManager::instance().OpenUI(UIConst::collectPanel);
}

void KingBattleUseSkillForWorldPanel::BtnBackCityClick() {
  if (WorldMapCamera* camera = WorldMapCamera::Instance) camera->LocateMyCityByAnim();
}

void KingBattleUseSkillForWorldPanel::BtnSearchClick() {
  UIManager::instance().OpenUI(UIConst::worldMapChangePosPanel);
}
