/*
 * Draws the skill tree and the tips that open from it. The panel reads the ranger's record afresh
 * on each refresh, lets the skill items find their rows and lights the ways to the skills he owns.
 * A tap closes the open tip and shows that of the ranger or of one skill; the latter keeps the row
 * id that the two upgrade buttons pass on. Levels shown in a tip may be raised by an artifact,
 * while the id passed on is that of the real level.
 */
#include "features/ranger/skills/RangerSkillPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/ranger/RangerManager.h"
#include "features/ranger/skills/RangerSkillUpgradePanel.h"
#include "player/UserBuff.h"
#include "proto/RangerMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RangerSkillItem)
REGISTER_COMPONENT(RangerSKillTipsItem)
REGISTER_COMPONENT(RangerSkillPanel)

namespace {

using SkillRow = ConfRangerSkillLevel::Item;

const pb::RangerBaseInfo& Record() {
  return RangerManager::instance().RangerBaseInfo();
}

// Null means that the ranger lacks the skill. Otherwise the pointer leads into the record's own
// list, so it is meant for use at once and not for keeping.
const pb::RangerSkillInfo* Owned(int skillType) {
  const auto& list = Record().skilllist();
  auto skill = std::ranges::find(list, skillType, [](auto& one) { return one.skillgroupid(); });
  return skill != list.end() ? &*skill : nullptr;
}

// The level that counts, which an artifact raises. There is none above the highest.
const SkillRow& Raised(const SkillRow& row) {
  // The raised row is found by counting ids upwards. Past the last row of a skill this may hit
  // another skill or nothing, and then the type test keeps the row as it was.
  auto* raised =
      ConfigLoader::Row<ConfRangerSkillLevel>(row.Id + RangerManager::instance().GetExtraSkillLevel());
  return raised && raised->Type == row.Type ? *raised : row;
}

std::string LevelText(int level) {
  return Text::Format(Language::GetLang("mail_detect_lv"), level);
}

std::string LevelText(const SkillRow& row) {
  // Taken from the rows and not from the artifact, so no bonus is shown that didn't count. Level 5
  // raised to 7 reads 5 with a coloured +2.
  const int extra = Raised(row).Level - row.Level;
  if (extra < 1) return LevelText(row.Level);
  return Text::Format(Language::GetLang("mail_detect_lv"), Concat(row.Level, " [76EB42]+", extra, "[-]"));
}

// Which parts of the tree lead to a skill.
struct Way {
  int skillType;
  std::initializer_list<size_t> lines;
  // An index into corners; -1 for a skill whose way has none.
  int corner = -1;
};
const Way kWays[] = {{SKILL1, {0, 6}, 0},  {SKILL2, {7}},  {SKILL3, {1, 8}, 1},  {SKILL4, {9}},
                     {SKILL5, {10, 3}, 2}, {SKILL6, {11}}, {SKILL7, {12, 4}, 3}, {SKILL8, {13}},
                     {SKILL9, {2}},        {SKILL10, {5}}};

}  // namespace

// ---- a skill

void RangerSkillItem::OnCreate() {
  Listen(MsgDef::MSG_RANGER_SKILL_UPGRADE, &RangerSkillItem::OnUpgrade);
  Listen(MsgDef::MSG_RANGER_SKILL_STAR_UPGRADE, &RangerSkillItem::OnStar);
}

void RangerSkillItem::Refresh() {
  auto* owned = Owned(skillType);
  // A skill that isn't owned shows the first row of its type, so a tap can still tell what it
  // would give.
  const SkillRow* row =
      owned ? ConfigLoader::Row<ConfRangerSkillLevel>(owned->skillid())
            : ConfigLoader::Get<ConfRangerSkillLevel>().dict.First<&SkillRow::Type>(skillType);
  if (!row) return;
  rowId = row->Id;
  icon->SetSprite(std::string(row->Icon));
  icon->SetGrey(!owned);
  plate->SetActive(owned);
  star->SetActive(owned && owned->star() > 0);
  // The level and star labels keep their old text for a skill that isn't owned.
  if (!owned) return;
  levelLabel->SetText(LevelText(*row));
  starLevelLabel->SetText(std::to_string(owned->star()));
}

