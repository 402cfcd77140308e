// What the player has researched: the reached level of each line of research, and what may come next.
//
// The record of a line names the level that has been reached, or that is being researched. Whether a research
// runs is told by its queue. Each change is told by "MSG_SCIENCE_UPDATE".
#pragma once

#include "core/Singleton.h"
#include "data/tables/PlayerTables.h"
#include "engine/values/OrderedMap.h"

class UserQueueMsg;

class UserScience : public BaseGameSingleton<UserScience> {
  COMPONENT(UserScience, BaseGameSingleton<UserScience>)
 public:
  using Row = const ConfResearch::Item*;
  enum ProcessState { None, Processing, End };

  void Research(int scienceID, bool immediately);

  ProcessState GetScienceState(int scienceID) const;
  int GetScienceLevel(int scienceType) const;  // finished ones
  // The rows of a line by their levels, and the first that isn't finished, or the last one.
  static const std::vector<Row>& GetByType(int scienceType);
  Row GetByScienceType(int scienceType) const;
  static Row GetPreDataById(const ConfResearch::Item& row);
  bool IsFinished(int scienceType) const;
  // What still has to be researched for a row.
  std::vector<Row> MissingFor(const ConfResearch::Item& row) const;
  bool CanLearn(int scienceID) const;
  // The running research, or the next one that is recommended.
  Row GetHomeScience(UserQueueMsg*& queue) const;
  static UserQueueMsg* QueueOf(int scienceID);  // while it runs
  static UserQueueMsg* RunningQueue();
  // The first row that adds to an effect and isn't finished.
  Row NextWith(int buffType) const;
  int GetScienceMarchQueueCount() const;  // marches that research has added

 protected:
  void OnStart() override;
  void ClearData() override { Sciences.clear(); }

 private:
  bool IsReached(int key) const;
  void OnLogin(const Message& message);
  void OnChanged(const Message& message);
  OrderedMap<int, int> Sciences;  // the row reached, by line
};
