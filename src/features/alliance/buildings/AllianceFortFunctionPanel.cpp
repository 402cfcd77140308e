/*
 * Shows the name, description and benefits of an alliance's building, and lets the alliance's
 * leader tear it down. Show fills in what the config tables know and asks the server about the
 * owning alliance. The benefits and the dismantle button wait for that answer, because both depend
 * on it. A pushed point that says the place is empty closes the panel. The tile kept in gridInfo
 * links these steps: messages are matched against it.
 */
#include "features/alliance/buildings/AllianceFortFunctionPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/AllianceTables.h"
#include "data/tables/Cells.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "player/UserBuff.h"
#include "proto/WorldMsg.pb.h"
#include "ui/dialogs/ConfirmPanelTwoBtn.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(AllianceFortItem)
REGISTER_COMPONENT(AllianceFortFunctionPanel)

void AllianceFortItem::Init(int skillId) {
  auto* skill = ConfigLoader::Row<ConfAllianceSkill>(skillId);
  if (!skill) return;
  head->SetSprite(std::string(skill->Icon));
  nameLabel->SetText(Language::GetLang(skill->Name));
  std::string value;
  // Each pass overwrites value, so the description is filled with the figure of the last buff.
  // Without buffs the description is shown unformatted.
  for (const auto& [buff, amount] : skill->EffectBuff) {
    value = UserBuff::GetBuffContent(buff, amount, false, true).value;
  }
  const std::string text = Language::GetLang(skill->Desc);
  desLabel->SetText(value.empty() ? text : Text::Format(text, value));
}

void AllianceFortFunctionPanel::OnCreate() {
  Listen(MsgDef::MSG_ALLIANCE_LEADER_INFO, &AllianceFortFunctionPanel::OnAllianceLeaderInfo);
  Listen(MsgDef::MSG_SERVER_PUSH_POINT, &AllianceFortFunctionPanel::OnPoint);
}

void AllianceFortFunctionPanel::Show(const GridClickInfo& fort) {
  gridInfo = fort;
  if (!gridInfo.pointMsg) return CloseSelf();
  auto* kind = ConfigLoader::Row<ConfAllianceBuilding>(gridInfo.pointMsg->abuildid());
  nameLabel->SetText(kind ? Language::GetLang(kind->Name) : "");
  desLabel->SetText(kind ? Language::GetLang(kind->Desc) : "");
  grid->Clear();
  // Locked until the answer shows whether the player leads this alliance.
  btnDismantle->SetUsable(false);
  WorldMap::instance().SendAllianceLeaderInfo(gridInfo.pointMsg->allianceid());
}

void AllianceFortFunctionPanel::OnAllianceLeaderInfo(const Message& message) {
  auto* alliance = MsgDef::MSG_ALLIANCE_LEADER_INFO.In(message);
  // The answer comes as a general message, so one about another alliance must be dropped here.
  if (!alliance || !gridInfo.pointMsg || alliance->aid() != gridInfo.pointMsg->allianceid()) return;
  btnDismantle->SetUsable(alliance->leaderuid() == PlayerInfo::Uid());
  // Cleared again, as a second answer would otherwise list the benefits twice.
  grid->Clear();
  for (const ConfAllianceSkill::Item& skill : ConfigLoader::Get<ConfAllianceSkill>().dict) {
    // The level must match exactly: at level 3 the rows of level 2 are skipped, not added up.
    if (skill.AllianceLevel != alliance->alevel()) continue;
    if (std::ranges::count(NumberList(skill.AllianceBuilding), gridInfo.pointMsg->abuildid()) == 0) continue;
    grid->AddItem<AllianceFortItem>()->Init(skill.Id);
  }
}

void AllianceFortFunctionPanel::OnPoint(const Message& message) {
  auto* point = MsgDef::MSG_SERVER_PUSH_POINT.In(message);
  const bool isGone = point && gridInfo.pointMsg && point->pointid() == gridInfo.pointMsg->pointid() &&
                      point->pointtype() == pb::WorldPointMsg::NONE;
  if (isGone) CloseSelf();
}

void AllianceFortFunctionPanel::Dismantle() {
  // The dialog may outlive this panel, so the callback holds a Ref and tests it before closing.
  auto close = [panel = Ref<AllianceFortFunctionPanel>(this)] {
    if (panel) panel->CloseSelf();
  };
  // The place is copied into the callback now, so confirming doesn't depend on gridInfo still
  // being there.
  auto dismantle = [close, place = gridInfo.pointMsg->point()] {
    WorldMap::instance().SendAllianceBuildDis(place.x(), place.y());
    close();
  };
  ConfirmPanelTwoBtn::OpenConfirmPanelTwoBtn(
      dismantle, close, Language::GetLang("corfirm_1"), Language::GetLang("alliance_fort_fun_des1"),
      Language::GetLang("button_confirm"), Language::GetLang("button_cancel"));
}
