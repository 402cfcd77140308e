/*
 * Wraps a copied figure and turns gestures into states of its animator. Create builds the holder,
 * puts the copy in it and adds the behaviour that varies her rest. Play then starts a gesture's
 * state, or ignores it if she is busy and the gesture has to wait. The effect for roses runs
 * separately, on the server's reply.
 */
#include "features/companions/scene/GirlModel.h"

#include "engine/scene/Layout.h"
#include "engine/values/Random.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(GirlModel)
REGISTER_COMPONENT(GirlIdleStateBehavior)

namespace {

// Both Play and the idle behaviour take these states as rest, so a change here affects both.
constexpr std::string_view kRests[] = {"idle1", "idle2"};

struct Gesture {
  GirlGesture::AnimEvent name;
  std::string_view state;
  bool waits;  // until she rests
};
constexpr Gesture kGestures[] = {
    {GirlGesture::Idle, "idle1", false},
    {GirlGesture::EnterScene, "switch on", true},
    {GirlGesture::Gift, "giving feedback", true},
    {GirlGesture::Enchant_Head, "enchanting action", true},
    {GirlGesture::Enchant_Breast, "enchanting action", true},
    {GirlGesture::Enchant_Hip, "enchanting action", true},
    {GirlGesture::Date, "date of feedback", true},
    {GirlGesture::Change_Dress, "huanzhuang", false},
};

}  // namespace

GirlModel* GirlModel::Create(const SceneObject& asset, const std::string& assetName, SceneObject* parent) {
  auto* model = Layout::Create("GirlModel", parent)->Get<GirlModel>();
  model->object->SetName(assetName);
  // A figure without an animator still gives a model, but one whose Play does nothing.
  model->animator = asset.Copy(model->object)->InChildren<Animator>(true);
  if (model->animator) model->animator->object->GetOrAdd<GirlIdleStateBehavior>();
  return model;
}

void GirlModel::OnCreate() {
  WhileShown::Listen(this, Packet(ProtoDef::GIRL_SEND_ROSE), &GirlModel::PlaySendRoseEffect);
}

void GirlModel::Play(AnimEvent gesture) {
  if (!animator) return;
  const auto* found = std::find_if(std::begin(kGestures), std::end(kGestures),
                                   [&](const Gesture& row) { return row.name == gesture; });
  if (found == std::end(kGestures)) return;
  const bool rests =
      std::find(std::begin(kRests), std::end(kRests), animator->CurrentState()) != std::end(kRests);
  // A gesture that waits is not kept for later: Gift during "date of feedback" is dropped, while
  // Change_Dress cuts in at once.
  if (rests || !found->waits) animator->PlayFrom(found->state, 0);
}

void GirlModel::PlaySendRoseEffect(const Message& message) {
  // Any other status means that the request failed, so no effect is shown.
  if (GameBase::Packet::Of(message).Status != 0) return;
  for (Particles* effect : SendRoseEffect) {
    if (effect) effect->Play();
  }
}

void GirlIdleStateBehavior::OnCreate() {
  Get<Animator>()->onStateEntered.Add(this, &GirlIdleStateBehavior::OnStateEntered);
}

void GirlIdleStateBehavior::OnStateEntered(std::string state) {
  constexpr int kOneIn = 20;
  const bool rests = std::find(std::begin(kRests), std::end(kRests), state) != std::end(kRests);
  // Each time she enters a rest, idle2 included, there is one chance in 20 that the second rest is
  // triggered.
  if (rests && Random::Shared().Int(0, kOneIn) == 0) Get<Animator>()->SetTrigger("idle2");
}
