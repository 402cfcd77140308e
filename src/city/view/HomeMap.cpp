/*
 * Turns the city's buildings into views and carries out what is done to them by hand. MapInit
 * fills views over several frames, with ShowBuilding making or refreshing a single one. A new
 * building goes from NewBuild through a search for ground to BeginPlacing, and ClearOnBuilding
 * takes it away again. These steps and the moves share curBuilding; when LineBuilding isn't empty,
 * a move brings a whole run of road along. Touches are answered from the models first and from the
 * ground cell after that.
 */
#include "city/view/HomeMap.h"

#include "city/view/CityCameraController.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/CoroutineTool.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/bundles/AssetLoader.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/input/Physics.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptClass.h"
#include "engine/theme/Sprites.h"
#include "player/UserQueue.h"
#include "ui/BackKey.h"
#include "ui/UIManager.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(HomeMap)
SCRIPT_CLASS(HomeMap, curBuilding, GetBuildingByID, IsPlacing, GetTouchPoint, GetTouchBuild)

namespace {

constexpr const char* kBoards = "BuildingAtlas";  // what the level boards show
constexpr float kFarthest = 1000;
// Points are taken to the nearest cell, so half a cell less gives the one in which they lie.
constexpr Vector3 kHalfCell{0.5f, 0, 0.5f};
// The id of the building that is being placed. MapInit passes over it, and NewBuild doesn't enter
// its view in views.
constexpr int64_t kPlacingId = 1;

std::optional<Vector3> GroundAt(const Camera& camera, Vector2 screen) {
  auto hit = Physics::Raycast(camera.ScreenRay(screen), LayerMask(LayerCityFloor), kFarthest);
  return hit ? std::optional(hit->point) : std::nullopt;
}

// Where a building starts whose middle lies in the middle of the screen.
std::optional<Cell> MiddleOfView(const Camera& camera, const ConfBuilding::Item& row) {
  auto ground = GroundAt(camera, camera.PixelSize() / 2);
  if (!ground) return std::nullopt;
  // nearbyint takes halves to the even number by default: a middle at 10.7 gives the start 10 for
  // size 1, 9 for size 2 and 8 for size 3.
  auto startOf = [](float middle, int size) {
    return static_cast<int>(std::floor(middle) - std::nearbyint(static_cast<float>(size) * 0.5f));
  };
  return Cell{startOf(ground->x, row.GridX), startOf(ground->z, row.GridY)};
}

// How far away the ray meets a model above its ground; none when it misses it.
std::optional<float> Meet(const Ray& ray, const SceneObject& model) {
  constexpr float kAboveGround = 0.2f;
  const Vector3 along = ray.direction.Normalized();
  const float lowest = model.Position().y + kAboveGround;
  std::optional<float> nearest;
  for (const MeshRenderer* part : model.AllInChildren<MeshRenderer>()) {
    const Mesh* mesh = part->GetMesh().get();
    if (!mesh) continue;
    const Matrix& world = part->object->World();
    const Mesh::Box& box = mesh->Bounds();
    const Vector3 away = world * box.center - ray.origin;
    // The three half axes of the box in world space, added up, are at least as long as its half
    // diagonal. A sphere of this radius therefore holds the whole mesh, even when it is turned or
    // scaled.
    const float radius =
        (world.x * box.half.x).Length() + (world.y * box.half.y).Length() + (world.z * box.half.z).Length();
    // Without its share along the ray, away is the shortest way from the ray's line to the centre
    // of the sphere.
    if ((away - along * away.Dot(along)).Length() > radius) continue;
    for (size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
      auto corner = [&](size_t n) {
        return world * mesh->vertices[static_cast<size_t>(mesh->triangles[i + n])];
      };
      const Vector3 a = corner(0), ab = corner(1) - a, ac = corner(2) - a, across = along.Cross(ac);
      const float slant = ab.Dot(across);
      // The ray runs along the plane of the triangle, or the triangle has no area; dividing by
      // slant would give nonsense. Both signs of slant pass, so a triangle counts from either
      // face.
      if (std::abs(slant) < 1e-6f) continue;
      const Vector3 from = ray.origin - a, turned = from.Cross(ab);
      const float u = from.Dot(across) / slant, v = along.Dot(turned) / slant;
      // u and v are the shares of the edges ab and ac at the meeting point. It lies inside when
      // neither is negative and they add up to at most 1.
      if (u < 0 || v < 0 || u + v > 1) continue;
      const float distance = ac.Dot(turned) / slant;
      if ((ray.origin + along * distance).y > lowest)
        nearest = std::min(nearest.value_or(distance), distance);
    }
  }
  return nearest;
}

// The action is taken by value because a coroutine keeps its parameters between frames, while a
// reference could outlive its target. When the wait runs out, the action is dropped without a
// call.
Routine AwaitBuildings(std::function<void()> action) {
  constexpr double kLongestWait = 5;
  const double start = Time::Now();
  while (!HomeMap::instance || !HomeMap::instance->AreBuildingsShown()) {
    if (Time::Now() - start > kLongestWait) co_return;
    co_await NextFrame();
  }
  action();
}

}  // namespace

