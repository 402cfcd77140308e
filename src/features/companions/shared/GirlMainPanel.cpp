/*
 * Connects the panel with the garden by messages: it asks for a dress, shows a percentage while
 * that loads, and dims itself while she changes. showGirlSkinId holds the last dress asked for and
 * keeps the same one from being asked for twice, so code that needs a fresh look has to reset it.
 * A meeting runs as a routine of its own, timed to the states of the curtain.
 */
#include "features/companions/shared/GirlMainPanel.h"

#include "city/CityManager.h"
#include "city/view/CityCameraController.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/bundles/AssetLoader.h"
#include "features/companions/UserGirl.h"
#include "features/hero/GeneralSkinBuffPanel.h"
#include "features/shop/store/UserPurchase.h"
#include "player/Rewards.h"
#include "startup/SideScene.h"
#include "ui/UIManager.h"
#include "ui/waiting/Indicator.h"

REGISTER_COMPONENT(GirlMainPanel)

namespace {

// Show, GetIndicator and Hide must all use this same id to reach the same indicator.
constexpr int indicateId = 1111;

}  // namespace

const GirlMainPanel::Listener GirlMainPanel::kListeners[] = {
    {MsgDef::MSG_GIRL_USERGIRL_CURSKIN_UPDATE, &GirlMainPanel::OnRecvUserGirlSkinUpdate},
    {MsgDef::MSG_GIRL_SHOW_SKIN, &GirlMainPanel::OnRecvGirlShowSkin},
    {MsgDef::MSG_GIRL_GET_NEW_GIRL, &GirlMainPanel::OnRecvNewGirl},
    {MsgDef::MSG_GIRL_PAPA, &GirlMainPanel::OnRecvGirlPapa},
    {MsgDef::MSG_GIRL_LOADING_MODEL, &GirlMainPanel::OnLoadGirlStart},
    {MsgDef::MSG_GIRL_MODEL_LOADED, &GirlMainPanel::OnLoadGirlDone},
    {MsgDef::MSG_GIRL_GET_NEW_SKIN_PART1, &GirlMainPanel::OnRecvGetNewSkin},
    {MsgDef::MSG_GIRL_AUTO_CD_START, &GirlMainPanel::OnRecvAutoCdStart},
    {MsgDef::MSG_GIRL_AUTO_CD_FINISH, &GirlMainPanel::OnRecvAutoCdFinish},
    {MsgDef::MSG_CLOSEUI, &GirlMainPanel::OnCloseUI},
};

void GirlMainPanel::OnEnable() {
  BasePanel::OnEnable();
  shown = this;
  for (auto& [type, method] : kListeners) Listen(type, method);
}

void GirlMainPanel::OnDisable() {
  // Another panel may have been enabled before this one is disabled, and its entry must stay.
  if (shown == this) shown = nullptr;
  for (auto& [type, method] : kListeners) Unlisten(std::string(type), method);
  // The indicator is reached through a shared instance, so it is hidden here for when the panel
  // closes in the middle of a load.
  EndLoading();
  BasePanel::OnDisable();
}

void GirlMainPanel::OnFrame() {
  BasePanel::OnFrame();
  if (loading) ShowProgress();
}

std::vector<int> GirlMainPanel::AllGirls() {
  std::vector<int> girls;
  for (const ConfBeauty::Item& row : ConfigLoader::Get<ConfBeauty>().dict) girls.push_back(row.Id);
  return girls;
}

void GirlMainPanel::ChangeName() {
  if (!UserGirl::instance().IsHaveGirl(ShownGirl())) return UIManager::Tell("girl_panel_54");
  UIManager::instance().OpenUI(UIConst::GirlChangeNamePanel);
}

void GirlMainPanel::Meet() {
  UserGirl& girls = UserGirl::instance();
  if (!girls.IsHaveGirl(ShownGirl())) return UIManager::Tell("girl_panel_52");
  if (UserGirl::GetGirlPaCount() < 1) return UIManager::Tell("girl_panel_51");
  girls.GirlMeetRequest(ShownGirl());
}

// Unlock below 1 means that a pack brings her, and its purchase opens. Otherwise the panel closes,
// the side scene is left, and the castle is clicked once the home map shows. The callbacks capture
// nothing, as the panel may be gone when they run.
void GirlMainPanel::WinHer() {
  auto* row = ConfigLoader::Row<ConfBeauty>(ShownGirl());
  if (!row) return;
  if (row->Unlock < 1) return UserPurchase::instance().GetItemByPurchase({row->BundleType});
  Shown()->CloseSelf();
  SideScene::Leave([] {
    HomeMap::OnceShown([] {
      BaseBuilding* castle = CityManager::instance().GetMaxBuildByType(BuildingType::CASTLE);
      if (!castle) return;
      if (CityCameraController* camera = CityCameraController::Instance)
        camera->MoveToTransCenter(castle->GetPos(), true, 0.2f);
      castle->Click();
    });
  });
}

void GirlMainPanel::BtnBuffClick() {
  GeneralSkinBuffPanel::OpenUI(Language::GetLang("girl_panel_70"), Language::GetLang("girl_panel_71"),
                               {BuffDef::OriginType::BEAUTY});
}

// ---- her figure

