// What the pages about statues are made of.
#pragma once

#include "engine/widgets/Button.h"
#include "features/statues/StatueManager.h"
#include "player/widgets/ItemCard.h"

// A statue, or the empty slot for one.
class StatueBuildingPart : public Component {
  COMPONENT(StatueBuildingPart, Component, itemCommon, iconGray, BuildingStatueClick)
 public:
  // Statues are shown as drawings, from which one can be made, and as what stands there.
  enum class StatueMapOrStatue { None = 1, Map, Statue };
  using StatueClick = std::function<void()>;

  void InitData(const StatueManager::Slot* slot, StatueClick clickCall);
  void InitData(StatueMapOrStatue statueType, const StatueManager::Statue* statue, StatueClick clickCall);
  void BuildingStatueClick() {
    if (statueClick) statueClick();
  }

 protected:
  void OnCreate() override;

 private:
  void Init();
  void RefreshMapSelected(const Message& message) { Mark(message, StatueMapOrStatue::Map); }
  void RefreshStatueSelected(const Message& message) { Mark(message, StatueMapOrStatue::Statue); }
  void Mark(const Message& message, StatueMapOrStatue selected);

  ItemCommon* itemCommon = nullptr;
  Image* iconGray = nullptr;  // the kind that the slot takes
  StatueClick statueClick;
  const StatueManager::Statue* statueItem = nullptr;
  StatueMapOrStatue statueMapOrStatue = StatueMapOrStatue::None;
};

// A building with one of its slots.
class StatueSelectBuilding : public Component {
  COMPONENT(StatueSelectBuilding, Component, statue, buildingIcon, StatueClick)
 public:
  void RefreshData(const StatueManager::Slot& slot);
  void StatueClick();

 private:
  StatueBuildingPart* statue = nullptr;
  Image* buildingIcon = nullptr;
  const StatueManager::Slot* buildingRecord = nullptr;
};

// The chosen statue: what it gives, what it costs, and what can be done with it.
class StatueItemDetail : public Component {
  COMPONENT(StatueItemDetail, Component, card, needItemGrid, BtnActive, BtnUpgrate, BtnMoveOut, TellNotOpen)
 public:
  void Init(int id, bool isMap);

 protected:
  void OnCreate() override;

 private:
  void RefreshMap(const Message& message);
  void RefreshStatue(const Message& message);
  // The server takes no requests about statues.
  void TellNotOpen();

  ItemCard* card = nullptr;
  UIGrid_SLG* needItemGrid = nullptr;
  Button *BtnActive = nullptr, *BtnUpgrate = nullptr, *BtnMoveOut = nullptr;
};
