/*
 * Shows the painted ground of one block, with a child object for each layer of paint. OnCreate
 * makes the children, Show hands them the layout, and UpdatePosition puts the block in its place.
 * Each LandPaint then gathers the cells in view into one list of triangles when it is drawn; until
 * Show has been called it draws nothing.
 */
#include "world/terrain/WorldMapBlock.h"

#include "world/WorldMapDef.h"
#include "world/terrain/WorldView.h"

REGISTER_COMPONENT(WorldMapBlock)
REGISTER_COMPONENT(LandPaint)

namespace {
// Layers count up from here. A layer 5 would reach -95, where WorldMapGridPiece lays the banks of
// its islets.
constexpr int kGroundOrder = -100;
constexpr float kHalf = LandLayout::kSize / 2.0f;
}  // namespace

void WorldMapBlock::OnCreate() {
  for (int layer = 0; layer < LandLayout::kLayers; ++layer) {
    auto* paint = SceneObject::Create("paint", object)->Add<LandPaint>();
    paint->layer = layer;
    paint->SetSortingOrder(kGroundOrder + layer);
  }
}

void WorldMapBlock::Show(const LandLayout& layout) {
  // The children keep only a pointer, so the layout has to outlive them or be replaced by another
  // Show.
  for (LandPaint* paint : object->AllInChildren<LandPaint>(true)) paint->layout = &layout;
}

void WorldMapBlock::UpdatePosition(Vector2Int block) {
  // The object stands in the block's middle: with 240 tiles, block 0 is at 120 and block -1 at
  // -120.
  auto middle = [](int at) { return static_cast<float>(at * LandLayout::kSize) + kHalf; };
  object->SetLocalPosition({middle(block.x), 0, middle(block.y)});
}

void LandPaint::Draw(Painter& painter) {
  if (!layout) return;
  const WorldView view = WorldView::Of(painter.camera);
  const Matrix& world = object->World();
  const Vector2 corner{world.origin.x - kHalf, world.origin.z - kHalf};
  // Some of what is painted reaches into the next cell.
  constexpr float kCell = LandLayout::kCell, kOver = 9;
  const float reach = view.Reach() + (layer > 0 ? kOver : 0);
  auto cell = [](float at) {
    return std::clamp(static_cast<int>(std::floor(at / kCell)), 0, LandLayout::kCells - 1);
  };
  const Vector2 low = view.middle - corner - Vector2(reach, reach),
                high = view.middle - corner + Vector2(reach, reach);
  // Has to come before the loops: cell() clamps, so a block out of view would otherwise go through
  // the cells at its edge.
  if (high.x < 0 || high.y < 0 || low.x >= LandLayout::kSize || low.y >= LandLayout::kSize) return;

  // One corner and the steps for one tile each way place all points without further calls to
  // ToPixels. This holds as long as a tile's step is the same everywhere on the screen, as with a
  // camera without perspective.
  const Vector2 origin = painter.ToPixels({corner.x, 0, corner.y});
  const Vector2 x = painter.ToPixels({corner.x + 1, 0, corner.y}) - origin;
  const Vector2 y = painter.ToPixels({corner.x, 0, corner.y + 1}) - origin;
  static std::vector<Vertex> vertices;  // kept for their memory; drawing doesn't nest
  static std::vector<int> triangles;
  vertices.clear();
  triangles.clear();
  for (int cellX = cell(low.x); cellX <= cell(high.x); ++cellX) {
    for (int cellY = cell(low.y); cellY <= cell(high.y); ++cellY) {
      const LandLayout::Paint& paint = layout->PaintOf(layer, cellX, cellY);
      if (paint.points.empty()) continue;
      const Vector2 half = (paint.high - paint.low) / 2;
      // Half the box's width when seen at 45 degrees to its sides: halves of 4 and 2 give 6 *
      // 0.7072 = 4.24.
      if (!view.Sees(corner + paint.low + half, (half.x + half.y) * 0.7072f)) continue;
      const auto first = static_cast<int>(vertices.size());
      for (size_t i = 0; i < paint.points.size(); ++i) {
        const Vector2 p = paint.points[i];
        vertices.push_back({origin + x * p.x + y * p.y, {0.5f, 0.5f}, paint.colors[i]});
      }
      // Each cell counts its points from 0, so they are moved behind those already gathered: after
      // 12 points, 2 becomes 14.
      for (int point : paint.triangles) triangles.push_back(first + point);
    }
  }
  if (!triangles.empty()) painter.canvas.Triangles(Texture::White(), vertices, triangles);
}
