// What the assistant tells of the city: its builders, its research and its camps.
#include "city/CityManager.h"
#include "city/panels/BuildingWorkerPanel.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "hud/AssistantManager.h"
#include "player/UserQueue.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "ui/UIManager.h"

namespace {

using State = UserQueueMsg::QueueState;

template<class Key>
std::string Say(const Key& key) {
  return Language::GetLang(key);
}

// A building's queue may also be one of research or training, so its type is tested too. No
// building counts as not being raised.
bool IsRaised(const BaseBuilding* building) {
  auto* queue = building ? UserQueue::instance().GetUserQueueMsgByBaseBuilding(building) : nullptr;
  return queue && queue->type == UserQueue::BUILDING;
}

// Fills in progress and texts only; the caller adds the state, note or button that its row needs.
void ShowWork(AssistantRow& row, const UserQueueMsg& queue, std::string what) {
  row.progress = queue.GetProcess();
  row.progressText = std::move(what);
  row.otherProgressText = queue.GetEndTimeStr();
}

void OfferFree(AssistantRow& row, std::function<void()> go) {
  row.state = Say("assistant_panel_3");
  row.isFree = true;
  row.button = {Say("assistant_panel_4"), std::move(go), false, true};
}

// The building may start something new, unless it is being raised itself.
void OfferBuilding(AssistantRow& row, int type) {
  if (IsRaised(CityManager::instance().GetMaxBuildByType(type))) {
    row.note = Say("assistant_panel_28");
    return;
  }
  // Keeps the type and not the building: by the time the button is pressed, that one may be gone
  // or another may be the highest.
  OfferFree(row, [type] {
    BaseBuilding* building = CityManager::instance().GetMaxBuildByType(type);
    if (building) AssistantManager::ShowBuilding(*building, true);
  });
}

// ---- builders

std::string WorkOf(const UserQueueMsg& builder) {
  auto* row = CityManager::GetBuildData(builder.itemId);
  if (!row) return {};
  // Names the level below that of the row, but at least 1: a row of level 5 shows 4, a row of
  // level 1 shows 1.
  return Text::Format(Say("assistant_panel_12"), Say(row->Name), std::max(row->Level - 1, 1));
}

AssistantRow LookAtBuilder(int index) {
  AssistantRow row{.name = Text::Format(Say("assistant_panel_2"), index + 1)};
  const UserQueueMsg* builder = UserQueue::instance().GetBuildingQueue()[index];
  // Only the second builder can be missing or expired; the first is there for good. This comes
  // before the look at the work, so an expired second builder offers hiring whatever its queue is
  // doing. One that expires this very second still counts as hired.
  if (index > 0 && (!builder || builder->expireTime < TimeUtils::GetCurrentTimeSec())) {
    row.state = Say("assistant_panel_7");
    auto hire = [] { UIManager::Open(BuilderWanted{}); };
    row.button = {Say("buildingWorker_10"), hire, true, true};
    return row;
  }
  // For the first builder, having no queue at all also means being free.
  if (!builder || builder->GetState() != State::PROCESSING) {
    OfferFree(row, &AssistantManager::BuildingAssistantFunction);
    return row;
  }
  ShowWork(row, *builder, WorkOf(*builder));
  // The buttons keep the id and not the queue, which may have ended before they are pressed; the
  // speed-up looks it up again and does nothing when it is gone.
  const int id = builder->qid;
  if (builder->IsShowAllianceHelpBtn()) {
    row.button = {Say("assistant_panel_21"), [id] { UserQueue::instance().AllianceHelpRequest(id); }, true};
  } else if (builder->IsShowSpeedUpBtn()) {
    auto hurry = [id] {
      UserQueueMsg* queue = UserQueue::instance().GetQueueById(id);
      if (queue) UIManager::Open(QueueToSpeedUp{queue});
    };
    row.button = {Say("queueSpeedUp_1"), hurry, true};
  } else {
    // Reached when the queue offers neither help nor speeding up; then it is finished by the free
    // request.
    row.button = {Say("buildingUpgrade_4"), [id] { UserQueue::instance().FreeRequest(id); }, true};
  }
  return row;
}

// There are always two rows, because the second builder's row has to show even when he isn't
// hired, to offer just that.
const AssistantHint builders{{
    .firstRow = 1010,
    .count = [] { return 2; },
    .look = LookAtBuilder,
    .bubbleRank = 5,
    .bubble = [] { return UserQueue::instance().HaveFreeBuildingQueue() ? Say("assistant_bubble_1") : ""; },
}};

// ---- research

bool HasResearch() {
  // The highest level counts, so an institute that is still at level 0 gives neither a row nor a
  // bubble.
  return CityManager::instance().GetBuildingLevel(BuildingType::RESEARCH_INSTITUTE) > 0;
}

AssistantRow LookAtResearch(int) {
  AssistantRow row{.name = Say("assistant_panel_8")};
  auto* queue = UserQueue::instance().GetQueueByType(UserQueue::SCIENCE);
  if (!queue || queue->GetState() != State::PROCESSING) {
    OfferBuilding(row, BuildingType::RESEARCH_INSTITUTE);
    return row;
  }
  auto* science = ConfigLoader::Row<ConfResearch>(static_cast<int>(queue->targetId));
  // Work that the table doesn't know gives an empty row, without even the name set above.
  if (!science) return {};
  ShowWork(row, *queue, Say(science->Name));
  row.note = Say("assistant_panel_9");
  return row;
}

// Needs an idle queue, an institute and that the institute isn't being raised, the same conditions
// under which the row offers new research.
std::string SuggestResearch() {
  auto* queue = UserQueue::instance().GetQueueByType(UserQueue::SCIENCE);
  const bool isFree = !queue || queue->GetState() != State::PROCESSING;
  if (!isFree || !HasResearch()) return {};
  return IsRaised(CityManager::instance().GetMaxBuildByType(BuildingType::RESEARCH_INSTITUTE))
             ? ""
             : Say("assistant_bubble_2");
}

const AssistantHint research{{
    .firstRow = 2010,
    .count = []() -> int { return HasResearch(); },
    .look = LookAtResearch,
    .bubbleRank = 6,
    .bubble = SuggestResearch,
}};

// ---- camps, by the type of their troops from 1 to 4

constexpr int kArmyTypes = 4;

// The four training queues have consecutive types: troops 1 use MOB_TRAINING itself, troops 4 use
// MOB_TRAINING + 3.
UserQueueMsg* TrainingOf(int army) {
  return UserQueue::instance().GetQueueByType(UserQueue::MOB_TRAINING + army - 1);
}

bool HasCamp(int army) {
  return CityManager::instance().GetBuildingLevel(CityManager::BuildTypeByArmy(army)) > 0;
}

// A missing or dead queue means an idle camp, an ended one means troops to collect, and anything
// else is training under way. Unlike research, training of unknown troops keeps its row and only
// lacks the text.
AssistantRow LookAtCamp(int army) {
  AssistantRow row{.name = Say(Concat("army_title_", army))};
  const int type = CityManager::BuildTypeByArmy(army);
  const UserQueueMsg* queue = TrainingOf(army);
  if (!queue || queue->GetState() == State::DIE) {
    OfferBuilding(row, type);
  } else if (queue->GetState() == State::END) {
    row.state = Say("assistant_panel_14");
    auto look = [type] {
      BaseBuilding* camp = CityManager::instance().GetMaxBuildByType(type);
      if (camp) AssistantManager::ShowBuilding(*camp, false);
    };
    row.button = {Say("assistant_panel_15"), look, true, true};
  } else {
    auto* troops = ConfigLoader::Row<ConfArmy>(static_cast<int>(queue->targetId));
    ShowWork(row, *queue, troops ? Concat(Say(troops->Name), " (", queue->amount, ")") : "");
    row.note = Say("assistant_panel_13");
  }
  return row;
}

// The type is a template argument, so the lambdas capture nothing and each camp gets its own set.
// The first rows are 3010, 3020, 3030 and 3040.
template<int army>
AssistantHints Camp() {
  return {.firstRow = 3000 + army * 10,
          .count = []() -> int { return HasCamp(army); },
          .look = [](int) { return LookAtCamp(army); }};
}
const AssistantHint infantry(Camp<1>()), gunners(Camp<2>()), riders(Camp<3>()), riflemen(Camp<4>());

std::string SuggestCollecting() {
  for (int army = 1; army <= kArmyTypes; ++army) {
    const UserQueueMsg* queue = TrainingOf(army);
    // Troops 1 to 4 use the texts 7 to 10. The lowest type that is done wins.
    if (queue && queue->GetState() == State::END) return Say(Concat("assistant_bubble_", army + 6));
  }
  return {};
}

std::string SuggestTraining() {
  for (int army = 1; army <= kArmyTypes; ++army) {
    const UserQueueMsg* queue = TrainingOf(army);
    // An ended queue is passed over as well, since its troops are for SuggestCollecting to
    // mention. A camp being raised doesn't end the search either; the next type gets its turn. The
    // texts here are 3 to 6.
    if (!HasCamp(army) || (queue && queue->GetState() != State::DIE)) continue;
    if (!IsRaised(CityManager::instance().GetMaxBuildByType(CityManager::BuildTypeByArmy(army)))) {
      return Say(Concat("assistant_bubble_", army + 2));
    }
  }
  return {};
}

// The rows of the camps come from the four hints above, so these two set only a bubble, one for
// collecting and one for training.
const AssistantHint collecting{{.bubbleRank = 1, .bubble = SuggestCollecting}};
const AssistantHint training{{.bubbleRank = 7, .bubble = SuggestTraining}};

}  // namespace
