// Pictures of models as the camera of the world map sees them: what stands on the map is drawn from these,
// since thousands of sprites cost less than hundreds of solids.
//
//   MapSprite* tree = object->Add<MapSprite>();
//   tree->SetPicture(MapPicture::Of("tree_1"));
//
// The object stands where the model's middle touches the ground. The light falls as it does in the city.
#pragma once

#include <memory>
#include <string_view>

#include "engine/drawing/Renderable.h"

struct MapPicture {
  std::shared_ptr<Texture> texture;
  Vector2 low, high;  // of the picture around the object's place, in units along the screen

  // Drawn when it is first asked for, which takes some milliseconds, and kept.
  static std::shared_ptr<const MapPicture> Of(std::string_view model, float scale = 1, float degrees = 0);
};

class MapSprite : public Renderable {
  COMPONENT(MapSprite, Renderable, color, flipX)
 public:
  void SetPicture(std::shared_ptr<const MapPicture> value) { picture = std::move(value); }
  const std::shared_ptr<const MapPicture>& Picture() const { return picture; }

  Color color;  // tints it
  bool flipX = false;

  void Draw(Painter& painter) override;

 private:
  std::shared_ptr<const MapPicture> picture;
};
