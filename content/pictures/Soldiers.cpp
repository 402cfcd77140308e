/*
 * Renders each marching figure into one sheet of pictures and saves it as a PNG. For each step the
 * figure's mesh is built once, then photographed from every direction by a small studio of lens,
 * solid and ground, and each picture is pasted into its cell. Both targets use the one main
 * canvas: the sheet is begun first, and each picture begins and ends inside it. The finished sheet
 * is read back as pixels and written; the first file that fails ends the work.
 */
#include "Soldiers.h"

#include <SDL_image.h>

#include <cstdio>

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/models/FigureSheet.h"
#include "engine/models/MarchFigures.h"

namespace {

using Sheet = FigureSheet;

// Drawn so many times as large and then mixed down, which smooths the edges.
constexpr int kFiner = 2;
// The tilt of the map's camera, and the side from which the city is seen too.
constexpr Vector3 kLens{36, 45, 0};

// The share of a motion that has passed starts at 0 and stops short of 1: four steps would give 0,
// .25, .5 and .75, so a repeated walk has no doubled pose. The motion that isn't running gets -1.
Pose PoseOf(int step) {
  auto part = [&](int first, int count) {
    return static_cast<float>(step - first) / static_cast<float>(count);
  };
  if (step == Sheet::kStand) return {};
  if (step < Sheet::kAttack) return {part(Sheet::kWalk, Sheet::kWalkSteps), -1};
  return {-1, part(Sheet::kAttack, Sheet::kAttackSteps)};
}

struct Studio {
  SceneObject* lens = SceneObject::CreateTemplate("lens");
  SceneObject* solid = SceneObject::CreateTemplate("solid");
  SceneObject* ground = SceneObject::CreateTemplate("shadow");
  Camera* camera = lens->Add<Camera>();
  MeshRenderer* figure = solid->Add<MeshRenderer>();
  ShadowRenderer* shadow = ground->Add<ShadowRenderer>();

  ~Studio() {
    for (SceneObject* object : {lens, solid, ground}) object->DestroyNow();
  }

  // A picture of so many pixels, with the figure's feet where the sheet wants them.
  std::shared_ptr<Texture> Take(int width, int height) {
    // The size in memory only; the camera below still reckons with the cell's own size.
    auto picture = Texture::Target(width * kFiner, height * kFiner);
    camera->target = picture;
    const auto tall = static_cast<float>(height);
    // Half the height that is seen, in units, so that one unit fills kPixelsPerUnit pixels of the
    // cell.
    camera->orthographicSize = tall / Sheet::kPixelsPerUnit / 2;
    lens->SetLocalEuler(kLens);
    const Matrix& view = lens->World();
    // Needs the lens turned first, since it moves along its own axes. With a kFoot of .2 it would
    // rise by .3 of the height, which leaves the origin .2 above the lower edge.
    lens->SetLocalPosition(view.y * (tall * (0.5f - Sheet::kFoot) / Sheet::kPixelsPerUnit) - view.z * 10);
    const Mesh::Box& bounds = figure->GetMesh()->Bounds();
    // The factor 2.4 on a half is 1.2 times the full extent. The cap keeps an outstretched arm or
    // weapon from widening the shadow beyond 1.2 units.
    shadow->size = Vector2{std::min(bounds.half.x, 0.5f), bounds.half.z} * 2.4f;
    ground->SetLocalPosition(solid->ToWorld({bounds.center.x, 0, bounds.center.z}));

    Canvas& canvas = Canvas::Main();
    canvas.Begin(picture, {0, 0, 0, 0});
    Painter painter(canvas, *camera);
    shadow->Draw(painter);
    figure->Draw(painter);
    canvas.End();
    return picture;
  }
};

std::shared_ptr<Texture> Draw(const MarchFigure& figure) {
  // Rounded up, so that a part of a pixel isn't cut off: 40.2 becomes 41.
  const int width = static_cast<int>(std::ceil(figure.size.x * Sheet::kPixelsPerUnit));
  const int height = static_cast<int>(std::ceil(figure.size.y * Sheet::kPixelsPerUnit));
  auto sheet = Texture::Target(width * Sheet::kColumns, height * Sheet::kRows);
  Canvas& canvas = Canvas::Main();
  canvas.Begin(sheet, {0, 0, 0, 0});
  Studio studio;
  for (int step = 0; step < Sheet::kSteps; ++step) {
    Solids solids(7);  // the same grain in each pose
    figure.build(solids, PoseOf(step), figure.rank);
    studio.figure->SetMesh(solids.Finish());
    for (int direction = 0; direction < Sheet::kDirections; ++direction) {
      // From away from the viewer over to the right and round.
      const Vector3 turned{0, 225 + 45 * static_cast<float>(direction), 0};
      studio.solid->SetLocalEuler(turned);
      studio.ground->SetLocalEuler(turned);
      auto picture = studio.Take(width, height);
      const Sheet::Place place = Sheet::At(direction, step);
      // Row 0 lies at the greatest height: with 4 rows of 50 pixels its lower edge is at 150.
      const auto left = static_cast<float>(place.column * width),
                 low = static_cast<float>((Sheet::kRows - 1 - place.row) * height);
      const float right = left + static_cast<float>(width), top = low + static_cast<float>(height);
      canvas.Quad(picture, {{left, low}, {left, top}, {right, top}, {right, low}}, {0, 0, 1, 1}, {}, {});
    }
  }
  canvas.End();
  return sheet;
}

}  // namespace

bool DrawSoldiers(const std::filesystem::path& folder) {
  for (const MarchFigure& figure : MarchFigures()) {
    auto sheet = Draw(figure);
    std::vector<uint32_t> pixels = sheet->Pixels();
    const std::string file = (folder / figure.sheet).string() + ".png";
    // The surface borrows the vector's memory, so `pixels` has to live until the surface is freed.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), sheet->Width(), sheet->Height(),
                                                              32, sheet->Width() * 4, SDL_PIXELFORMAT_RGBA32);
    const bool isSaved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    if (!isSaved) return std::fprintf(stderr, "%s can't be written\n", file.c_str()), false;
  }
  return true;
}
