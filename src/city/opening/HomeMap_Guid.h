// A city to look at: buildings that belong to nobody and that nobody can touch.
//
// Once the tables are there it shows the city that every player begins with; CreateCityByStirng shows any
// other, given as "row,x,y;row,x,y".
//
// For scenes and scripts that are downloaded; no scene that comes with the game has one.
#pragma once

#include <memory>
#include <vector>

#include "city/BaseBuilding.h"
#include "engine/scene/Component.h"

class HomeMap_Guid : public Component {
  COMPONENT(HomeMap_Guid, Component, buildingParent, CreateCityByStirng)
 public:
  void CreateCityByStirng(const std::string& value);
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnCreate() override;

 private:
  void InitAssetSucces(const Message& message);
  void Show(std::string_view city, SceneObject* parent);

  SceneObject* buildingParent = nullptr;  // none: this object
  std::vector<std::unique_ptr<BaseBuilding>> buildings;
};
