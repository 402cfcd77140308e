#include "world/armies/WorldMapMarchArmyBase.h"

#include "world/marches/FootPrint.h"

REGISTER_COMPONENT(WorldMapMarchArmyBase)

void WorldMapMarchArmyBase::Init(FootPrint* line) {
  footprint = line;
}

void WorldMapMarchArmyBase::SetData(std::shared_ptr<const WorldMapMarchVO> march, Vector3 /*dir*/) {
  res = std::move(march);
}
