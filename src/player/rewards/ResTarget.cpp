/*
 * Keeps one resource counter up to date and offers it as a goal for flying icons. OnEnable
 * registers it with ResFly under its type; OnStart subscribes to the messages that can change the
 * number, its format or its visibility, all of which end in ResUpdate. A tap leads to a place
 * where the resource can be bought.
 */
#include "player/rewards/ResTarget.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/RewardIds.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/Collider.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "player/rewards/ResFly.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ResTarget)

namespace {

constexpr float kCountSeconds = 1.16f;

// Those that a shop sells.
constexpr int kSold[] = {RewardIds::FOOD,
                         RewardIds::WOOD,
                         RewardIds::STONE,
                         RewardIds::ORE,
                         RewardIds::HEROMEDAL,
                         RewardIds::INGOT,
                         RewardIds::GEMEXP,
                         RewardIds::FLOWER,
                         RewardIds::DAILYTRAINCOIN,
                         RewardIds::GIRL_STAR,
                         RewardIds::RANGER_EQUIPMENT_COIN,
                         RewardIds::RANGER_EQUIPMENT_GOLD};

}  // namespace

void ResTarget::OnStart() {
  Listen(MsgDef::MSG_USERRESOURCE_UPDATE, &ResTarget::ResUpdate);
  Listen(MsgDef::MSG_CASTE_UPDATE, &ResTarget::ResUpdate);     // a higher castle brings further resources
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &ResTarget::ResUpdate);  // each groups digits in its own way
  if (CanClick) object->GetOrAdd<Collider>()->onClick.Add(this, &ResTarget::OnTapped);
  ResUpdate({});
}

void ResTarget::OnEnable() {
  // Repeated at each enabling, so the counter enabled last receives the flights.
  if (FlyTaget) ResFly::InTargetPool(curType, FlyTarget);
}

void ResTarget::ShowAmount(int64_t amount) {
  // Stored at every step of a count, not just at its end. If a count from 100 to 200 is
  // interrupted at 150 by a new amount of 300, the next one runs from 150.
  oldPower = amount;
  ResLabel->SetText(UseKMBT ? NumberUtils::GetNumberFormatKMBT(amount)
                            : NumberUtils::GetNumberFormatComma(amount));
}

// Only a change is counted up to.
void ResTarget::ResUpdate(const Message& message) {
  if (auto* amount = UserResource::instance().Resource().TryGetValue(curType)) {
    ResIcon->SetSprite(RewardIds::GetResourceIconByType(curType));
    // Two counts at once would both write to the label.
    tweener.Kill();
    if (message.type != MsgDef::MSG_USERRESOURCE_UPDATE) {
      ShowAmount(*amount);
    } else {
      tweener = Tween::Number<int64_t>(this, oldPower, *amount, kCountSeconds, [this](int64_t n) {
                  ShowAmount(n);
                }).OnComplete([this] {
                    PlayArrival();
                  }).Play();
    }
  }
  SetActive(GoldPrices::IsShowResByType(curType));
  if (auto* layout = object->InParents<ChildLayout>()) layout->RepositionLater();
}

void ResTarget::PlayArrival() {
  // The particles are optional.
  if (FlyToPartSystem) FlyToPartSystem->Play();
}

void ResTarget::ClickBtn() {
  if (curType == RewardIds::GOLD) {
    // Gold has its own panel; a resource that is neither gold nor sold and buyable ignores the
    // tap.
    UIManager::instance().OpenUI(UIConst::RechargePanel);
  } else if (std::ranges::find(kSold, curType) != std::end(kSold) && GoldPrices::CanBuyResource(curType)) {
    GoldPrices::BuyResource(curType);
  }
}
