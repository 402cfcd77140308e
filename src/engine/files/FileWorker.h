// One worker thread for files too large to read or write within a frame: bundles, archive entries. Its tasks
// run one after the other, in the order in which they were started.
//
//   auto task = FileWorker::Start([=](const FileTask&) { return Files::Write(file, bytes); });
//   ... once a frame: if (task->IsDone()) use(task->IsSuccess());
#pragma once

#include <atomic>
#include <functional>
#include <memory>

class FileTask {
 public:
  bool IsDone() const { return done.load(std::memory_order_acquire); }
  // What the work returned; false until it is done, and when it was cancelled.
  bool IsSuccess() const { return IsDone() && success.load(std::memory_order_acquire); }
  // The task counts as done at once; its work ends at its next look at IsCancelled.
  void Cancel();
  bool IsCancelled() const { return cancelled.load(std::memory_order_relaxed); }

 private:
  friend class FileWorker;
  std::atomic<bool> done{false}, success{false}, cancelled{false};
};

class FileWorker {
 public:
  using Work = std::function<bool(const FileTask& task)>;
  static std::shared_ptr<FileTask> Start(Work work);
  // Blocks until every task started so far has ended. For the end of the program, and for tests.
  static void Finish();
};
