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

#include "engine/drawing/PackedPictures.h"
#include "engine/drawing/Renderable.h"

// Its corners lie around the object's place, in units along the screen.
struct MapPicture : PackedPicture {
  // Buildings show the side that they show in the city. Who has to look along the map's own axes is turned by
  // so much more.
  static constexpr float kTurned = 90;

  // What isn't packed is drawn when it is first asked for, which takes some milliseconds, and kept. A figure
  // may lean: forward above 0.
  static std::shared_ptr<const MapPicture> Of(std::string_view model, float scale = 1, float degrees = 0,
                                              float lean = 0);

  // Only when it is packed or has been drawn before.
  static std::shared_ptr<const MapPicture> Known(std::string_view model, float scale, float degrees = 0,
                                                 float lean = 0);

  // At the place and in the size of an object.
  void Draw(Painter& painter, const SceneObject& object, const Color& color, bool flipX = false) const;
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