void GirlMainPanel::RefreshModel(int skinId) {
  const UserGirl& girls = UserGirl::instance();
  // The worn dress is looked up before the comparison, so 0 is never stored as the dress asked
  // for.
  if (skinId == 0) skinId = girls.GetGirlCurSkin(GetShowGirl());
  if (skinId == showGirlSkinId) return;
  const bool have = girls.IsGirlHaveSkin(GetShowGirl(), skinId);
  showGirlSkinId = skinId;
  // Comes before Init, so that an indicator raised for the new dress isn't hidden again.
  EndLoading();
  GirlImage->Init(skinId, have);
  AnimatorLock->SetActive(!have);
}

void GirlMainPanel::OnRecvNewGirl(const Message&) {
  const bool wasLocked = AnimatorLock->IsActiveSelf();
  // Goes on only if the dress on display was locked and is now the player's; news of another
  // companion changes nothing here.
  if (!wasLocked || !UserGirl::instance().IsGirlHaveSkin(GetShowGirl(), showGirlSkinId)) return;
  // Clears the memory of the last request, or RefreshModel could take the dress for one already
  // shown and leave the lock on.
  showGirlSkinId = 0;
  RefreshModel(0);
  OnWon();
}

void GirlMainPanel::OnRecvGirlShowSkin(const Message& message) {
  RefreshModel(MsgDef::MSG_GIRL_SHOW_SKIN.In(message));
}

void GirlMainPanel::OnLoadGirlStart(const Message& message) {
  loadingAssetName = MsgDef::MSG_GIRL_LOADING_MODEL.In(message);
  loading = true;
  Indicator::Instance().Show(indicateId, {.trigger = Loading, .POS = INDICATOR_POS::DIALOG});
  ShowProgress();
}

void GirlMainPanel::ShowProgress() {
  const auto asset = AssetLoader::GetAssetByName(loadingAssetName);
  auto* indicator = Indicator::Instance().GetIndicator(indicateId);
  // The cast cuts off the fraction: 0.376 shows as 37%, and 100% appears only when progress
  // reaches 1.
  if (asset && indicator) indicator->UpdateContent(Concat(static_cast<int>(asset->Progress() * 100), "%"));
}

void GirlMainPanel::EndLoading() {
  loading = false;
  Indicator::Instance().Hide(indicateId);
}

// ---- a meeting: behind the curtain they walk through the garden and talk

void GirlMainPanel::OnRecvGirlPapa(const Message& message) {
  auto* reply = MsgDef::MSG_GIRL_PAPA.In(message);
  if (!reply) return;
  // A second reply ends the meeting that is still running, so two routines never move the same
  // curtain.
  meeting.Stop();
  meeting = StartRoutine(Func(reply->reward()));
}

// Takes the reward by value: the copy lives in the routine, which goes on long after the message
// has been handled.
Routine GirlMainPanel::Func(pb::RewardMsg rewardMsg) {
  SceneObject* curtain = AnimatorPaPa->object->Parent();
  curtain->SetActive(true);
  AnimatorPaPa->Play("chuanglian_off");
  // The waits follow the lengths of the curtain's states: 5/3 seconds to close and 1.25 to open.
  // The 5 seconds between them end one second into the second round of the 4-second loop.
  co_await Seconds(5 / 3.0f);
  AnimatorPaPa->Play("chuanglian_huang");
  co_await Seconds(5);
  AnimatorPaPa->Play("chuanglian_on");
  co_await Seconds(1.25f);
  curtain->SetActive(false);
  // Sent after the curtain is hidden, so her gesture can be seen; the reward follows half a second
  // later.
  MsgDef::MSG_GIRL_ACTION.Send(GirlGesture::Date);
  co_await Seconds(0.5f);
  Rewards::ShowRewardMsg(rewardMsg);
}

// ---- a dress that affection has won: she puts it on by herself

void GirlMainPanel::OnRecvGetNewSkin(const Message& message) {
  // Kept before the message goes on, because the garden's answer leads to OnRecvAutoCdStart, which
  // sends this id to the server.
  getNewSkin = MsgDef::MSG_GIRL_GET_NEW_SKIN_PART1.In(message);
  MsgDef::MSG_GIRL_GET_NEW_SKIN_PART2.Send(getNewSkin);
}

void GirlMainPanel::Dim(bool isDimmed) {
  GirlPanel->SetAlpha(isDimmed ? 0.01f : 1);
  AutoChangeSkinGuide->SetActive(isDimmed);
  for (SceneObject* effect : AutoChangeSkinHideEffect) effect->SetActive(!isDimmed);
}

void GirlMainPanel::OnRecvAutoCdStart(const Message&) {
  Dim(true);
  AutoChangeSkinGuideClick->SetActive(true);
  OnDressing(true);
  UserGirl::instance().GirlDressRequest(GetShowGirl(), getNewSkin, false);
}

void GirlMainPanel::GuideFinish() {
  // Hidden before the message is sent, so that one tap counts once.
  AutoChangeSkinGuideClick->SetActive(false);
  Dispatcher::Send(MsgDef::MSG_GIRL_AUTO_CD_GUIDE);
}

void GirlMainPanel::OnRecvAutoCdFinish(const Message&) {
  Dim(false);
  AutoChangeSkinGuideClick->SetActive(false);
  OnDressing(false);
  // The garden has changed the dress without RefreshModel. Noting it here keeps a later update for
  // the same dress from asking for it again.
  showGirlSkinId = getNewSkin;
}

// The tutorial has spoken over the hint.
void GirlMainPanel::OnCloseUI(const Message& message) {
  auto* closed = MsgDef::MSG_CLOSEUI.In(message);
  if (closed && closed->uIName == UIConst::noviceGuidPanel.uIName) AutoChangeSkinGuideClick->SetActive(true);
}
