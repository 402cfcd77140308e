// 3D models inside panels: each model is drawn by a camera of its own into a texture, which the panel shows.
//
//   picture->SetTexture(RTUtils::instance().GetModelTexture("boss_01", {}, {0, 150, 0}, 480, 800));
//   ...
//   RTUtils::instance().ReleaseTexture("boss_01");
//
// Who shows the same model shares its texture. At most three are drawn at a time.
#pragma once

#include "core/Singleton.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"

// A camera with its model, far from everything else.
class RTInfoTemp : public Component {
  COMPONENT(RTInfoTemp, Component)
 public:
  void SetData(const std::string& name, SceneObject* model, std::shared_ptr<Texture> texture,
               Vector3 position, Vector3 euler);

  std::string prefabName;
  Ref<SceneObject> go;
  std::shared_ptr<Texture> rt;
  int refCount = 0;

 private:
  inline static int gID = 0;
};

class RTUtils : public CM_Singleton<RTUtils> {
  COMPONENT(RTUtils, CM_Singleton<RTUtils>)
 public:
  static constexpr int RTTexWidth = 480, RTTexHeight = 800;
  static constexpr size_t RT_COUNT_MAX = 3;

  // None while too many models are shown. A model that is shown already keeps its placement and size.
  std::shared_ptr<Texture> GetModelTexture(const std::string& prefabName, Vector3 position = {},
                                           Vector3 euler = {}, int width = RTTexWidth,
                                           int height = RTTexHeight);
  // The same for who expects it later. Calls back once.
  bool GetModelTextureAsync(const std::string& prefabName,
                            const std::function<void(const std::shared_ptr<Texture>&)>& callback) {
    callback(GetModelTexture(prefabName));
    return true;
  }
  // Once for each texture that was given out.
  void ReleaseTexture(const std::string& prefabName);

 private:
  RTInfoTemp* Find(const std::string& prefabName) const;
  std::shared_ptr<Texture> TakeTexture(int width, int height);
  SceneObject* TakeModel(const std::string& prefabName);

  std::vector<Ref<RTInfoTemp>> rtInfos;
  std::map<std::string, Ref<SceneObject>> prefabCaches;
  std::vector<std::shared_ptr<Texture>> rtCaches;  // to be used again for pictures of their size
};
