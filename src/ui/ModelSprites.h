// Pictures of models for panels: buildings, troops. Each is drawn when it is first asked for.
//
//   icon->SetSprite(ModelSprites::Of(row.Model));
#pragma once

#include <string>
#include <string_view>

struct ModelSprites {
  // The name of its sprite, "model_castle". An atlas may bring its own under that name.
  static std::string Of(std::string_view model);
  // The same for a picture that fills half a screen.
  static std::string Large(std::string_view model);
};
