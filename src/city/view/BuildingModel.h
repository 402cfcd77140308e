// What stands on a building's ground: its model, and the parts of the model that come and go with the
// building's state.
//
// Parts are found by their names: "building" (scaffolding), "grade" (the level board), "feixu" (the ruin),
// "producting" (at work), "building_light", "building_farm_01" and "_02". A model may lack any of them.
#pragma once

#include <string>

#include "city/BaseBuilding.h"
#include "engine/scene/Component.h"

class BuildingModel : public Component {
  COMPONENT(BuildingModel, Component)
 public:
  BaseBuilding* BaseData() const { return baseData; }

  // The name of the model to show, given that of its row: roads by their neighbours, castles by their skin.
  std::string GetBuildName(const std::string& baseModel) const;
  SceneObject* Model() const { return model; }

  // The scaffolding belongs to buildings under construction.
  void RefreshState(BuildingState state);
  // The board with its level, and the arrow that tells that it can be upgraded now.
  void ShowUpLevel();
  void ShowFoodModel(int showType);  // a farm's harvest: 0 little, 1 half its store, 2 all of it
  void ShowLight();                  // puts it out
  SceneObject* Producting() const { return Part("producting"); }
  SceneObject* Part(std::string_view name) const;  // anywhere in the model; none when it has no such part

 protected:
  // Loads the named model and then shows it instead of the present one, unless another is wanted by then.
  void ShowModel(const std::string& name);
  void ShowOwnModel();  // of the building's row as it is now
  // The tutorial shows some buildings as ruins for a while, and level boards only once they matter.
  void FollowGuide();
  // Above all other buildings, while it is dragged over them.
  void SetRaised(bool isRaised);
  // Dark like the ground that the fog covers.
  void SetInFog(bool value);
  void OnDestroy() override { RemoveBuildingModel(); }

  Ref<BaseBuilding> baseData;
  int castleSkinID = -1;  // row of ConfPlayerSkinGroup; 0: none, -1: the one that the player wears

 private:
  void SetModel(SceneObject* stored);
  void Raise(int orders);
  void Shade(float light);
  void RemoveBuildingModel();
  void ShowLevel(int level);

  std::string curModelName;  // shown, or on its way
  Ref<SceneObject> model;
  bool raised = false, isInFog = false, isRuin = false;
};
