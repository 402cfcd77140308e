/*
 * Runs one ping as a coroutine: CreatePing sets the shared flag, and Measure polls until the
 * answer or the limit, resets the shared state and calls back.
 */
#include "ui/waiting/NetPing.h"

#include "core/time/CoroutineTool.h"
#include "engine/device/Device.h"

namespace {
constexpr int kUsualTimeout = 20;
constexpr int kPollsPerSecond = 10;
}  // namespace

void NetPing::CreatePing(const std::string& ip, std::function<void(int)> callback) {
  if (!callback || ip.empty() || isMeasuring) return;
  isMeasuring = true;
  CoroutineTool::DoIe(Measure(ip, std::move(callback)));
}

Routine NetPing::Measure(std::string ip, std::function<void(int)> callback) {
  int milliseconds = -1;
  if (Device::Reachability() != Device::Network::None) {
    Ping ping(ip);
    // At 20 seconds this allows 202 polls, a tenth of a second apart.
    for (int polls = 0; !ping.IsDone() && polls < timeout * kPollsPerSecond + 2; ++polls) {
      co_await Seconds(1.0f / kPollsPerSecond);
    }
    milliseconds = ping.Milliseconds();
  }
  timeout = kUsualTimeout;
  // Cleared before the callback, which may then start the next measurement.
  isMeasuring = false;
  callback(milliseconds);
}
