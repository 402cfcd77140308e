// The player's options, and the lists of game servers and of his roles on them.
//
// Device options stand in the local preferences. Who changes one writes it there
// (LocalDataManager::SetCurBool) and then sends "MSG_MUSIC_SETTING_CHANGE" or "MSG_SOUND_SETTING_CHANGE", or
// calls SavePowerOptionChange; the others are read when they are next needed.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "core/Singleton.h"

namespace pb {
class FBtokenOnOff;
class RoleCountOfServer;
class SeverInfo;
}  // namespace pb

class GameSetting : public BaseGameSingleton<GameSetting> {
  COMPONENT(GameSetting, BaseGameSingleton<GameSetting>, Music, Sound, HD_Quality, Savepower,
            Priorityselection, Dalton, BattleMsg, Ignorereconnaissance, PrivateMsg, MassMsg, BattleMassMsg,
            DevelopmentMsg, ActivityMsg, SavePowerOptionChange, GetServerList, GetRoleList, GetRoleCount,
            CurSystemMemory)
 public:
  // Preference keys and text keys at once; with "_des" behind, the text that explains the option.
  static constexpr std::array<std::string_view, 6> CommonSetting = {
      "gamesetting_commonsetting_music",
      "gamesetting_commonsetting_sound",
      "gamesetting_commonsetting_hd_quality",
      "gamesetting_commonsetting_savepower",
      "gamesetting_commonsetting_priorityselection",
      "gamesetting_commonsetting_dalton"};
  static constexpr std::array<std::string_view, 7> PushSetting = {
      "gamesetting_pushsetting_battle",      "gamesetting_commonsetting_ignorereconnaissance",
      "gamesetting_pushsetting_private",     "gamesetting_pushsetting_mass",
      "gamesetting_pushsetting_battle_mass", "gamesetting_pushsetting_development",
      "gamesetting_pushsetting_activity"};

  GameSetting();
  ~GameSetting() override;

  bool Music() const;
  bool Sound() const;
  bool HD_Quality() const;
  bool Savepower() const;          // 30 frames a second instead of 60
  bool Priorityselection() const;  // a tap on the world map takes armies before what lies under them
  bool Dalton() const;             // colours for the colour-blind
  void SavePowerOptionChange() const;

  // Which events the server tells a player who is away, in the order of PushSetting. It keeps them; they are
  // false until it has told them. ToServer gives what it wants to hear after a change.
  bool BattleMsg = false, Ignorereconnaissance = false, PrivateMsg = false, MassMsg = false;
  bool BattleMassMsg = false, DevelopmentMsg = false, ActivityMsg = false;
  pb::FBtokenOnOff ToServer() const;
  bool& PushWanted(size_t index);  // by its place in PushSetting
  // Whether the server has told this player's. Until then nothing here is his choice.
  bool IsPushKnown() const;

  // Answered by "MSG_SERVERLIST" and "MSG_ROLELIST"
  void GetServerList();
  void GetRoleList();
  std::vector<pb::SeverInfo> ServerList;
  std::vector<pb::RoleCountOfServer> RoleList;
  int GetRoleCount(int id) const;  // of roles on this server

  int CurSystemMemory = 0;  // megabytes

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void OnRoleList(const Message& message);
  void OnServerList(const Message& message);
  void OnPushSwitches(const Message& message);
  void OnLowMemory();

  int64_t pushOwner = -1;  // whom the server has told them of
  double unloadTime = 0;   // no earlier than this are assets dropped again
};
