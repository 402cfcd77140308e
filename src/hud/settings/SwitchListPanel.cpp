/*
 * Runs lists of switches whose state is kept outside the rows. The base class makes a row for each
 * key and names its toggle by the key's index; a click turns that name back into the index, calls
 * Flip and shows what IsOn then says. The derived panels supply the keys and these two methods.
 * The device's options are stored at each click, while the notifications change in GameSetting and
 * are sent to the server when the panel is destroyed.
 */
#include "hud/settings/SwitchListPanel.h"

#include "core/MsgDef.h"
#include "core/settings/GameSetting.h"
#include "core/settings/LocalDataManager.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(SettingRow)
REGISTER_COMPONENT(SwitchListPanel)
REGISTER_COMPONENT(GameCommonSettingPanel)
REGISTER_COMPONENT(GamePushSettingPanel)

void SwitchListPanel::ShowSwitches(std::string_view title, std::span<const std::string_view> keys) {
  basePopup->SetTitle(Language::GetLang(title));
  // ToogleClick checks a toggle's number against this count before it reaches IsOn and Flip, which
  // index their lists unchecked.
  count = keys.size();
  IGrid_SLG->Clear();
  for (size_t i = 0; i < count; ++i) {
    auto* row = IGrid_SLG->AddItem<SettingRow>(false);
    row->Name->SetText(Language::GetLang(keys[i]));
    row->Des->SetText(Language::GetLang(Concat(keys[i], "_des")));
    row->toggle->object->SetName(std::to_string(i));
    // The toggle's pointer is captured by value, since row ends with each turn of the loop while
    // the click comes later.
    row->toggle->onClick.Set(this, [this, toggle = row->toggle] { ToogleClick(*toggle); });
  }
  IGrid_SLG->Reposition();
  RefreshSwitches();
}

void SwitchListPanel::RefreshSwitches() {
  // The rows are numbered by counting, so the grid must hold them in the order in which
  // ShowSwitches added them.
  size_t index = 0;
  for (SceneObject* row : IGrid_SLG->ChildList()) row->Get<SettingRow>()->toggle->SetValue(IsOn(index++));
}

void SwitchListPanel::ToogleClick(Toggle& toggle) {
  auto index = Text::Parse<size_t>(toggle.object->Name());
  if (!index || *index >= count) return;
  Flip(*index);
  // The toggle is set from the stored state after the flip, so it shows what was kept and not what
  // the click did to it.
  toggle.SetValue(IsOn(*index));
}

// ---- the device

namespace {
// These values are positions in GameSetting::CommonSetting, from Music as 0 to ColourBlind as 5.
// Whoever reorders that list must reorder them too.
enum CommonSwitch { Music, Sound, HdQuality, SavePower, PrioritySelection, ColourBlind };
}

void GameCommonSettingPanel::OnShow(const Args&) {
  ShowSwitches("gamesetting_commonsetting", GameSetting::CommonSetting);
}

bool GameCommonSettingPanel::IsOn(size_t index) {
  // An option that was never stored reads as on, except for ColourBlind.
  return LocalDataManager::GetCurBool(GameSetting::CommonSetting[index], index != ColourBlind);
}

void GameCommonSettingPanel::Flip(size_t index) {
  // The new value is stored before the messages below go out, so whoever reads it on hearing them
  // finds the new state.
  LocalDataManager::SetCurBool(GameSetting::CommonSetting[index], !IsOn(index));
  if (index == Music) Dispatcher::Send(MsgDef::MSG_MUSIC_SETTING_CHANGE, this);
  if (index == Sound) Dispatcher::Send(MsgDef::MSG_SOUND_SETTING_CHANGE, this);
  if (index == SavePower) GameSetting::instance().SavePowerOptionChange();
}

// ---- notifications

void GamePushSettingPanel::OnCreate() {
  GameSetting::instance();  // hears what the server tells before this panel does
  Listen(Packet(ProtoDef::PUSH_FB_ON_OFF), &GamePushSettingPanel::OnTold);
}

void GamePushSettingPanel::OnShow(const Args&) {
  ShowSwitches("gamesetting_push", GameSetting::PushSetting);
}

bool GamePushSettingPanel::IsOn(size_t index) {
  return GameSetting::instance().PushWanted(index);
}

void GamePushSettingPanel::Flip(size_t index) {
  // PushWanted gives a reference, so the flip changes GameSetting directly and IsOn sees it at
  // once.
  bool& isWanted = GameSetting::instance().PushWanted(index);
  isWanted = !isWanted;
  isChanged = true;
}

// Switches that nobody has told or touched would only overwrite what the server keeps.
void GamePushSettingPanel::OnDestroy() {
  // When the game shuts down, GameSetting may be destroyed before this panel, and then there are
  // no settings to send.
  if (GameSetting::IsDestroyed()) return;
  const GameSetting& settings = GameSetting::instance();
  if (!isChanged && !settings.IsPushKnown()) return;
  NetworkService::GameClientSend(ProtoDef::FBTOKEN_ON_OFF, settings.ToServer());
}
