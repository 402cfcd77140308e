/*
 * Sends waves of light outwards from the buildings whose rings the changed message brought.
 * OnFrame starts the waves and drops old ones, and Draw turns each wave's age into a number of
 * steps, asks SideAt where each side of the ring stands then, and hands the side to DrawSide. The
 * shapes gather in a Ground, which paints them when it goes out of scope. Without rings nothing is
 * started or drawn.
 */
#include "world/territory/WorldMapTerritoryMovingLines.h"

#include <cmath>
#include <initializer_list>

#include "core/MsgDef.h"
#include "engine/scene/Time.h"
#include "world/terrain/WorldView.h"

REGISTER_COMPONENT(WorldMapTerritoryMovingLines)

namespace {

using LineEdge = AllianceBuildEdges::LineEdge;

constexpr int kOrder = -85;              // below the borders
// A wave outlives the pause by about two seconds, so the next one starts while the last is still
// fading, and no more than two run at once.
constexpr double kPause = 5, kLife = 7;  // seconds
constexpr float kStepsPerSecond = 2;
constexpr float kLine = 0.13f, kTrail = 2;  // tiles
constexpr float kLineAlpha = 0.6f, kTrailAlpha = 0.34f, kGlowAlpha = 0.16f;

// Draws on the ground by places of the map. All quads go out in one call.
class Ground {
 public:
  // Takes the pixels of the map's origin and of one tile along each axis, from which the private
  // ToPixels reckons every corner. This holds only while the camera's projection is linear,
  // without perspective. The map's y is the scene's z.
  explicit Ground(Painter& painter) : painter(painter) {
    vertices.clear();
    triangles.clear();
    origin = painter.ToPixels({});
    toX = painter.ToPixels({1, 0, 0}) - origin;
    toY = painter.ToPixels({0, 0, 1}) - origin;
  }
  // Nothing shows before this runs, so the painter has to outlive the Ground.
  ~Ground() {
    if (!triangles.empty()) painter.canvas.Triangles(Texture::White(), vertices, triangles);
  }

  // Triangles around the first corner. What lies between corners takes their colours.
  struct Corner {
    Vector2 place;
    Color color;
  };
  void Fan(std::initializer_list<Corner> corners) const {
    const auto from = static_cast<int>(vertices.size()), count = static_cast<int>(corners.size());
    for (const Corner& corner : corners)
      vertices.push_back({ToPixels(corner.place), {0.5f, 0.5f}, corner.color});
    // Indices count from this fan's first vertex, since all fans share one list. Four corners give
    // the triangles 0-1-2 and 0-2-3.
    for (int i = 1; i + 1 < count; ++i) triangles.insert(triangles.end(), {from, from + i, from + i + 1});
  }
  // Fades towards the edges of its square.
  void Glow(Vector2 middle, float size, const Color& color) const {
    const float half = size / 2;
    const Color clear = color.WithAlpha(0);
    const Corner first{middle + Vector2(-half, -half), clear};
    // The first outer corner comes again at the end to close the square: six corners make four
    // triangles.
    Fan({{middle, color},
         first,
         {middle + Vector2(-half, half), clear},
         {middle + Vector2(half, half), clear},
         {middle + Vector2(half, -half), clear},
         first});
  }

 private:
  Vector2 ToPixels(Vector2 place) const { return origin + toX * place.x + toY * place.y; }

  Painter& painter;
  Vector2 origin, toX, toY;
  // Kept for their memory; drawing doesn't nest.
  inline static std::vector<Vertex> vertices;
  inline static std::vector<int> triangles;
};

// A line with a light that trails behind it, towards the building.
void DrawSide(const Ground& ground, int side, const LineEdge& line, const Color& color, float strength) {
  const bool isVertical = side == AllianceBuildEdges::Left || side == AllianceBuildEdges::Right;
  // Towards the building is up the axis from the left and bottom sides and down it from the
  // others: a right side at 12 has its depth of 2 at 10.
  const float inwards = side == AllianceBuildEdges::Left || side == AllianceBuildEdges::Bottom ? 1 : -1;
  const float middle = (line.start + line.end) / 2;
  auto at = [&](float along, float depth) {
    const float across = line.across + inwards * depth;
    return isVertical ? Vector2(across, along) : Vector2(along, across);
  };
  const Color bright = color.WithAlpha(kLineAlpha * strength), clear = color.WithAlpha(0);
  ground.Fan({{at(line.start, 0), bright},
              {at(line.end, 0), bright},
              {at(line.end, kLine), bright},
              {at(line.start, kLine), bright}});
  // Brightest at the middle of the line and clear at the other corners. The limits at middle keep
  // the two deep corners from crossing on short sides: on one from 0 to 3 both stand at 1.5, on
  // one from 0 to 10 they stand at 8 and 2.
  ground.Fan({{at(middle, kLine), color.WithAlpha(kTrailAlpha * strength)},
              {at(line.end, kLine), clear},
              {at(std::max(line.end - kTrail, middle), kTrail), clear},
              {at(std::min(line.start + kTrail, middle), kTrail), clear},
              {at(line.start, kLine), clear}});
}

bool IsOnHalf(float place) {
  // Halves are exact in floating point, so a plain comparison will do.
  return place - std::floor(place) == 0.5f;
}

}  // namespace

