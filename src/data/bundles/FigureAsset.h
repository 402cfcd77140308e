// Figures by the names that tables give: from the bundles, or carved by name when no bundle has them.
#pragma once

#include <string>

class SceneObject;

struct FigureAsset {
  // A copy on the parent's origin, named like its asset, at once. None when the name is empty or its bundle
  // lacks it.
  static SceneObject* Place(const std::string& name, SceneObject* parent);
};
