/*
 * Holds what the store's pages share: the list of tabs, the report that a page was opened, the red
 * points and the running line of text. A tab enters the list by constructing a PurchaseTab, and
 * All() and Of() read that same list. The red points take their numbers from UserPurchase and are
 * worked out anew when one of its messages arrives.
 */
#include "features/shop/store/PurchasePages.h"

#include <cmath>

#include "core/MsgDef.h"
#include "engine/motion/Tween.h"
#include "sdk/SDKManager.h"
#include "ui/widgets/RedPoint.h"

REGISTER_COMPONENT(PurchaseDetailPanel)
REGISTER_COMPONENT(PurchaseRedPointTip)
REGISTER_COMPONENT(PurchaseHorseRunLight)

namespace {

std::vector<PurchaseTab::Kind>& Kinds() {
  // Built on first use, so a PurchaseTab constructed during static initialization finds the list
  // ready, whichever source file comes first.
  static std::vector<PurchaseTab::Kind> kinds;
  return kinds;
}

}  // namespace

PurchaseTab::PurchaseTab(const Kind& kind) {
  auto& all = Kinds();
  // Keeps the list sorted, with a new tab behind those of equal order: a 2 added to 1, 2, 3 goes
  // before the 3.
  all.insert(std::ranges::upper_bound(all, kind.order, {}, &Kind::order), kind);
}

const std::vector<PurchaseTab::Kind>& PurchaseTab::All() {
  return Kinds();
}

const PurchaseTab::Kind* PurchaseTab::Of(int type) {
  // The result points into the vector, so it must not be kept across the registration of another
  // tab.
  auto found = std::ranges::find(Kinds(), type, [](auto& kind) { return static_cast<int>(kind.type); });
  return found == Kinds().end() ? nullptr : &*found;
}

void PurchaseDetailPanel::ReportOpened() const {
  SDKManager::instance().AnalyticsSendPayment(0, 0, "", "", "is_open", 1, std::string(Class().name));
}

// ---- red points

void PurchaseRedPointTip::OnCreate() {
  for (std::string_view change : std::initializer_list<std::string_view>{
           MsgDef::MSG_USERPURCHASE_UPDATE, MsgDef::MSG_RECHARGE_ACTION_UPDATE,
           MsgDef::MSG_PURCHASE_OPTIONAL_GET_FREE_BOX, MsgDef::MSG_CONSUME_UPDATE_POINT,
           MsgDef::MSG_CONSUME_MESSAGE, MsgDef::MSG_LOAD_ACTIVITYLIST}) {
    Listen(change, &PurchaseRedPointTip::RefreshData);
  }
}

void PurchaseRedPointTip::InitType(int type) {
  questType = type;
  Refresh();
}

void PurchaseRedPointTip::Refresh() {
  constexpr int kMost = 99;
  const int count = UserPurchase::instance().GetRedPoint(static_cast<PurchaseType>(questType));
  Get<RedPoint>()->SetNumber(std::min(count, kMost));
}

// ---- the running line

void PurchaseHorseRunLight::InitLight(const std::string& text) {
  constexpr float kSpeed = 80;  // units a second
  const auto view = static_cast<float>(Get<Widget>()->Width());
  for (Label* label : {pre, next}) {
    // The line loops forever; without this, an earlier run would go on moving the labels against
    // the new one.
    Tween::KillAll(label->object);
    label->SetText(text);
  }
  // Measured after SetText, since the width depends on the new text; both labels carry the same
  // one.
  const auto width = static_cast<float>(pre->Width());
  // `way` takes a text from just outside one edge to just outside the other. `apart` leaves a
  // quarter of the view between texts and is at least half of `way`, so a label is out of view
  // before it starts again. A view of 400 and a text of 100 give 500 and 250, and a round of 500
  // units in 6.25 seconds.
  const float way = view + width, apart = std::max(width + 0.25f * view, 0.5f * way);
  // The first text begins in view.
  Sequence()
      .Append(Tween::Number<float>(pre, view, view + 2 * apart, 2 * apart / kSpeed,
                                   [=, this](float run) {
                                     for (Label* label : {pre, next}) {
                                       // The second label runs `apart` ahead. Past `way`, a label
                                       // waits outside until fmod brings it back to 0; as a round
                                       // covers exactly 2 * apart, the loop restarts without a
                                       // jump.
                                       const float gone =
                                           std::fmod(run + (label == next ? apart : 0), 2 * apart);
                                       label->object->SetLocalPosition({way / 2 - std::min(gone, way), 0, 0});
                                     }
                                   })
                  .With(Ease::Linear))
      .Loops(-1)
      .Play();
}
