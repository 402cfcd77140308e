// The caravan market in the city: its building's buttons, what floats over it, and what the assistant tells.
#include "city/ring/RingButtons.h"
#include "city/tips/TipKinds.h"
#include "city/view/BaseUIBuilding.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/market/MarketManager.h"
#include "hud/AssistantHint.h"
#include "ui/UIManager.h"
#include "ui/effects/EffectManage.h"

// Calls while the caravan can set out, and shows how far it is.
class Tip_Market : public BuildingTips {
  COMPONENT(Tip_Market, BuildingTips, iconMarketGa, btnMarket, BtnMarketClick)
 protected:
  void SecUpdate() override;

 private:
  void BtnMarketClick() { MarketManager::instance().OpenMarketPanel(); }
  SceneObject* iconMarketGa = nullptr;  // beside the bar, in the builder's place
  SceneObject* btnMarket = nullptr;
};
REGISTER_COMPONENT(Tip_Market)

void Tip_Market::SecUpdate() {
  // The base class goes first, so that what is set below has the last word in the same pass.
  BuildingTips::SecUpdate();
  if (!m_BaseBuild) return;
  const bool isNormal = m_BaseBuild->state == BuildingState::NORMAL, isAway = MarketManager::IsTrading();
  // A negative remainder, with more trips used than allowed, counts as none left. With 3 trips
  // allowed and 1 used, 2 remain, and a built market in its normal state with no caravan away is
  // idle.
  const bool isIdle = isNormal && !isAway && Level() > 0 && MarketManager::GetRemainTradeCount() >= 1;
  Call(btnMarket, isIdle);
  // This icon and the queue's own icon take turns: exactly one of them is active, by whether the
  // building is in its normal state.
  iconMarketGa->SetActive(isNormal);
  commonQueue->iconBuildngQueue->SetActive(!isNormal);
  if (mUIBase) {
    // The effect is made the first time the market is idle and is then kept on the building's
    // view. Later passes only switch it on or off, so they don't add a second one.
    if (!mUIBase->zZEffect && isIdle) {
      mUIBase->zZEffect = mUIBase->AddEffect(EffectManage::effect_build_idle, 0.5f);
    }
    if (mUIBase->zZEffect) mUIBase->zZEffect->SetActive(isIdle);
  }
  // The queue bar is borrowed for the trip only in the normal state. In any other state it stays
  // as the base class left it, even while a caravan is away.
  if (!isNormal || !isAway) return;
  commonQueue->queueGa->SetActive(true);
  commonQueue->freeTips->SetActive(false);
  commonQueue->AllianceHelpRequest->SetActive(false);
  // GetProcess can pass 1 when the march is still listed after its time is up, so the bar needs
  // the clamp.
  commonQueue->SliderBar->SetValue(Clamp01(MarketManager::GetProcess()));
  commonQueue->LabBarTime->SetText(TimeUtils::GetDDHHMMSS(MarketManager::GetRemainTime()));
  commonQueue->LabBarDes->SetText("");
}

namespace {

bool IsMarket(const BaseBuilding& building) {
  return building.IsType(BuildingType::MARKET);
}

const TipKind tip("Tip_Market", IsMarket);

// The two buttons have opposite conditions on IsTrading, so a market offers one of them at a time:
// planning a trip, or looking at the one under way.
const RingButtons buttons{
    {"BtnMarket", "sack", "2011400",
     [](const RingState& state) { return state.Is(BuildingType::MARKET) && !MarketManager::IsTrading(); },
     [](BuildingFunctionPanel&) {
       MarketManager::instance().OpenMarketPanel();
       return true;
     },
     &UIConst::MarketPanel},
    {"BtnMarketInfo", "sack", "worldmap_btn24",
     [](const RingState& state) { return state.Is(BuildingType::MARKET) && MarketManager::IsTrading(); },
     [](BuildingFunctionPanel&) {
       MarketManager::instance().GetInfoRequest();
       return true;
     },
     &UIConst::MarketInfoPanel},
};

AssistantRow LookAtCaravan(int) {
  AssistantRow row{.name = Language::GetLang("assistant_panel_23")};
  if (!MarketManager::IsTrading()) {
    row.state = Language::GetLang("assistant_panel_25");
    row.button = {Language::GetLang("assistant_panel_4"), [] { MarketManager::instance().OpenMarketPanel(); },
                  false, true};
    return row;
  }
  const auto [x, y] = MarketManager::GetTarget();
  row.note = Language::GetLang("assistant_panel_24");
  row.progress = Clamp01(MarketManager::GetProcess());
  row.progressText = Text::Format(Language::GetLang("assistant_panel_20"), Concat("(", x, ",", y, ")"));
  row.otherProgressText = TimeUtils::GetDDHHMMSS(MarketManager::GetRemainTime());
  return row;
}

// The hint counts 1 while a caravan is away or a trip is left, but the bubble speaks only when one
// could set out now. With 2 trips allowed, 2 used and the second still going on, count is 1 and
// the bubble is empty; once it is back, count is 0. The market's level needs no check here, since
// without a market GetMaxTradeCount gives 0.
const AssistantHint caravan{{
    .firstRow = 6010,
    .count = []() -> int { return MarketManager::IsTrading() || MarketManager::GetRemainTradeCount() > 0; },
    .look = LookAtCaravan,
    .bubbleRank = 10,
    .bubble =
        [] {
          const bool isIdle = !MarketManager::IsTrading() && MarketManager::GetRemainTradeCount() >= 1;
          return isIdle ? Language::GetLang("assistant_bubble_12") : "";
        },
}};

}  // namespace
