/*
 * Works out what resource buildings have produced, and sets up camps and monsters on top of
 * BaseBuilding. Nothing is counted up over time: the amount is computed at each call from the last
 * collection, the current speed and the clock, and TakeOver renews those inputs with each record.
 */
#include "city/BuildingKinds.h"

#include <cmath>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "engine/scene/Time.h"
#include "player/BuffEffects.h"
#include "player/UserBuff.h"

ArmyBuilding::ArmyBuilding(const UserBuildingMsg& msg) : BaseBuilding(msg) {
  Dispatcher::Add(MsgDef::MSG_USERARMY_UPDATE, this, &ArmyBuilding::ArmyInfoUpdate);
}

ResourceBuilding::ResourceBuilding(const UserBuildingMsg& msg)
    : BaseBuilding(msg),
      CollectTime(msg.collectTime),
      EffectTime(msg.effectTime),
      EffectValue(msg.effectValue) {}

void ResourceBuilding::TakeOver(const UserBuildingMsg& msg) {
  BaseBuilding::TakeOver(msg);
  CollectTime = msg.collectTime;
  EffectTime = msg.effectTime;
  EffectValue = msg.effectValue;
}

std::array<int, 3> ResourceBuilding::Output() const {
  std::array<int, 3> output{};
  if (auto* row = BuildData()) {
    std::vector<int> numbers = NumberList(row->Output);
    // Numbers that the row lacks stay 0, and any beyond the third are ignored.
    std::copy_n(numbers.begin(), std::min(numbers.size(), output.size()), output.begin());
  }
  return output;
}

int ResourceBuilding::ResType() const {
  return Output()[0];
}

bool ResourceBuilding::IsBoosted() const {
  return TimeUtils::GetCurrentTimeSec() < EffectTime;
}

int64_t ResourceBuilding::ProductSpeed() const {
  auto [type, perHour, capacity] = Output();
  // An EffectValue of 2500 gives a boost of 0.25. It raises the speed, not the capacity.
  const float boost = IsBoosted() ? static_cast<float>(EffectValue) * 0.0001f : 0;
  return BuffEffects::CalcBuffEffect(
      perHour, UserBuff::instance().GetBuffValue(BuffDef::Buff_RESOURCE_PRODUCTION), {type}, boost);
}

int64_t ResourceBuilding::MaxProduceNum() const {
  auto [type, perHour, capacity] = Output();
  return BuffEffects::CalcBuffEffect(
      capacity, UserBuff::instance().GetBuffValue(BuffDef::Buff_RESOURCE_CAPACITY), {type});
}

double ResourceBuilding::Grown() const {
  // A collection time ahead of the clock counts as no time, so the amount can't go negative.
  const int64_t seconds = std::max<int64_t>(TimeUtils::GetCurrentTimeSec() - CollectTime, 0);
  // Collected 1800 seconds ago at 500 an hour makes 250. The present speed is applied to the whole
  // span, so a boost that starts or ends changes the amount at once.
  return static_cast<double>(seconds * ProductSpeed()) / 3600;
}

bool ResourceBuilding::HasHarvest() const {
  // GetResTime runs on game time, the collection on TimeUtils seconds; don't mix the two.
  return state == BuildingState::NORMAL && Grown() > 1 && Time::Now() >= GetResTime;
}

void ResourceBuilding::Rest() {
  constexpr double resGetCD = 300;
  GetResTime = Time::Now() + resGetCD;
}

int64_t ResourceBuilding::CurrentResource() const {
  // Fractions are cut before the cap: 250.9 counts as 250.
  return std::min(static_cast<int64_t>(Grown()), MaxProduceNum());
}

MonsterBuilding::MonsterBuilding(const UserBuildingMsg& msg) : BaseBuilding(msg), monsterId(msg.itemId) {
  // The base constructor leaves pos at 0 for an id without a building row. Row number 0 then keeps
  // BuildData null without a line in the log.
  pos = MapUtil::GetPointId(msg.x, msg.y);
  buildingConfigID = 0;
}

const ConfCowboyShoot::Item* MonsterBuilding::MonsterData() const {
  return ConfigLoader::Row<ConfCowboyShoot>(monsterId);
}
