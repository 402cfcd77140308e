/*
 * Keeps the main screen in one of two states, city or world map, and shows or hides its parts to
 * match. curState is set when a scene stands, when the role changes and when the panel is shown;
 * ChangeComActive then carries it to the buttons, the marches and HudButtons. The buttons for
 * changing the scene ask Travel and leave curState alone. Whether the bottom buttons are folded is
 * a state of its own, which also decides where new items fly.
 */
#include "hud/MainPanel.h"

#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Layout.h"
#include "engine/script/ScriptClass.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/PlayerInfo.h"
#include "player/rewards/ResFly.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "startup/SceneLoader.h"
#include "startup/SideScene.h"
#include "ui/MapLinks.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(MainPanel)
SCRIPT_CLASS(MainPanel, SwitchToWorld, ChangeCurUI)

namespace {

constexpr int kMoonRises = 19;  // o'clock, UTC
constexpr float kFolded = 660, kFoldSeconds = 0.25f;

}  // namespace

void MainPanel::OnCreate() {
  Instance = this;
  goldContainer = gold;
  Listen(MsgDef::MSG_ROLE_CREATE, &MainPanel::OnRoleChanged);
  Listen(MsgDef::MSG_ROLE_CHANGE, &MainPanel::OnRoleChanged);
  Listen(MsgDef::MSG_RESOURCE_LEVEL, &MainPanel::OnResourceLevel);
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &MainPanel::OnLanguage);
  SceneLoader::sceneStands.Add(this, &MainPanel::ShowScene);
  // Captures nothing of the panel, so it can still be called after the panel is gone. Without a
  // kingdom it passes 0 on.
  Utils::focusWorldPoint = [](int x, int y, std::optional<int> kingdom) {
    Travel::ToTile(x, y, kingdom.value_or(0));
  };
}

void MainPanel::OnStart() {
  // It hangs under the 3D parent and not under this panel, so OnDestroy has to destroy it.
  if (!RainEffect) RainEffect = Layout::Create("RainDayMask", UIManager::instance()._3DParent());
  Listen(MsgDef::ROLEGUIDCHANGE, &MainPanel::ROLEGUIDUpdate);
  ROLEGUIDUpdate({});
}

// The main tutorial shows the screen piece by piece; guides of features leave it as it is.
void MainPanel::ROLEGUIDUpdate(const Message&) {
  const auto* step = NoviceGuid::Current();
  // With no step at all the code goes on: every part below is shown and the buttons unfold. During
  // a step they stay folded or unfolded as they were.
  if (SideScene::IsStanding() || (step && step->guidType != 0)) return;
  object->SetActive(!step || step->mainVisible != 0);
  Get<HudButtons>()->ShowEvents(!step || step->eventVisible != 0);
  // GuidType is a different member from the guidType tested above; the two differ only in their
  // first letter.
  Get<HudButtons>()->ShowMap(!step || step->GuidType != NoviceGuid::Speaks);
  chatBar->SetActive(!step || step->chatVisible != 0);
  if (!step) BtnMoveClickByType(EXPAND);
}

void MainPanel::OnDestroy() {
  if (RainEffect) RainEffect->Destroy();
}

void MainPanel::OnEnable() {
  BasePanel::OnEnable();
  SecUpdate();
  ChooseFlyTarget();
}

// Items that the player gets fly into his bag, or to the button that it is folded under.
void MainPanel::ChooseFlyTarget() {
  const char* target = moveState == EXPAND ? "BtnBag" : "BtnMove";
  ResFly::InTargetPool(ResFly::Item, GameUtils::GetTranformChildByName(object, target));
}

// A new login may have led from the map to the city.
void MainPanel::OnShow(const Args&) {
  curState = Travel::IsOnMap() ? WORLD : CITY;
  ChangeComActive();
  BtnMoveClickByType(EXPAND);
}

