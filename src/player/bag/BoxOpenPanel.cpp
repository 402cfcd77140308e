/*
 * Two panels open boxes from the bag: one for boxes that need keys, one for boxes where the player
 * picks a reward. The BagUse entries choose the panel and pass on the box and the wanted count,
 * which Show limits to what is possible. Changes to the player's items set the bar's range again,
 * and moving the bar redraws the keys or the choices. Confirming sends the use through
 * UserResource and closes the panel, except when keys are lacking.
 */
#include "player/bag/BoxOpenPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "player/BuffDef.h"
#include "player/MissingItem.h"
#include "player/Rewards.h"
#include "player/UserResource.h"
#include "player/bag/BagUse.h"
#include "player/rewards/GetRewardPanelItem.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BoxOpenPanel)
REGISTER_COMPONENT(UserSelItemOpenPanel)
REGISTER_COMPONENT(UserSelItem)

namespace {

// This entry takes boxes with a KeyId above 0 and the next one those below 1. No item fits both,
// so their order in BagUse doesn't matter.
const BagUse boxesWithKeys{{.isFor = [](const ConfItem::Item& item, int) { return item.KeyId > 0; },
                            .use =
                                [](const ConfItem::Item& item, int count) {
                                  UIManager::Open(BoxesToOpen{item.Id, count});
                                }}};

const BagUse boxesOfChoice{
    {.isFor = [](const ConfItem::Item& item,
                 int effect) { return effect == BuffDef::USEITEM_USERSEL && item.KeyId < 1; },
     .use =
         [](const ConfItem::Item& item, int count) {
           UIManager::Open(BoxesOfChoice{item.Id, count});
         }}};

// Behind the effect itself stand the rewards that are in the box.
sintint ContentsOf(const ConfItem::Item& box) {
  std::vector<int> rewards = NumberList(box.EffectBuff);
  // Numbers without a row in ConfReward are removed before the merge, which then sees only known
  // rewards.
  std::erase_if(rewards, [](int id) { return !ConfigLoader::Get<ConfReward>().dict.contains(id); });
  return Rewards::RewardMsgMerge(rewards);
}

}  // namespace

void BoxOpenPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE, MsgDef::MSG_USERITEM_UPDATE}, &BoxOpenPanel::RefreshUI);
}

void BoxOpenPanel::Show(const BoxesToOpen& wanted) {
  box = wanted.box;
  auto* row = UserResource::GetItemData(box);
  if (!row) return CloseSelf();
  basePopup->SetTitle(RewardIds::GetItemNameById(box));
  label_des->SetText(Language::GetLang("boxtips_1"));
  GetRewardPanelItem::Fill(*rewardGrid, ContentsOf(*row));
  RefreshBaseBar(wanted.count);
}

int BoxOpenPanel::Keys() const {
  auto* row = UserResource::GetItemData(box);
  return row ? UserResource::instance().GetItemAmout(row->KeyId) : 0;
}

void BoxOpenPanel::RefreshBaseBar(int64_t wanted) {
  // Each box takes one key, so the scarcer of the two sets the limit: 3 keys and 5 boxes allow 3,
  // and a wish for 4 becomes 3.
  openable = std::min(Keys(), UserResource::instance().GetItemAmout(box));
  // Without keys this is 0 as well, so the lower end never exceeds the upper one, as std::clamp
  // requires. The bar then stands at 0.
  const int64_t least = std::min(openable, 1);
  baseBar->Init(least, openable, std::clamp<int64_t>(wanted, least, openable),
                [this](int64_t) { ShowKeys(); });
}

// More keys widen the choice, and what the player has chosen stays. The last boxes may be opened by a request
// that was answered late.
void BoxOpenPanel::RefreshUI() {
  if (UserResource::instance().GetItemAmout(box) < 1) return CloseSelf();
  RefreshBaseBar(baseBar->GetValue());
}

