// Who has held the throne or one of its towers for how long. The time of the alliance that is there now runs
// on, and it moves up as it passes others.
#pragma once

#include <memory>

#include "features/alliance/AllianceFlag.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"
#include "world/GridClickInfo.h"

namespace pb {
class AllianceBasicInfo;
class KingWarRankListResp;
}  // namespace pb
struct ThroneTower;

struct ThroneRankVO {
  int rank = 0;  // from 1
  std::shared_ptr<const pb::AllianceBasicInfo> allianceInfo;
  int64_t occupied = 0;     // seconds, as the server told
  int64_t occupy_time = 0;  // now
};

class WorldMapThroneRankingPanel : public PanelWith<GridClickInfo> {
  COMPONENT(WorldMapThroneRankingPanel, PanelWith<GridClickInfo>, title, loopGrid, noRanking, occupyCorner,
            curAllianceNameLabel, curOccupyTimeLabel, ruleLabel, ruleTitleLabel, towerName, curOccupyFlag,
            emptyGo, occupyGo, building, picture, OnClickRule)
 public:
  void Show(const GridClickInfo& tile) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void OnRecvRankList(const Message& message);
  void OnRecvWarTowerBuff(const Message& message);
  void ShowBonus(double percent);
  void ShowOccupier(const pb::KingWarRankListResp& ranking);
  void Sort();
  void OnClickRule();
  bool IsThrone() const;

  BaseTitle* title = nullptr;
  UILoopGrid* loopGrid = nullptr;
  SceneObject* noRanking = nullptr;
  Image *occupyCorner = nullptr, *building = nullptr, *picture = nullptr;
  Label *curAllianceNameLabel = nullptr, *curOccupyTimeLabel = nullptr;
  Label *ruleLabel = nullptr, *ruleTitleLabel = nullptr, *towerName = nullptr;
  AllianceFlag* curOccupyFlag = nullptr;
  SceneObject *emptyGo = nullptr, *occupyGo = nullptr;

  GridClickInfo gridInfo;
  const ThroneTower* tower = nullptr;
  std::vector<ThroneRankVO> troopsItemList;
  int occupiedSince = 0;  // server time; 0: nobody is there
};

class WorldMapThroneRankingItem : public LoopGridItem<ThroneRankVO> {
  COMPONENT(WorldMapThroneRankingItem, LoopGridItem<ThroneRankVO>, RankIcon, lbRank, lbAllianceName,
            lbOccupyTime, flag)
 protected:
  void Show(const ThroneRankVO& row) override;

 private:
  Image* RankIcon = nullptr;
  Label *lbRank = nullptr, *lbAllianceName = nullptr, *lbOccupyTime = nullptr;
  AllianceFlag* flag = nullptr;
};