void RangerSkillItem::OnUpgrade(const Message& message) {
  auto* skill = MsgDef::MSG_RANGER_SKILL_UPGRADE.In(message);
  // Of a skill that is fed item by item, the window that is open tells.
  if (skill && skill->skillgroupid() == skillType && RangerManager::instance().isQuickUpgrade)
    levelPar->Play();
}

void RangerSkillItem::OnStar(const Message& message) {
  auto* skill = MsgDef::MSG_RANGER_SKILL_STAR_UPGRADE.In(message);
  if (skill && skill->skillgroupid() == skillType) starPar->Play();
}

void RangerSKillTipsItem::Init(const std::string& left, const std::string& right) {
  leftLabel->SetText(left);
  rightLabel->SetText(right);
}

// ---- the tree

void RangerSkillPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_RANGER_SKILL_UPGRADE, MsgDef::MSG_RANGER_SKILL_STAR_UPGRADE,
             MsgDef::MSG_RANGER_SKILL_RESET, MsgDef::MSG_RANGER_SKILL_STAR_RESET},
            &RangerSkillPanel::RefreshUI);
}

void RangerSkillPanel::OnShow(const Args&) {
  rangerStarLimit = Parameters::Int("RangerSkillStarUnlock", 0);
  CloseTips();
  RefreshUI();
}

void RangerSkillPanel::RefreshUI() {
  // Everything goes dark first, otherwise a reset skill would keep its lit way.
  for (auto* parts : {&lines, &corners}) {
    for (SceneObject* part : *parts) part->SetActive(false);
  }
  centerSkillLevelLabel->SetText(LevelText(Record().levelmodelid()));
  outCenterIcon->SetSprite(Language::GetLang("ranger_skill_panel_16"));
  for (RangerSkillItem* skill : skills) {
    // Comes before any tip is opened, since the tip reads the row id that is set here.
    skill->Refresh();
    if (Owned(skill->SkillType())) UpdateLines(skill->SkillType());
  }
}

void RangerSkillPanel::UpdateLines(int skillType) {
  for (const Way& way : kWays) {
    if (way.skillType != skillType) continue;
    for (size_t line : way.lines) lines.at(line)->SetActive(true);
    if (way.corner >= 0) corners.at(static_cast<size_t>(way.corner))->SetActive(true);
  }
}

// ---- the tips

void RangerSkillPanel::CloseTips() {
  centerSkillTips->SetActive(false);
  otherSkillTips->SetActive(false);
}

// Text that is no number counts as 0, and a type that no item has leads to the tip of the ranger
// himself.
void RangerSkillPanel::OnClickSkill(const std::string& skillType) {
  CloseTips();
  const int wanted = Text::Parse<int>(skillType).value_or(0);
  auto skill = std::ranges::find(skills, wanted, &RangerSkillItem::SkillType);
  skill == skills.end() ? ShowCenterTip() : ShowSkillTip(**skill);
}

void RangerSkillPanel::ShowCenterTip() {
  centerSkillLevel->SetText(LevelText(Record().levelmodelid()));
  centerIcon->SetSprite(Language::GetLang("ranger_skill_panel_16"));
  centerSkillName->SetText(Language::GetLang("ranger_skill_panel_15"));
  centerSkillTips->SetActive(true);
  centerGrid->Clear();
  auto* row = ConfigLoader::Row<ConfRangerLevel>(Record().levelmodelid());
  // Without a row for his level the list is empty and the tip keeps its bare frame.
  const sintint effects = row ? row->EffectBuff_2 : sintint();
  for (auto [buff, value] : effects) {
    const auto content = UserBuff::GetBuffContent(buff, value, true);
    centerGrid->AddItem<RangerSKillTipsItem>(false)->Init(content.name, content.value);
  }
  Place(centerSkillTips, {}, effects.size());
  centerGrid->Reposition();
}

