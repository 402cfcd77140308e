#include "ui/widgets/TimeCompent.h"

#include "core/time/TimeUtils.h"

REGISTER_COMPONENT(TimeCompent)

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
  startedAt = TimeUtils::GetCurrentTimeSec();
  _path = path;
  SecUpdate();
}

void TimeCompent::OnEnable() {
  if (writtenAt != 0) SecUpdate();
}

void TimeCompent::OnFrame() {
  if (writtenAt != TimeUtils::GetCurrentTimeSec()) SecUpdate();
}

void TimeCompent::SecUpdate() {
  const int now = writtenAt = TimeUtils::GetCurrentTimeSec();
  if (endTime >= 1) {
    const int left = isAhead ? std::max(endTime - now, 0) : std::abs(endTime - now);
    TimeLabel()->SetText(Concat(_path, ' ', TimeUtils::GetTimeTwoDesc(left)));
  } else if (startTime >= 1) {
    const int passed = startTimeUpdate ? now - startedAt : 0;
    TimeLabel()->SetText(Concat(_path, ' ', TimeUtils::GetTimeTwoDesc(startTime + passed)));
  } else {
    TimeLabel()->SetText("00:00:00");
  }
  if (isRunning && now >= endTime) {
    isRunning = false;
    onOver(this);
  }
}
