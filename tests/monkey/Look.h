// What a player sees of a panel: its texts and pictures, what can be tapped, and which tabs are chosen. What
// he has typed himself isn't a part of it, nor is time that runs.
#pragma once

#include <map>
#include <set>
#include <string>

class BaseUI;
class SceneObject;

class Look {
 public:
  enum Numbers { kWithoutNumbers, kWithNumbers };
  static Look Of(const BaseUI& panel, Numbers numbers);

  // Line by line what only one of them has, empty when they are the same. Places that change by themselves,
  // so that a third look finds them otherwise than the second, are left out.
  static std::string Differences(const Look& first, const Look& second, const Look& third);

  static std::string WithoutDigits(const std::string& text);
  static std::string PathBelow(const SceneObject& object, const SceneObject& top);

 private:
  std::map<std::string, std::multiset<std::string>> places;  // rows of a list are one place
};
