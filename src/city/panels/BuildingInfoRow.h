// A line that tells one thing that a building gives.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class BuildingInfoRow : public Component {
  COMPONENT(BuildingInfoRow, Component, Icon, LabName, LabNumber)
 public:
  // Adds a copy of this row, which is the template, below the others.
  void CopyTo(SceneObject* list, const std::string& name, const std::string& value,
              const std::string& icon) const;

 private:
  Image* Icon = nullptr;
  Label *LabName = nullptr, *LabNumber = nullptr;
};
