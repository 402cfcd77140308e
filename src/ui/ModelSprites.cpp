/*
 * Hands out sprite names for model pictures and draws a picture only when no sprite has its name
 * yet. Both sizes go through Drawn, which keeps them in one atlas, added to the SpriteLibrary on
 * the first call.
 */
#include "ui/ModelSprites.h"

#include "engine/models/Models.h"
#include "engine/theme/Sprites.h"

namespace {

std::string Drawn(std::string name, std::string_view model, int pixels) {
  static const std::shared_ptr<Atlas> drawn = [] {
    auto atlas = std::make_shared<Atlas>("ModelSprites");
    SpriteLibrary::Add(atlas);
    return atlas;
  }();
  // The name is the only key, so the two sizes need different prefixes.
  if (!SpriteLibrary::Has(name)) {
    Sprite sprite;
    sprite.name = name;
    sprite.texture = Models::Picture(model, pixels);
    sprite.size = {static_cast<float>(pixels), static_cast<float>(pixels)};
    drawn->Add(std::move(sprite));
  }
  return name;
}

}  // namespace

std::string ModelSprites::Of(std::string_view model) {
  return Drawn(Concat("model_", model), model, 256);
}

std::string ModelSprites::Large(std::string_view model) {
  return Drawn(Concat("model_large_", model), model, 512);
}
