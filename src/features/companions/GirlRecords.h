// What the tables say of the lord's companions, put in order once: their skills, dresses and what affection
// brings; and the gestures that they know.
#pragma once

#include "engine/values/OrderedMap.h"

struct GirlSkill {
  bool IsLoveSkill = false;  // else it comes with a star
  int Need = 0;              // affection or stars
};

struct GirlSkin {
  enum OriginType { DEFAULT = 0, LOVE = 1, RECHARGE = 2 };
  OriginType Origin = DEFAULT;
  int Need = 0;  // affection
};

struct GirlLoveReward {
  enum LoveRewardType { SKILL = 1, SKIN = 2 };
  LoveRewardType Type = SKILL;
  int ItemId = 0;
  int Need = 0;
};

// What "MSG_GIRL_ACTION" asks her to do. She answers every tap with the same friendly gesture, wherever she
// is touched.
struct GirlGesture {
  enum AnimEvent {
    Idle = 0,
    EnterScene = 1,
    Gift = 2,
    Enchant_Head = 3,
    Enchant_Breast = 4,
    Enchant_Hip = 5,
    Date = 6,
    Change_Dress = 7,
  };
};
