// Which buildings an alliance has on the world map, which it can add, and what it can't have yet.
#pragma once

#include <memory>
#include <vector>

#include "proto/WorldMsg.pb.h"

struct AllianceBuildingPanelData {
  enum Kind { Standing = 1, Buildable, Locked };

  int AllianceBuildingId = 0;  // row of ConfAllianceBuilding
  int Type = Standing;
  std::shared_ptr<const pb::AllianceBuildInfo> AllianceBuildInfo;  // of a standing one
  int Index = 0;                                                   // of a locked one among all of its kind
  int HaveCount = 0;                                               // how many stand, up to this kind
  bool needsFort = false;
};

struct AllianceBuildingRows {
  // A tab lists the kinds of its type, which is one above its number.
  AllianceBuildingRows(const pb::WorldAllianceBuildListResp& list, int tab);

  bool IsHaveFort = false;  // a complete one
  std::vector<AllianceBuildingPanelData> rows;
};

struct AllianceBuildingLooks {
  const char* background = "";
  const char* label = "";  // a text's key

  // Without a building: of a place where one can be built.
  static AllianceBuildingLooks GetState(const pb::AllianceBuildInfo* info);
  static bool IsCanGarrison(int buildId);
};
