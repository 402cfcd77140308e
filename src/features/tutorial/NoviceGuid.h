// The tutorial: which step of it the player is at, what comes next, and which guides he has had already.
//
//   NoviceGuid::instance().Play(66601);   // a guide of its own; the one that runs waits for its end
//   if (NoviceGuid::IsRunning()) ...      // offers, tips and hints keep quiet meanwhile
//
// Steps are rows of ConfNoviceGuid. Those of a mother group follow each other as they stand in the table; its
// last one names the mother group that comes next. The server remembers which groups of steps are behind the
// player, so that an interrupted one begins anew. NoviceGuidPanel shows the steps; each new one is told by
// "ROLEGUIDCHANGE".
#pragma once

#include <deque>
#include <optional>
#include <set>

#include "core/Singleton.h"
#include "data/tables/MissionTables.h"
#include "engine/scene/Event.h"

namespace pb {
class UserItemList;
}

class NoviceGuid : public BaseGameSingleton<NoviceGuid> {
  COMPONENT(NoviceGuid, BaseGameSingleton<NoviceGuid>, Play, SetFunctionGuid)
 public:
  using Step = ConfNoviceGuid::Item;
  // Kinds of steps that others know by name; what each kind does stands in GuideKinds.cpp.
  enum Kind : int { Speaks = 0, Pauses = 7, Tells = 13, HintsMayShow = 999 };

  void Play(int motherGroup);         // from its first step
  void SetFunctionGuid(int groupID);  // remembers a guide of a feature as seen
  bool HasSeen(int groupID) const { return RoleFunctionGuidStep.contains(groupID); }

  static bool IsRunning() { return instance().CurGuidMotherGroup != 0; }
  // The step on the screen; none between steps, and when nothing runs.
  static const Step* Current() { return instance().CurNoviceGuid ? &*instance().CurNoviceGuid : nullptr; }
  // The same, for what the main tutorial alone hides. Guides of features leave the screen as it is.
  static const Step* MainStep();
  void GoOn();                       // to the next step that waits, if there is one
  static bool IsCanShowGuidPanel();  // whether hints may show
  // Whether the present step names a type of building in one of its lists.
  static bool Names(std::string_view Step::*list, int buildingType);

  // For the panel of steps.
  const Step* GetNext();  // the next one; none at the end
  void Run();             // shows the current one, in its scene
  void Finish();          // the last one is behind the player
  bool CanSkipGuid = false;
  Event<> DialogStart, DialogEnd;  // somebody speaks, and has spoken

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  std::deque<Step> StepsOf(int motherGroup, int mask) const;
  void Take();  // the first of those that wait
  void SetGuidGroup(int groupId);
  void KeepForScene();
  void AskForRecords();
  void OnLogin(const Message& message);
  void GoOnHere();
  void OnRoleRecords(const Message& message);
  void OnAccountRecords(const Message& message);

  std::deque<Step> TmpNovices;  // of the running mother group, still to come
  std::optional<Step> CurNoviceGuid;
  int CurGuidMotherGroup = 0;  // 0: nothing runs
  int CurGuidGroup = -1;
  int CurGuidGroupMask = 0;  // the groups of it that have been reached
  std::set<int> RoleFunctionGuidStep, AccountFunctionGuidStep;
};
