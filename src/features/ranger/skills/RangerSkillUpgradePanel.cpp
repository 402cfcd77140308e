/*
 * Raises a skill by feeding items or by stars, jumps to a chosen level, and resets. In the main
 * panel skillInfo holds what the server last told, while conf and exp may run ahead as a preview
 * when an item is held; Init brings them back in line. Cells report the held experience by message
 * and send the real request through the manager, whose answer comes back as the upgrade message.
 * The quick panel works out how far the items and the ranger's level reach, and the reset panel
 * pays with an item or with gold.
 */
#include "features/ranger/skills/RangerSkillUpgradePanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/Pairs.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/ranger/RangerOriginPanel.h"
#include "player/GoldPrices.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "player/widgets/ShowGoods.h"
#include "proto/RangerMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RangerSkillUpgradeItem)
REGISTER_COMPONENT(RangerSkillUpgradePanel)
REGISTER_COMPONENT(RangerSkillQuickUpgradePanel)
REGISTER_COMPONENT(RangerSkillRestPanel)

namespace {

using SkillRow = ConfRangerSkillLevel::Item;
using StarRow = ConfRangerSkillStar::Item;

constexpr int kResetLevels = 1040043, kResetStars = 1040044;

RangerManager& Ranger() {
  return RangerManager::instance();
}

pb::ItemSpecMsg Spec(int item, int count) {
  pb::ItemSpecMsg spec;
  spec.set_itemid(item);
  spec.set_itemcount(count);
  return spec;
}

std::string NameOf(const SkillRow& row) {
  return Language::GetLang(row.Name);
}

// A skill shows one buff. Of several that's the last.
UserBuff::Content Gain(const SkillRow& row) {
  UserBuff::Content gain;
  for (auto [buff, value] : row.EffectBuff) gain = UserBuff::GetBuffContent(buff, value, true);
  return gain;
}

std::string Bonus(const StarRow& row) {
  // The bonus is stored in hundredths of a percent: 1500 is 15.
  return Text::Number(static_cast<float>(row.Bouns) / 100) + "%";
}

}  // namespace

// ---- the items

void RangerSkillUpgradeItem::OnCreate() {
  Listen(MsgDef::MSG_RANGER_SKILL_STOP_UPGRADE, &RangerSkillUpgradeItem::OnStop);
}

// The amount travels as a 32-bit number beside the item id, and 0 tells the panel to drop its
// preview.
void RangerSkillUpgradeItem::Preview(int64_t exp) {
  MsgDef::MSG_RANGER_SKILL_PRESS_EXP_ITEM.Send(IntAndInt{itemId, static_cast<int32_t>(exp)});
}

void RangerSkillUpgradeItem::Use(int count) {
  // Set before the request, because the skill in the tree reads the flag when the answer comes and
  // plays its effect just for a quick upgrade.
  Ranger().isQuickUpgrade = false;
  Ranger().RangerSkillUpgradeRequest(skillType, {Spec(itemId, count)},
                                     {this, {}, [this](int) { TakeBack(); }});
}

void RangerSkillUpgradeItem::ShowSource() {
  UIManager::Open(RangerItemOrigin{itemId, RangerItemOrigin::ForSkill});
}

// ---- the panel

void RangerSkillUpgradePanel::OnCreate() {
  Listen(MsgDef::MSG_RANGER_SKILL_PRESS_EXP_ITEM, &RangerSkillUpgradePanel::OnHeld);
  Listen(MsgDef::MSG_RANGER_SKILL_UPGRADE, &RangerSkillUpgradePanel::OnUpgraded);
  RefreshOn({MsgDef::MSG_USERITEM_UPDATE}, &RangerSkillUpgradePanel::Refresh);
}

void RangerSkillUpgradePanel::Show(const RangerSkillToRaise& wanted) {
  state = wanted.page;
  skillInfo = Ranger().GetSkillInfo(wanted.id);
  // The row is tested here because Init reads it without a test.
  if (!skillInfo || !ConfigLoader::Row<ConfRangerSkillLevel>(skillInfo->skillid())) return CloseSelf();
  Ranger().isQuickUpgrade = false;
  Init();
}

// Drops any preview by taking level and experience from skillInfo again.
void RangerSkillUpgradePanel::Init() {
  conf = ConfigLoader::Row<ConfRangerSkillLevel>(skillInfo->skillid());
  exp = skillInfo->exp();
  nameLabel->SetText(NameOf(*conf));
  icon->SetSprite(std::string(conf->Icon));
  starLabel->SetText(std::to_string(skillInfo->star()));
  starLabel->object->Parent()->SetActive(skillInfo->star() > 0);
  Refresh();
}

