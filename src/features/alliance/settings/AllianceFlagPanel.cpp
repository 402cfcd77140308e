/*
 * Fills four grids with ten options each and sends a click, a random draw or the flag's present id
 * through the same Set. The kKinds table gives each grid its members, sprite, colour and setter,
 * so one loop serves badge, pattern and both colours. Edits stay in this panel's flag until
 * OnEstablishButtonClick passes them to the open form as text.
 */
#include "features/alliance/settings/AllianceFlagPanel.h"

#include "data/Language.h"
#include "engine/values/Random.h"
#include "features/alliance/settings/AllianceForm.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceFlagOption)
REGISTER_COMPONENT(AllianceFlagPanel)

// The four choices, in the order in which a flag's text names them.
struct AllianceFlagPanel::Kind {
  // Pointers to members, so that one static table works for whichever panel and flag they are
  // applied to.
  UIGrid_SLG* AllianceFlagPanel::*items;
  int AllianceFlag::*id;
  const char* sprite;
  Color (*color)(int id);
  void (*set)(AllianceFlag& flag, int id);
};

// A picture's sprite name gets the id appended, as in emblem_3. Both colour rows share the sprite
// solid and differ by tint.
const AllianceFlagPanel::Kind AllianceFlagPanel::kKinds[4] = {
    {&AllianceFlagPanel::badgeItems, &AllianceFlag::BadgeId, "emblem_", [](int) { return Color(); },
     [](AllianceFlag& flag, int id) { flag.SetBadge(id, true); }},
    {&AllianceFlagPanel::patternItems, &AllianceFlag::PatternId, "stripe_",
     [](int) { return Color::Rgb(0xE8D8B0); }, [](AllianceFlag& flag, int id) { flag.SetPattern(id); }},
    {&AllianceFlagPanel::mainColorItems, &AllianceFlag::MainColorId, "solid", &AllianceFlag::MainColor,
     [](AllianceFlag& flag, int id) { flag.SetMainColor(id); }},
    {&AllianceFlagPanel::stripeColorItems, &AllianceFlag::StripeColorId, "solid", &AllianceFlag::StripeColor,
     [](AllianceFlag& flag, int id) { flag.SetStripeColor(id); }},
};

void AllianceFlagOption::Init(const std::string& spriteName, const Color& color,
                              std::function<void()> newChoice) {
  sprite->SetSprite(spriteName);
  sprite->SetColor(color);
  choose = std::move(newChoice);
}

void AllianceFlagPanel::OnShow(const Args&) {
  if (AllianceForm* form = AllianceForm::instance) flag->SetData(form->GetAllianceFlagData(), true);
  for (const Kind& kind : kKinds) {
    UIGrid_SLG& items = *(this->*kind.items);
    items.Clear();
    for (int id = 0; id < kOptions; ++id) {
      // The string_view makes this compare characters; two plain pointers would compare addresses.
      const bool isPicture = kind.sprite != std::string_view("solid");
      // The lambda may keep kind by reference because kKinds is static and outlives the options.
      // The id is copied, as it changes with each turn of the loop.
      items.AddItem<AllianceFlagOption>(false)->Init(isPicture ? Concat(kind.sprite, id) : kind.sprite,
                                                     kind.color(id), [this, &kind, id] { Set(kind, id); });
    }
    items.Reposition();
    // Choosing the id that the flag already has puts the frame on its option.
    Set(kind, flag->*kind.id);
  }
}

void AllianceFlagPanel::Set(const Kind& kind, int id) {
  kind.set(*flag, id);
  int place = 0;
  // An option's id is its place in the grid: id 3 frames the fourth child and takes the frame from
  // the others.
  for (SceneObject* item : (this->*kind.items)->ChildList()) {
    item->Get<AllianceFlagOption>()->Select(place++ == id);
  }
}

void AllianceFlagPanel::OnRandomButtonClick() {
  // Going through Set moves the frames along with the drawn ids.
  for (const Kind& kind : kKinds) Set(kind, Random::Shared().Int(0, kOptions));
}

void AllianceFlagPanel::OnEstablishButtonClick() {
  if (AllianceForm* form = AllianceForm::instance) form->SetAllianceFlagData(flag->GetData());
  CloseSelf();
}
