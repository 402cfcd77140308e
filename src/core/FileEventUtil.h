// Tells of changed files:
//
//   FileEventUtil::sender().Add(FileEventUtil::FileEvent_Changed, this, &Watcher::Reload);
//
// For developers' tools that watch files: who finds the change sends it.
#pragma once

#include "core/EventSender.h"

struct FileEventUtil {
  static constexpr int FileEvent_Created = 100;
  static constexpr int FileEvent_Changed = 101;
  static constexpr int FileEvent_Deleted = 102;
  static constexpr int FileEvent_Renamed = 103;

  static EventSender<int>& sender() {
    static auto* sender = new EventSender<int>;
    return *sender;
  }
};
