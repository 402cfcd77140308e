/*
 * Queues work for one detached thread; a single mutex guards the queue and both flags.
 */
#include "engine/values/WorkThread.h"

#include <thread>
#include <utility>

void WorkThread::Add(std::function<void()> work) {
  std::lock_guard lock(mutex);
  waiting.push_back(std::move(work));
  // Only the first call starts the thread.
  if (!std::exchange(isRunning, true)) std::thread([this] { Run(); }).detach();
  changed.notify_all();
}

void WorkThread::Finish() {
  std::unique_lock lock(mutex);
  changed.wait(lock, [this] { return waiting.empty() && !isBusy; });
}

void WorkThread::Run() {
  std::unique_lock lock(mutex);
  while (true) {
    changed.wait(lock, [this] { return !waiting.empty(); });
    std::function<void()> work = std::move(waiting.front());
    waiting.pop_front();
    isBusy = true;
    // Unlocked, so work can itself call Add.
    lock.unlock();
    work();
    // Captured objects die before Finish can return.
    work = nullptr;
    lock.lock();
    isBusy = false;
    changed.notify_all();
  }
}
