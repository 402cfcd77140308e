#include "startup/Game.h"

#include "core/MsgDef.h"
#include "core/Singleton.h"
#include "data/bundles/AssetLoader.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(Game)

namespace {

// In this order they come up, and hear the events that several of them listen to. All other managers of
// player data follow, by their names.
constexpr std::string_view kManagers[] = {
    // 1 to 10
    "LuaManager", "ConfigLoader", "SwitchServerData", "Login", "UserGeneral", "UserQueue", "CityManager",
    "UserResource", "UserScience", "WorldMap",
    // 11 to 20
    "UIManageMessager", "UserBuff", "UserState", "UserMail", "UserEnergy", "UserWall", "RoleData", "DayCount",
    "WatchTowerManager", "NewAllianceManager",
    // 21 to 30
    "UserHero", "VipShopRecord", "WorldMapScout", "UserEquipment", "UserMission", "RankManager",
    "ChatManager", "GameSetting", "WorldMapMarch", "UserGirl",
    // 31 to 40
    "SceneLoader", "UserPurchase", "GameSocketClient", "AssistantManager", "WorldMapAllianceTerritory",
    "PurchaseOptainalManager", "WildShootingManager", "SlotData", "MonsterResearchData", "NoviceGuid",
    // 41 to 50
    "StatueManager", "WishingWellManager", "ActivityManager", "MarketManager", "SevenDayReward",
    "BattleMessageModel", "WorldMapFootManager", "BankManager", "UserSkin", "PlayerInfo",
    // 51 to 54
    "UranaiManager", "KingBattleManager", "ConsumeManager", "RangerManager",
    // What panels share: emoji in texts, and models in pictures.
    "EmojiManager", "RTUtils"};

bool IsPlayerData(const ClassInfo& type) {
  return type.base && type.base->name == "BaseGameSingleton";
}

}  // namespace

Game& Game::instance() {
  if (Game* game = current) return *game;
  current = SceneObject::FindOfType<Game>();
  if (!current) {
    current = SceneObject::Create("Game")->Add<Game>();
    Log::Info("GameID:", current->InstanceId());
  }
  return *current;
}

void Game::OnCreate() {
  object->isLasting = true;
}

void Game::GameInit() {
  for (std::string_view name : kManagers) {
    if (const ClassInfo* type = ClassInfo::Find(name)) detail::FindOrCreateSingleton(*type);
  }
  for (const ClassInfo* type : ClassInfo::All()) {
    if (IsPlayerData(*type)) detail::FindOrCreateSingleton(*type);
  }
}

void Game::OnFrame() {
  AssetLoader::UpdateBundle();
}

void Game::OnDestroy() {
  Dispatcher::Send(MsgDef::MSG_GAME_EXIT);
}
