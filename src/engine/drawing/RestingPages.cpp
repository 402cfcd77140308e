#include "engine/drawing/RestingPages.h"

#include <sys/mman.h>
#include <unistd.h>

#include <cstdlib>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/drawing/TexturePage.h"
#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/scene/SpareTime.h"
#include "engine/scene/Time.h"

namespace {

constexpr double kUnchanged = 30;  // seconds
constexpr double kPause = 1;       // between two pages
constexpr uint32_t kChanges = 64;  // so many later ones are worth storing it anew

struct Watched {
  std::weak_ptr<TexturePage> page;
  uint32_t version = 0;  // as it was seen last
  double since = 0;      // when that was seen first, or when it was tried
  uint32_t stored = 0;   // the version that lies in a file
};

// The one that is being stored. It is held here, since only the main thread may free a page.
struct Storing {
  std::shared_ptr<TexturePage> page;
  uint32_t version = 0;
  std::shared_ptr<FileTask> task;
  std::shared_ptr<int> file;
};

struct State {
  std::mutex mutex;
  std::vector<std::weak_ptr<TexturePage>> fresh;  // guarded
  std::vector<Watched> watched;
  size_t next = 0;
  double pauseUntil = 0;
  Storing storing;
};
// Never destroyed: the last pages go after it would have.
State& The() {
  static auto* state = new State;
  return *state;
}

// A file without a name, which goes with its last user. Below 0: there is no room for it.
int Store(std::string name, std::span<const std::byte> bytes) {
  const int file = mkstemp(name.data());
  if (file < 0) return file;
  unlink(name.c_str());
  while (!bytes.empty()) {
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written <= 0) {
      close(file);
      return -1;
    }
    bytes = bytes.subspan(static_cast<size_t>(written));
  }
  return file;
}

void Begin(const std::shared_ptr<TexturePage>& page) {
  auto file = std::make_shared<int>(-1);
  const std::string name = Files::PersistentFolder() / "pictures-XXXXXX";
  auto task = FileWorker::Start([name, bytes = std::as_bytes(page->pixels), file](auto&) {
    *file = Store(name, bytes);
    return *file >= 0;
  });
  The().storing = {page, page->version, std::move(task), std::move(file)};
}

// The file takes the memory's place, at the same address.
void Finish() {
  const Storing done = std::exchange(The().storing, {});
  if (*done.file < 0) return;
  const std::span<uint32_t> pixels = done.page->pixels;
  if (done.page->version == done.version && mmap(pixels.data(), pixels.size_bytes(), PROT_READ | PROT_WRITE,
                                                 MAP_PRIVATE | MAP_FIXED, *done.file, 0) != MAP_FAILED) {
    for (Watched& one : The().watched) {
      if (one.page.lock() == done.page) one.stored = done.version;
    }
  }
  close(*done.file);
}

bool IsDue(Watched& one, const TexturePage& page) {
  const double now = Time::UnscaledNow();
  if (std::exchange(one.version, page.version) != page.version) one.since = now;
  const bool isNew = page.version - one.stored >= (one.stored > 0 ? kChanges : 1);
  if (!isNew || now - one.since < kUnchanged) return false;
  one.since = now;
  return true;
}

const bool isAdded = SpareTime::Add([] {
  State& state = The();
  if (state.storing.task && !state.storing.task->IsDone()) return false;
  if (state.storing.task) Finish();
  const double now = Time::UnscaledNow();
  if (now < state.pauseUntil) return false;
  state.pauseUntil = now + kPause;
  {
    std::lock_guard lock(state.mutex);
    for (auto& page : std::exchange(state.fresh, {})) state.watched.push_back({page, 0, now});
  }
  std::erase_if(state.watched, [](const Watched& one) { return one.page.expired(); });
  for (size_t i = 0; i < state.watched.size(); ++i) {
    Watched& one = state.watched[++state.next % state.watched.size()];
    const std::shared_ptr<TexturePage> page = one.page.lock();
    if (!page || !IsDue(one, *page)) continue;
    Begin(page);
    break;
  }
  return false;
});

}  // namespace

void RestingPages::Watch(const std::shared_ptr<TexturePage>& page) {
  std::lock_guard lock(The().mutex);
  The().fresh.push_back(page);
}