void HomeMap::OnceShown(std::function<void()> action) {
  CoroutineTool::DoIe(AwaitBuildings(std::move(action)));
}

void HomeMap::OnCreate() {
  instance = this;
  // The grid and the back key keep these functions outside the map, so each holds a Ref and tests
  // it before use.
  CityGrid::isInBlack = [map = Ref<HomeMap>(this)](int x, int y) { return map && map->IsInBlack(x, y); };
  BackKey::scene = [map = Ref<HomeMap>(this)] {
    // A building left where there is no room has no buttons that the key could close.
    if (!map || !map->curBuilding || !map->curBuilding->Moving) return false;
    map->ClearOnBuilding();
    return true;
  };
}

void HomeMap::OnStart() {
  Listen(MsgDef::MSG_BUILD_NEW, &HomeMap::AddBuildByServer);
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &HomeMap::OnLoginMsg);
  Listen(MsgDef::MSG_PRELOAD_SCENE, &HomeMap::PreLoadScene);
  Listen(MsgDef::MSG_QUEUE_UPDATE, &HomeMap::OnQueueUpdate);
  AudioManager::instance().PlayBG(AudioManager::music_city);
  auto keep = [](const std::shared_ptr<Atlas>& atlas) {
    if (atlas) SpriteLibrary::Add(atlas);
  };
  AssetLoader::LoadAsset<Atlas>(kBoards, keep, true);
  HideFloor();
  // Old views have to go before MapInit starts, since it skips each building that already has one.
  ClearBuilding();
  filling = StartRoutine(MapInit());
}

void HomeMap::OnDestroy() {
  AssetLoader::UnloadAsset(kBoards);
  CityGrid::isInBlack = nullptr;
}

// ---- the views

// Those that aren't shown yet. One building a frame, so that a large city doesn't hold up the first ones.
Routine HomeMap::MapInit() {
  areBuildingsShown = false;
  co_await NextFrame();
  // The list is made in one go and shown over many frames. A building can disappear in between, so
  // Refs are kept and tested again before use.
  std::vector<Ref<BaseBuilding>> buildings, decorations;
  for (const auto& [id, building] : CityManager::instance().MyAllBuildings()) {
    auto* row = GetBuildingByID(id) || building->id == kPlacingId ? nullptr : building->BuildData();
    if (row) (row->Recovery == 0 ? buildings : decorations).emplace_back(building.get());
  }
  for (BaseBuilding* building : buildings) {
    if (building) ShowBuilding(*building);
    co_await NextFrame();
  }
  // Set before the decorations, so whoever waits in OnceShown needn't wait for them.
  areBuildingsShown = true;
  constexpr size_t kDecorationsAFrame = 3;
  for (size_t i = 0; i < decorations.size(); ++i) {
    if (decorations[i]) ShowBuilding(*decorations[i]);
    // With seven decorations it pauses after the third and the sixth.
    if ((i + 1) % kDecorationsAFrame == 0) co_await NextFrame();
  }
}

