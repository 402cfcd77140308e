// Paints soft scenes out of gradients, ridges and lights. Places are 0 to 1 over the picture, y up.
#pragma once

#include <string>
#include <vector>

#include "engine/values/Math.h"

class Landscape {
 public:
  Landscape(int width, int height)
      : width(width), height(height), pixels(static_cast<size_t>(width * height)) {}

  void Sky(const Color& top, const Color& bottom);
  void Light(Vector2 at, float radius, const Color& color);  // fades to its edge
  void Disc(Vector2 at, float radius, const Color& color);
  // Hills up to `level`, rough by `roughness`; the same seed gives the same hills. Flat tops make them mesas.
  void Ridge(int seed, float level, float roughness, bool isFlat, const Color& top, const Color& bottom);
  // Dry land from above. Pictures of so many places in a row fit each other, the last the first too.
  void Ground(int place, int places, const Color& sand, const Color& grass);
  void Planks(const Color& wood, int count);
  // A sign of the interface, as if cut into the scene.
  void Sign(std::string_view icon, Vector2 at, float size, float alpha);
  void Vignette(float strength);

  bool Save(const std::string& file) const;  // as JPEG

 private:
  template<class Paint>
  void ForEach(const Paint& paint);
  int width, height;
  std::vector<Color> pixels;  // rows from the top
};
