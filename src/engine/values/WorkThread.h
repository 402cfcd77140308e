// A thread that does one piece of work after the other. It is never destroyed: it waits for more until the
// process is gone.
//
//   static auto* painting = new WorkThread;
//   painting->Add([job] { job->Paint(); });
#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>

class WorkThread {
 public:
  // It must not throw.
  void Add(std::function<void()> work);
  // Blocks until nothing is left to do.
  void Finish();

 private:
  void Run();

  std::mutex mutex;
  std::condition_variable changed;
  std::deque<std::function<void()>> waiting;
  bool isBusy = false, isRunning = false;
};
