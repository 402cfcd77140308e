/*
 * Drops a row of buttons into fixed slots chosen by their number, each a little later than the one
 * before. The slot tables and the shadow scale depend on nothing but the count.
 */
#include "ui/pinned/ButtonArc.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/widgets/Widget.h"

namespace {

// Indexed by the number of buttons, so entry 0 is empty and seven is the most. A new row must hold
// as many slots as its index.
const std::vector<Vector2> kArcs[] = {
    {},
    {{0, -110}},
    {{-75, -107}, {75, -107}},
    {{-137, -90}, {0, -110}, {137, -90}},
    {{-194, -64}, {-68, -107}, {68, -107}, {194, -64}},
    {{-230, -42}, {-120, -96}, {0, -110}, {120, -96}, {230, -42}},
    {{-270, 30}, {-194, -64}, {-68, -107}, {68, -107}, {194, -64}, {270, 30}},
    {{-286, 62}, {-230, -42}, {-120, -96}, {0, -110}, {120, -96}, {230, -42}, {286, 62}}};

}  // namespace

float ButtonArc::ShadowScale(size_t count) {
  return count < 3 ? 0.8f : count < 5 ? 1 : 1.05f;
}

bool ButtonArc::DropIn(const std::vector<SceneObject*>& buttons) {
  if (buttons.empty() || buttons.size() >= std::size(kArcs)) return false;
  int place = 0;
  for (SceneObject* button : buttons) {
    const Vector2 slot = kArcs[buttons.size()][place];
    const auto turn = static_cast<float>(place++);
    button->SetLocalPosition(slot + Vector2(0, kFall));
    auto* face = button->Get<Widget>();
    face->SetAlpha(0);
    Tween::Alpha(face, 1, 0.05f).Delay(turn * 0.08f).Play();
    // Falls 10 past the slot, then settles. The last of three has its slot at -90: it starts at
    // -50 after 0.08 seconds, dips to -100 and ends at -90.
    Sequence()
        .Pause(turn * 0.04f)
        .Append(Tween::MoveLocalAxis(button, Tween::Y, slot.y - 10, 0.22f))
        .Append(Tween::MoveLocalAxis(button, Tween::Y, slot.y, 0.12f))
        .Play();
  }
  return true;
}
