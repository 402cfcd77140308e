#include "city/view/Weather.h"

#include <cmath>

#include "city/view/CityCameraController.h"
#include "core/MsgDef.h"
#include "core/flow/SceneLoader.h"
#include "core/time/TimeUtils.h"
#include "engine/drawing/Canvas.h"
#include "engine/scene/Time.h"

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
  for (std::string_view event :
       {MsgDef::MSG_POSTLOAD_SCENE, MsgDef::MSG_CITYTIME_CHANGE, MsgDef::MSG_CITYWEATHER_CHANGE}) {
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
  object->SetLocalEuler({0, 0, std::clamp(height * -45 / 40 - 15, minAngel, maxAngel)});
  const int minute = TimeUtils::ServerTime() / 60 % 60;
  const float y = static_cast<float>(std::abs(minute - 30)) / 30 * (maxY - minY) + minY;
  object->SetLocalPosition({object->LocalPosition().x, y, 0});
}

void UIWeather::OnCreate() {
  Listen(MsgDef::MSG_CITYWEATHER_CHANGE, &UIWeather::ShowLight);
}

void UIWeather::OnStart() {
  ShowLight({});
}

void UIWeather::ShowLight(const Message&) {
  const std::string& scene = SceneLoader::instance().CurSceneName;
  SetActive(CityTimeManage::instance().CityWeather() == DisplayWeather &&
            scene != SceneLoader::GirlSceneName && scene != SceneLoader::LoginSceneName);
}

void RainCurtain::Draw(Painter& painter) {
  constexpr float kSlant = -0.16f;
  const Rect area = LocalRect();
  const float alpha = FinalAlpha();
  const auto now = static_cast<float>(std::fmod(Time::Now(), 3600.0));
  std::vector<Vertex> corners;
  std::vector<int> order;
  for (int drop = 0; drop < drops; ++drop) {
    const float near = Fraction(drop, 0.754877f), length = 26 + 40 * near, width = 1 + 1.6f * near;
    const float fallen = Fraction(drop, 0.618034f) + now * (1.1f + near);
    const float y = area.Top() + length - (fallen - std::floor(fallen)) * (area.height + 2 * length);
    const float x = area.x + Fraction(drop, 0.569840f) * (area.width + 120) - (area.Top() - y) * kSlant * -1;
    const Color color{0.82f, 0.9f, 1, alpha * (0.10f + 0.22f * near)};
    Color clear = color;
    clear.a = 0;
    const int first = static_cast<int>(corners.size());
    const Vector2 top{x - length * kSlant, y + length};
    for (auto [at, tint] : {std::pair(Vector2{x, y}, color), std::pair(Vector2{x + width, y}, color),
                            std::pair(Vector2{top.x + width, top.y}, clear), std::pair(top, clear)}) {
      corners.push_back({painter.ToPixels(object->ToWorld(at)), {}, tint});
    }
    for (int index : {0, 1, 2, 0, 2, 3}) order.push_back(first + index);
  }
  painter.canvas.Triangles(Texture::White(), corners, order);
}
