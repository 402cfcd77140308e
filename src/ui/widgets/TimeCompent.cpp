#include "ui/widgets/TimeCompent.h"

#include "core/time/TimeUtils.h"
#include "engine/scene/Time.h"

REGISTER_COMPONENT(TimeCompent)

void TimeCompent::InitEndTime(int time, const std::string& path) {
  endTime = time;
  _path = path;
  SecUpdate();
}

void TimeCompent::InitStartTime(int time, bool update, const std::string& path) {
  endTime = 0;
  startTime = time;
  startTimeUpdate = update;
  _path = path;
  SecUpdate();
}

void TimeCompent::OnFrame() {
  timeupdate += Time::Frame();
  if (timeupdate < 1) return;
  timeupdate -= 1;
  SecUpdate();
}

void TimeCompent::SecUpdate() {
  if (endTime >= 1) {
    int left = std::abs(TimeUtils::GetCurrentTimeSec() - endTime);
    TimeLabel()->SetText(Concat(_path, ' ', TimeUtils::GetTimeTwoDesc(left)));
  } else if (startTime >= 1) {
    TimeLabel()->SetText(Concat(_path, ' ', TimeUtils::GetTimeTwoDesc(startTime)));
    if (startTimeUpdate) ++startTime;
  } else {
    TimeLabel()->SetText("00:00:00");
  }
}
