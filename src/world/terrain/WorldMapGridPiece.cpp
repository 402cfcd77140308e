/*
 * Keeps sprites for the pieces of land in the grids that are in view. Show compares the new grids
 * with the old ones, takes sprites back from those that left and queues the pieces of those that
 * came; WorkOff gives out sprites from that queue, some in each frame. HideGrid and ShowOneGrid
 * mark single tiles as covered, and a piece with a covered tile gets no sprite. InitData has to
 * come before Show, which does nothing without a root.
 */
#include "world/terrain/WorldMapGridPiece.h"

#include "engine/drawing/MeshRenderer.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"

REGISTER_COMPONENT(WorldMapGridPiece)

namespace {

// So that a long jump fills the view over a few frames, the middle first.
constexpr size_t kMostPerFrame = 60;

// Rounds down, where plain division rounds towards zero: with 240, tile -1 belongs to block -1 and
// tile -241 to block -2. Otherwise the blocks on both sides of zero would run together.
int FloorDiv(int value, int divisor) {
  return value >= 0 ? value / divisor : -1 - (-1 - value) / divisor;
}

std::shared_ptr<const MapPicture> PictureOf(int look) {
  // Sized at the first call and not again, so the looks have to be complete by then.
  static std::vector<std::shared_ptr<const MapPicture>> pictures(LandLayout::Looks().size());
  auto& picture = pictures[static_cast<size_t>(look)];
  if (!picture) {
    const LandLayout::Look& known = LandLayout::Looks()[static_cast<size_t>(look)];
    picture = MapPicture::Of(known.model, known.scale);
  }
  return picture;
}

const std::shared_ptr<Mesh>& Disc() {
  static const auto disc = [] {
    constexpr int kCorners = 14;
    auto mesh = std::make_shared<Mesh>();
    for (int i = 0; i < kCorners; ++i) {
      const float angle = static_cast<float>(i) / kCorners * 2 * kPi;
      mesh->vertices.push_back({std::cos(angle), 0, std::sin(angle)});
      // A fan around corner 0: the first two corners make no triangle, each later one adds one, 12
      // in all. The radius is 1, so RaiseLand sets the size by scaling.
      if (i > 1) mesh->triangles.insert(mesh->triangles.end(), {0, i, i - 1});
    }
    mesh->ShapeChanged();
    return mesh;
  }();
  return disc;
}

}  // namespace

void WorldMapGridPiece::DrawPictures() {
  // The results are dropped; asking is enough to have each picture made and kept.
  for (size_t look = 0; look < LandLayout::Looks().size(); ++look) PictureOf(static_cast<int>(look));
}

void WorldMapGridPiece::InitData(SceneObject* pieceRoot) {
  // Forgets whatever an earlier scene left behind. The root is set afterwards, since this call
  // empties it.
  DestoryOnLeaveWorld();
  root = pieceRoot;
}

void WorldMapGridPiece::DestoryOnLeaveWorld() {
  shownGrids.clear();
  waiting.clear();
  spare.clear();  // the sprites go with the scene
  covered.clear();
  islets.clear();
  root = nullptr;
  isFirstView = true;
}

WorldMapGridPiece::GridInfo WorldMapGridPiece::GetGridInfo(int worldX, int worldY) {
  GridInfo info;
  info.serverId = WorldMap::instance().worldServerlist.GetServerId(worldX, worldY);
  // Without a kingdom the type stays PLAIN and no layout is looked up.
  if (info.serverId < 1) return info;
  const Vector2Int tile = WorldServerList::ResizeToMapPos(worldX, worldY);
  info.type = LandLayout::At(tile.x, tile.y).TypeAt(tile.x % LandLayout::kSize, tile.y % LandLayout::kSize);
  return info;
}

// ---- the view

