// What the player has to shorten a queue, and which of it wastes the least.
#pragma once

#include <vector>

class UserQueueMsg;

// Items or an artifact that remove so many seconds a use. Anything else removes none.
struct SpeedUpItemData {
  enum Kind { Artifact = 1, OneKindOfQueue = 2, AnyQueue = 3 };

  int Id = 0;
  int Type = 0;
  int Value = 0;

  SpeedUpItemData() = default;
  explicit SpeedUpItemData(int id);
  int Owned() const;  // how many uses the player has
  bool operator==(const SpeedUpItemData&) const = default;
};

class SpeedUps {
 public:
  // Artifacts first, then by what they remove. Those that remove nothing are left out.
  static std::vector<SpeedUpItemData> Of(UserQueueMsg& queue);

  // The one that fits a time best: the largest that doesn't exceed it, else the smallest. None in an empty
  // list.
  static const SpeedUpItemData* GetDefaultItem(const std::vector<SpeedUpItemData>& list, int seconds);
  struct Counts {
    int chosen = 1, most = 1;
  };
  static Counts GetDefaultCountAndMaxCount(const std::vector<SpeedUpItemData>& list,
                                           const SpeedUpItemData& item, int seconds);
  // The best one, or a larger one that does as much as several of it.
  static const SpeedUpItemData* Preselected(const std::vector<SpeedUpItemData>& list, int seconds);
};