// Calling it again for the same id reuses the view and brings its data and position up to date.
BaseUIBuilding& HomeMap::ShowBuilding(BaseBuilding& building) {
  BaseUIBuilding* view = GetBuildingByID(building.id);
  if (!view) view = SceneObject::Create(std::to_string(building.id), buildingParent)->Add<BaseUIBuilding>();
  views[building.id] = view;
  view->InitData(building, buildingParent);
  view->object->SetLocalPosition(building.GetPos());
  CityManager::instance().PutDownBuilding(building);
  return *view;
}

void HomeMap::ClearBuilding() {
  for (const Ref<BaseUIBuilding>& view : views.Values()) {
    if (view) view->DelBuilding();
  }
  // The building being placed has no entry in views, so the loop above doesn't reach it.
  if (IsPlacing()) curBuilding->DelBuilding(false);
  views.clear();
}

void HomeMap::OnLoginMsg(const Message&) {
  // Two fillings at once would both write to views and to areBuildingsShown, so the earlier one
  // ends first.
  filling.Stop();
  filling = StartRoutine(MapInit());
}

void HomeMap::PreLoadScene(const Message&) {
  ClearBuilding();
}

// Only the buildings that do this work show it at once. The others look at their own once a second.
void HomeMap::OnQueueUpdate(const Message& message) {
  // The index is the type of the queue: type 7 leads to HOSPITAL, and type 10 is past the end and
  // ignored. A new queue type needs its entry at the matching place.
  constexpr int kWorkshops[] = {0,
                                0,
                                BuildingType::RESEARCH_INSTITUTE,
                                BuildingType::MOB_CAMP,
                                BuildingType::GUNNER_CAMP,
                                BuildingType::RIDER_CAMP,
                                BuildingType::RIFLEMAN_CAMP,
                                BuildingType::HOSPITAL,
                                BuildingType::BLACKSMITH,
                                BuildingType::GATE};
  auto* queue = MsgDef::MSG_QUEUE_UPDATE.In(message);
  if (!queue || queue->type < 0 || queue->type >= static_cast<int>(std::size(kWorkshops))) return;
  const CityManager& city = CityManager::instance();
  std::vector<BaseBuilding*> concerned = city.OfType(kWorkshops[queue->type]);
  // Building work concerns the site itself, so it replaces whatever the table gave.
  if (BaseBuilding* site = city.Building(queue->targetId); site && queue->type == UserQueue::BUILDING) {
    concerned = {site};
  }
  for (BaseBuilding* building : concerned) building->DataUpdate(nullptr);
}

void HomeMap::AddBuildByServer(const Message& message) {
  auto* building = MsgDef::MSG_BUILD_NEW.In(message);
  auto* row = building ? building->BuildData() : nullptr;
  if (!row) return;
  AudioManager::instance().PlayEffect(AudioManager::building_startbuild);
  BaseUIBuilding& view = ShowBuilding(*building);
  PlayLandingEffect(view.object->Position(), row->GridX, row->GridY);
  if (building->IsRoad()) ProposeNextRoad(*building);
}

// Roads are long, so the next piece waits to be placed as soon as one is built.
void HomeMap::ProposeNextRoad(const BaseBuilding& piece) {
  Dispatcher::Send(MsgDef::MSG_ROAD_UPDATEPOS);
  const CityManager& city = CityManager::instance();
  const int type = piece.BuildData()->BuildingType;
  if (city.GetBuildingCountByType(type) >= city.GetAllowBuildCountByType(type)) return;
  // This may be none when the piece is surrounded; NewBuild then starts from the middle of the
  // screen. The direction is remembered in nextRoad even if there is no camera.
  std::optional<Cell> cell = nextRoad.After(piece);
  CityCameraController* camera = CityCameraController::Instance;
  if (!camera) return;
  if (BaseUIBuilding* view = NewBuild(piece.buildingConfigID, cell)) {
    camera->MoveToTransCenter(view->object->Position(), true, 0.2f);
  }
}

void HomeMap::PlayLandingEffect(Vector3 pos, int Gridx, int Gridy) const {
  SceneObject* effect =
      EffectManage::GetItem_worldPos(EffectManage::effect_build_land, pos - Vector3(0, 1, 0));
  if (effect) BaseUIBuilding::FitEffect(*effect, Gridx, Gridy, 0.5f);
}

// ---- under the finger

