/*
 * Lists the lord's skills and either uses the chosen one or leads to the talent that brings it.
 * Refresh rebuilds the whole panel from UserGeneral and the clock, on updates and from SecUpdate,
 * so the remaining times run down without timers of their own. A click on an item reaches the
 * panel through Select, which sets curSkill, and UseSkill acts on that.
 */
#include "features/hero/GeneralSkillPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/hero/GeneralTalentPanel.h"
#include "features/hero/UserGeneral.h"
#include "hud/HudEntry.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GeneralSkillItem)
REGISTER_COMPONENT(GeneralSkillPanel)

namespace {

bool IsUnlocked(const ConfPlayerSkill::Item& skill) {
  return UserGeneral::instance().IsActive(skill);
}

// None while it doesn't rest.
const pb::UserSkillMsg* RestOf(const ConfPlayerSkill::Item& skill) {
  // A state may still be there after its rest is over, so the clock decides. In the second of
  // finishtime itself the skill is ready again.
  auto* state = UserGeneral::instance().MySkills().TryGetValue(skill.Id);
  return state && (*state)->finishtime() > TimeUtils::GetCurrentTimeSec() ? state->get() : nullptr;
}

// How long it still works, and when it can be used again.
std::string TimesOf(const ConfPlayerSkill::Item& skill, const pb::UserSkillMsg& rest) {
  // Started at 1000 with a Time of 60 and a finishtime of 1600, at 1040 the skill works for 20
  // more seconds and is ready in 560. From 1060 on only the second time is told.
  const int now = TimeUtils::GetCurrentTimeSec(), works = rest.starttime() + skill.Time - now;
  const std::string ready = TimeUtils::GetDDHHMMSS(rest.finishtime() - now);
  if (skill.Time < 1 || works < 1) return Text::Format(Language::GetLang("skill_ready_in"), ready);
  return Text::Format(Language::GetLang("skill_works_still"), TimeUtils::GetDDHHMMSS(works), ready);
}

const HudEntry entry{{
    .name = "BtnSkill",
    .order = 60,
    .icon = "skill",
    .caption = "girl_panel_18",
    .open = [] { UIManager::instance().OpenUI(UIConst::GeneralSkillPanel); },
    .changedBy = {},
}};

}  // namespace

void GeneralSkillItem::Init(const ConfPlayerSkill::Item& skill, bool isSelected) {
  mConfPlayerSkill = &skill;
  const bool isUnlocked = IsUnlocked(skill);
  icon->SetSprite(std::string(skill.Icon()));
  icon->SetGrey(!isUnlocked);
  lockGa->SetActive(!isUnlocked);
  selected->SetActive(isSelected);
  const pb::UserSkillMsg* rest = RestOf(skill);
  cding->SetActive(rest != nullptr);
  cdLabel->SetActive(rest != nullptr);
  if (!rest) return;
  const int now = TimeUtils::GetCurrentTimeSec(), whole = rest->finishtime() - rest->starttime();
  // The part of the rest still to come: 150 seconds left of 600 fill a quarter. A rest without
  // length would divide by zero.
  cding->SetFillAmount(whole > 0 ? static_cast<float>(rest->finishtime() - now) / static_cast<float>(whole)
                                 : 0);
  cdLabel->SetText(TimeUtils::GetTimeTwoDesc(rest->finishtime() - now));
}

void GeneralSkillItem::ShowDetail() {
  if (mConfPlayerSkill) object->InParents<GeneralSkillPanel>()->Select(*mConfPlayerSkill);
}

void GeneralSkillPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERGENERAL_UPDATE, MsgDef::MSG_USERSKILL_UPDATE}, &GeneralSkillPanel::Refresh);
}

void GeneralSkillPanel::OnShow(const Args&) {
  Refresh();
}

void GeneralSkillPanel::Select(const ConfPlayerSkill::Item& skill) {
  curSkill = &skill;
  Refresh();
}

void GeneralSkillPanel::Refresh() {
  std::vector<const ConfPlayerSkill::Item*> skills;
  for (const ConfPlayerSkill::Item& skill : ConfigLoader::Get<ConfPlayerSkill>().dict)
    skills.push_back(&skill);
  // False sorts first, so unlocked skills lead, and each half follows Order.
  std::ranges::stable_sort(skills, {},
                           [](auto* skill) { return std::pair(!IsUnlocked(*skill), skill->Order); });
  // Only while nothing is chosen, so the player's choice outlasts the constant rebuilding.
  if (!curSkill && !skills.empty()) curSkill = skills[0];
  skillGrid->Clear();
  for (auto* skill : skills) skillGrid->AddItem<GeneralSkillItem>(false)->Init(*skill, skill == curSkill);
  skillGrid->Reposition();
  if (!curSkill) return;

  const bool isUnlocked = IsUnlocked(*curSkill);
  const pb::UserSkillMsg* rest = RestOf(*curSkill);
  curSkillName->SetText(Language::GetLang(curSkill->Name));
  curSkillDes->SetText(Language::GetLang(curSkill->Desc));
  curSkillIcon->SetSprite(std::string(curSkill->Icon()));
  btn_Detail->SetActive(isUnlocked);
  // A resting skill keeps its button in sight but can't be used; a locked one shows the way to its
  // talent instead.
  btn_Detail->SetUsable(!rest);
  btn_Talent->SetActive(!isUnlocked);
  skillUseingCD->SetText(rest ? TimesOf(*curSkill, *rest) : "");
}

// Tests everything again, since the state may have changed after the last Refresh. The panel
// closes only if a skill was used or a talent opened; a resting skill, or a locked one without a
// talent, leaves it open.
void GeneralSkillPanel::UseSkill() {
  if (!curSkill) return;
  if (IsUnlocked(*curSkill)) {
    if (RestOf(*curSkill)) return;
    UserGeneral::instance().UseSkill(curSkill->Id);
  } else if (auto* talent = UserGeneral::TalentOf(*curSkill)) {
    UIManager::Open(TalentTree{talent->Id});
  } else {
    return;
  }
  CloseSelf();
}
