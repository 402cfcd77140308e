/*
 * Holds one collector of each kind, made at first use, so that Current has an object to call
 * before anything is installed.
 */
#include "engine/device/Reports.h"

namespace {
template<class T>
std::unique_ptr<T>& Installed() {
  static auto installed = std::make_unique<T>();
  return installed;
}

template<class T>
void Replace(std::unique_ptr<T> collector) {
  // Null brings back the base class, whose methods do nothing. The former collector is destroyed
  // here, so references from Current must not be kept.
  Installed<T>() = collector ? std::move(collector) : std::make_unique<T>();
}
}  // namespace

Analytics& Analytics::Current() {
  return *Installed<Analytics>();
}
void Analytics::Install(std::unique_ptr<Analytics> collector) {
  Replace(std::move(collector));
}

CrashReports& CrashReports::Current() {
  return *Installed<CrashReports>();
}
void CrashReports::Install(std::unique_ptr<CrashReports> collector) {
  Replace(std::move(collector));
}
