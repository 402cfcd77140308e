// A march that is seen on the map: what the server told of it last, and the state that it was in before. Its
// line shares this object, so that a new record reaches both.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/RectPoint.h"
#include "data/tables/HeroTables.h"
#include "engine/values/Math.h"

namespace pb {
class MarchPoint;
class WorldMarchResp;
}  // namespace pb

class WorldMapMarchVO {
 public:
  using Record = std::shared_ptr<const pb::WorldMarchResp>;
  explicit WorldMapMarchVO(Record record) { Seed(std::move(record)); }

  void Seed(Record record);
  const pb::WorldMarchResp& Resp() const { return *resp; }
  const Record& Shared() const { return resp; }
  int64_t MarchId() const;
  int Type() const;     // a pb::WorldMarchResp::MarchType, or a number that isn't known
  int EndTime() const;  // of the present leg, by the server's clock
  int PreMarchState() const { return pre; }
  int MarchState() const { return current; }
  int SkinId() const { return skinId; }

  // It goes from one place of the map to another. All others are known, but neither drawn nor moved.
  bool HasLeg() const;
  bool IsComplete() const;  // the present leg
  bool IsAttacking() const;
  bool IsBackOfAttack() const;
  bool IsAttackMonster() const;
  bool HasSkin() const;
  std::vector<const ConfHero::Item*> Heroes() const;

  // The first tiles of what stands at the ends of the leg, and the scene's places in their middle. The
  // owner's kingdom places both.
  Vector2Int StartTile() const;
  Vector2Int TargetTile() const;
  Vector3 StartPixelPoint() const;
  Vector3 EndPixelPoint() const;
  Vector2Int WorldPosOffset() const;  // of the owner's kingdom, in tiles

 private:
  Vector2Int Tile(const pb::MarchPoint& point) const;
  Vector3 Middle(const pb::MarchPoint& point) const;

  Record resp;
  int pre = 0, current = 0;
  int skinId = 0;
};

// Where a march is between the ends of its leg, on the plane of all kingdoms. A leg that takes no time is
// over.
Vector2 PresentPlace(const pb::WorldMarchResp& march);
