/*
 * Keeps the registry of targets by kind of quest and sends quests to them. GoTo packs the quest's
 * row into a trip and calls the target, which closes the list and opens what is needed. If the
 * scene has to change first, the target stops and a callback left with the scene loader calls GoTo
 * again on arrival, so targets have to bear being run twice.
 */
#include "features/quests/QuestTargets.h"

#include <map>
#include <stdexcept>

#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/tables/MissionTables.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/tutorial/NoviceGuid.h"
#include "startup/SceneLoader.h"
#include "ui/UIManager.h"
#include "world/Travel.h"

namespace {

std::map<int, QuestTargets::Target>& All() {
  // A local static exists by its first use, whichever file's table is constructed first.
  static std::map<int, QuestTargets::Target> all;
  return all;
}

}  // namespace

QuestTargets::QuestTargets(std::initializer_list<Entry> entries) {
  for (const Entry& entry : entries) {
    for (int kind : entry.kinds) {
      if (!All().emplace(kind, entry.target).second) {
        throw std::logic_error(Concat("quests of kind ", kind, " have two targets"));
      }
    }
  }
}

const QuestTargets::Target* QuestTargets::Find(int kind) {
  auto found = All().find(kind);
  return found == All().end() ? nullptr : &found->second;
}

void QuestInfo::GoTo() {
  auto* step = ConfigLoader::Row<ConfMissionChapterCondition>(id);
  if (step && step->nextNovice != 0) return NoviceGuid::instance().Play(step->nextNovice);
  const std::optional<Row> row = type == ConsumeActivity ? std::nullopt : FindRow();
  if (!row) return;
  // shared_from_this needs a shared_ptr that owns the quest; the trip's copy keeps it alive while
  // the scene changes.
  const QuestTrip trip{shared_from_this(), row->kind, row->condition, row->num, row->num2};
  if (auto* target = QuestTargets::Find(row->kind)) return (*target)(trip);
  Log::Info(Text::Format("#Mission Type:{0} 尚未实现！", row->kind));
}

// ---- on the way

void QuestTrip::CloseSelf() const {
  UIDataInfo& list = quest->type == QuestInfo::Chapter ? UIConst::chapterMissionPanel
                     : quest->type <= QuestInfo::Main2 ? UIConst::missionPanel
                                                       : UIConst::activityMainPanel;
  UIManager::instance().CloseUI(list);
}

bool QuestTrip::IsInCity() {
  return SceneLoader::instance().CurSceneName == SceneLoader::CitySceneName;
}

bool QuestTrip::ReachCity() const {
  if (IsInCity()) return true;
  CloseSelf();
  SceneLoader::instance().sceneParam.questGoTo = [quest = quest] {
    HomeMap::OnceShown([quest] {
      // The scene is checked again because it may have changed before the map showed, and GoTo
      // could then start another trip.
      if (IsInCity()) quest->GoTo();
    });
  };
  Travel::Home();
  return false;
}

bool QuestTrip::ReachWorld() const {
  if (!IsInCity()) return CloseSelf(), true;
  if (!Layout::Has("WorldMapScene")) return UIManager::Tell("common.notopen"), false;
  CloseSelf();
  SceneLoader::instance().sceneParam.questGoTo = [quest = quest] { quest->GoTo(); };
  Travel::ToOwnTile();
  return false;
}

void QuestTrip::Open(UIDataInfo& panel, Args args) const {
  if (!UIManager::HasPanel(panel)) return UIManager::Tell("common.notopen");
  CloseSelf();
  UIManager::instance().OpenUI(panel, std::move(args));
}