Vector3 HomeMap::GetTouchPoint(Vector2 screenpos, Vector3 wuchai) {
  auto ground = MCamera ? GroundAt(*MCamera, screenpos) : std::nullopt;
  return ground ? *ground - object->LocalPosition() - wuchai : Vector3();
}

// A house whose roof or tower is under the finger, and not what lies behind it.
BaseBuilding* HomeMap::SeenAt(Vector2 screenpos, const BaseBuilding* except) const {
  if (!MCamera) return nullptr;
  const Ray ray = MCamera->ScreenRay(screenpos);
  BaseBuilding* seen = nullptr;
  float nearest = kFarthest;
  for (auto& [id, view] : views) {
    BaseBuilding* building = view ? view->BaseData() : nullptr;
    if (!building || building == except || !view->Model() || !view->object->IsActive()) continue;
    const std::optional<float> distance = Meet(ray, *view->Model());
    if (!distance || *distance >= nearest) continue;
    nearest = *distance;
    seen = building;
  }
  // The kind and the fog are checked after the search and not during it. A decoration or a fogged
  // house in front thus gives none, and not the house behind it.
  auto* row = seen ? seen->BuildData() : nullptr;
  const Cell cell = MapUtil::GetPointByPointId(seen ? seen->pos : 0);
  return row && row->Recovery == 0 && !IsInBlack(cell.x, cell.y) ? seen : nullptr;
}

BaseBuilding* HomeMap::GetTouchBuild(Vector2 screenpos, bool isDrag) {
  BaseBuilding* seen = SeenAt(screenpos);
  // With the map at the origin, ground at x 10.7 becomes 10.2 and ground at 10.2 becomes 9.7; both
  // are nearest to cell 10.
  const Vector3 point = GetTouchPoint(screenpos, kHalfCell);
  if (isDrag && curBuilding) {
    // What is being dragged comes before all else, even where another model covers it on the
    // screen.
    if (seen == curBuilding || curBuilding->IsPointInMovingBuilding(point)) return curBuilding;
    for (BaseBuilding* piece : LineBuilding) {
      if (piece && piece->IsPointInMovingBuilding(point)) return piece;
    }
  }
  // A model wins over the cell beneath the finger, because a tall house covers ground that belongs
  // to others behind it.
  if (seen) return seen;
  const CityManager& city = CityManager::instance();
  BaseBuilding* found = city.GetBuildingByPoint(point);
  auto* row = found ? found->BuildData() : nullptr;
  constexpr int kUntouchable = 5;
  if (!row || row->Recovery == kUntouchable) return nullptr;
  // Decorations, whose Recovery isn't 0, are given back only if CanPutDown agrees.
  return row->Recovery != 0 && !city.CanPutDown(found) ? nullptr : found;
}

bool HomeMap::IsInLine(const BaseBuilding* building) const {
  // LineBuilding can hold Refs that have become empty, and a null building would match those.
  return building && std::any_of(LineBuilding.begin(), LineBuilding.end(),
                                 [&](BaseBuilding* piece) { return piece == building; });
}

// ---- a new building

BaseUIBuilding* HomeMap::NewBuild(int buildingID, std::optional<Cell> defaultPos) {
  Camera* camera = Camera::Main();
  auto* row = CityManager::GetBuildData(buildingID);
  if (!camera || !row) return nullptr;
  const bool isOffered = !defaultPos;
  if (isOffered) defaultPos = MiddleOfView(*camera, *row);
  if (!defaultPos) return nullptr;
  // The old selection is settled while curBuilding still points to it, because MoveEnd and
  // IsPlacing both look there. One that was itself being placed is removed.
  if (curBuilding) {
    curBuilding->Select(false);
    MoveEnd(true);
    if (IsPlacing()) curBuilding->DelBuilding(true);
  }
  CityManager& city = CityManager::instance();
  auto made = std::make_unique<BaseBuilding>(buildingID);
  // This state is what IsPlacing looks for.
  made->state = BuildingState::OnBuilding;
  made->id = kPlacingId;
  made->pos = MapUtil::GetPointId(*defaultPos);
  curBuilding = &city.Add(std::move(made));

  auto* view = SceneObject::Create(std::to_string(kPlacingId), buildingParent)->Add<BaseUIBuilding>();
  view->InitData(*curBuilding, buildingParent);
  view->object->SetLocalPosition(curBuilding->GetPos());
  // What the player hasn't chosen himself is not hidden behind a house.
  std::function<bool(Cell)> isSeen = [this, placed = curBuilding](Cell start) {
    Camera* camera = Camera::Main();
    if (!camera || !placed) return true;
    const Cell away = start - placed->StartPos();
    const Vector3 middle =
        placed->GetPos() + Vector3(static_cast<float>(away.x), 0, static_cast<float>(away.y));
    return !SeenAt(Vector2(camera->WorldToScreen(middle)), placed.Get());
  };
  auto begin = [this, placed = curBuilding](int pos, bool isFree) {
    // The selection may have changed while the search ran, and its result must not move another
    // building.
    if (placed && placed == curBuilding) BeginPlacing(pos, isFree);
  };
  search.Stop();
  search = StartRoutine(city.FindPutDown(defaultPos->x, defaultPos->y, row->GridX, row->GridY, begin,
                                         isOffered ? isSeen : nullptr));
  return view;
}

