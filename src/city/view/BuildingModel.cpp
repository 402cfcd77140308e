/*
 * Puts a copy of a stored model under the building's object and keeps its parts in step with
 * state, level and tutorial. A wanted name may have to load from a bundle and ends in SetModel,
 * which swaps the copy and applies again what a fresh one lacks: raised order, fog shade,
 * scaffolding, level board and ruin. The flags for raising and fog outlive the model, so they can
 * be set before one has arrived.
 */
#include "city/view/BuildingModel.h"

#include "city/CityManager.h"
#include "core/GameUtils.h"
#include "data/ConfigLoader.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/models/Models.h"
#include "features/skins/UserSkin.h"
#include "features/tutorial/NoviceGuid.h"

REGISTER_COMPONENT(BuildingModel)

namespace {

constexpr int kHigher = 100;  // than all buildings that stand
constexpr float kFogLight = 0.25f;

// Endings of road models by the sides on which the road goes on.
std::string_view RoadShape(const BaseBuilding& road) {
  using Side = CityGrid::NeighourType;
  constexpr auto bit = [](Side side) { return 1 << static_cast<int>(side); };
  constexpr int kLeft = bit(Side::Left), kRight = bit(Side::Right), kUp = bit(Side::Up),
                kDown = bit(Side::Down);
  // Indexed by the set of sides, one bit each, so the order in which neighbours are reported
  // doesn't matter. A road that goes on to the left and right has both those bits and gets "_2_6".
  static constexpr auto kShapes = [] {
    std::array<std::string_view, 16> shapes{};
    shapes[0] = "_0";
    shapes[kLeft] = "_1_1";
    shapes[kRight] = "_1_3";
    shapes[kUp] = "_1_4";
    shapes[kDown] = "_1_2";
    shapes[kUp | kRight] = "_2_1";
    shapes[kUp | kLeft] = "_2_2";
    shapes[kLeft | kDown] = "_2_3";
    shapes[kRight | kDown] = "_2_4";
    shapes[kUp | kDown] = "_2_5";
    shapes[kLeft | kRight] = "_2_6";
    shapes[kUp | kDown | kRight] = "_3_1";
    shapes[kUp | kLeft | kRight] = "_3_2";
    shapes[kUp | kDown | kLeft] = "_3_3";
    shapes[kLeft | kRight | kDown] = "_3_4";
    shapes[kLeft | kRight | kUp | kDown] = "_4";
    return shapes;
  }();
  int sides = 0;
  for (Side side : CityManager::instance().GetNeighourWalls(road)) sides |= bit(side);
  return kShapes[static_cast<size_t>(sides)];
}

void SwitchPart(SceneObject* part, bool isShown) {
  if (part) part->SetActive(isShown);
}

}  // namespace

std::string BuildingModel::GetBuildName(const std::string& baseModel) const {
  if (!baseData) return baseModel;
  if (baseData->IsRoad()) return Concat(baseModel, RoadShape(*baseData));
  if (baseData->IsType(BuildingType::CASTLE)) {
    // A negative id asks for the skin that the player wears. When the group has no row, the model
    // of the building's row stays.
    const int group =
        castleSkinID < 0 ? UserSkin::instance().GetCurSkinGroupByType(UserSkin::CASTLE) : castleSkinID;
    auto* skin = ConfigLoader::Row<ConfPlayerSkinGroup>(group);
    if (skin) return std::string(skin->CityModel);
  }
  return baseModel;
}

void BuildingModel::ShowOwnModel() {
  auto* row = baseData ? baseData->BuildData() : nullptr;
  if (row) ShowModel(GetBuildName(std::string(row->Model)));
}

void BuildingModel::ShowModel(const std::string& name) {
  if (name.empty() || name == curModelName) return;
  // Noted before loading starts: a second call for the same name then does nothing, and a load
  // that ends late can be told from the one still wanted.
  curModelName = name;
  if (!AssetManifest::IsInBundle(name)) return SetModel(Models::Template(name));
  AssetLoader::LoadAsset<SceneObject>(
      name,
      [view = Ref<BuildingModel>(this), name](SceneObject* stored) {
        // The component may be gone by now, or another name wanted: if A was asked for and then B,
        // the arrival of A fails this test and A is unloaded.
        if (view && stored && view->curModelName == name) {
          view->SetModel(stored);
        } else {
          AssetLoader::UnloadAsset(name);
        }
      },
      true);
}

