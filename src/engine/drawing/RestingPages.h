// Pictures stay ready for the whole game, and most of them aren't looked at for long. The pixels of a page
// that hasn't changed for a while lie in a file instead of in memory: whoever reads them gets them as always,
// and a device that runs short of memory can take back what nobody reads. Nothing has to be drawn or loaded
// again.
#pragma once

#include <memory>

struct TexturePage;

struct RestingPages {
  // From now on it may rest. Any thread.
  static void Watch(const std::shared_ptr<TexturePage>& page);
};
