// The program's memory. The system finds it page by page, when something is first written there; all at once
// and ahead of the frame that needs it costs a tenth of that.
//
//   Heap::MakeReady(std::as_writable_bytes(page->pixels));
#pragma once

#include <cstddef>
#include <span>

namespace Heap {

// Panels and scenes come and go, and the memory of one serves the next: giving it back to the system and
// fetching it again makes long frames.
void KeepFreed();
// After each frame: what allocations take next is made ready.
void GrowAhead();
// Nothing in the memory changes, so whoever has it may use it meanwhile, or free it.
void MakeReady(std::span<std::byte> memory);

}  // namespace Heap
