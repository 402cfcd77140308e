/*
 * Decides what follows when the player uses an item. Use finds the rule for the item's first
 * effect, and Refusal can stop it with a toast before anything is spent. A rule with a use of its
 * own takes over completely; otherwise the items are used at once, or after a question if the same
 * effect is still running.
 */
#include "player/bag/UseFromBag.h"

#include <algorithm>

#include "city/CityManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "player/UserResource.h"
#include "player/UserState.h"
#include "player/bag/BagUse.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

namespace {

// Why it can't be used now; empty when it can.
std::string Refusal(const ConfItem::Item& item, const BagUseRow& kind) {
  // The player is told the first reason that applies, and the rule's own refusal is asked last.
  const bool needsAlliance = std::ranges::count(Parameters::Ints("AllianceItem"), item.Id) > 0;
  if (needsAlliance && !PlayerInfo::HasAlliance()) return Language::GetLang("general_panel_35");
  if (item.Usage != 1) return Language::GetLang("bag_tip_3");
  auto* castle = CityManager::instance().GetMaxBuildByType(BuildingType::CASTLE);
  // Without a castle the item is refused as if the level were too low.
  if (!castle || castle->level < item.UseLimit) {
    return Text::Format(Language::GetLang("bag_tip_2"), item.UseLimit);
  }
  return kind.refusal ? kind.refusal(item) : "";
}

// An effect of the same kind that still lasts would be lost.
const ConfEffectBuff::Item* RunningEffect(int effect) {
  auto* state = UserState::instance().GetMainCityEffectByEffectId(effect);
  if (!state || state->GetEndTime() <= 0) return nullptr;
  // Without a table row this is null too, and the item is then used without a question, since the
  // question needs the row's name.
  return ConfigLoader::Row<ConfEffectBuff>(effect);
}

}  // namespace

void UseFromBag::Use(int itemId, int count) {
  auto* item = UserResource::GetItemData(itemId);
  if (!item || UserResource::instance().GetItemAmout(itemId) < 1) return;
  const std::vector<int> effects = NumberList(item->EffectBuff);
  // An item without effects looks for its rule under 0.
  const int effect = effects.empty() ? 0 : effects[0];
  const BagUseRow kind = BagUse::Of(*item, effect);
  if (std::string refusal = Refusal(*item, kind); !refusal.empty()) return UIManager::ShowLog(refusal);
  if (kind.use) return kind.use(*item, count);
  // Captures copies, as the dialog can call this after Use has returned.
  auto use = [itemId, count] { UserResource::instance().UseItem(itemId, count); };
  auto* running = RunningEffect(effect);
  if (!running) return use();
  ConfirmPanel::OpenConfirmPanel(
      use, Language::GetLang("corfirm_1"),
      Text::Format(Language::GetLang("mainCity_tips_4"), Language::GetLang(running->Name),
                   RewardIds::GetItemNameById(itemId)));
}