void RangerSkillPanel::ShowSkillTip(const RangerSkillItem& skill) {
  auto* row = ConfigLoader::Row<ConfRangerSkillLevel>(skill.RowId());
  if (!row) return;
  curSelSkillId = row->Id;
  auto* owned = Owned(row->Type);
  buttons->SetActive(owned);
  otherDes->SetActive(!owned);
  otherDes->SetText(Text::Format(Language::GetLang("ranger_skill_panel_12"), row->Unlock));
  // This changes the look alone: the button still takes the tap, and OnClickUpgradeStarBtn then
  // names the level that is needed.
  const std::string face = Record().levelmodelid() < rangerStarLimit ? "button_disabled" : "button_confirm";
  starBtn->SetSprites(face, face == "button_confirm" ? "button_confirm_pressed" : face);
  otherSkillName->SetText(Language::GetLang(row->Name));
  otherSkillLevel->SetText(LevelText(*row));
  otherIcon->SetSprite(std::string(row->Icon));
  otherSkillTips->SetActive(true);
  otherGrid->Clear();
  const sintint& effects = Raised(*row).EffectBuff;
  for (auto [buff, value] : effects) {
    const auto content = UserBuff::GetBuffContent(buff, value, true);
    // Empty text, for a skill not owned or without a change by stars, falls back to the plain
    // value.
    const std::string text = owned ? ValueWithStars(buff, value, owned->star()) : "";
    otherGrid->AddItem<RangerSKillTipsItem>(false)->Init(content.name, text.empty() ? content.value : text);
  }
  Place(otherSkillTips, skill.object->LocalPosition(), effects.size());
  otherGrid->Reposition();
}

std::string RangerSkillPanel::ValueWithStars(int buff, int64_t value, int star) {
  auto* kind = ConfigLoader::Row<ConfEffectBuff>(buff);
  auto* bonus = ConfigLoader::Row<ConfRangerSkillStar>(star);
  if (!kind) return "";
  constexpr int64_t kWhole = 10000;
  // The bonus counts in ten-thousandths: 1500 makes the share 11500, that is 15% more.
  const int64_t share = kWhole + (bonus ? bonus->Bouns : 0);
  // Rounds a positive number up: 25 with a share of 11000 is 275000 / 10000, so 27 with a rest,
  // shown as 28.
  auto rounded = [](int64_t number, int64_t divisor) { return number / divisor + (number % divisor > 0); };
  if (kind->ValueType == 1) return std::to_string(rounded(value * share, kWhole));
  if (star < 1) return "";
  // ValueType is the divisor that stands for a whole, and 0 is kept out of the division. A value
  // of 1200 with 10000 is 12%; a share of 11000 makes it 13.2, shown as 14%. The sign is dropped.
  const int64_t percent = kind->ValueType == 0 ? 0 : std::abs(value) * 100 / kind->ValueType;
  return std::to_string(rounded(percent * share, kWhole)) + "%";
}

// On that side of the skill where the tree goes on.
void RangerSkillPanel::Place(Widget* tip, Vector3 beside, size_t rows) {
  constexpr int kFrame = 196, kRow = 48;
  constexpr float kAway = 284, kHalfScreen = 312;
  tip->SetHeight(kFrame + kRow * static_cast<int>(rows));
  // Half the screen less half the tip is how far its middle may move: three rows are 340 high and
  // leave 142. The floor of 0 keeps the bounds of the clamp in order for a tip higher than the
  // screen.
  const float most = std::max(kHalfScreen - static_cast<float>(tip->Height()) / 2, 0.0f);
  // A skill to the right of the middle has its tip on the left; at x = 0, as for the ranger
  // himself, it stands on the right.
  tip->object->SetLocalPosition(
      {beside.x + (beside.x > 0 ? -kAway : kAway), std::clamp(beside.y, -most, most), 0});
}

void RangerSkillPanel::OnClickUpgradeBtn() {
  UIManager::Open(RangerSkillToRaise{RangerSkillPage::Levels, curSelSkillId});
  CloseTips();
}

void RangerSkillPanel::OnClickUpgradeStarBtn() {
  if (Record().levelmodelid() < rangerStarLimit) {
    return UIManager::Tell("ranger_skill_panel_10", rangerStarLimit);
  }
  UIManager::Open(RangerSkillToRaise{RangerSkillPage::Stars, curSelSkillId});
  CloseTips();
}
