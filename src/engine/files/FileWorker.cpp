/*
 * Runs file work on one thread and reports its end through atomics that the starter polls.
 */
#include "engine/files/FileWorker.h"

#include <exception>

#include "engine/values/Log.h"
#include "engine/values/WorkThread.h"

namespace {

// Never destroyed, so functions that run at exit, such as Preferences::Save, can still use it.
WorkThread& TheThread() {
  static auto* thread = new WorkThread;
  return *thread;
}

}  // namespace

void FileTask::Cancel() {
  cancelled = true;
  done.store(true, std::memory_order_release);
}

std::shared_ptr<FileTask> FileWorker::Start(Work work) {
  auto task = std::make_shared<FileTask>();
  TheThread().Add([task, work = std::move(work)] {
    bool isSuccess = false;
    try {
      isSuccess = !task->IsCancelled() && work(*task);
    } catch (const std::exception& error) {
      Log::Error("a file task failed: ", error.what());
    }
    // Stored before `done`: whoever sees the task done also sees its result.
    task->success = isSuccess && !task->IsCancelled();
    task->done.store(true, std::memory_order_release);
  });
  return task;
}

void FileWorker::Finish() {
  TheThread().Finish();
}
