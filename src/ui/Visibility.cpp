/*
 * Two components that set the active state of scene objects. ActiveByPlatform decides once, when
 * it is created, from the platform and its own bits. BlurBackScreen reacts to being enabled and
 * disabled, and its instances share one list in this file.
 */
#include "ui/Visibility.h"

#include "engine/device/Device.h"

REGISTER_COMPONENT(ActiveByPlatform)
REGISTER_COMPONENT(BlurBackScreen)

std::span<const std::string_view> EnumNames(ActiveByPlatform::Platform) {
  static constexpr std::string_view names[] = {"None", "ANDROID", "IOS", "BOTH"};
  return names;
}

void ActiveByPlatform::OnCreate() {
  switch (Device::ThisPlatform()) {
    case Device::Platform::Android:
      // BOTH is 3, so it contains the bits of ANDROID (1) and IOS (2). None has neither and hides
      // the object on phones.
      return object->SetActive(activePlatform & ANDROID);
    case Device::Platform::Ios:
      return object->SetActive(activePlatform & IOS);
    case Device::Platform::Other:
      return object->SetActive(activePlatform == None || Device::IsDevelopmentBuild());
  }
}

namespace {
std::vector<Ref<BlurBackScreen>> blurBackScreens;
}

void BlurBackScreen::OnEnable() {
  std::erase(blurBackScreens, nullptr);
  BlurBackScreen* last = blurBackScreens.empty() ? nullptr : blurBackScreens.back().Get();
  if (last && last != this) last->SetActive(false);
  if (last != this) blurBackScreens.emplace_back(this);
}

void BlurBackScreen::OnDisable() {
  std::erase(blurBackScreens, this);
  if (!blurBackScreens.empty()) blurBackScreens.back()->SetActive(true);
}
