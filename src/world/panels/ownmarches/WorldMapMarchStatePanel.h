// The player's marches, on the left of the world map: one row for each that is away, but for caravans.
#pragma once

#include <map>

#include "engine/widgets/ScrollView.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "world/marches/WorldMapMarch.h"

class WorldMapMarchStatePanel : public BasePanel {
  COMPONENT(WorldMapMarchStatePanel, BasePanel, view, grid)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  using Record = WorldMapMarch::Record;

  void UpdateMarchDic();
  Record Followed(const Record& own);
  void OnRecvMarch(const Message& message);
  void OnRecvLoadOnePoint(const Message& message);

  ScrollView* view = nullptr;
  UITable_SLG* grid = nullptr;
  std::map<int64_t, Record> leaders;  // of the rallies that he has joined; none while the answer is awaited
};