WorldMapGridPiece::Grid WorldMapGridPiece::Fill(Vector2Int at) {
  constexpr int kCell = LandLayout::kCell, kSize = LandLayout::kSize;
  const Vector2Int first{at.x * kCell, at.y * kCell};
  Grid grid;
  grid.corner = {FloorDiv(first.x, kSize) * kSize, FloorDiv(first.y, kSize) * kSize};
  // Such a grid has no layout, but no pieces either, so Put doesn't meet the null pointer.
  if (WorldMap::instance().worldServerlist.GetServerId(first.x, first.y) < 1) return grid;
  const Vector2Int tile = WorldServerList::ResizeToMapPos(first.x, first.y);
  grid.layout = &LandLayout::At(tile.x, tile.y);
  for (int piece :
       grid.layout->PiecesIn((first.x - grid.corner.x) / kCell, (first.y - grid.corner.y) / kCell)) {
    grid.pieces.push_back({piece, nullptr});
  }
  return grid;
}

void WorldMapGridPiece::Show(const std::vector<Vector2Int>& grids) {
  if (!root) return;
  std::unordered_map<int64_t, Grid> before = std::exchange(shownGrids, {});
  std::vector<int64_t> added;
  for (Vector2Int at : grids) {
    const int64_t key = Key(at.x, at.y);
    // The entry moves over as it is and keeps its sprites, so nothing flickers or is queued again
    // while the camera glides.
    if (auto known = before.extract(key)) {
      shownGrids.insert(std::move(known));
    } else {
      shownGrids.emplace(key, Fill(at));
      added.push_back(key);
    }
  }
  // What is left here has gone out of view. Its sprites are taken back before WorkOff, which can
  // then reuse them instead of creating new ones.
  for (auto& [key, grid] : before) {
    for (Shown& shown : grid.pieces) Take(shown);
  }
  for (int64_t key : added) {
    const Grid& grid = shownGrids[key];
    // Queued by key and number, not by pointer, since the grid may be gone before its turn comes.
    for (size_t i = 0; i < grid.pieces.size(); ++i) waiting.emplace_back(key, static_cast<int>(i));
  }
  // The first view is filled behind the clouds.
  WorkOff(std::exchange(isFirstView, false) ? waiting.size() : kMostPerFrame);
}

void WorldMapGridPiece::OnFrame() {
  if (!waiting.empty()) WorkOff(kMostPerFrame);
}

void WorldMapGridPiece::WorkOff(size_t most) {
  // The entry is removed in the loop's step, so continue drops it too. Skipped entries don't count
  // towards the limit, but a piece that Put refuses does.
  for (; most > 0 && !waiting.empty(); waiting.pop_front()) {
    auto grid = shownGrids.find(waiting.front().first);
    if (grid == shownGrids.end()) continue;  // it has left the view meanwhile
    Shown& shown = grid->second.pieces[static_cast<size_t>(waiting.front().second)];
    if (shown.sprite) continue;
    Put(grid->second, shown);
    --most;
  }
}

// The piece must not have a sprite yet, or that one would be lost; both callers check. A covered
// piece stays without and leaves the queue, and ShowOneGrid brings it back later.
void WorldMapGridPiece::Put(const Grid& grid, Shown& shown) {
  const LandLayout::Piece& piece = grid.layout->GetPiece(shown.piece);
  if (!root || IsCovered(grid, piece)) return;
  if (spare.empty()) {
    shown.sprite = SceneObject::Create("piece", root)->Add<MapSprite>();
  } else {
    shown.sprite = spare.back();
    spare.pop_back();
  }
  shown.sprite->object->SetLocalPosition({static_cast<float>(grid.corner.x) + piece.place.x, 0,
                                          static_cast<float>(grid.corner.y) + piece.place.y});
  // A spare sprite may come from quite another piece, so place, picture and tint are all set anew.
  shown.sprite->SetPicture(PictureOf(piece.look));
  shown.sprite->color = Color::Rgb(LandLayout::Looks()[piece.look].tint);
}

void WorldMapGridPiece::Take(Shown& shown) {
  if (!shown.sprite) return;
  shown.sprite->SetPicture(nullptr);
  // The piece gives its sprite up at the same time, so taking twice can't put one sprite among the
  // spare ones twice.
  spare.push_back(std::exchange(shown.sprite, nullptr));
}

