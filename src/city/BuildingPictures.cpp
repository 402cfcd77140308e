/*
 * Gives the sprite name of a building's model and, when no sprite has that name, draws the model
 * once into an atlas of its own that the sprite library searches from then on.
 */
#include "city/BuildingPictures.h"

#include "engine/Models.h"
#include "engine/Sprites.h"

std::string BuildingPictures::Of(const ConfBuilding::Item& row) {
  static const std::shared_ptr<Atlas> drawn = [] {
    auto atlas = std::make_shared<Atlas>("BuildingPictures");
    SpriteLibrary::Add(atlas);
    return atlas;
  }();
  std::string name = Concat("building_", row.Model);
  if (!SpriteLibrary::Has(name)) {
    constexpr int kPixels = 192;
    Sprite sprite;
    sprite.name = name;
    sprite.texture = Models::Picture(row.Model, kPixels);
    sprite.size = {kPixels, kPixels};
    drawn->Add(std::move(sprite));
  }
  return name;
}
