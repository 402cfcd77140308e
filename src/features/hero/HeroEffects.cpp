/*
 * Fills the two effect lists of a hero, the defence part staying hidden until Add puts something
 * there; callers go through Clear, Add and ShowAll in that order.
 */
#include "features/hero/HeroEffects.h"

#include "engine/widgets/ScrollView.h"

REGISTER_COMPONENT(HeroEffects)

void HeroEffects::Clear() {
  skillGa->Clear();
  skilldefGa->Clear();
  for (SceneObject* part : {defenceTitle, skilldefGa->object}) part->SetActive(false);
}

SelectHeroAttItem& HeroEffects::Add(bool isDefence) {
  if (isDefence) {
    for (SceneObject* part : {defenceTitle, skilldefGa->object}) part->SetActive(true);
  }
  return *(isDefence ? skilldefGa : skillGa)->AddItem<SelectHeroAttItem>(false);
}

void HeroEffects::ShowAll(bool fromTop) {
  // The inner lists come first, since the outer table arranges them by their size.
  for (ChildLayout* part : std::initializer_list<ChildLayout*>{skillGa, skilldefGa, all}) part->Reposition();
  if (fromTop) all->object->InParents<ScrollView>()->ResetPosition();
}