// An end that has far to go to its next place doesn't sweep across: it grows from beside it.
bool WorldMapTerritoryMovingLines::SideAt(const std::vector<LineEdge>& edges, float steps, LineEdge& line) {
  // A place is blended from two steps, so a side with a single entry is never shown.
  if (edges.size() < 2) return false;
  steps = std::clamp(steps, 0.0f, static_cast<float>(edges.size() - 1));
  // Stays one short of the last entry so that step + 1 exists. With four entries, 1.25 steps give
  // step 1 and part 0.25, while 3 or more give step 2 and part 1, which is the last ring itself.
  const size_t step = std::min(static_cast<size_t>(steps), edges.size() - 2);
  // Once it has met another building's ring it stays away.
  for (size_t i = 0; i <= step + 1; ++i) {
    // The step it is heading for counts too, so the side goes as soon as it would move towards a
    // gap, and a later entry with a line doesn't bring it back.
    if (!edges[i].hadLine) return false;
  }
  const LineEdge &from = edges[step], &to = edges[step + 1];
  const float part = steps - static_cast<float>(step);
  const bool isOnHalf = IsOnHalf(from.across);
  // From 3 to 6.5 the start would cross 3.5 tiles within one step; it sets out from 6 instead. A
  // start that moves outwards gives a negative difference and is blended as it is.
  const float start = to.start - from.start < 1 ? from.start
                      : isOnHalf                ? to.start - 0.5f
                                                : std::floor(to.start);
  // The mirror image: from 9 to 5.5 the end sets out from 6.
  const float end = from.end - to.end < 1 ? from.end : isOnHalf ? to.end + 0.5f : std::ceil(to.end);
  line = {to.index, true, Lerp(from.across, to.across, part), Lerp(start, to.start, part),
          Lerp(end, to.end, part)};
  return true;
}

void WorldMapTerritoryMovingLines::OnEnable() {
  Renderable::OnEnable();
  SetSortingOrder(kOrder);
  Listen(MsgDef::MSG_WT_MOVINGLINE_CHANGED, &WorldMapTerritoryMovingLines::OnTerritoryChanged);
  Listen(MsgDef::MSG_WT_MOVINGLINE_REMOVE, &WorldMapTerritoryMovingLines::OnTerritoryRemove);
}

void WorldMapTerritoryMovingLines::OnDisable() {
  Unlisten(MsgDef::MSG_WT_MOVINGLINE_CHANGED, &WorldMapTerritoryMovingLines::OnTerritoryChanged);
  Unlisten(MsgDef::MSG_WT_MOVINGLINE_REMOVE, &WorldMapTerritoryMovingLines::OnTerritoryRemove);
  Renderable::OnDisable();
}

void WorldMapTerritoryMovingLines::OnTerritoryChanged(const Message& message) {
  // Only the pointer is kept, so the sender's rings must live until the remove message. Waves
  // under way carry on along the new rings.
  if (auto* rings = MsgDef::MSG_WT_MOVINGLINE_CHANGED.In(message)) allBuildEdge = rings;
}

void WorldMapTerritoryMovingLines::OnTerritoryRemove(const Message&) {
  allBuildEdge = nullptr;
  waves.clear();
}

void WorldMapTerritoryMovingLines::OnFrame() {
  if (!allBuildEdge) return;
  const double now = Time::UnscaledNow();
  std::erase_if(waves, [now](double start) { return now - start >= kLife; });
  // startEffectTime begins far in the past, so the first frame with rings starts a wave at once.
  if (now - startEffectTime <= kPause) return;
  startEffectTime = now;
  waves.push_back(now);
}

void WorldMapTerritoryMovingLines::Draw(Painter& painter) {
  if (!allBuildEdge || waves.empty()) return;
  const WorldView view = WorldView::Of(painter.camera);
  const Ground ground(painter);
  for (const AllianceBuildEdges& building : *allBuildEdge) {
    constexpr float kWidest = 10;  // from its middle to a ring's corner
    // Spares the work for buildings out of sight.
    if (!view.Sees(building.center, kWidest)) continue;
    for (double start : waves) {
      const float steps = static_cast<float>(Time::UnscaledNow() - start) * kStepsPerSecond;
      // It comes and goes softly.
      const float left = static_cast<float>(kLife) * kStepsPerSecond - steps;
      // Full after the first step, half a second in, and fading over the last two of the 14 steps:
      // at step 13 one is left, which gives 0.5.
      const float strength = Clamp01(steps) * Clamp01(left / 2);
      // A ring is as many tiles wide as the steps it has run, so the glow keeps just inside it
      // while it grows. The lower limit stops a negative size at the very start.
      ground.Glow(building.center, std::max(steps - 0.1f, 0.0f), color.WithAlpha(kGlowAlpha * strength));
      for (int side = 0; side < 4; ++side) {
        LineEdge line;
        if (SideAt(building.allEdges[static_cast<size_t>(side)], steps, line)) {
          DrawSide(ground, side, line, color, strength);
        }
      }
    }
  }
}
