// What each level of a building or of a research brings, as texts for a level table (BaseInfoList).
#pragma once

#include <map>
#include <string>
#include <vector>

// By level; 0 has the titles of the columns.
class BaseInfoData : public std::map<int, std::vector<std::string>> {
 public:
  static BaseInfoData InitBuilding(int type);
  static BaseInfoData InitScience(int type);
  static BaseInfoData InitAllianceScience(int type);

 private:
  struct Row;
};
