// A label that counts down to a time of the server, or shows seconds that may count up.
#pragma once

#include "engine/widgets/Label.h"

class TimeCompent : public Component {
  COMPONENT(TimeCompent, Component)
 public:
  // The text before the time is `path`.
  void InitEndTime(int time, const std::string& path);
  void InitStartTime(int time, bool update, const std::string& path);
  void SecUpdate();
  Label* TimeLabel() const { return Get<Label>(); }

  std::vector<const ClassInfo*> Companions() const override { return {&Label::StaticClass()}; }

 protected:
  void OnFrame() override;

 private:
  std::string _path;
  int endTime = 0, startTime = 0;
  bool startTimeUpdate = false;
  float timeupdate = 0;
};
