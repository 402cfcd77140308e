// The root of a scene beside city and map, such as the duel's or the companions':
//
//   <SideScene> <Object position3D="0,1.7,4" rotation="0,180,0" also="Camera" fieldOfView="35" layers="1"/>
//   ...
//
//   SceneLoader::instance().LoadAsync(SceneLoader::GirlSceneName, [] { UIManager::Open(...); });
//   SideScene::Leave();
//
// The main screen is closed while such a scene stands, and comes back with the city or the map. Whatever
// panel covers the scene has to lead back, also by the back key, which runs its CloseSelf.
#pragma once

#include <functional>

#include "engine/scene/Component.h"

class SideScene : public Component {
  COMPONENT(SideScene, Component)
 public:
  // Back into the city, if such a scene stands. `then` runs once the city does; a way back that is under way
  // already isn't begun again.
  static void Leave(std::function<void()> then = nullptr);
  static bool IsStanding() { return standing != nullptr; }

 protected:
  void OnCreate() override { standing = this; }
  void OnStart() override;

 private:
  inline static Ref<SideScene> standing;
};
