/*
 * Makes glibc keep freed memory, and has the system supply pages on a background thread before
 * they are used. KeepFreed has to run first, as it notes the heap's end from which GrowAhead
 * measures growth. Without glibc both do nothing.
 */
#include "engine/device/Heap.h"

#include <sys/mman.h>

#include <algorithm>

#include "engine/values/WorkThread.h"

#ifdef __GLIBC__
#include <malloc.h>
#include <unistd.h>
#endif

namespace {

constexpr size_t kLargePage = 2 << 20;

#ifdef __GLIBC__
std::byte* End() {
  return static_cast<std::byte*>(sbrk(0));
}
std::byte* ready = nullptr;
#endif

}  // namespace

void Heap::KeepFreed() {
#ifdef __GLIBC__
  mallopt(M_MMAP_THRESHOLD, 4 << 20);
  mallopt(M_TRIM_THRESHOLD, 32 << 20);
  mallopt(M_TOP_PAD, 4 * kLargePage);
  ready = End();
#endif
}

void Heap::GrowAhead() {
#ifdef __GLIBC__
  // The next few allocations would come too early for it.
  constexpr ptrdiff_t kBegun = kLargePage / 2;
  std::byte* end = End();
  // If the heap grew by 8 MiB, the first is skipped and the other 7 are made ready. Growth of up
  // to 1 MiB is left alone.
  if (end - ready > kBegun) MakeReady({ready + kBegun, end});
  ready = end;
#endif
}

void Heap::MakeReady(std::span<std::byte> memory) {
#ifdef MADV_POPULATE_WRITE
  static auto* thread = new WorkThread;
  thread->Add([memory] {
    // Starts at the next large page: memory that begins 0.5 MiB into one skips 1.5 MiB, and a
    // shorter piece leaves nothing to do.
    const size_t before = reinterpret_cast<uintptr_t>(memory.data()) % kLargePage;
    const size_t skipped = before == 0 ? 0 : std::min(kLargePage - before, memory.size());
    const std::span<std::byte> whole = memory.subspan(skipped);
    madvise(whole.data(), whole.size(), MADV_HUGEPAGE);
    for (size_t at = 0; at < whole.size(); at += kLargePage) {  // others may want memory meanwhile
      madvise(&whole[at], std::min(kLargePage, whole.size() - at), MADV_POPULATE_WRITE);
    }
  });
#endif
}
