// The records of timed events: their windows, and what the table of events tells of them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/tables/EventTables.h"
#include "engine/values/Math.h"

namespace pb {
class ActivityBasicInfo;
}

// Unix seconds on the server's clock.
struct ActivityTime {
  int startTime = 0, endTime = 0;
};

struct ActivityContentVO {
  int id = 0;
  int startTime = 0, endTime = 0;              // of the first window
  std::vector<ActivityTime> activityTimeList;  // the first is the current one

  std::string title() const;
  std::string durationDesc() const;  // UTC 2024.02.01-2024.02.08
};

struct ActivityTemplateVO;

// One event of the lists.
struct ActivityVO : ActivityContentVO {
  int redNumber = 0;  // things that wait for the player there
  int newRound = 0;

  void Seed(const pb::ActivityBasicInfo& info);
  void AddTime(int start, int end);  // unless a window with this start is known

  const ConfEvent::Item* Item() const;             // none for an event that the table doesn't know
  const ActivityTemplateVO* templateInfo() const;  // none for one without a page
  bool IsOpen() const;                             // by the first window

  static bool IsRunning(const ActivityTime& window);
  static int LeftTime(const ActivityTime& window);     // seconds until it ends, or until it begins
  static int GetLeftTime(const ActivityTime& window);  // the moment of that
  static Color CurrentStatusColor(const ActivityTime& window);
  static std::string CurrentStatusDesc(const ActivityTime& window);  // "Ends in {0}"
  // "Ends in 3D 01:01:01"
  static std::string CurrentStatus(const ActivityTime& window);

  static int GetDay(const ActivityTime& window, int time);  // of the window; 1 is its first
  std::string GetDayDesc(int day) const;                    // what the calendar tells of that day

  std::string tabTitle() const;
  std::string subTitle() const;
  std::string Desc() const;
  std::string SummaryDesc() const;
  std::string TitleDesc() const;
  std::string_view eventIco() const;
  std::string bannerIco() const;
};
using ActivityPointer = std::shared_ptr<ActivityVO>;

// What panels outside of the event list show in the same window of rules.
struct ActivityVO_Client {
  std::string TabTitle, SubTitle, Desc;
};
