/*
 * Compares the client's version with a wanted one, number by number from the left, so 1.10.0 is
 * above 1.9.5, which a comparison of the texts would deny.
 */
#include "data/bundles/Version.h"

#include <array>
#include <optional>

#include "engine/text/Text.h"
#include "sdk/nuvra/NuvraSettings.h"

static std::optional<std::array<int, 3>> NumbersOf(std::string_view version) {
  std::array<int, 3> numbers{};
  auto parts = Text::Split(version, '.');
  if (parts.size() != numbers.size()) return std::nullopt;
  for (size_t i = 0; i < parts.size(); ++i) {
    auto number = Text::Parse<int>(parts[i]);
    if (!number) return std::nullopt;
    numbers[i] = *number;
  }
  return numbers;
}

bool Version::IsMyVersionGreaterOrEqualTarget(std::string_view target) {
  auto mine = NumbersOf(NuvraSettings::clientVersion), wanted = NumbersOf(target);
  return mine && wanted && *mine >= *wanted;
}
