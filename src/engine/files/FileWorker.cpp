#include "engine/files/FileWorker.h"

#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>

#include "engine/values/Log.h"

namespace {

struct Queue {
  std::mutex mutex;
  std::condition_variable changed;
  std::deque<std::function<void()>> waiting;
  bool isBusy = false;

  Queue() {
    std::thread([this] { Run(); }).detach();
  }
  void Run() {
    std::unique_lock lock(mutex);
    while (true) {
      changed.wait(lock, [this] { return !waiting.empty(); });
      auto work = std::move(waiting.front());
      waiting.pop_front();
      isBusy = true;
      lock.unlock();
      work();
      work = nullptr;
      lock.lock();
      isBusy = false;
      changed.notify_all();
    }
  }
};

// Never destroyed: the worker waits in it until the process is gone.
Queue& TheQueue() {
  static auto* queue = new Queue;
  return *queue;
}

}  // namespace

void FileTask::Cancel() {
  cancelled = true;
  done.store(true, std::memory_order_release);
}

std::shared_ptr<FileTask> FileWorker::Start(Work work) {
  auto task = std::make_shared<FileTask>();
  Queue& queue = TheQueue();
  std::lock_guard lock(queue.mutex);
  queue.waiting.push_back([task, work = std::move(work)] {
    bool isSuccess = false;
    try {
      isSuccess = !task->IsCancelled() && work(*task);
    } catch (const std::exception& error) {
      Log::Error("a file task failed: ", error.what());
    }
    task->success = isSuccess && !task->IsCancelled();
    task->done.store(true, std::memory_order_release);
  });
  queue.changed.notify_all();
  return task;
}

void FileWorker::Finish() {
  Queue& queue = TheQueue();
  std::unique_lock lock(queue.mutex);
  queue.changed.wait(lock, [&] { return queue.waiting.empty() && !queue.isBusy; });
}