void RangerSkillUpgradePanel::Refresh() {
  // An item update may arrive when no skill has been shown yet.
  if (!conf) return;
  const bool isLevels = state == RangerSkillPage::Levels;
  levelGo->SetActive(isLevels);
  quickBtn->SetActive(isLevels);
  if (isLevels) {
    RefreshItems();
    RefreshLevelState();
  } else {
    RefreshStarState();
  }
}

// An item may be held already when the answer for another one comes.
void RangerSkillUpgradePanel::OnUpgraded(const Message& message) {
  auto* skill = MsgDef::MSG_RANGER_SKILL_UPGRADE.In(message);
  if (!skill || !skillInfo || skill->skillgroupid() != skillInfo->skillgroupid()) return;
  // A copy of its own outlasts the message.
  skillInfo = std::make_shared<pb::RangerSkillInfo>(*skill);
  Init();
}

void RangerSkillUpgradePanel::OnHeld(const Message& message) {
  auto* held = MsgDef::MSG_RANGER_SKILL_PRESS_EXP_ITEM.In(message);
  if (!held || !conf || state != RangerSkillPage::Levels) return;
  if (held->IntValue2 == 0) return Init();  // the hold has come to nothing
  // The held amount is a total and not a step, so each message counts again from the real level.
  // Without this the earlier amounts would be added twice.
  conf = ConfigLoader::Row<ConfRangerSkillLevel>(skillInfo->skillid());
  exp = skillInfo->exp();
  int64_t left = held->IntValue2;
  // Spends the held experience level by level. With 100 held, 70 missing for the next level and
  // 200 for the one after, the skill rises once and 30 stay in the bar.
  while (auto* next = RangerManager::GetNextSkillLevel(*conf)) {
    const int64_t need = RangerManager::GetNeedExpToSkillLevel(next->Level, conf->Level, exp, conf->Id);
    // The ranger's own level can stop the climb as well; what is left then still goes into exp.
    if (left < need || Ranger().RangerBaseInfo().levelmodelid() < next->Unlock) break;
    left -= need;
    // The experience already in the bar counts for the first step alone.
    exp = 0;
    conf = next;
  }
  exp += left;
  RefreshLevelState();
}

void RangerSkillUpgradePanel::ShowGain(const std::string& name, const std::string& now,
                                       const std::string& next) {
  buffName->SetText(name);
  buffValue->SetText(now);
  buffNextValue->SetText(next);
  buffNextValue->SetActive(!next.empty());
  arrowsGo->SetActive(!next.empty());
}

// ---- levels

void RangerSkillUpgradePanel::RefreshLevelState() {
  // Both pages share labels and buttons, so the parts of the star page are put away here.
  starGo->SetActive(false);
  starBtn->SetActive(false);
  starMaxDesLabel->SetActive(false);
  levelLabel->SetText(Text::Format(Language::GetLang("mail_detect_lv"), conf->Level));
  barLevelLabel->SetText(std::to_string(conf->Level));
  // At level 1 there is nothing to take back.
  resetGo->SetActive(conf->Level != 1);
  const UserBuff::Content gain = Gain(*conf);
  auto* next = RangerManager::GetNextSkillLevel(*conf);
  // Three cases follow: no next level, a next one that the ranger's level still bars, and one that
  // can be reached. The quick button is seen in the last two but usable in the last alone.
  const bool isOpen = next && Ranger().RangerBaseInfo().levelmodelid() >= next->Unlock;
  quickBtn->SetActive(next);
  quickBtn->SetUsable(isOpen);
  desGo->SetActive(isOpen);
  grid->SetActive(next);
  isCanUpgradeBg->SetActive(!isOpen);
  if (next) {
    titleLabel->SetText(Text::Format(Language::GetLang("ranger_mail_panel_17"), next->Level));
    ShowGain(gain.name, gain.value, Gain(*next).value);
    // Uses the preview's level and experience, so the bar moves during a hold.
    const auto reached = RangerManager::GetRangerSkillExp(conf->Id, exp);
    bar->SetValue(reached.barValue);
    barLabel->SetText(reached.barText);
    tipsLabel->SetText(Text::Format(Language::GetLang("ranger_skill_panel_11"), next->Unlock));
  } else {
    titleLabel->SetText(Language::GetLang("ranger_mail_panel_18"));
    ShowGain(gain.name, gain.value, "");
    bar->SetValue(1);
    barLabel->SetText(Language::GetLang("hero_level_max"));
    tipsLabel->SetText(Language::GetLang("hero_level_max"));
  }
  // What has been used up to here is sent.
  if (!isOpen) Dispatcher::Send(MsgDef::MSG_RANGER_SKILL_STOP_UPGRADE);
  // Held steps pass through here too, so the cells lock as soon as the preview reaches a level
  // from which the skill can't rise.
  for (RangerSkillUpgradeItem* cell : cells) cell->SetUsable(isOpen);
}

