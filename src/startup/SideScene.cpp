/*
 * Closes the main screen at the start and leads back through LoadOnce, dropping `then` if no such
 * scene stands.
 */
#include "startup/SideScene.h"

#include "startup/SceneLoader.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(SideScene)

void SideScene::OnStart() {
  UIManager::instance().CloseUI(UIConst::mainPanel);
}

void SideScene::Leave(std::function<void()> then) {
  if (IsStanding()) SceneLoader::instance().LoadOnce(SceneLoader::CitySceneName, std::move(then));
}