// ---- making room for points

bool WorldMapGridPiece::IsCovered(const Grid& grid, const LandLayout::Piece& piece) const {
  if (covered.empty()) return false;
  for (int x = 0; x < piece.size; ++x) {
    for (int y = 0; y < piece.size; ++y) {
      if (covered.contains(Key(grid.corner.x + piece.tile.x + x, grid.corner.y + piece.tile.y + y)))
        return true;
    }
  }
  return false;
}

// What stands on a tile, if its first tile is in view.
WorldMapGridPiece::Shown* WorldMapGridPiece::Find(int worldX, int worldY, const Grid*& grid) {
  constexpr int kCell = LandLayout::kCell, kSize = LandLayout::kSize;
  const Vector2Int corner{FloorDiv(worldX, kSize) * kSize, FloorDiv(worldY, kSize) * kSize};
  const Vector2Int tile = WorldServerList::ResizeToMapPos(worldX, worldY);
  const LandLayout& layout = LandLayout::At(tile.x, tile.y);
  const int number = layout.PieceAt(worldX - corner.x, worldY - corner.y);
  if (number < 0) return nullptr;
  const Vector2Int first = layout.GetPiece(number).tile;
  auto found = shownGrids.find(Key(FloorDiv(corner.x + first.x, kCell), FloorDiv(corner.y + first.y, kCell)));
  if (found == shownGrids.end()) return nullptr;
  grid = &found->second;
  for (Shown& shown : found->second.pieces) {
    if (shown.piece == number) return &shown;
  }
  return nullptr;
}

void WorldMapGridPiece::HideGrid(int worldX, int worldY) {
  // Marked first, so that a piece still waiting in the queue is refused when its turn comes.
  covered.insert(Key(worldX, worldY));
  const Grid* grid = nullptr;
  if (Shown* shown = Find(worldX, worldY, grid)) Take(*shown);
  if (GetGridInfo(worldX, worldY).type == ToolWorld::LAKE) RaiseLand(worldX, worldY);
}

// One disc a tile; those of neighbours run together, since all their banks lie below all their grass.
void WorldMapGridPiece::RaiseLand(int worldX, int worldY) {
  constexpr int kAboveWater = -95;
  Ref<SceneObject>& islet = islets[Key(worldX, worldY)];
  if (islet || !root) return;
  const Vector2Int tile = WorldServerList::ResizeToMapPos(worldX, worldY);
  // Compared by address: there is one black layout, and its land has colours of its own.
  const bool isBlack = &LandLayout::At(tile.x, tile.y) == &LandLayout::Black();
  islet = SceneObject::Create("islet", root);
  islet->SetLocalPosition({static_cast<float>(worldX) + 0.5f, 0, static_cast<float>(worldY) + 0.5f});
  for (bool isGrass : {false, true}) {
    auto* disc = SceneObject::Create("land", islet)->Add<MeshRenderer>();
    disc->SetMesh(Disc());
    disc->color =
        isBlack ? Color::Rgb(isGrass ? 0x857B70 : 0x6D6157) : Color::Rgb(isGrass ? 0xA9CA69 : 0xD8CF93);
    // Tiles lie 1 apart, so discs of 0.86 overlap with their neighbours' and leave no gap; the
    // bank shows 0.26 around them.
    const float radius = isGrass ? 0.86f : 1.12f;
    disc->object->SetLocalScale({radius, 1, radius});
    disc->SetSortingOrder(kAboveWater + isGrass);
  }
}

void WorldMapGridPiece::ShowOneGrid(int worldX, int worldY) {
  // The mark has to go before Put, which checks it. If a point still stands on another tile of the
  // same piece, Put refuses, and the piece returns only when the last one has left.
  if (covered.erase(Key(worldX, worldY)) == 0) return;
  if (auto islet = islets.extract(Key(worldX, worldY)); islet && islet.mapped()) islet.mapped()->Destroy();
  const Grid* grid = nullptr;
  if (Shown* shown = Find(worldX, worldY, grid); shown && !shown->sprite) Put(*grid, *shown);
}
