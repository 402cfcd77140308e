// A row for one effect: its name and what it gives, alone or with what the next level adds.
#pragma once

#include "player/widgets/BuffCommon.h"

class SelectHeroAttItem : public BuffCommon {
  COMPONENT(SelectHeroAttItem, BuffCommon)
 public:
  using BuffCommon::Init;
  // With the number of the group that it belongs to, unless that is 0. Grey: it doesn't work yet.
  void Init(int key, int64_t value, int group, bool displayGray = false);
  void InitNext(int key, int64_t value, int64_t nextValue);
  void InitPower(int64_t value, int64_t nextValue);
};