// The cells stay, so that a hold goes on while something else changes.
void RangerSkillUpgradePanel::RefreshItems() {
  const sintint items = RangerManager::GetSkillLevelUpgradeItems();
  // An equal number is taken as the same items; the cells are made anew when the number differs.
  if (cells.size() == items.size()) {
    for (auto& cell : cells) cell->Refresh();
  } else {
    grid->Clear();
    cells.clear();
    for (auto [id, effect] : items) {
      auto* cell = grid->AddItem<RangerSkillUpgradeItem>(false);
      cell->Init(id, effect);
      cells.emplace_back(cell);
    }
    grid->Reposition();
  }
  // Set on each refresh, since kept cells may now serve another skill and Use sends this type.
  for (auto& cell : cells) cell->skillType = skillInfo->skillgroupid();
}

void RangerSkillUpgradePanel::OnClickQuickUpgrade() {
  // Counts from skillInfo and not from conf, which may be a preview. Enough for one more level is
  // enough to open the choice; how far it goes is worked out there.
  const int64_t owned = RangerManager::OwnedExp(RangerManager::GetSkillLevelUpgradeItems());
  const int64_t need = RangerManager::GetNeedExpToSkillLevel(skillInfo->level() + 1, skillInfo->level(),
                                                             skillInfo->exp(), skillInfo->skillid());
  if (owned < need) return UIManager::Tell("10");
  UIManager::Open(RangerSkillLevels{skillInfo->skillid()});
}

// ---- stars

void RangerSkillUpgradePanel::RefreshStarState() {
  // The star rows have the number of stars as their id, with a row 0 for none.
  auto* star = ConfigLoader::Row<ConfRangerSkillStar>(skillInfo->star());
  if (!star) return;
  auto* next = ConfigLoader::Row<ConfRangerSkillStar>(star->Id + 1);
  levelLabel->SetText(Text::Format(Language::GetLang("mail_detect_lv"), conf->Level));
  titleLabel->SetText(next ? Text::Format(Language::GetLang("ranger_mail_panel_17_2"), next->Id)
                           : Language::GetLang("ranger_mail_panel_18"));
  ShowGain(Language::GetLang("ranger_skill_panel_13"), Bonus(*star), next ? Bonus(*next) : "");
  starGo->SetActive(next);
  starBtn->SetActive(next);
  starMaxDesLabel->SetActive(!next);
  resetGo->SetActive(star->Id != 0);
  if (!next) return;
  // The price of the next star stands in the row of the present one: going from 2 to 3 reads row
  // 2.
  bool isEnough = true;
  for (auto [item, need] : star->StarCost) isEnough = cost->Init(item, need);
  starBtn->SetUsable(isEnough);
}

void RangerSkillUpgradePanel::OnClickStarBtn() {
  Ranger().RangerSkillStarUpgradeRequest(skillInfo->skillgroupid());
}

void RangerSkillUpgradePanel::OnClickResetBtn() {
  // The page goes along, so the reset takes back levels or stars but not both.
  UIManager::Open(RangerSkillToReset{state, skillInfo->skillid()});
}

// ---- a level of the player's choice

void RangerSkillQuickUpgradePanel::OnCreate() {
  Listen(MsgDef::MSG_RANGER_SKILL_UPGRADE, &RangerSkillQuickUpgradePanel::OnUpgraded);
}

// The skill has risen, though the answer may be lost.
void RangerSkillQuickUpgradePanel::OnUpgraded(const Message& message) {
  auto* skill = MsgDef::MSG_RANGER_SKILL_UPGRADE.In(message);
  const bool isSame = skill && skillInfo && skill->skillgroupid() == skillInfo->skillgroupid();
  // The skillid changes with the level, so experience that brings no new level leaves the panel
  // open.
  if (isSame && skill->skillid() != skillInfo->skillid()) CloseSelf();
}

void RangerSkillQuickUpgradePanel::Show(const RangerSkillLevels& wanted) {
  skillInfo = Ranger().GetSkillInfo(wanted.id);
  auto* conf = skillInfo ? ConfigLoader::Row<ConfRangerSkillLevel>(skillInfo->skillid()) : nullptr;
  if (!conf) return CloseSelf();
  itemsEffect = RangerManager::GetSkillLevelUpgradeItems();
  // As far as his items go, and the ranger's own level.
  const int64_t owned = RangerManager::OwnedExp(itemsEffect);
  const int rangerLevel = Ranger().RangerBaseInfo().levelmodelid();
  int top = conf->Level;
  // The need is counted from the present level each time, so it is compared with the whole stock.
  // With 300 owned and needs of 100, 250 and 450, the third level is out of reach and the second
  // becomes the top.
  for (auto* next = conf; (next = RangerManager::GetNextSkillLevel(*next));) {
    const int64_t need =
        RangerManager::GetNeedExpToSkillLevel(next->Level, conf->Level, skillInfo->exp(), conf->Id);
    if (next->Unlock > rangerLevel || need > owned) break;
    top = next->Level;
  }
  // Without a level in reach the bar would begin above its end.
  if (top == conf->Level) return CloseSelf();
  bar->Init(conf->Level + 1, top, top, [this](int64_t level) { UpdateItems(level); });
}

