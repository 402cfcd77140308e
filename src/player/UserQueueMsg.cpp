/*
 * Holds the server's record of one job and works out from it, at each call, what panels show.
 * Little is stored beyond the record, so results change with the clock and need no message.
 * GetEndTime is the base: GetRealEndTime takes the free time off it, and the price and the buttons
 * follow from that. GetState also looks at troops and the forge, since a job whose time is up may
 * still have something to collect.
 */
#include "player/UserQueueMsg.h"

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/equipment/UserEquipment.h"
#include "player/GoldPrices.h"
#include "player/PlayerInfo.h"
#include "player/UserBuff.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "proto/CommonMsg.pb.h"

namespace {

// What items do to a type of queue, besides speeding up all of them.
int SpeedUpOf(int type) {
  switch (type) {
    case UserQueue::BUILDING:
      return BuffDef::BUILDING_SPEED_UP;
    case UserQueue::SCIENCE:
      return BuffDef::SCIENCE_SPEED_UP;
    case UserQueue::MOB_TRAINING:
    case UserQueue::GUNNER_TRAINING:
    case UserQueue::RIDER_TRAINING:
    case UserQueue::RIFLEMAN_TRAINING:
      return BuffDef::TRAINING_SPEED_UP;
    case UserQueue::HOSPITAL:
      return BuffDef::CURE_SPEED_UP;
    default:
      // Types without an effect of their own fall back to the general one, so their list holds
      // just the items that speed up everything.
      return BuffDef::COMMON_SPEED_UP;
  }
}

}  // namespace

void UserQueueMsg::CloneFrom(const pb::UserQueueMsg& other) {
  qid = other.qid();
  type = other.type();
  itemId = other.itemid();
  targetId = other.targetid();
  params = other.params();
  level = other.level();
  helpFlag = other.helpflag();
  // Negative times are raised to 0 and so read as long past, which keeps the subtractions below
  // within range.
  expireTime = std::max(other.expiretime(), 0);
  startTime = std::max(other.starttime(), 0);
  finishTime = std::max(other.finishtime(), 0);
  amount = other.amount();
  lastTime = std::max(other.lasttime(), 0);
  pushState = other.pushstate();
  endTime = std::max(other.endtime(), 0);
}

bool UserQueueMsg::IsTraining() const {
  return type >= UserQueue::MOB_TRAINING && type <= UserQueue::RIFLEMAN_TRAINING;
}

UserQueueMsg::QueueState UserQueueMsg::GetState() const {
  // Time left settles the state for every type; the checks below matter only once it has run out.
  if (GetEndTime() > 0) return QueueState::PROCESSING;
  const auto& armys = UserResource::instance().Armys();
  bool waits = false;
  if (IsTraining()) {
    auto* army = armys.TryGetValue(static_cast<int>(targetId));
    // With no such troops in training there is nothing to wait for, so the camp is idle.
    if (!army || army->training <= 0) return QueueState::DIE;
    // The troops carry a finish time of their own, which can be later than the queue's. If it is
    // 1000, the camp is still at work at 999 and waits to be collected from 1000 on.
    if (TimeUtils::GetCurrentTimeSec() < army->trainFinishTime) return QueueState::PROCESSING;
    waits = true;
  } else if (type == UserQueue::HOSPITAL) {
    waits = std::any_of(armys.begin(), armys.end(), [](auto& army) { return army.second.healing >= 1; });
  } else if (type == UserQueue::EQUIP) {
    waits = UserEquipment::instance().IsForging();
  }
  // Builders, research and the wall's repair never wait: they are idle as soon as their time is
  // up.
  return waits ? QueueState::END : QueueState::DIE;
}

int UserQueueMsg::GetEndTime() const {
  return std::max(finishTime - TimeUtils::GetCurrentTimeSec(), 0);
}

std::string UserQueueMsg::GetEndTimeStr() const {
  return TimeUtils::GetTimeTwoDesc(GetEndTime());
}