// Without free ground the player goes on looking where the building is.
void HomeMap::BeginPlacing(int pos, bool isFree) {
  if (isFree) {
    // The new cell has to be set before GetPos is read below, since the selection, the drag and
    // the camera all start from that point.
    curBuilding->pos = pos;
    curBuilding->BuildMoveByServer(nullptr);
  }
  CityCameraController* camera = CityCameraController::Instance;
  if (camera) camera->CurDragBuilding = curBuilding;
  const Vector3 middle = curBuilding->GetPos();
  curBuilding->Select(true);
  curBuilding->MoveStart(middle);
  curBuilding->Move(middle);
  if (camera) camera->MoveToTransCenter(middle, true, 0.2f);
  if (BaseUIBuilding* view = curBuilding->UICompent) {
    UIManager::instance().OpenUI(UIConst::BuildingConfirmPanel, {view->object, curBuilding.Get()});
  }
}

void HomeMap::ClearOnBuilding() {
  // The search goes first; otherwise it could still call BeginPlacing after the building has been
  // put back.
  search.Stop();
  if (curBuilding && curBuilding->Moving && !IsPlacing()) {  // left where there is no room
    MoveEnd(true);
    curBuilding->Select(false);
  }
  HideFloor();
  if (!IsPlacing()) return;
  curBuilding->DelBuilding(true);
  curBuilding = nullptr;
}

// ---- moving

void HomeMap::MoveStart(Vector3 tarPoint) {
  if (!curBuilding) return;
  std::erase(LineBuilding, nullptr);
  for (BaseBuilding* piece : LineBuilding) {
    piece->MovingStartPos = piece->MovingPos();
    // MovingStart stays as the base for the whole drag, while pos_Moving changes with each step of
    // MoveLine.
    piece->MovingStart = piece->pos_Moving = MapUtil::GetPointId(piece->MovingPos());
    piece->Moving = true;
    if (piece->UICompent) piece->UICompent->ShowMovingSeq();
    CityManager::instance().PutUpBuilding(*piece);
  }
  curBuilding->MoveStart(tarPoint);
}

void HomeMap::Move(Vector3 tarPoint) {
  if (!curBuilding) return;
  if (LineBuilding.empty()) {
    curBuilding->Move(tarPoint);
  } else {
    MoveLine(tarPoint);
  }
}

void HomeMap::MoveLine(Vector3 tarPoint) {
  std::erase(LineBuilding, nullptr);
  curBuilding->Move(tarPoint);
  // The shift counts from the start of the drag and not from the last step, so repeated calls
  // don't add up. If curBuilding went from (10, 4) to (12, 4), a piece that started at (11, 4)
  // goes to (13, 4).
  const Cell moved = curBuilding->MovingPos() - MapUtil::GetPointByPointId(curBuilding->MovingStart);
  for (BaseBuilding* piece : LineBuilding) {
    piece->pos_Moving = MapUtil::GetPointId(MapUtil::GetPointByPointId(piece->MovingStart) + moved);
    piece->SetMovingPos();
  }
  ShowLineSel(LineHasRoom() ? ShowGreen : ShowRed);
}

