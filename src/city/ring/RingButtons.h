// Which buttons the ring over a building offers, and what each one does.
//
// A feature that is housed in a building adds its own from its own files:
//
//   const RingButtons buttons{{.name = "BtnStatue",
//                              .icon = "crown",
//                              .caption = "statue_title",
//                              .isOffered = [](const RingState& state) { return
//                              state.Is(BuildingType::STATUE); }, .panel = &UIConst::StatueMainPanel}};
#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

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
  std::string_view name;  // of its object, by which the guide and scripts find it
  std::string_view icon;
  std::string_view caption;  // the text's key
  bool (*isOffered)(const RingState& state) = nullptr;
  // Does it; the ring then closes when this is true. Without it the button opens its panel.
  bool (*press)(BuildingFunctionPanel& ring) = nullptr;
  UIDataInfo* panel = nullptr;  // a button whose panel the game doesn't have is never offered
  bool takesBuilding = false;   // the panel's only parameter
  bool spendsGold = false;      // costly (Input.h)

  bool IsOffered(const RingState& state) const;
};

class RingButtons {
 public:
  // From left to right: what every building has, what features offer, tools for things that are no buildings.
  enum Group { Common, Features, Tools };
  RingButtons(std::initializer_list<RingButton> buttons, Group group = Features);

  static std::vector<const RingButton*> All();
  static const RingButton* Find(std::string_view name);
};
