// The members of a rally or of a garrison. Each has a row that opens to his troops; a last row lets the
// player join them.
//
//   <UILoopGrid field="members" also="RallyRows" dock="fill"><RallyGridItem/></UILoopGrid>
//
//   members->Show({RallyUIItem::Member(player, tile), RallyUIItem::Join(tile)});   // it is a RallyRows
#pragma once

#include <vector>

#include "engine/widgets/Button.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/lists/UILoopGrid.h"
#include "world/GridClickInfo.h"

namespace pb {
class ScoutReprot;
class ScoutReprotPlayerInfo;
class WorldMarchResp;
}  // namespace pb
class MailDetectPlayerDetail;

struct RallyUIItem : ILoopGridItem {
  bool isHead = true;   // a member, else his troops
  bool isPull = false;  // his troops are shown below
  bool isAdd = false;   // who may still join
  std::shared_ptr<const pb::ScoutReprotPlayerInfo> data;
  GridClickInfo gridInfo;  // the place that they hold or attack
  // To join: the march of a rally's leader. None for a garrison.
  int64_t marchId = 0;

  static RallyUIItem Member(std::shared_ptr<const pb::ScoutReprotPlayerInfo> player, const GridClickInfo& at);
  static RallyUIItem Troops(std::shared_ptr<const pb::ScoutReprotPlayerInfo> player);
  static RallyUIItem Join(const GridClickInfo& at, int64_t marchId = 0);
  void SendTroops() const;  // of the player, who wants to join
};

// A grid's own list of them, in which members open and close.
class RallyRows : public Component {
  COMPONENT(RallyRows, Component)
 public:
  void Show(std::vector<RallyUIItem> newRows);  // whoever is open stays so
  // The player's own record, with which he can compare the others.
  void CompareWith(const pb::ScoutReprot& report);
  const std::shared_ptr<const pb::ScoutReprotPlayerInfo>& Self() const { return self; }
  void Pull(int index);

 private:
  std::vector<RallyUIItem> rows;
  bool isBound = false;
  std::shared_ptr<const pb::ScoutReprotPlayerInfo> self;
};

class RallyItem : public Component {
  COMPONENT(RallyItem, Component, photo, nameLabel, troopLabel, stationed, bar, timeLabel, btnSpeedUp, arrow,
            SpeedUp, Detail)
 public:
  void Init(const RallyUIItem& row);

 protected:
  void OnFrame() override;

 private:
  bool CanSpeedUp(const GridClickInfo& at) const;
  void SpeedUp();
  void Detail();

  GeneralPhoto* photo = nullptr;
  Label *nameLabel = nullptr, *troopLabel = nullptr;
  SceneObject* stationed = nullptr;
  ProgressBar* bar = nullptr;
  Label* timeLabel = nullptr;
  Button* btnSpeedUp = nullptr;
  SceneObject* arrow = nullptr;
  std::shared_ptr<const pb::WorldMarchResp> march;
};

class RallyGridItem : public LoopGridItem<RallyUIItem> {
  COMPONENT(RallyGridItem, LoopGridItem<RallyUIItem>, member, details, add, Pull, Join)
 protected:
  void Show(const RallyUIItem& row) override;

 private:
  void Pull();
  void Join();

  RallyItem* member = nullptr;
  MailDetectPlayerDetail* details = nullptr;
  SceneObject* add = nullptr;
};
