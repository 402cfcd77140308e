#include "player/bag/UseFromBag.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "player/BuffDef.h"
#include "player/PlayerInfo.h"
#include "player/UserResource.h"
#include "player/UserState.h"
#include "player/bag/ItemRecipe.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"

namespace {

constexpr int kMoveToAlliance = 1042501, kMoveAnywhere = 1042401;
constexpr int kBattlePassChests[] = {1044162, 1044163};

bool NeedsAlliance(int itemId) {
  auto* row = ConfigLoader::Row<ConfParameter>("AllianceItem");
  return row && std::ranges::count(NumberList(row->Value), itemId) > 0;
}

// Why it can't be used now; empty when it can.
std::string Refusal(const ConfItem::Item& item, int effect) {
  if (item.Usage != 1) return Language::GetLang("bag_tip_3");
  auto* castle = CityManager::instance().GetMaxBuildByType(BuildingType::CASTLE);
  if (!castle || castle->level < item.UseLimit) {
    return Text::Format(Language::GetLang("bag_tip_2"), item.UseLimit);
  }
  if (effect == BuffDef::PROMPTLY_ADD_VIP_POINT && !UserGeneral::instance().CanUpVipLevel()) {
    return Language::GetLang("hero_level_max");
  }
  if (effect == BuffDef::USERITEM_COMPOSE && ItemRecipe::Of(item).Affordable() < 1) {
    return Language::GetLang("mainCity_tips_1");
  }
  return {};
}

// An effect of the same kind that still lasts would be lost.
const ConfEffectBuff::Item* RunningEffect(int effect) {
  auto* state = UserState::instance().GetMainCityEffectByEffectId(effect);
  if (!state || state->GetEndTime() <= 0) return nullptr;
  return ConfigLoader::Row<ConfEffectBuff>(effect);
}

void Ask(int itemId, int count, const std::string& title, const std::string& question) {
  ConfirmPanel::OpenConfirmPanel([=] { UserResource::instance().UseItem(itemId, count); }, title, question);
}

}  // namespace

void UseFromBag::Use(int itemId, int count) {
  auto* item = UserResource::GetItemData(itemId);
  if (!item || UserResource::instance().GetItemAmout(itemId) < 1) return;
  if (NeedsAlliance(itemId) && !PlayerInfo::HasAlliance()) {
    return UIManager::Tell("general_panel_35");
  }
  if (itemId == kMoveToAlliance) {
    return WorldMap::instance().SendCityMoveGetPoint(itemId);  // and shows it
  }
  if (itemId == kMoveAnywhere) {
    return Ask(itemId, count, Language::GetLang("move_city_title"), Language::GetLang("move_city_des"));
  }

  const std::vector<int> effects = NumberList(item->EffectBuff);
  const int effect = effects.empty() ? 0 : effects[0];
  if (std::string refusal = Refusal(*item, effect); !refusal.empty()) return UIManager::ShowLog(refusal);

  UIManager& ui = UIManager::instance();
  if (effect == BuffDef::USERITEM_COMPOSE) return ui.OpenUI(UIConst::ItemComposePanel, {itemId, count});
  if (item->KeyId > 0) return ui.OpenUI(UIConst::BoxOpenPanel, {itemId, count});
  if (effect == BuffDef::USEITEM_USERSEL) return ui.OpenUI(UIConst::UserSelItemOpenPanel, {itemId, count});
  if (std::ranges::count(kBattlePassChests, itemId) > 0) {
    if (!PlayerInfo::hooks.openBattlePassChest()) UIManager::Tell("400");
    return;
  }
  if (auto* running = RunningEffect(effect)) {
    return Ask(itemId, count, Language::GetLang("corfirm_1"),
               Text::Format(Language::GetLang("mainCity_tips_4"), Language::GetLang(running->Name),
                            UserResource::GetItemNameById(itemId)));
  }
  UserResource::instance().UseItem(itemId, count);
}
