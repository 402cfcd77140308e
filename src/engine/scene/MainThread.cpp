#include "engine/scene/MainThread.h"

#include <atomic>
#include <mutex>
#include <vector>

#include "engine/values/Log.h"

namespace {

struct Queue {
  std::mutex mutex;
  std::vector<std::function<void()>> posted;
  std::atomic<bool> filled{false};  // an idle frame takes no lock
};

// Never destroyed: a worker may still post while the program ends.
Queue& TheQueue() {
  static auto* queue = new Queue;
  return *queue;
}

}  // namespace

void MainThread::Post(std::function<void()> function) {
  Queue& queue = TheQueue();
  std::lock_guard lock(queue.mutex);
  queue.posted.push_back(std::move(function));
  queue.filled = true;
}

void MainThread::RunPosted() {
  Queue& queue = TheQueue();
  if (!queue.filled) return;
  std::vector<std::function<void()>> due;
  {
    std::lock_guard lock(queue.mutex);
    due.swap(queue.posted);
    queue.filled = false;
  }
  for (auto& function : due) Log::Guard("a function posted to the main thread", function);
}
