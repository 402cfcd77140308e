/*
 * Fills in the tips: a gain that follows a scene object while it rises and fades, changes of power
 * and experience, and the gains of the well. ResAddTip3D destroys itself when its rise ends. The
 * others set just their content and leave showing and hiding to their owner.
 */
#include "ui/toasts/Tips.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/ItemTables.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(ResAddTip3D)
REGISTER_COMPONENT(PowerTip)
REGISTER_COMPONENT(ExpTip)
REGISTER_COMPONENT(WellResTip)

void ResAddTip3D::Init(const std::string& text, SceneObject* target, const Color& color) {
  label->SetText(text);
  label->SetColor(color);
  mTarget = target;
  Follow();
  // The label rises within the tip while Follow moves the tip itself, so the two motions add up.
  label->object->SetLocalPosition({0, 40, 0});
  Tween::MoveLocalAxis(label->object, Tween::Y, 190, 2)
      .OnComplete([tip = Ref<SceneObject>(object)] {
        if (tip) tip->Destroy();
      })
      .Play();
  // Ends together with the rise, at 2 seconds.
  Tween::Alpha(label, 0, 1.5f).Delay(0.5f).Play();
}

void ResAddTip3D::Follow() {
  // Without its target the tip finishes where it last was.
  if (!mTarget) return;
  Vector3 seen = Camera::OfLayer(mTarget->Layer())->WorldToScreen(mTarget->Position());
  Vector3 at = Camera::OfLayer(object->Layer())->ScreenToWorld({seen.x, seen.y, 0});
  object->SetPosition({at.x, at.y, 0});
}

void PowerTip::Show(std::string_view key, int64_t changeValue) {
  label->SetText(Text::Format(Language::GetLang(key),
                              Concat(changeValue >= 1 ? " +" : " ", Text::Grouped(changeValue))));
}

void PowerTip::Init(int64_t changeValue) {
  Show("powerTip", changeValue);
}

// Hides the base version and is not virtual, so the type it is called through decides the text.
void ExpTip::Init(int64_t changeValue) {
  Show("generalExpTip", changeValue);
}

void WellResTip::Init(int resKey, int value, int times) {
  const ConfProperty::Item* resource = ConfigLoader::Row<ConfProperty>(resKey);
  icon->SetSprite(std::string(resource ? resource->Icon : ""));
  text->SetText(Concat("+", Text::Grouped(value)));
  // Emptied below 2, as a reused tip may still show an earlier multiplier.
  beishu->SetText(times >= 2 ? Concat("X", times) : "");
}
