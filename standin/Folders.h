// Where this checkout and what was built from it lie. Only programs of the developers' own know it.
//
// One source file holds the names, so that every other object can be shared between checkouts.
#pragma once

#include <string>

namespace Folders {
const std::string& Source();
const std::string& Build();
inline std::string Bundles() {
  return Build() + "/bundles";
}
// The tables and texts of content/ as the game reads them.
inline std::string Tables() {
  return Build() + "/content/tables";
}
}  // namespace Folders
