#include "engine/device/Heap.h"

#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>

#include "engine/values/WorkThread.h"

#ifdef __GLIBC__
#include <malloc.h>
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
  mallopt(M_TOP_PAD, 2 * kLargePage);
  ready = End();
#endif
}

void Heap::GrowAhead() {
#ifdef __GLIBC__
  std::byte* end = End();
  if (end > ready) MakeReady({ready, end});
  ready = end;
#endif
}

void Heap::MakeReady(std::span<std::byte> memory) {
#ifdef MADV_POPULATE_WRITE
  static auto* thread = new WorkThread;
  thread->Add([memory] {
    // Only whole pages can be named.
    const auto start = reinterpret_cast<uintptr_t>(memory.data());
    const auto page = static_cast<uintptr_t>(getpagesize());
    const size_t skipped = std::min((page - start % page) % page, memory.size());
    const std::span<std::byte> whole = memory.subspan(skipped);
    madvise(whole.data(), whole.size(), MADV_HUGEPAGE);
    for (size_t at = 0; at < whole.size(); at += kLargePage) {  // others may want memory meanwhile
      madvise(&whole[at], std::min(kLargePage, whole.size() - at), MADV_POPULATE_WRITE);
    }
  });
#endif
}
