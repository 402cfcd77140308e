#include "ui/ModelSprites.h"

#include "engine/models/Models.h"
#include "engine/theme/Sprites.h"

std::string ModelSprites::Of(std::string_view model) {
  static const std::shared_ptr<Atlas> drawn = [] {
    auto atlas = std::make_shared<Atlas>("ModelSprites");
    SpriteLibrary::Add(atlas);
    return atlas;
  }();
  std::string name = Concat("model_", model);
  if (!SpriteLibrary::Has(name)) {
    constexpr int kPixels = 256;
    Sprite sprite;
    sprite.name = name;
    sprite.texture = Models::Picture(model, kPixels);
    sprite.size = {kPixels, kPixels};
    drawn->Add(std::move(sprite));
  }
  return name;
}
