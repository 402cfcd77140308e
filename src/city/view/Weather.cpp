/*
 * Shows sun and weather according to the state in CityTimeManage and the current scene, and draws
 * the rain. CityLight and UIWeather switch themselves on and off in ShowLight, once at the start
 * and again with each message they listen to. CityLight also turns and shifts its object every
 * frame. RainCurtain dims the shared CloudShadows::sun while it is enabled and works out all its
 * drops from the clock, without keeping any state for them.
 */
#include "city/view/Weather.h"

#include <cmath>

#include "city/view/CityCameraController.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CloudShadows.h"
#include "engine/scene/Time.h"
#include "engine/widgets/UiRoot.h"
#include "startup/SceneLoader.h"

REGISTER_COMPONENT(CityLight)
REGISTER_COMPONENT(UIWeather)
REGISTER_COMPONENT(RainCurtain)

namespace {

constexpr float minAngel = -15, maxAngel = 30;  // degrees
constexpr int minY = 160, maxY = 450;

// The same for a drop at every frame, and different from drop to drop.
float Fraction(int drop, float by) {
  float value = static_cast<float>(drop) * by;
  return value - std::floor(value);
}

}  // namespace

void CityLight::OnCreate() {
  for (std::string_view event : std::initializer_list<std::string_view>{
           MsgDef::MSG_POSTLOAD_SCENE, MsgDef::MSG_CITYTIME_CHANGE, MsgDef::MSG_CITYWEATHER_CHANGE}) {
    Listen(event, &CityLight::ShowLight);
  }
}

void CityLight::OnStart() {
  ShowLight({});
}

void CityLight::ShowLight(const Message&) {
  const CityTimeManage& sky = CityTimeManage::instance();
  SetActive(sky.CityTime() == Enum_CityTime::Day && sky.CityWeather() == Enum_CityWeather::Sun &&
            SceneLoader::instance().CurSceneName == SceneLoader::CitySceneName);
}

void CityLight::OnFrame() {
  if (!CityCameraController::Instance) return;
  const float height = CityCameraController::Instance->object->LocalPosition().y;
  // Height 0 gives -15 degrees, -20 gives 7.5 and -40 gives 30; beyond that the clamp holds.
  // height comes first, so that -45 / 40 isn't divided as whole numbers.
  object->SetLocalEuler({0, 0, std::clamp(height * -45 / 40 - 15, minAngel, maxAngel)});
  const int minute = TimeUtils::ServerTime() / 60 % 60;
  // Goes down and up once an hour: 450 at minute 0, 305 at minute 15, 160 at minute 30 and back.
  const float y = static_cast<float>(std::abs(minute - 30)) / 30 * (maxY - minY) + minY;
  object->SetLocalPosition({object->LocalPosition().x, y, 0});
}

void UIWeather::OnCreate() {
  Listen(MsgDef::MSG_CITYWEATHER_CHANGE, &UIWeather::ShowLight);
  Listen(MsgDef::MSG_POSTLOAD_SCENE, &UIWeather::ShowLight);
}

void UIWeather::OnStart() {
  ShowLight({});
}

void UIWeather::ShowLight(const Message&) {
  const std::string& scene = SceneLoader::instance().CurSceneName;
  SetActive(CityTimeManage::instance().CityWeather() == DisplayWeather &&
            scene != SceneLoader::GirlSceneName && scene != SceneLoader::LoginSceneName);
}

void RainCurtain::OnEnable() {
  Widget::OnEnable();
  CloudShadows::sun = 0.4f;
}

void RainCurtain::OnDisable() {
  // Goes back to the fixed value 1 and not to what was set before.
  CloudShadows::sun = 1;
  Widget::OnDisable();
}

void RainCurtain::Draw(Painter& painter) {
  constexpr float kSlant = -0.16f;
  const float unit = UiRoot::PixelsPerUnit();
  const float screenWidth = static_cast<float>(painter.canvas.Width()) / unit,
              screenHeight = static_cast<float>(painter.canvas.Height()) / unit;
  // A float loses its fractions as it grows, and the movement would become jerky. Starting over
  // each hour keeps it fine, at the price of one jump.
  const auto now = static_cast<float>(std::fmod(Time::Now(), 3600.0));
  static std::vector<Vertex> corners;  // kept for their memory; drawing doesn't nest
  static std::vector<int> order;
  corners.clear();
  order.clear();
  // Points are given in units and stored in pixels. The first two take the color low and the last
  // two high, so their order decides which way a quad fades.
  auto quad = [&](const Vector2(&points)[4], Color low, Color high) {
    const int first = static_cast<int>(corners.size());
    for (int i = 0; i < 4; ++i) corners.push_back({points[i] * unit, {}, i < 2 ? low : high});
    for (int index : {0, 1, 2, 0, 2, 3}) order.push_back(first + index);
  };
  // The tint comes first in the list, so that rings and drops lie over it.
  quad({{0, 0}, {screenWidth, 0}, {screenWidth, screenHeight}, {0, screenHeight}}, color, color);
  // Each ring widens and fades, then another one comes up elsewhere.
  for (int ring = 0; ring < drops / 5; ++ring) {
    // A ring lives for one whole step of age, about 0.59 seconds, and part runs from 0 to 1 in
    // that time.
    const float age = Fraction(ring, 0.618034f) + now * 1.7f, part = age - std::floor(age);
    // The whole part of age changes the place with each new life: ring 3 uses 3, then 1000, then
    // 1997. The remainder keeps the number small enough for Fraction to stay exact.
    const int place = ring + 997 * (static_cast<int>(age) % 64);
    const Vector2 middle{Fraction(place, 0.754877f) * screenWidth, Fraction(place, 0.569840f) * screenHeight};
    const float radius = 3 + 11 * part, width = 1.6f;
    const Color light{0.88f, 0.94f, 1, 0.5f * (1 - part)};
    constexpr int kSides = 10;
    auto at = [&](int side, float far) {
      const float angle = static_cast<float>(side) / kSides * 2 * kPi;
      // Flattened in height, so the circle looks as if it lay on the ground.
      return middle + Vector2{std::cos(angle), std::sin(angle) * 0.55f} * far;
    };
    for (int side = 0; side < kSides; ++side) {
      quad({at(side, radius), at(side + 1, radius), at(side + 1, radius + width), at(side, radius + width)},
           light, light);
    }
  }
  for (int drop = 0; drop < drops; ++drop) {
    // Near drops are longer, wider, faster and brighter, all from this one number.
    const float near = Fraction(drop, 0.754877f), length = 30 + 46 * near, width = 1.2f + 1.6f * near;
    const float fallen = Fraction(drop, 0.618034f) + now * (1.1f + near);
    // Starts one length above the screen and ends one length below its lower edge, so a drop
    // neither appears nor disappears in view. With height 600 and length 30, y runs from 630 to
    // -30.
    const float y = screenHeight + length - (fallen - std::floor(fallen)) * (screenHeight + 2 * length);
    // Falling 600 units shifts a drop 96 to the left; the extra 120 in the spread fills the gap
    // that this would leave at the right.
    const float x = Fraction(drop, 0.569840f) * (screenWidth + 120) + (screenHeight - y) * kSlant;
    const Color light{0.86f, 0.93f, 1, 0.2f + 0.44f * near};
    // Leans by the same slant as the fall, so the streak points along its own path.
    const Vector2 top{x - length * kSlant, y + length};
    quad({{x, y}, {x + width, y}, {top.x + width, top.y}, top}, light, light.WithAlpha(0));
  }
  painter.canvas.Triangles(Texture::White(), corners, order);
}