bool BoxOpenPanel::CanOpen() const {
  // The first test is needed because at a bar value of 0 the second one holds even without keys.
  return openable > 0 && Keys() >= baseBar->GetValue();
}

void BoxOpenPanel::ShowKeys() {
  label_owed->SetText(Text::Format(Language::GetLang("boxopenkeynum"), Keys()));
  label_owed->SetColor(CanOpen() ? Theme::kText : Theme::kWarning);
  label_btn->SetText(Language::GetLang(CanOpen() ? "button_confirm" : "girl_panel_38"));
}

void BoxOpenPanel::ConfirmOpenBox() {
  const int count = static_cast<int>(baseBar->GetValue());
  if (CanOpen()) {
    UserResource::instance().UseItem(box, count);
    return CloseSelf();
  }
  auto* row = UserResource::GetItemData(box);
  if (auto* key = row ? UserResource::GetItemData(row->KeyId) : nullptr) {
    // Reached when keys are lacking; the panel stays open, and RefreshUI widens the range once
    // keys arrive. The bar may stand at 0 here, so at least one key is asked for.
    MissingItem::Buy(*key, std::max(count, 1));
  }
}

// ---- boxes with a choice

void UserSelItemOpenPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERITEM_UPDATE}, &UserSelItemOpenPanel::RefreshUI);
}

void UserSelItemOpenPanel::RefreshUI() {
  if (UserResource::instance().GetItemAmout(box) < 1) return CloseSelf();
  RefreshBaseBar(baseBar->GetValue());
}

void UserSelItemOpenPanel::RefreshBaseBar(int64_t wanted) {
  // An amount of 0 is raised to 1, so that the range from 1 to owned stays valid.
  const int64_t owned = std::max(UserResource::instance().GetItemAmout(box), 1);
  baseBar->Init(1, owned, std::clamp<int64_t>(wanted, 1, owned), [this](int64_t) { ShowChoices(); });
}

void UserSelItemOpenPanel::Show(const BoxesOfChoice& wanted) {
  box = wanted.box;
  auto* row = UserResource::GetItemData(box);
  if (!row) return CloseSelf();
  rewards = ContentsOf(*row);
  // The first reward is selected in advance, and 0 stands for a box without any. Both fields must
  // be set before the bar, whose callback ShowChoices reads them.
  selected = rewards.empty() ? 0 : rewards.begin()->first;
  basePopup->SetTitle(RewardIds::GetItemNameById(box));
  label_des->SetText(Language::GetLang("user_sel_boxtips_1"));
  RefreshBaseBar(wanted.count);
}

void UserSelItemOpenPanel::ShowChoices() {
  rewardGrid->Clear();
  for (auto [id, amount] : rewards) {
    // Amounts are shown for all boxes together: 10 in one box with the bar at 3 gives 30. That is
    // why the cells are rebuilt whenever the bar moves.
    rewardGrid->AddItem<UserSelItem>(false)->Show(id, amount * baseBar->GetValue(), id == selected);
  }
  rewardGrid->Reposition();
}

void UserSelItemOpenPanel::Select(int id) {
  selected = id;
  ShowChoices();
}

void UserSelItemOpenPanel::ConfirmOpenBox() {
  // The chosen reward goes along with the request. With nothing to choose, no box is used and the
  // panel just closes.
  if (selected != 0) {
    UserResource::instance().UseItem(box, static_cast<int>(baseBar->GetValue()), selected);
  }
  CloseSelf();
}

void UserSelItem::Show(int id, int64_t amount, bool isSelected) {
  icon->InitItem(id, amount);
  icon->Sel(isSelected);
  LabName->SetText(RewardIds::GetCommonItemName(id));
}

void UserSelItem::Click() {
  // Select clears the grid that holds this cell, so it has to stay the last step.
  if (auto* panel = object->InParents<UserSelItemOpenPanel>()) panel->Select(icon->itemKey);
}