// Chooses the items anew for the level on the bar and keeps them, since the button sends just what
// was shown last.
void RangerSkillQuickUpgradePanel::UpdateItems(int64_t level) {
  chooseDic = RangerManager::ChooseExpItems(
      itemsEffect, RangerManager::GetNeedExpToSkillLevel(static_cast<int>(level), skillInfo->level(),
                                                         skillInfo->exp(), skillInfo->skillid()));
  ShowGoods(*grid, chooseDic);
}

void RangerSkillQuickUpgradePanel::OnClickUpgardeBtn() {
  std::vector<pb::ItemSpecMsg> items;
  for (auto [id, count] : chooseDic) items.push_back(Spec(id, count));
  // The tree plays its effect for this answer, and OnUpgraded closes this panel once the level has
  // changed.
  Ranger().isQuickUpgrade = true;
  Ranger().RangerSkillUpgradeRequest(skillInfo->skillgroupid(), items);
}

// ---- back to the beginning

void RangerSkillRestPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERITEM_UPDATE}, &RangerSkillRestPanel::ShowPrice);
  RefreshOn({MsgDef::MSG_RANGER_SKILL_UPGRADE}, &RangerSkillRestPanel::Follow);
}

// After a login the skill may have been reset already.
void RangerSkillRestPanel::Follow() {
  if (!skillInfo) return;
  const RangerSkill now = Ranger().GetSkillInfo(skillInfo->skillid());
  // The id of a level row says nothing of the stars, hence the second test.
  if (!now || now->star() != skillInfo->star()) CloseSelf();
}

void RangerSkillRestPanel::Show(const RangerSkillToReset& wanted) {
  state = wanted.page;
  skillInfo = Ranger().GetSkillInfo(wanted.id);
  auto* conf = skillInfo ? ConfigLoader::Row<ConfRangerSkillLevel>(skillInfo->skillid()) : nullptr;
  if (!conf) return CloseSelf();
  const bool isStars = state == RangerSkillPage::Stars;
  desLabel->SetText(
      isStars ? Text::Format(Language::GetLang("ranger_skill_panel_20"), skillInfo->star(), NameOf(*conf))
              : Text::Format(Language::GetLang("ranger_skill_panel_17"), skillInfo->level(), NameOf(*conf)));
  grid->Clear();
  // The list comes from the skill's own record, from the part that belongs to the chosen page.
  for (const pb::ItemSpecMsg& item :
       (isStars ? skillInfo->starcostitem() : skillInfo->levelcostitem()).itemlist()) {
    grid->AddItem<ItemCommon>(false)->InitItem(item.itemid(), item.itemcount());
  }
  grid->Reposition();
  ShowPrice();
}

int RangerSkillRestPanel::ResetItem() const {
  return state == RangerSkillPage::Stars ? kResetStars : kResetLevels;
}

// Runs again when the player's items change, as the price may turn from gold into the item or
// back. Owning one shows a 1 with its icon, otherwise the item's price in gold stands there.
void RangerSkillRestPanel::ShowPrice() {
  auto* item = UserResource::GetItemData(ResetItem());
  if (!item) return;
  const bool hasItem = UserResource::instance().GetItemAmout(item->Id) > 0;
  icon->SetSprite(hasItem ? std::string(item->Icon) : "ICON__0072");
  numLabel->SetText(Text::Grouped(hasItem ? 1 : item->Price));
}

void RangerSkillRestPanel::OnClickRestBtn() {
  auto* item = UserResource::GetItemData(ResetItem());
  if (!item || !skillInfo) return;
  // Takes copies of type, id and page and not the panel itself, so it can still run after the
  // panel has gone or shows something else.
  auto reset = [isStars = state == RangerSkillPage::Stars, type = skillInfo->skillgroupid(),
                id = item->Id](bool isCost) {
    isStars ? Ranger().RangerSkillStarRestRequest(type, id, isCost)
            : Ranger().RangerSkillLevelRestRequest(type, id, isCost);
  };
  // The item goes first and false says that no gold is spent; otherwise the reset is handed to
  // SpendGold together with the price.
  if (UserResource::instance().GetItemAmout(item->Id) > 0) return reset(false);
  GoldPrices::SpendGold([reset] { reset(true); }, item->Price);
}
