/*
 * Records drawing on the screen as steps in `next`, with copies of its vertices and batches, and
 * hands it to the wrapped renderer late or not at all. Present compares `next` with `shown`; if
 * they differ, Send plays what is left and the two swap places. A recorded frame has to begin with
 * Clear of the screen, which alone sets the target that Send draws to.
 */
#include "engine/drawing/StillFrames.h"

#include <algorithm>
#include <cstring>

#include "engine/device/Display.h"

bool StillFrames::IsScreen(const TexturePage& page) {
  return &page == Display::Screen().get();
}

// Once all steps are sent, a page may change freely, as no waiting draw can still see it.
bool StillFrames::IsUsed(const TexturePage& page) const {
  return sent < next.steps.size() &&
         std::any_of(next.batches.begin(), next.batches.begin() + static_cast<ptrdiff_t>(next.used),
                     [&](const Batch& batch) { return batch.page.get() == &page; });
}

void StillFrames::Clear(TexturePage& target, uint32_t color) {
  if (!IsScreen(target)) {
    // Waiting draws must see the page as it was when they were recorded, so they go out before it
    // changes.
    if (IsUsed(target)) Send();
    ++target.version;
    return renderer->Clear(target, color);
  }
  if (!isCompared) return renderer->Clear(target, color);
  // Whatever waited is painted over.
  for (size_t i = 0; i < next.used; ++i) next.batches[i].page.reset();
  next.steps.assign(1, {Step::Clear, color});
  next.filled = next.used = sent = 0;
  next.screen = target.shared_from_this();
}

void StillFrames::ClearDepth(TexturePage& target) {
  if (!IsScreen(target) || !isCompared) return renderer->ClearDepth(target);
  next.steps.push_back({Step::ClearDepth});
}

void StillFrames::Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
                       std::span<const Batch> batches) {
  if (!IsScreen(target)) {
    const bool showsScreen =
        std::ranges::any_of(batches, [](const Batch& batch) { return IsScreen(*batch.page); });
    // A batch that shows the screen needs the pixels that still wait.
    if (showsScreen || IsUsed(target)) Send();
    ++target.version;
    return renderer->Draw(target, vertices, batches);
  }
  if (!isCompared) return renderer->Draw(target, vertices, batches);
  next.steps.push_back({Step::Draw, 0, vertices.size(), batches.size()});
  const size_t filled = next.filled + vertices.size();
  // Room at least doubles: with 90 of 100 filled, 20 more make it 200. Growing may move the
  // vertices, so steps keep counts, not pointers.
  if (filled > next.vertices.size()) next.vertices.resize(std::max(filled, next.vertices.size() * 2));
  std::ranges::copy(vertices, next.vertices.begin() + static_cast<ptrdiff_t>(next.filled));
  next.filled = filled;
  if (next.batches.size() < next.used + batches.size()) next.batches.resize(next.used + batches.size());
  std::ranges::copy(batches, next.batches.begin() + static_cast<ptrdiff_t>(next.used));
  next.used += batches.size();
}

void StillFrames::Send() {
  size_t vertex = 0, batch = 0;
  for (size_t i = 0; i < next.steps.size(); ++i) {
    const Step& step = next.steps[i];
    if (i >= sent) {
      switch (step.kind) {
        case Step::Clear:
          renderer->Clear(*next.screen, step.color);
          break;
        case Step::ClearDepth:
          renderer->ClearDepth(*next.screen);
          break;
        case Step::Draw:
          renderer->Draw(*next.screen, {next.vertices.data() + vertex, step.vertices},
                         {next.batches.data() + batch, step.batches});
          break;
      }
    }
    // Sent steps count too: after a draw of 6 vertices, the next one starts at vertex 6 even if
    // the first is skipped.
    vertex += step.vertices;
    batch += step.batches;
  }
  sent = next.steps.size();
}

void StillFrames::Read(TexturePage& page) {
  if (IsScreen(page)) Send();
  renderer->Read(page);
}

bool StillFrames::EqualsShown() {
  if (next.screen != shown.screen || next.steps != shown.steps || next.used != shown.used ||
      next.filled != shown.filled) {
    return false;
  }
  auto differs = [this](size_t i) {
    return std::memcmp(&next.vertices[i], &shown.vertices[i], sizeof(DeviceVertex)) != 0;
  };
  // Trying the vertex that differed last time often spares the scan from the start.
  if (moved < next.filled && differs(moved)) return false;
  for (moved = 0; moved < next.filled && !differs(moved);) ++moved;
  if (moved < next.filled) return false;
  for (size_t i = 0; i < next.used; ++i) {
    const Batch &now = next.batches[i], &before = shown.batches[i];
    // The same page with a newer version has been drawn into since, so it looks different.
    if (now.page != before.page || now.page->version != shown.versions[i] || IsScreen(*now.page) ||
        now.clip != before.clip || now.depth != before.depth || now.indices != before.indices) {
      return false;
    }
  }
  return true;
}

void StillFrames::Present(TexturePage& screen) {
  constexpr int kAtFirst = 30, kEvery = 8;  // two of so many, as one is compared with the one before
  isStill = isCompared && EqualsShown();
  differing = isStill ? 0 : differing + 1;
  // The steps stay in `next` until the next Clear drops them.
  if (isStill) return;
  Send();
  renderer->Present(screen);
  std::swap(shown, next);
  shown.versions.clear();
  for (size_t i = 0; i < shown.used; ++i) shown.versions.push_back(shown.batches[i].page->version);
  // After the swap these belong to an older frame, whose textures needn't be kept alive.
  for (size_t i = 0; i < next.used; ++i) next.batches[i].page.reset();
  next.steps.clear();
  next.filled = next.used = sent = 0;
  // At 32 differing frames the next is recorded but meets an empty `shown`; at 33 the following
  // one has a real predecessor. From 34 to 39 nothing is recorded.
  isCompared = differing < kAtFirst || differing % kEvery < 2;
}

void StillFrames::Reset() {
  Forget();
  renderer->Reset();
}
