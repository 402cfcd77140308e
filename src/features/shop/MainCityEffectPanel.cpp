/*
 * Switches one window between the list of city effects and the shop for one of them. Whether the
 * shop object is active tells which is in view, and the updates go by that. A click in the list
 * reaches SelectEffect, which opens the shop with a way back; a window opened for a given effect
 * goes straight there without one.
 */
#include "features/shop/MainCityEffectPanel.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "player/UserState.h"

REGISTER_COMPONENT(CityEffectItem)
REGISTER_COMPONENT(MainCityEffectPanel)

void CityEffectItem::Show(const ConfBuildingCityBuff::Item* const& effect) {
  sprite_icon->SetSprite(std::string(effect->Icon));
  label_name->SetText(Language::GetLang(effect->Name));
  label_des->SetText(Language::GetLang(effect->Desc));
  const UserStateMsg* state = UserState::instance().GetMainCityEffectByEffectId(effect->EffectType);
  // A state may still be there after its end, so its time is compared too. Past the return below,
  // the state is therefore known to exist.
  const bool isRunning = state && state->endTime > TimeUtils::GetCurrentTimeSec();
  label_des->SetActive(!isRunning);
  slider_process->SetActive(isRunning);
  if (!isRunning) return;
  slider_process->SetValue(state->GetProcess());
  label_process->SetText(state->GetEndTimeStr());
}

void CityEffectItem::ShowEffect() {
  if (!IsIndexExit()) return;
  handleUI<MainCityEffectPanel>()->SelectEffect(*m_datas.At<const ConfBuildingCityBuff::Item*>(m_index),
                                                true);
}

void MainCityEffectPanel::OnCreate() {
  loopGrid_effect->CreateScrollView<CityEffectItem>(&effectItems);
  RefreshOn({MsgDef::MSG_USERITEM_UPDATE}, &MainCityEffectPanel::RefreshShop);
}

void MainCityEffectPanel::OnShow(const Args& args) {
  SetNeedGold(true);
  if (auto* const* effect = args[0].As<const ConfBuildingCityBuff::Item*>(); effect && *effect) {
    // The list is not filled on this path, which is why the shop gets no way back to it.
    return SelectEffect(**effect, false);
  }
  effectItems.clear();
  for (const ConfBuildingCityBuff::Item& row : ConfigLoader::Get<ConfBuildingCityBuff>().dict) {
    effectItems.push_back(&row);
  }
  ReturnPanel();
  loopGrid_effect->ResetToBegin();
}

void MainCityEffectPanel::SelectEffect(const ConfBuildingCityBuff::Item& effect, bool canReturn) {
  panel_effect->SetActive(false);
  shop->SetActive(true);
  const QuickShop::Subject subject{.shopType = effect.ShopQuick, .id = effect.Id};
  // ShopQuick selects the goods, while the row's id gives title, icon and remaining time. An empty
  // function stands for no way back.
  shop->Open(*this, subject, canReturn ? [this] { ReturnPanel(); } : std::function<void()>());
}

void MainCityEffectPanel::ReturnPanel() {
  panel_effect->SetActive(true);
  shop->SetActive(false);
}

void MainCityEffectPanel::RefreshShop() {
  // A hidden shop can miss updates, because SelectEffect opens it afresh.
  if (shop->object->IsActive()) shop->Refresh();
}

void MainCityEffectPanel::SecUpdate() {
  // Rows of the list carry their own countdowns and are all redrawn; in the shop only the bar and
  // its text depend on the time.
  shop->object->IsActive() ? shop->ShowNeed() : loopGrid_effect->RefreshData();
}
