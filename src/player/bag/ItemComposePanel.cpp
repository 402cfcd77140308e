/*
 * Handles items whose effect combines them into something else: it gives the bag a rule for them
 * and runs the panel that the rule opens. Show reads the recipe once and keeps it, RefreshBaseBar
 * sets the range of the bar, and the bar's callback redraws product and materials for the chosen
 * count. Compose checks the materials anew, then either offers to buy one that is short or sends
 * the request, whose callback closes the panel. When the player's items change, the bar gets a new
 * range and keeps the chosen count as far as it still fits.
 */
#include "player/bag/ItemComposePanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/BuffDef.h"
#include "player/MissingItem.h"
#include "player/UserResource.h"
#include "player/bag/BagUse.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ItemComposePanel)
REGISTER_COMPONENT(ComposeMaterial)

namespace {

// UseFromBag gets this rule from BagUse::Of. It asks refusal first and calls use if the text that
// comes back is empty.
const BagUse recipes{
    {.isFor = [](const ConfItem::Item&, int effect) { return effect == BuffDef::USERITEM_COMPOSE; },
     .refusal =
         [](const ConfItem::Item& item) {
           // An item without a recipe has no materials, so Affordable gives the largest int and
           // nothing is refused here. Show closes the panel in that case.
           return ItemRecipe::Of(item).Affordable() < 1 ? Language::GetLang("mainCity_tips_1") : "";
         },
     .use =
         [](const ConfItem::Item& item, int count) {
           UIManager::Open(ItemToCompose{item.Id, count});
         }}};

}  // namespace

void ItemComposePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERITEM_UPDATE}, &ItemComposePanel::RefreshUI);
}

void ItemComposePanel::Show(const ItemToCompose& wanted) {
  item = wanted.item;
  auto* row = UserResource::GetItemData(item);
  recipe = row ? ItemRecipe::Of(*row) : ItemRecipe();
  // Past this line there is at least one product, which the begin() here and in SetNum depends on.
  if (recipe.IsEmpty()) return CloseSelf();
  const int product = recipe.products.begin()->first;
  itemName->SetText(RewardIds::GetCommonItemName(product));
  itemName->SetColor(RewardIds::GetItemColorByQuality(RewardIds::GetQualityByCommonID(product)));
  itemDes->SetText(RewardIds::GetCommonItemDes(product));
  RefreshBaseBar(wanted.count);
}

// Materials may have been bought meanwhile.
void ItemComposePanel::RefreshUI() {
  // Show may have left the recipe empty, and then SetNum would have no product to read.
  if (!recipe.IsEmpty()) RefreshBaseBar(baseBar->GetValue());
}

void ItemComposePanel::RefreshBaseBar(int64_t wanted) {
  // At least 1, because std::clamp needs an upper bound that isn't below the lower one. With 4
  // owned of 5 needed, Affordable is 0, the bar runs from 1 to 1, and Compose finds the shortage.
  const int64_t most = std::max(recipe.Affordable(), 1);
  baseBar->Init(1, most, std::clamp<int64_t>(wanted, 1, most), [this](int64_t count) { SetNum(count); });
}

void ItemComposePanel::SetNum(int64_t count) {
  auto [product, amount] = *recipe.products.begin();
  targetItemcom->InitItem(product, count * amount);
  items->Clear();
  for (auto [id, need] : recipe.materials) {
    items->AddItem<ComposeMaterial>(false)->Show(id, count * need);
  }
  items->Reposition();
}

void ItemComposePanel::Compose() {
  const int64_t count = baseBar->GetValue();
  for (auto [id, need] : recipe.materials) {
    // count has 64 bits, so the product doesn't overflow an int. The first material that is short
    // ends the attempt, and no request is sent.
    if (UserResource::instance().GetItemAmout(id) >= count * need) continue;
    if (auto* material = UserResource::GetItemData(id)) MissingItem::Buy(*material, static_cast<int>(count));
    return;
  }
  pb::Key2ValueInt32 request;
  request.set_key(item);
  request.set_value(static_cast<int>(count));
  // The panel may be gone when the callback runs. The toast comes anyway, and only the closing
  // needs the panel.
  Ask(&UserResource::instance(), ProtoDef::ITEM_COMPOSE, request, [panel = Ref<ItemComposePanel>(this)] {
    UIManager::Tell("item_compose_success");
    if (panel) panel->CloseSelf();
  });
}

// need is already multiplied by the chosen count: a recipe that takes 20, made 3 times with 45
// owned, shows 45 of 60 in the warning color.
void ComposeMaterial::Show(int id, int64_t need) {
  const int owned = UserResource::instance().GetItemAmout(id);
  icon->InitItem(id, -1);
  LabNum->SetText(
      Concat(NumberUtils::GetNumberFormatKMBT(owned), "/", NumberUtils::GetNumberFormatKMBT(need)));
  LabNum->SetColor(owned < need ? Theme::kWarning : Theme::kText);
}