void HomeMap::ShowLineSel(ShowBuildType type) {
  std::erase(LineBuilding, nullptr);
  if (LineBuilding.empty() || !curBuilding) return;
  Vector3 middle;
  for (BaseBuilding* piece : LineBuilding) middle += piece->GetMovingPos();
  const auto count = static_cast<float>(LineBuilding.size());
  // The run is straight, so an equal x in two of its pieces means that it lies along z. Three
  // pieces at x 5 then get a mark of 1 by 3 around their average position.
  const bool isAlongZ = LineBuilding.front()->MovingPos().x == curBuilding->MovingPos().x;
  ShowBuildSel(type, isAlongZ ? Vector2(1, count) : Vector2(count, 1), middle / count);
}

// A run of road ends as a whole, a single building by itself. One that is being placed isn't ended
// here; it stays up until ClearOnBuilding or its own panel deals with it.
void HomeMap::MoveEnd(bool reBack) {
  if (!curBuilding) return;
  if (!LineBuilding.empty()) {
    EndLine(reBack);
  } else if (curBuilding->CanDrag() && !IsPlacing()) {
    curBuilding->MoveEnd(reBack);
  }
}

bool HomeMap::LineHasRoom() {
  std::erase(LineBuilding, nullptr);
  return std::all_of(LineBuilding.begin(), LineBuilding.end(),
                     [](BaseBuilding* piece) { return CityManager::instance().CanPutDownMoving(*piece); });
}

// With room the move is requested, whatever reBack says. Without room the pieces stay in the air,
// or return to their old places if reBack is set.
void HomeMap::EndLine(bool reBack) {
  const bool hasRoom = LineHasRoom();
  if (!hasRoom && !reBack) return;
  // LineHasRoom has just dropped the empty Refs, so no pointer here is null. The copy is needed
  // because the line is cleared before its pieces are put down.
  std::vector<BaseBuilding*> pieces(LineBuilding.begin(), LineBuilding.end());
  LineBuilding.clear();
  for (BaseBuilding* piece : pieces) {
    piece->Moving = false;
    if (piece->UICompent) piece->UICompent->HideMovingSeq();
    if (!hasRoom) piece->ResetPos(nullptr);
  }
  if (!hasRoom) return;
  CityManager::instance().BuildingsMoveRequest(pieces);
  HideFloor();
  curBuilding->Select(true);
}

// ---- fog

void HomeMap::SetBlackGridData(const std::string& areas) {
  if (!blackGrid) return;
  if (areas.empty()) {
    blackGrid->SetActive(false);
    return Dispatcher::Send(MsgDef::MSG_TIP_VISIBLE_CHANGE);
  }
  if (areas == blackGridValue) return;
  blackGridValue = areas;
  blackGrid->SetActive(true);
  // Everything is closed first, so an area that has dropped out of the text doesn't stay open. The
  // mesh is made anew once, after all rows are entered.
  blackGrid->SetAllData(false);
  const std::vector<int> open = NumberList(areas);
  for (const ConfBuildingGrid::Item& row : ConfigLoader::Get<ConfBuildingGrid>().dict) {
    if (std::find(open.begin(), open.end(), row.Grid) != open.end()) blackGrid->SetData(row.Id, true);
  }
  blackGrid->UpdateMesh();
  Dispatcher::Send(MsgDef::MSG_TIP_VISIBLE_CHANGE);
}

bool HomeMap::IsInBlack(int x, int y) const {
  // A fog object that is switched off hides nothing, which is how an empty text lifts the fog.
  return blackGrid && blackGrid->object->IsActive() && blackGrid->IsInBlack(x, y);
}

std::array<int, 2> HomeMap::GetGressLevel() {
  std::array<int, 2> levels{5, 10};
  std::vector<int> numbers = Parameters::Ints("CityGridUnlock");
  // Put in order, so 12 and 8 become {8, 12}. With fewer than two numbers 5 and 10 stay, and
  // further numbers are ignored.
  if (numbers.size() >= 2) levels = {std::min(numbers[0], numbers[1]), std::max(numbers[0], numbers[1])};
  return levels;
}
