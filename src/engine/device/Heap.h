// How the program's memory is handed out, where the system's own way costs frames.
#pragma once

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace Heap {

// Panels and scenes come and go, and the memory of one serves the next: giving it back to the system and
// fetching it again makes long frames.
inline void KeepFreed() {
#ifdef __GLIBC__
  mallopt(M_MMAP_THRESHOLD, 4 << 20);
  mallopt(M_TRIM_THRESHOLD, 32 << 20);
  mallopt(M_TOP_PAD, 1 << 20);
#endif
}

}  // namespace Heap
