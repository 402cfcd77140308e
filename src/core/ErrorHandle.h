// Failures that concern the whole client go one way, so that they can be found in one place.
#pragma once

#include <string>

#include "engine/values/Log.h"

struct ErrorHandle {
  enum HandleEventType { NET_ERROR, MAINTANCE, FORBID_LOGIN, BUNDLE, UPGRADE };
  HandleEventType type;
  std::string error;
};

class ErrorHandleManager {
 public:
  static void HandleGlobalError(const ErrorHandle& handle) { Log::Error(handle.error); }
};