void BuildingModel::SetModel(SceneObject* stored) {
  RemoveBuildingModel();
  model = stored->Copy(object);
  model->SetLocalPosition({});
  // The copy has the stored orders and colours, so both changes are applied in full, whatever the
  // former model had.
  if (raised) Raise(kHigher);
  if (isInFog) Shade(kFogLight);
  if (AssetManifest::IsInBundle(curModelName)) model->GetOrAdd<BundleRequire>()->Init(curModelName);
  if (!baseData) return;
  RefreshState(baseData->state);
  ShowUpLevel();
  ShowLight();
  // A new copy starts as no ruin; otherwise FollowGuide could take it for one whose time is over
  // and load the model again.
  isRuin = false;
  FollowGuide();
}

void BuildingModel::FollowGuide() {
  if (!baseData || !baseData->BuildData()) return;
  const auto* step = NoviceGuid::Current();
  const bool wasRuin = isRuin;
  isRuin = NoviceGuid::Names(&NoviceGuid::Step::whoisfeixu, baseData->BuildData()->BuildingType);
  if (wasRuin && !isRuin) {  // the model knows best which of its parts to show
    // ShowModel ignores the name it already has, so that is forgotten first.
    curModelName.clear();
    return ShowOwnModel();
  }
  SwitchPart(Part("grade"), !step || step->gradeVisible != 0);
  if (!isRuin || !Part("feixu")) return;
  for (SceneObject* part : model->Children()) part->SetActive(part->Name() == "feixu");
}

void BuildingModel::RemoveBuildingModel() {
  if (model) model->DestroyNow();
}

void BuildingModel::SetRaised(bool isRaised) {
  // Only a change shifts the orders, so repeated calls don't add up: 7 becomes 107 and then 7
  // again.
  if (std::exchange(raised, isRaised) != isRaised) Raise(isRaised ? kHigher : -kHigher);
}

void BuildingModel::Raise(int orders) {
  if (!model) return;
  for (auto* part : model->AllInChildren<Renderable>(true))
    part->SetSortingOrder(part->SortingOrder() + orders);
}

void BuildingModel::SetInFog(bool value) {
  // The way back multiplies by 1 / 0.25 = 4: a channel of 0.8 goes to 0.2 and returns to 0.8.
  if (std::exchange(isInFog, value) != value) Shade(value ? kFogLight : 1 / kFogLight);
}

void BuildingModel::Shade(float light) {
  if (!model) return;
  auto shade = [light](Color& color) {
    color = {color.r * light, color.g * light, color.b * light, color.a};
  };
  for (auto* part : model->AllInChildren<MeshRenderer>(true)) shade(part->color);
  for (auto* part : model->AllInChildren<SpriteRenderer>(true)) shade(part->color);
}

SceneObject* BuildingModel::Part(std::string_view name) const {
  return GameUtils::GetTranformChildByName(model, name);
}

void BuildingModel::RefreshState(BuildingState state) {
  SwitchPart(Part("building"), state == BuildingState::BUILDING || state == BuildingState::UPGRADING);
}

void BuildingModel::ShowUpLevel() {
  SceneObject* grade = baseData ? Part("grade") : nullptr;
  // ShowLevel uses the board without a test of its own, so it must not be reached when there is
  // none.
  if (!grade) return;
  const int row = baseData->buildingConfigID;
  SwitchPart(grade->Child("up"), baseData->state == BuildingState::NORMAL && baseData->level > 0 &&
                                     CityManager::instance().IsBuildingShowUpgradeArrow(row));
  ShowLevel(CityManager::IsBuildingShowLevelBoard(row) ? baseData->level : 0);
}

// One digit stands in the middle, two stand left and right: 7 fills "zhong", 23 puts 2 in "zuo"
// and 3 in "you". At 0 the board and all digits are hidden.
void BuildingModel::ShowLevel(int level) {
  SceneObject* grade = Part("grade");
  auto show = [&](std::string_view place, int digit) {
    SceneObject* part = grade->Child(place);
    auto* renderer = part ? part->Get<SpriteRenderer>() : nullptr;
    if (renderer) renderer->SetSprite(digit >= 0 ? Concat("level_", digit) : "");
    SwitchPart(part, digit >= 0);
  };
  constexpr int kNone = -1;
  SwitchPart(grade->Child("muban"), level > 0);
  show("zhong", level > 0 && level < 10 ? level : kNone);
  show("zuo", level >= 10 ? level / 10 : kNone);
  show("you", level >= 10 ? level % 10 : kNone);
}

void BuildingModel::ShowFoodModel(int showType) {
  if (showType < 0 || showType > 2) return;
  // The stages add up: 0 shows neither part, 1 only the second, 2 both.
  SwitchPart(Part("building_farm_01"), showType > 1);
  SwitchPart(Part("building_farm_02"), showType > 0);
}

void BuildingModel::ShowLight() {
  SwitchPart(Part("building_light"), false);
}
