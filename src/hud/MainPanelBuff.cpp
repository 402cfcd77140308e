/*
 * Shows the running effects in turn. RefreshUI builds the list and starts at its first entry, Show
 * fades one in and sets a timer, and Hide fades it out, steps on and calls Show again. A tick each
 * second renews the time left and rebuilds the list once the effect shown has ended.
 */
#include "hud/MainPanelBuff.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/tables/PlayerTables.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(MainPanelBuff)

namespace {
constexpr float CHANGE_TIME = 5, kFade = 0.3f;
}

void MainPanelBuff::OnStart() {
  RefreshUI();
  Repeat(&MainPanelBuff::SecUpdate, 1, 1);
  Refresher::On(this, {MsgDef::MSG_USERSTATE_UPDATE}, &MainPanelBuff::RefreshUI);
}

void MainPanelBuff::RefreshUI() {
  showList = UserState::instance().GetAllAliveUserState();
  std::erase_if(showList, [](const UserStateMsg& state) {
    return !ConfigLoader::Get<ConfEffectBuff>().dict.contains(state.effectId);
  });
  // A timer or fade left from the old list would still move showIndex on, and with an empty list
  // that step would divide by zero.
  StopRepeating(&MainPanelBuff::Hide);
  fade.Kill();
  showIndex = 0;
  Node->SetActive(!showList.empty());
  if (!showList.empty()) Show();
}

void MainPanelBuff::Show() {
  const UserStateMsg& state = showList[showIndex];
  // A new login loads the tables anew while this is still shown.
  if (const auto* row = ConfigLoader::Row<ConfEffectBuff>(state.effectId)) {
    Icon->SetSprite(std::string(row->ItemIcon));
  }
  fade = Tween::Alpha(Node, 1, kFade).Play();
  SecUpdate();
  // A single effect stays in view without a timer. With three, the index runs 0, 1, 2 and back to
  // 0.
  if (showList.size() > 1) Repeat(&MainPanelBuff::Hide, CHANGE_TIME, 0);
}

void MainPanelBuff::Hide() {
  fade = Tween::Alpha(Node, 0, kFade)
             .OnComplete([this] {
               showIndex = (showIndex + 1) % showList.size();
               Show();
             })
             .Play();
}

// What is over goes by itself: the server may tell it late, or not at all.
void MainPanelBuff::SecUpdate() {
  if (showIndex >= showList.size()) return;
  if (!showList[showIndex].IsAlive()) return RefreshUI();
  LabTime->SetText(showList[showIndex].GetEndTimeStr());
}

void MainPanelBuff::BuffClick() {
  if (!showList.empty()) UIManager::instance().OpenUI(UIConst::BuffPanel);
}
