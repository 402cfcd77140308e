// What the makers learn of a run: analytics and crash reports. Outside collectors take both; until one is
// installed nothing leaves the device.
#pragma once

#include <memory>
#include <string>

#include "engine/values/Json.h"

class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void Identify(const std::string& /*device*/) {}
  virtual void LogIn(const std::string& /*account*/) {}
  // The properties keep their order and kinds.
  virtual void Track(const std::string& /*event*/, const Json& /*properties*/) {}

  static Analytics& Current();
  static void Install(std::unique_ptr<Analytics> collector);
};

class CrashReports {
 public:
  virtual ~CrashReports() = default;
  // From now on unhandled errors are reported too.
  virtual void Start(bool /*withDebugOutput*/) {}
  virtual void Report(const std::string& /*error*/, const std::string& /*stack*/) {}

  static CrashReports& Current();
  static void Install(std::unique_ptr<CrashReports> collector);
};
