/*
 * Drives the page and the popup that spend experience items on ranger levels. On the page, a held
 * cell sends its preview as MSG_RANGER_PRESS_EXP_ITEM, the page redraws level, bar and gains with
 * that experience added, and the cell's Use sends the request. The popup turns a level picked on
 * its bar into a choice of items and sends them in one request. Both take the record and the costs
 * from RangerManager, and its MSG_RANGER_EXP_UPDATE brings them up to date.
 */
#include "features/ranger/RangerExperience.h"

#include "core/MsgDef.h"
#include "core/Pairs.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/ranger/RangerMainPanel.h"
#include "features/ranger/RangerManager.h"
#include "features/ranger/RangerOriginPanel.h"
#include "player/UserResource.h"
#include "player/widgets/ShowGoods.h"
#include "proto/RangerMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RangerMainPanelPanel3)
REGISTER_COMPONENT(RangerMainPanelPanel3Item)
REGISTER_COMPONENT(RangerLevelUpgradePanel)

namespace {

RangerManager& Ranger() {
  return RangerManager::instance();
}

int Level() {
  return Ranger().RangerBaseInfo().levelmodelid();
}

// The highest that the player's items reach.
int ReachableLevel(int64_t exp) {
  // Climbs one level at a time until the next one costs more than exp. GetNeedExpToLevel counts
  // from the present level and experience: with 100 missing here and 300 for the level after, 399
  // reaches one level up and 400 reaches the second.
  int level = Level();
  while (level < RangerManager::MaxRangerLevel() && exp >= Ranger().GetNeedExpToLevel(level + 1)) ++level;
  return level;
}

// Whether the player's items bring the next level or, at the highest, anything.
bool CanGrow() {
  const int64_t owned = RangerManager::OwnedExp(RangerManager::GetLevelUpgradeItems());
  // At the highest level there is no next cost to compare with, so whatever experience is owned is
  // enough.
  return Level() == RangerManager::MaxRangerLevel() ? owned > 0
                                                    : owned >= Ranger().GetNeedExpToLevel(Level() + 1);
}

std::string Filled(const char* key, int first, int second = 0) {
  return Text::Format(Language::GetLang(key), first, second);
}

}  // namespace

// ---- the page

void RangerMainPanelPanel3::OnCreate() {
  Listen(MsgDef::MSG_RANGER_PRESS_EXP_ITEM, &RangerMainPanelPanel3::OnHeld);
  // New experience redraws the whole page, while a change of the player's items only goes to the
  // cells and leaves addExp as it is.
  Refresher::On(this, {MsgDef::MSG_RANGER_EXP_UPDATE}, &RangerMainPanelPanel3::OnLevel);
  Refresher::On(this, {MsgDef::MSG_USERITEM_UPDATE}, &RangerMainPanelPanel3::RefreshItem);
}

void RangerMainPanelPanel3::Init() {
  OnLevel();
}

void RangerMainPanelPanel3::OnLevel() {
  // Counted again from the cells instead of being set to zero, since one cell may still be held
  // when the answer for another comes in. Before there are cells the sum is 0.
  addExp = 0;
  for (HeldExpItem* cell : cells) addExp += cell->HeldExp();
  RefreshWithOutItem();
  RefreshItem();
}

void RangerMainPanelPanel3::OnHeld(const Message& message) {
  auto* held = MsgDef::MSG_RANGER_PRESS_EXP_ITEM.In(message);
  if (!held) return;
  // The message carries the whole previewed amount, so it replaces the former one and is not added
  // to it.
  addExp = held->IntValue2;
  RefreshWithOutItem();
}

void RangerMainPanelPanel3::RefreshWithOutItem() {
  LabName->SetText(Ranger().GetRangerName());
  // Counted from the stored level with the preview on top, so realLevel can lie above the stored
  // level before the server has answered.
  const auto reached = RangerManager::GetRangerExp(Level(), Ranger().RangerBaseInfo().currexp() + addExp);
  LabLevel->SetText(NumberUtils::GetNumberFormatComma(reached.realLevel));
  SliderExp->SetValue(reached.sliderValue);
  LabSliderExp->SetText(reached.sliderText);
  const bool isLast = reached.realLevel == RangerManager::MaxRangerLevel();
  Type1->SetActive(!isLast);
  Type2->SetActive(isLast);
  LabDes->SetText(isLast ? Language::GetLang("ranger_mail_panel_18")
                         : Filled("ranger_mail_panel_17", Level() + 1));
  ShowGains(reached.realLevel);
  if (!isLast) ShowNext(reached.realLevel);
}

// What a level gives and, below the highest, what the next one adds.
void RangerMainPanelPanel3::ShowGains(int level) {
  const auto& levels = ConfigLoader::Get<ConfRangerLevel>().dict;
  // A missing row for the next level marks the end; the present values are then listed without a
  // comparison.
  auto *now = levels.TryGetValue(level), *next = levels.TryGetValue(level + 1);
  GridBuff->Clear();
  if (!now) return;
  for (auto [buff, value] : next ? next->EffectBuff_1 : now->EffectBuff_1) {
    auto* line = GridBuff->AddItem<BuffCommon>(false);
    if (next) {
      // The next level's list leads the loop, so a buff that first appears there has no present
      // value: with 5 to come it is shown as going from 0 to 5.
      line->Init(buff, now->EffectBuff_1.ValueOr(buff, 0), value, "DED3C0", "76EB42");
    } else {
      line->Init(buff, value);
    }
  }
  GridBuff->Reposition();
}

