// Missions of every kind, by their ids, which no two kinds share, and what the points of a day bring.
#pragma once

#include "standin/Rules.h"

struct MissionRule {
  enum Type { Main = 1, Side, Daily, Chapter, Achievement, Main2 };

  int id = 0;
  int type = 0;
  int goal = 0;       // its kind: 1 build, 2 upgrade, 3 train, ...
  int condition = 0;  // what it is about; 0: anything
  int num = 0;        // how many, or which level
  int num2 = 0;       // which level, where `num` is how many
  int reward = 0;
  int previous = 0;        // has to be claimed first
  bool continues = false;  // counts on from the previous one
  int unlock = 0;          // castle level
  int chapter = 0;
  int score = 0;  // points of the day
};

struct MissionRules : Rules<MissionRules> {
  MissionRules();
  RuleMap<MissionRule> missions;
  std::vector<int> chests;  // the points that open them
};
