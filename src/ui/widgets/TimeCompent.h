// A label that counts down to a time of the server, or shows seconds that may count up.
//
//   <Label field="left" also="TimeCompent" over="Refresh"/>   // Refresh runs when the time is over
#pragma once

#include "engine/widgets/Label.h"

class TimeCompent : public Component {
  COMPONENT(TimeCompent, Component, onOver)
 public:
  // The text before the time is `path`. It stops at zero; of a time that is over already it tells how long
  // ago that was.
  void InitEndTime(int time, const std::string& path);
  void InitStartTime(int time, bool update, const std::string& path);
  void SecUpdate();
  Label* TimeLabel() const { return Get<Label>(); }

  // The end has come, once for each end that was still ahead; for a hidden label as soon as it shows again.
  Event<> onOver;

  std::vector<const ClassInfo*> Companions() const override { return {&Label::StaticClass()}; }

 protected:
  void OnEnable() override;
  void OnFrame() override;

 private:
  std::string _path;
  int endTime = 0, startTime = 0;
  int startedAt = 0, writtenAt = 0;
  bool startTimeUpdate = false, isRunning = false, isAhead = false;
};
