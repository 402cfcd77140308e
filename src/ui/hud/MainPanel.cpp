/*
 * Runs the main screen: it tracks whether the city or the world is shown, loads the other scene on
 * request and folds the bottom buttons. A switch sets isSwitching and starts an asynchronous load,
 * whose callback goes through Arrive to record the new state and update what is visible. The entry
 * buttons are left to HudButtons, which is told when the state or the folding changes.
 */
#include "ui/hud/MainPanel.h"

#include "city/view/HomeMap.h"
#include "core/Logger.h"
#include "core/MsgDef.h"
#include "core/flow/Login.h"
#include "core/flow/SceneLoader.h"
#include "core/time/TimeUtils.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Layout.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(MainPanel)

namespace {

constexpr int kMoonRises = 19;  // o'clock, UTC
constexpr float kFolded = 660, kFoldSeconds = 0.25f;

}  // namespace

void MainPanel::OnCreate() {
  Instance = this;
  goldContainer = gold;
  Listen(MsgDef::MSG_ROLE_CREATE, &MainPanel::OnRoleChanged);
  Listen(MsgDef::MSG_ROLE_CHANGE, &MainPanel::OnRoleChanged);
}

void MainPanel::OnEnable() {
  BasePanel::OnEnable();
  SecUpdate();
}

void MainPanel::OnShow(const Args&) {
  ChangeComActive();
  BtnMoveClickByType(EXPAND);
}

void MainPanel::SecUpdate() {
  // Whole hours since the epoch, reduced to the hour of the day: 160000 seconds give 44, and 44 %
  // 24 is 20, so the moon shows. At midnight the hour is 0 and the sun returns.
  const int hour = TimeUtils::UnixTimeStamp() / 3600 % 24;
  UTCIcon->SetSprite(hour >= kMoonRises ? "icon_moon" : "icon_sun");
  UTCTime->SetText("UTC:" + TimeUtils::GetTimeHHMMSS(TimeUtils::GetCurrentTimeSec()));
  Buttons().ShowCurrent();
}

void MainPanel::OnRoleChanged(const Message&) {
  curState = CITY;
  ChangeComActive();
}

void MainPanel::ChangeComActive() {
  // The way to the map appears with the map.
  BtnCity->SetActive(curState == WORLD);
  BtnWorld->SetActive(curState == CITY && Layout::Has("WorldMapScene"));
  worldOnly->SetActive(curState == WORLD);
  cityOnly->SetActive(curState == CITY);
  Buttons().RefreshAll();
}

// ---- the two scenes

void MainPanel::Arrive(CurUIState state) {
  isSwitching = false;
  curState = state;
  ChangeComActive();
}

void MainPanel::SwitchToWorld(std::function<void()> action) {
  if (curState == WORLD) return;
  if (HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  if (action) onWorld.push_back(std::move(action));
  // The action is queued before this check, so a second request during a load to the world joins
  // that load instead of starting another.
  if (std::exchange(isSwitching, true)) return;
  SceneLoader::instance().LoadAsync(SceneLoader::WorldMapSceneName, [main = Ref<MainPanel>(this)] {
    if (!main) return;
    main->Arrive(WORLD);
    // Arrive comes first so that the actions find curState at WORLD. The list is emptied before
    // the loop, so each action runs once and none can alter the list being walked.
    for (auto& waiting : std::exchange(main->onWorld, {})) waiting();
  });
}

void MainPanel::SwitchToCity() {
  // The order matters: in the city already, isSwitching must stay untouched, since no load would
  // follow to clear it.
  if (curState == CITY || std::exchange(isSwitching, true)) return;
  SceneLoader::instance().LoadAsync(SceneLoader::CitySceneName, [main = Ref<MainPanel>(this)] {
    if (main) main->Arrive(CITY);
  });
}

void MainPanel::FocusWorldPoint(int x, int y, int serverId, bool isCity, bool switchToWorld) {
  UIManager::instance().CloseUI(UIConst::worldMapArmyPanel);
  UIManager::instance().CloseUI(UIConst::generalSelfPanel);
  if (curState == WORLD || !switchToWorld) return;
  // The target has to be in place before the load starts, as SwitchToWorld takes no coordinates
  // itself.
  SceneParam& param = SceneLoader::instance().sceneParam;
  param.focusPoint = {x, y};
  param.serverId = serverId;
  param.focusCity = isCity;
  SwitchToWorld();
}

void MainPanel::SwitchToWorldInMyCity() {
  const pb::LoginResponseMsg& own = Login::instance().loginMsg();
  FocusWorldPoint(own.x(), own.y(), 0, true, true);
}

void MainPanel::BtnWorldClick() {
  SwitchToWorldInMyCity();
}

void MainPanel::BtnCityClick() {
  Logger::Log("go city");
  SwitchToCity();
}

// ---- the buttons at the bottom

void MainPanel::BtnMoveClick() {
  BtnMoveClickByType(moveState == EXPAND ? COLLECT : EXPAND);
}

void MainPanel::BtnMoveClickByType(int state) {
  // Showing the panel while it is already expanded thus starts no tween and sends no message.
  if (state == moveState) return;
  moveState = state == COLLECT ? COLLECT : EXPAND;
  Tween::MoveLocalAxis(Move, Tween::X, moveState == COLLECT ? kFolded : 0, kFoldSeconds).Play();
  Buttons().ShowTotal(moveState == COLLECT);
  Dispatcher::Send(MsgDef::MSG_MAINPANEL_MOVESTATE_CHANGE);
}

void MainPanel::ChangeBottomActive(bool isActive) {
  BottomLeft->SetActive(isActive);
  BottomRight->SetActive(isActive);
}
