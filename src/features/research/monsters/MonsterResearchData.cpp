/*
 * Takes in two answers of the server: the list of research tasks, copied into fields that the
 * panels read, and the place of a monster, to which the map is moved. The whole list is stored
 * before the panel opens and before the message goes out, so both work on the new state.
 */
#include "features/research/monsters/MonsterResearchData.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/tables/WorldTables.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/WorldMapCamera.h"

REGISTER_COMPONENT(MonsterResearchData)

void MonsterResearchData::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::MONSTER_RESEARCH), &MonsterResearchData::OnReceiveMonsterResearchTasks);
  Listen(Packet(ProtoDef::MONSTER_RESEARCH_GO_TO), &MonsterResearchData::OnReceiveMonsterData);
}

void MonsterResearchData::OnReceiveMonsterResearchTasks(const Message& message) {
  const auto reply = GameBase::Packet::Read<pb::CriminalQuestListResp>(message);
  curMonsterLevel = reply.maxlevel();
  // The answer gives a level and no id, so the id is looked up here. Among several rows of that
  // level the last one wins; without one the earlier id stays.
  for (const auto& monster : ConfigLoader::Get<ConfMapMonster>().dict) {
    if (monster.Level == curMonsterLevel) curMonsterID = monster.Id;
  }
  finishTime = reply.finishtime();
  missionData = reply.criminalresp();
  monsterReseachTasks.clear();
  for (const auto& task : reply.criminalquests())
    monsterReseachTasks.push_back({task.questid(), task.state(), task.schedule()});
  UIManager::instance().OpenUI(UIConst::MonsterResearchPanel);
  Dispatcher::Send(MsgDef::MSG_MONSTER_RESEARCH_DATA);
}

void MonsterResearchData::OnReceiveMonsterData(const Message& message) {
  const auto monster = GameBase::Packet::Read<pb::CriminalMonsterResp>(message);
  UIManager::instance().ClearPopUI();
  // The coordinates are copied, because the message they come from is a local of this method.
  Travel::OnMap([x = monster.x(), y = monster.y()] {
    Travel::ToTileOnMap(x, y);
    if (WorldMapCamera::Instance) WorldMapCamera::Instance->ChangeTargetPosByMonsterPrefabPos(x, y);
  });
}