float UserQueueMsg::GetProcess() const {
  const int whole = endTime - startTime;
  // Keeps an idle queue, whose times may both be 0, from dividing by zero; it shows as complete.
  if (whole <= 0) return 1;
  // This is the planned length less what is left, so speeding up moves the bar forward. With start
  // 100, planned end 200, finish moved to 180 and the clock at 150, it gives (100 - 180 + 150) /
  // 100 = 0.7.
  return static_cast<float>(whole - finishTime + TimeUtils::GetCurrentTimeSec()) / static_cast<float>(whole);
}

int UserQueueMsg::GetFreeTime() const {
  if (type != UserQueue::BUILDING) return 0;
  // The configured seconds and the player's buff add up; a fraction in the buff is dropped.
  return Parameters::Int("BuildingFreeTime", 0) +
         static_cast<int>(UserBuff::instance().GetBuffValue(BuffDef::Buff_FREE_TIME).GetValue());
}

int UserQueueMsg::GetRealEndTime() const {
  // With 300 free seconds, a job with 400 left gives 100, and one with 250 left gives 0, which
  // brings up the free button. GetCost thus charges only for the part beyond the free time.
  return std::max(GetEndTime() - GetFreeTime(), 0);
}

int64_t UserQueueMsg::GetCost() const {
  return GoldPrices::CalcTime2Gold(GetRealEndTime());
}

bool UserQueueMsg::CanHelp() const {
  return type == UserQueue::BUILDING || type == UserQueue::SCIENCE;
}

bool UserQueueMsg::CanCancel() const {
  return type != UserQueue::WALL_REPAIR;
}

bool UserQueueMsg::CanGoldSpeedUp() const {
  return type != UserQueue::WALL_REPAIR;
}

bool UserQueueMsg::CanItemSpeedUp() {
  return type != UserQueue::WALL_REPAIR && !GetOwnSpeedUpItem().empty();
}

bool UserQueueMsg::IsShowAllianceHelpBtn() const {
  // Help is no longer offered once the job can be finished for free.
  return CanHelp() && GetRealEndTime() >= 1 && PlayerInfo::HasAlliance() && helpFlag == 0;
}

std::string UserQueueMsg::GetBuildingBarDes() const {
  auto* army = IsTraining() ? ConfigLoader::Row<ConfArmy>(static_cast<int>(targetId)) : nullptr;
  return army ? Concat(Language::GetLang(army->Name), " x", amount) : std::string();
}

const std::vector<int>& UserQueueMsg::GetAvailableSpeedUpItem() {
  if (AvailableSpeedUpItem) return *AvailableSpeedUpItem;
  // Made before the search, so that an empty result is remembered too and the table isn't read
  // again.
  AvailableSpeedUpItem.emplace();
  for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) {
    auto effect = Text::Parse<int>(Text::Split(item.EffectBuff, ',').front());
    // Only the first entry of EffectBuff counts. One that isn't a number equals neither effect, so
    // the item is left out.
    if (effect == BuffDef::COMMON_SPEED_UP || effect == SpeedUpOf(type)) {
      AvailableSpeedUpItem->push_back(item.Id);
    }
  }
  return *AvailableSpeedUpItem;
}

std::vector<int> UserQueueMsg::GetOwnSpeedUpItem() {
  std::vector<int> owned;
  for (int id : GetAvailableSpeedUpItem()) {
    if (UserResource::instance().GetItemAmout(id) > 0) owned.push_back(id);
  }
  // Artifacts are matched by the general effect alone, not by the one for this type of queue.
  // Their ids share the result with item ids, so callers must tell the two apart.
  const std::string speedUp = Concat(BuffDef::COMMON_SPEED_UP);
  for (const ConfArtifact::Item& artifact : ConfigLoader::Get<ConfArtifact>().dict) {
    if (artifact.Skill.find(speedUp) != std::string_view::npos &&
        UserEquipment::instance().IsUseArtifact(artifact.Id)) {
      owned.push_back(artifact.Id);
    }
  }
  return owned;
}