void MainPanel::SecUpdate() {
  // Whole hours since the epoch, modulo 24, give the hour in UTC: 68400 / 3600 % 24 = 19 brings
  // the moon, and at hour 0 the sun is back.
  const int hour = TimeUtils::UnixTimeStamp() / 3600 % 24;
  UTCIcon->SetSprite(hour >= kMoonRises ? "icon_moon" : "icon_sun");
  UTCTime->SetText("UTC:" + TimeUtils::GetTimeHHMMSS(TimeUtils::GetCurrentTimeSec()));
  Buttons().ShowCurrent();
}

// Goes to the city's state at once, without waiting for ShowScene.
void MainPanel::OnRoleChanged(const Message&) {
  curState = CITY;
  ChangeComActive();
}

void MainPanel::ChangeComActive() {
  // The way to the map appears with the map.
  BtnCity->SetActive(curState == WORLD);
  BtnWorld->SetActive(curState == CITY && Layout::Has("WorldMapScene"));
  worldOnly->SetActive(curState == WORLD);
  Assistant->SetActive(curState == CITY);
  ShowMarches();
  Buttons().RefreshAll();
}

// The list of the player's own marches belongs to the world map.
void MainPanel::ShowMarches() {
  UIManager& panels = UIManager::instance();
  // Depends on both curState and aside, so it has to be called after a change of either, as
  // ChangeComActive and StepAside do.
  if (curState != WORLD || !aside->IsActiveSelf()) {
    if (panels.Opening(UIConst::worldMapMarchStatePanel)) panels.CloseUI(UIConst::worldMapMarchStatePanel);
    return;
  }
  panels.OpenUI(UIConst::worldMapMarchStatePanel);
  // The exchange reads and clears the flag in one step, so this panel sends the two requests only
  // the first time the list is opened.
  if (!std::exchange(isFirst, false)) return;
  WorldMap::instance().SendAllianceFortList();
  WorldMap::instance().SendReqScoutList();
}

// ---- where the player looks on the world map

void MainPanel::OnFrame() {
  BasePanel::OnFrame();
  if (curState == WORLD && WorldMapCamera::Instance) ShowFocus();
}

void MainPanel::ShowFocus() {
  const Vector2Int focus = WorldMapCamera::Instance->GetFocusPoint();
  const Vector2Int home = PlayerInfo::City();
  // This runs on every frame on the map, so nothing is redrawn until something has moved. The home
  // is compared too, as a moved city changes the distance while the focus stays.
  if (focus == curFocusPoint && home == curHome) return;
  curFocusPoint = focus;
  curHome = home;
  ShowTile();
  const double distance = std::hypot(focus.x - home.x, focus.y - home.y);
  // Between the two bounds the compass is left as it was, which keeps it from flickering at an
  // edge. If x were 10 and y 15, it would appear beyond 15 and go below 10.
  if (distance > WorldMapDef::BackCitySize.y) {
    compass->UpdateData(focus);
  } else if (distance < WorldMapDef::BackCitySize.x) {
    compass->Hide();
  }
}

void MainPanel::ShowTile() {
  const Vector2Int tile = WorldServerList::ResizeToMapPos(curFocusPoint.x, curFocusPoint.y);
  labelXY->SetText(Text::Format(Language::GetLang("main_x_y"), tile.x, tile.y));
}

// ---- the two scenes

void MainPanel::ShowScene() {
  const std::string& scene = SceneLoader::instance().Standing();
  // Any other scene leaves the state and the buttons as they are.
  if (scene != SceneLoader::WorldMapSceneName && scene != SceneLoader::CitySceneName) return;
  curState = scene == SceneLoader::WorldMapSceneName ? WORLD : CITY;
  Buttons().FoldOffers(true);
  ChangeComActive();
}

void MainPanel::SwitchToWorld(std::function<void()> action) {
  if (!Travel::IsOnMap()) Travel::OnMap(std::move(action));
}

