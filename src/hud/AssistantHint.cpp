/*
 * Each AssistantHint adds its hints to one table sorted by firstRow, a function-local static that
 * is ready whichever file's globals are constructed first.
 */
#include "hud/AssistantHint.h"

#include <algorithm>

namespace {

std::vector<AssistantHints>& Table() {
  static std::vector<AssistantHints> hints;
  return hints;
}

}  // namespace

AssistantHint::AssistantHint(const AssistantHints& hints) {
  auto next = std::find_if(Table().begin(), Table().end(),
                           [&](const AssistantHints& other) { return hints.firstRow < other.firstRow; });
  Table().insert(next, hints);
}

const std::vector<AssistantHints>& AssistantHint::All() {
  return Table();
}
