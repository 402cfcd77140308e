// Which buttons the ring over a building offers, and what each one does.
//
// A feature that is housed in a building adds a row in RingButtons.cpp and a button of the row's name in
// BuildingFunctionPanel.xml.
#pragma once

#include <span>
#include <string_view>

#include "city/BaseBuilding.h"
#include "player/UserQueueMsg.h"
#include "ui/UIDataInfo.h"

class BuildingFunctionPanel;

// The building as the buttons see it.
struct RingState {
  BaseBuilding& building;
  const ConfBuilding::Item& row;
  UserQueueMsg* working;  // what is being done in it; none while it is idle

  bool IsBuilt() const { return row.Level > 0; }  // neither a ruin nor lost
  bool IsNormal() const { return IsBuilt() && building.state == BuildingState::NORMAL; }
  bool Is(int type) const { return IsBuilt() && row.BuildingType == type; }
};

struct RingButton {
  std::string_view name;  // of its object in the layout
  bool (*isOffered)(const RingState& state);
  // Does it; the ring then closes when this is true. Without it the button opens its panel.
  bool (*press)(BuildingFunctionPanel& ring);
  UIDataInfo* panel = nullptr;  // a button whose panel the game doesn't have is never offered
  bool takesBuilding = false;   // the panel's only parameter

  static std::span<const RingButton> All();
  static const RingButton* Find(std::string_view name);
  bool IsOffered(const RingState& state) const;
};