void MainPanel::FocusWorldPoint(int x, int y, int serverId, bool isCity, bool switchToWorld) {
  (switchToWorld ? Travel::ToTile : Travel::ToTileOnMap)(x, y, serverId, isCity);
}

void MainPanel::BtnWorldClick() {
  Travel::ToOwnTile();
}

void MainPanel::BtnCityClick() {
  Log::Info("go city");
  Travel::Home();
}

void MainPanel::BtnBackCityClick() {
  UIManager::instance().CloseUI(UIConst::worldMapInfoPanel);
  UIManager::instance().CloseUI(UIConst::worldMapArmyPanel);
  // Without a map camera the two panels are still closed and only the move is left out.
  if (WorldMapCamera::Instance) WorldMapCamera::Instance->LocateMyCityByAnim();
}

// The search for monsters and fields waits for it. The ranger's own panel opens that by itself.
void MainPanel::OnResourceLevel(const Message&) {
  if (UIManager::instance().Opening(UIConst::RangerOriginPanel)) return;
  UIManager::instance().OpenUI(UIConst::worldMapMonsterSearchPanel);
}

void MainPanel::AddMarch() {
  constexpr int kMost = 8192;
  if (!Travel::IsOnMap()) return;
  // Doubled before use, so the calls add 2, 4, 8 and so on; the thirteenth reaches 8192 and later
  // ones stay there.
  num = std::min(num * 2, kMost);
  WorldMapMarch::instance().OnAddMarch(num);
}

// ---- the buttons at the bottom

void MainPanel::BtnMoveClick() {
  BtnMoveClickByType(moveState == EXPAND ? COLLECT : EXPAND);
}

void MainPanel::BtnMoveClickByType(int state) {
  // Asking for the state it is already in starts no tween and sends no message, so callers needn't
  // check first.
  if (state == moveState) return;
  // Any number other than COLLECT counts as EXPAND.
  moveState = state == COLLECT ? COLLECT : EXPAND;
  Tween::MoveLocalAxis(Move, Tween::X, moveState == COLLECT ? kFolded : 0, kFoldSeconds).Play();
  Buttons().ShowTotal(moveState == COLLECT);
  // Has to follow the change of moveState, from which it picks the target.
  ChooseFlyTarget();
  Dispatcher::Send(MsgDef::MSG_MAINPANEL_MOVESTATE_CHANGE);
}

SceneObject* MainPanel::Unfold(const std::string& button) {
  if (!Instance) return nullptr;
  Instance->BtnMoveClickByType(EXPAND);
  // Returned at once, while a row that was folded still needs 0.25 seconds to slide back, so the
  // button may not be in its final place yet.
  return GameUtils::GetTranformChildByName(Instance->object, button);
}

void MainPanel::MakeWay(bool isRingOpen) {
  // isFree is false in one case: in the city, with the ring open and no guide running. On the map
  // the quest line therefore stays, while the assistant is hidden by isCity.
  const bool isCity = curState == CITY, isFree = !isCity || !isRingOpen || NoviceGuid::IsRunning();
  Assistant->SetActive(isCity && isFree);
  questLine->SetActive(isFree);
}

void MainPanel::StepAside(bool isPlacing) {
  // aside is active when no place is being looked for, so equal values mean that a change is due.
  // A repeated call ends here.
  if (aside->IsActiveSelf() != isPlacing) return;
  aside->SetActive(!isPlacing);
  ShowMarches();
}

void MainPanel::ChangeBottomActive(bool isActive) {
  BottomLeft->SetActive(isActive);
  BottomRight->SetActive(isActive);
}

void MainPanel::ChangeCurUI(UIDataInfo* ui) {
  // The panel may have been closed in some other way, so it is asked about first. Naming the same
  // panel again closes it as well.
  if (curUI && UIManager::instance().Opening(*curUI)) UIManager::instance().CloseUI(*curUI);
  // Only the pointer is kept and nothing is opened here. What it points to must outlive its stay
  // in curUI; null forgets the last panel.
  curUI = ui;
}
