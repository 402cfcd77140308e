/*
 * Draws models into textures and counts who uses them. GetModelTexture either shares the texture
 * of a model already on show or sets up an RTInfoTemp, which holds the model and a camera fitted
 * to it. The last ReleaseTexture takes that apart again, but keeps the model in prefabCaches and
 * the texture in rtCaches for the next request. The prefab name is the key throughout, so each
 * GetModelTexture that gave a texture needs one ReleaseTexture with the same name.
 */
#include "ui/RTUtils.h"

#include <cmath>

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/models/Models.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(RTInfoTemp)
REGISTER_COMPONENT(RTUtils)

namespace {

constexpr float kApart = 100, kFirstPlace = 1000;
constexpr int kPlaces = 9;
constexpr Vector3 kParked{0, -10000, 0};
constexpr float kMargin = 1.06f;

// Models come in all sizes, so the camera moves to where the whole of it fills the picture, with its shadow.
void Fit(Camera& camera, const SceneObject& model) {
  // The points are measured along the camera's own axes, so `low` and `high` bound the model as
  // the camera sees it, however it is turned.
  const Matrix& view = camera.object->World();
  float low[3] = {1e9f, 1e9f, 1e9f}, high[3] = {-1e9f, -1e9f, -1e9f};
  auto include = [&](Vector3 point) {
    int i = 0;
    for (Vector3 axis : {view.x, view.y, view.z}) {
      low[i] = std::min(low[i], axis.Dot(point));
      high[i] = std::max(high[i], axis.Dot(point));
      ++i;
    }
  };
  for (MeshRenderer* renderer : model.AllInChildren<MeshRenderer>(false)) {
    if (!renderer->GetMesh()) continue;
    const Matrix& place = renderer->object->World();
    for (Vector3 vertex : renderer->GetMesh()->vertices) include(place * vertex);
  }
  for (ShadowRenderer* shadow : model.AllInChildren<ShadowRenderer>(false)) {
    if (!shadow->picture) continue;
    // Its corners are empty.
    for (float x : {-0.42f, 0.42f}) {
      for (float z : {-0.42f, 0.42f}) {
        include(shadow->object->World() *
                Vector3(shadow->offset.x + x * shadow->size.x, 0, shadow->offset.y + z * shadow->size.y));
      }
    }
  }
  // Without any mesh or shadow picture the bounds are still inverted, and the camera stays where
  // it is.
  if (low[0] > high[0]) return;
  float width = high[0] - low[0], height = high[1] - low[1];
  // The size is half the visible height, and the tighter direction decides: 2 wide and 3 high at
  // an aspect of 0.6 needs 2 / 0.6 = 3.33 of height, so 1.06 * 3.33 / 2 = 1.77.
  camera.orthographicSize = kMargin * std::max(height, width / camera.Aspect()) / 2;
  camera.object->SetPosition(view.x * ((low[0] + high[0]) / 2) + view.y * ((low[1] + high[1]) / 2) +
                             view.z * (low[2] - 1));
}

}  // namespace

void RTInfoTemp::SetData(const std::string& name, SceneObject* model, std::shared_ptr<Texture> texture,
                         Vector3 position, Vector3 euler) {
  // Runs from 1 to 9 and starts over, which puts the holders at x = 1100 to 1900, 100 apart, so
  // that neighbours stay out of each other's pictures.
  gID = gID % kPlaces + 1;
  prefabName = name;
  go = model;
  rt = std::move(texture);
  refCount = 1;
  object->SetPosition({static_cast<float>(gID) * kApart + kFirstPlace, 0, 0});
  // The sun shines from above, so a model that leans towards the camera stands, and the camera leans.
  const Vector3 up = Quaternion::Euler(euler) * Vector3{0, 1, 0};
  // Turns the holder against the model's lean about x: with euler {20, 0, 0} it gets -20, the two
  // cancel out, and the camera, also a child of the holder, is tilted instead. A lean to the side
  // is not undone.
  object->SetRotation(Quaternion::AngleAxis(-std::atan2(up.z, up.y) / kDegree, {1, 0, 0}));
  model->SetParent(object);
  model->SetLocalPosition(position);
  model->SetLocalEuler(euler);
  model->SetActive(true);
  auto* camera = SceneObject::Create("Camera", object)->Add<Camera>();
  camera->layers = LayerMask(LayerRTModel);
  camera->target = rt;
  // Has to follow the placing of the model and the holder, since it measures world positions.
  Fit(*camera, *model);
}

RTInfoTemp* RTUtils::Find(const std::string& prefabName) const {
  for (RTInfoTemp* info : rtInfos) {
    if (info && info->prefabName == prefabName) return info;
  }
  return nullptr;
}

std::shared_ptr<Texture> RTUtils::TakeTexture(int width, int height) {
  if (rtInfos.size() >= RT_COUNT_MAX) {
    Log::Error("RT Texture 超出限制");
    return nullptr;
  }
  auto idle = std::find_if(rtCaches.begin(), rtCaches.end(), [&](auto& texture) {
    return texture->Width() == width && texture->Height() == height;
  });
  if (idle == rtCaches.end()) return Texture::Target(width, height);
  // Copied before the erase, which invalidates `idle`. Out of the cache, the texture can't be
  // given to a second model.
  std::shared_ptr<Texture> texture = *idle;
  rtCaches.erase(idle);
  return texture;
}

SceneObject* RTUtils::TakeModel(const std::string& prefabName) {
  // A reference into the map: a new name starts out empty, and the model created below is stored
  // for later requests.
  Ref<SceneObject>& model = prefabCaches[prefabName];
  if (!model) {
    model = Models::Create(prefabName, object);
    model->SetLayer(LayerRTModel, true);
  }
  return model;
}

std::shared_ptr<Texture> RTUtils::GetModelTexture(const std::string& prefabName, Vector3 position,
                                                  Vector3 euler, int width, int height) {
  if (RTInfoTemp* shown = Find(prefabName)) {
    ++shown->refCount;
    return shown->rt;
  }
  // Comes before the model is taken, so that a request over the limit creates nothing.
  std::shared_ptr<Texture> texture = TakeTexture(width, height);
  if (!texture) return nullptr;
  auto* info = SceneObject::Create("RTInfoTemp", object)->Add<RTInfoTemp>();
  info->SetData(prefabName, TakeModel(prefabName), texture, position, euler);
  rtInfos.emplace_back(info);
  return texture;
}

void RTUtils::ReleaseTexture(const std::string& prefabName) {
  RTInfoTemp* info = Find(prefabName);
  // With two users the first release lowers the count to 1 and stops here; the second goes on.
  // Names that aren't on show are ignored.
  if (!info || --info->refCount > 0) return;
  // From here on the next model of this size may be drawn into the texture, so the last user must
  // have stopped showing it.
  rtCaches.push_back(info->rt);
  if (rtCaches.size() > RT_COUNT_MAX) rtCaches.erase(rtCaches.begin());
  std::erase(rtInfos, info);
  // The model leaves the holder before that is destroyed, because prefabCaches will hand it out
  // again.
  info->go->SetParent(object);
  info->go->SetLocalPosition(kParked);
  info->go->SetActive(false);
  info->object->Destroy();
}
