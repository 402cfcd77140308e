// The assets that are part of the app, readable before any bundle has come: one plain bundle, "built-in", in
// the packaged folder.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/values/Value.h"

struct BuiltInAssets {
  // None when there is no such asset.
  static Value Load(std::string_view name);
  static std::optional<std::string> LayoutText(std::string_view name);
};
