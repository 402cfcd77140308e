/*
 * Shows a kingdom skill with its cost, cooldown, uses left today and the offices that may use it,
 * and starts it. Refusal holds the conditions: SecUpdate greys the button by it, and UseSkill asks
 * it again at the tap. TargetOf then decides the way: a city is picked on the world map in
 * KingBattleUseSkillForWorldPanel, a name is read from the input, and a skill without a target is
 * sent at once. RefreshUI runs on changes of skill, money or kingdom.
 */
#include "features/throne/hall/KingBattleUseSkillPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "features/throne/hall/KingBattleUseSkillForWorldPanel.h"
#include "ui/UIManager.h"
#include "world/Travel.h"

REGISTER_COMPONENT(KingBattleUseSkillPanel)

namespace {

// The values may be filled texts themselves, like the hours in RefreshUI.
std::string Filled(const char* key, const auto&... values) {
  return Text::Format(Language::GetLang(key), values...);
}

// Up to three offices by name; more than that by the first one.
std::string Offices(std::string_view condition) {
  std::string names;
  std::vector<int> ids = NumberList(condition);
  if (ids.size() > 3) ids.resize(1);
  for (int id : ids) {
    auto* office = ConfigLoader::Row<ConfEventKingBattleOfficial>(id);
    const std::string name = office ? Language::GetLang(office->Name) : "";
    // Joined step by step, so that the translation sets the separator: A, then (A, B), then ((A,
    // B), C).
    names = names.empty() ? name : Filled("common_list", names, name);
  }
  return "[FF0000]" + names;
}

}  // namespace

KingBattleUseSkillPanel::Target KingBattleUseSkillPanel::TargetOf(int id) {
  using War = KingBattleManager;
  // A skill that isn't named here needs no target and is sent with uid 0 and an empty name.
  return id == War::PIPE || id == War::EXILE ? City : id == War::CALL_PLAYER ? Name : Nobody;
}

// Gives the text key of the first reason against using the skill, or an empty view if there is
// none. The order of the tests decides which reason the player is told: coins, cooldown, uses
// today, office. The keys are literals, so the view stays valid after the return.
std::string_view KingBattleUseSkillPanel::Refusal(const ConfEventKingBattleSkill::Item& row) {
  const Kingdom& kingdom = KingBattleManager::instance().KingdomOf();
  const pb::KingdomSkill* skill = kingdom.Skill(row.Id);
  // The skill is tested first, so KingdomInfo is read only if one was found. Both cases give the
  // same text.
  if (!skill || kingdom.KingdomInfo->kingdomcoin() < row.Cost) return "king_battle_use_skill_panel_5";
  // With a time of 500 the skill is refused up to and including 500 and free from 501.
  if (skill->time() >= TimeUtils::ServerTime()) return "king_battle_use_skill_panel_6";
  if (skill->todayused() >= row.Times) return "king_battle_use_skill_panel_9";
  const bool isAllowed =
      std::ranges::count(NumberList(row.Condition), UserGeneral::instance().MyKingOffical) > 0;
  return isAllowed ? "" : "king_battle_use_skill_panel_10";
}

void KingBattleUseSkillPanel::OnCreate() {
  RefreshOn(
      {MsgDef::MSG_KING_UPDATE_SKILL, MsgDef::MSG_KING_PUSH_MONEY, MsgDef::MSG_KING_BATTLE_KINGDOM_UPDATE},
      &KingBattleUseSkillPanel::RefreshUI);
}

void KingBattleUseSkillPanel::Show(const KingdomSkillUse& use) {
  data = ConfigLoader::Row<ConfEventKingBattleSkill>(use.id);
  // Both the config row and the kingdom's state of the skill are needed, since the texts mix
  // values of the two.
  if (!data || !KingBattleManager::instance().KingdomOf().Skill(use.id)) {
    Log::Warning(use.id, "没有找到++++++");
    return CloseSelf();
  }
  popup->SetTitle(Language::GetLang(data->Name));
  icon->SetSprite(std::string(data->Icon));
  input->SetPlaceholder(Language::GetLang("king_battle_seachplayer"));
  input->SetText("");
  input->SetActive(TargetOf(data->Id) == Name);
  RefreshUI();
}

void KingBattleUseSkillPanel::RefreshUI() {
  const pb::KingdomSkill* skill = data ? KingBattleManager::instance().KingdomOf().Skill(data->Id) : nullptr;
  if (!skill) return;
  constexpr int kHour = 3600;
  // Whole hours, rounded down: 7200 gives 2, 5400 gives 1, and anything below 3600 gives 0, which
  // hides timeGo.
  const int hours = data->CoolDown / kHour;
  desLabel->SetText(KingBattleManager::GetSkillDes(data->Id));
  oneLabel->SetText(Filled("king_battle_use_skill_panel_1", NumberUtils::GetNumberFormatComma(data->Cost)));
  timeGo->SetActive(hours > 0);
  twoLabel->SetText(Filled("king_battle_use_skill_panel_2", Filled("common_hours", hours)));
  // The uses left don't go below 0: with 3 used of 2, the text gets 0 and 2.
  threeLabel->SetText(
      Filled("king_battle_use_skill_panel_3", std::max(0, data->Times - skill->todayused()), data->Times));
  fourLabel->SetText(Filled("king_battle_use_skill_panel_4", Offices(data->Condition)));
  // Brings the countdown and the button up to date now and not only at the next tick.
  SecUpdate();
}

void KingBattleUseSkillPanel::SecUpdate() {
  const pb::KingdomSkill* skill = data ? KingBattleManager::instance().KingdomOf().Skill(data->Id) : nullptr;
  if (!skill) return;
  const int left = skill->time() - TimeUtils::ServerTime();
  timeLabel->SetActive(left > 0);
  timeLabel->SetText(
      Text::Format(Language::GetLang("artifact_spec_cooldowncd"), TimeUtils::GetDDHHMMSS(left)));
  // Tested on each tick, because a cooldown runs out by time alone, without a message.
  btnUse->SetGrey(!Refusal(*data).empty());  // a tap tells why
}

void KingBattleUseSkillPanel::UseSkill() {
  if (!data) return;
  if (const std::string_view reason = Refusal(*data); !reason.empty()) return UIManager::Tell(reason);
  const Target target = TargetOf(data->Id);
  // Nothing is sent yet for a city: the map panel does that once a target is chosen.
  if (target == City) return UseSkillByMove();
  if (target == Name && input->Text().empty()) return UIManager::Tell("king_battle_use_skill_panel_11");
  // A name may be mistyped: it stays until the skill has worked.
  KingBattleManager::instance().SendUseSkill(data->Id, 0, target == Name ? input->Text() : "",
                                             {this, [this] { CloseSelf(); }});
}

void KingBattleUseSkillPanel::UseSkillByMove() const {
  // Copied first, since clearing the popups may close this panel; the callback then needs nothing
  // but the id.
  const int id = data->Id;
  UIManager::instance().ClearPopUI();
  // The aiming panel works with the map's camera, so it is opened from within the map step, after
  // the move to the player's own tile.
  Travel::OnMap([id] {
    Travel::ToOwnTile();
    UIManager::Open(SkillAim{id});
  });
}
