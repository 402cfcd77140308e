/*
 * Writes a countdown or a count of seconds into the label beside it. The Init methods store the
 * mode and write at once; OnFrame writes again only when the second has changed.
 */
#include "ui/widgets/TimeCompent.h"

#include "core/time/TimeUtils.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(TimeCompent)

namespace {

// The time stands in its place in the text, or behind it.
std::string WithTime(const std::string& text, int seconds) {
  const std::string time = TimeUtils::GetTimeTwoDesc(seconds);
  return text.find("{0}") == text.npos ? Concat(text, ' ', time) : Text::Format(text, time);
}

}  // namespace

void TimeCompent::InitEndTime(int time, const std::string& path) {
  endTime = time;
  isRunning = isAhead = time > TimeUtils::GetCurrentTimeSec();
  _path = path;
  SecUpdate();
}

void TimeCompent::InitStartTime(int time, bool update, const std::string& path) {
  endTime = 0;
  isRunning = false;
  startTime = time;
  startTimeUpdate = update;
  // Counting up adds the time since this moment: 30 set at second 100 reads 35 at 105.
  startedAt = TimeUtils::GetCurrentTimeSec();
  _path = path;
  SecUpdate();
}

void TimeCompent::OnEnable() {
  // Brings a label that was hidden up to date, which also reports an end that passed meanwhile.
  if (writtenAt != 0) SecUpdate();
}

void TimeCompent::OnFrame() {
  if (writtenAt != TimeUtils::GetCurrentTimeSec()) SecUpdate();
}

void TimeCompent::SecUpdate() {
  const int now = writtenAt = TimeUtils::GetCurrentTimeSec();
  if (endTime >= 1) {
    // With an end at 1000, a countdown shows 60 at 940 and stays at 0 from 1000 on. If it was set
    // only at 1010, it shows 10 and grows.
    const int left = isAhead ? std::max(endTime - now, 0) : std::abs(endTime - now);
    TimeLabel()->SetText(WithTime(_path, left));
  } else if (startTime >= 1) {
    const int passed = startTimeUpdate ? now - startedAt : 0;
    TimeLabel()->SetText(WithTime(_path, startTime + passed));
  } else {
    TimeLabel()->SetText("00:00:00");
  }
  if (isRunning && now >= endTime) {
    // Cleared before the call, so that a handler can start a new countdown with InitEndTime.
    isRunning = false;
    onOver(this);
  }
}