// The skill and the star that come next.
void RangerMainPanelPanel3::ShowNext(int level) {
  auto* skill = RangerManager::GetNextSkill(level);
  // The pointer serves as the flag: either the icon with the name and unlock level shows, or the
  // text that replaces them.
  IconNextSkill->SetActive(skill);
  LabNextSkillHave->SetActive(skill);
  LabNextSkillNo->SetActive(!skill);
  if (skill) {
    IconNextSkill->SetSprite(std::string(skill->Icon));
    LabNextSkillHave->SetText(
        Concat(Language::GetLang(skill->Name), "\n", Filled("ranger_mail_panel_24", skill->Unlock)));
  } else {
    LabNextSkillNo->SetText(Language::GetLang("ranger_mail_panel_22"));
  }
  const auto star = RangerManager::GetNextStar(level);
  LabNextStar->SetText(star.star < 1 || star.level < 1
                           ? Language::GetLang("ranger_mail_panel_23")
                           : Filled("ranger_mail_panel_25", star.level, star.star));
}

// The cells stay the same, so that an item can be held while the answer for another comes in.
void RangerMainPanelPanel3::RefreshItem() {
  const sintint items = RangerManager::GetLevelUpgradeItems();
  // An unchanged count is taken to mean the same items, so the cells keep the ids they were given.
  // A list that swapped one item for another would need the cells to be built anew.
  if (cells.size() == items.size()) {
    for (HeldExpItem* cell : cells) cell->Refresh();
    return;
  }
  GridItem->Clear();
  cells.clear();
  for (auto [id, effect] : items) {
    auto* cell = GridItem->AddItem<RangerMainPanelPanel3Item>(false);
    cell->Init(id, effect);
    cells.emplace_back(cell);
  }
  GridItem->Reposition();
}

void RangerMainPanelPanel3::BtnUpgradeClick() {
  // Below the highest level the popup's bar starts one level up, so at least that level has to be
  // within reach before it opens.
  if (!CanGrow()) return UIManager::Tell("10");
  UIManager::instance().OpenUI(UIConst::RangerLevelUpgradePanel);
}

void RangerMainPanelPanel3::BtnReturn() {
  // The instance is set only while the main panel is enabled.
  if (RangerMainPanel::instance) RangerMainPanel::instance->ShowPanel1();
}

// ---- its cells

void RangerMainPanelPanel3Item::Preview(int64_t exp) {
  MsgDef::MSG_RANGER_PRESS_EXP_ITEM.Send(IntAndInt{itemId, static_cast<int32_t>(exp)});
}

void RangerMainPanelPanel3Item::Use(int count) {
  // A grant needs no handler, because the page follows MSG_RANGER_EXP_UPDATE. A refusal makes the
  // cell take back what it had counted as used.
  Ranger().RangerLevelUpgradeRequest({{itemId, count}}, {this, {}, [this](int) { TakeBack(); }});
}

void RangerMainPanelPanel3Item::ShowSource() {
  UIManager::Open(RangerItemOrigin{itemId, RangerItemOrigin::ForRanger});
}

// ---- a level of the player's choice

void RangerLevelUpgradePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_RANGER_EXP_UPDATE}, &RangerLevelUpgradePanel::Refresh);
}

// He has risen, though the answer may be lost.
void RangerLevelUpgradePanel::Refresh() {
  // Experience that brings no new level leaves the panel open as long as the items still suffice.
  // At the highest level the level can't differ any more, so there it closes once no experience is
  // left to spend.
  if (Level() != level || !CanGrow()) CloseSelf();
}

void RangerLevelUpgradePanel::OnShow(const Args&) {
  // Kept so that Refresh can tell a rise from a mere gain of experience.
  level = Level();
  itemsEffect = RangerManager::GetLevelUpgradeItems();
  const bool isLast = Level() == RangerManager::MaxRangerLevel();
  LabDes->SetText(Language::GetLang(isLast ? "ranger_mail_panel_19" : "ranger_mail_panel_28"));
  Bar->SetActive(!isLast);
  if (isLast) {
    chooseDic = {};
    // With no level to aim at, everything owned is offered. Kinds with a count of 0 stay in the
    // list and are skipped by RangerLevelUpgradeRequest.
    for (auto [id, effect] : itemsEffect) chooseDic[id] = UserResource::instance().GetItemAmout(id);
    return ShowChosen();
  }
  const int top = ReachableLevel(RangerManager::OwnedExp(itemsEffect));
  // At level 10 with items that reach 13, the bar is given 11, 13 and 13.
  Bar->Init(Level() + 1, top, top, [this](int64_t level) { BarCallBack(level); });
}

void RangerLevelUpgradePanel::BarCallBack(int64_t targetLevel) {
  // This is the cost of the whole way from the present experience, not of the last step, so the
  // new choice replaces the former one.
  const int64_t need = Ranger().GetNeedExpToLevel(static_cast<int>(targetLevel));
  chooseDic = RangerManager::ChooseExpItems(itemsEffect, need);
  ShowChosen();
}

void RangerLevelUpgradePanel::ShowChosen() {
  ShowGoods(*GridItem, chooseDic);
}

void RangerLevelUpgradePanel::BtnConfirmClick() {
  // The panel closes when the request is granted; Refresh closes it as well if the new level is
  // noticed there first.
  Ranger().RangerLevelUpgradeRequest(chooseDic, {this, [this] { CloseSelf(); }});
}
