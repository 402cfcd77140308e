// The timed events that the server has announced. Who asks whether one runs, when it ends or what it is
// called asks here:
//
//   if (ActivityManager::instance().IsActivityOpen(ActivityManager::BATTLE_PASS)) ...
//
// Those with a page are in the calendar list, one record each; the other list has those that features only
// look up, such as offers. Each seeding and each change of a red point is told by "msg_load_activitylist",
// once a frame at most.
//
// The server says nothing when an event ends or begins. This manager asks for the lists anew then, and has
// whoever follows an event ask for its new round (EventPage in ActivityTemplate.h). Each new day is told by
// "msg_new_day".
#pragma once

#include <map>
#include <set>

#include "core/Singleton.h"
#include "core/time/AtServerTime.h"
#include "features/events/ActivityVO.h"

namespace pb {
class GetActivityBasicInfoResp;
}

class ActivityManager : public BaseGameSingleton<ActivityManager> {
  COMPONENT(ActivityManager, BaseGameSingleton<ActivityManager>, OnlineRewardRequest)
 public:
  enum EventId : int {
    OPEN_SERVER = 1400001,
    WEST_OVERLORD_1 = 1400002,
    WEST_OVERLORD_2 = 1400003,
    KING_BATTLE = 1400004,
    BATTLE_PASS = 1400005,
    FIND_NPC = 1400011,
    BARBARIAN = 1400012,
    BOSS = 1400013,
    NEWBIE_BOSS = 1400014,
    WEST_OVERLORD_3 = 1400015,
  };

  static constexpr std::string_view MSG_NEW_DAY = "msg_new_day";

  // ---- the lists
  // Open ones first, as they are now.
  const std::vector<ActivityPointer>& ActivityList();
  std::vector<ActivityPointer> GetAllActivityList() const;  // the other ones first
  ActivityPointer GetActivityByEventID(int eventId) const;  // or none
  bool IsActivityOpen(int eventId) const;
  int GetActivityOpen(int type) const;  // the first open event of a type of ConfEvent, or 0
  bool HaveRedPoint() const;
  void UpdateEventRedPoint(int eventId, int redPoint);
  void ReqBasicActiveList();

  // ---- rounds
  // No round runs. One that has just ended counts until it is known what follows.
  bool IsGone(int eventId) const;
  bool AwaitsRound() const;  // some event has just ended, and what follows isn't known yet
  // The action for as long as the round lasts that runs now; afterwards it tells that the event has ended.
  static std::function<void()> DuringRound(int eventId, std::function<void()> action);
  // The same for what is done at once, such as a claim: false once the round is over, which it tells.
  static bool StillRuns(int eventId);

  ActivityPointer currentActivity;  // opened last in the event centre
  int OpenTime = -1;                // of the server, Unix seconds
  int CurrentWeeks = -1;
  std::string OpenServerTimeForUTC() const;
  bool ShowZeroBuyRed = false;

  // ---- the table, also for events that aren't announced
  static const ConfEvent::Item* RowOf(int eventId);
  static std::string GetNameByEventId(int eventId);
  static std::string GetEventNameByEventId(int eventId);  // with the phase of the throne's war
  static std::string GetEventSummary(int eventId);
  static std::string GetEventSubDesc(int eventId);
  static std::string GetEventDescByEventId(int eventId);
  static std::string_view GetEventIcon(int eventId);
  static std::string_view GetEventRewardShowByEventId(int eventId);
  static int GetEventType(int eventId);

  // ---- the gift for being online
  static int OnlineRewardTime();  // when the next one is there, by the server's clock
  void OnlineRewardRequest();     // answered by "MSG_ONLINE_REWARD_GET"

 protected:
  void OnStart() override;
  void OnLateFrame() override;
  void ClearData() override;  // but for the lists: the login's reply brings the next ones

 private:
  void Take(const pb::GetActivityBasicInfoResp& events);
  void FollowRounds(bool again);
  enum class Question { None, First, Again };  // at a turn
  void AwaitTurn(Question last, bool isSame);
  void AwaitDay();
  void TellChange() { isChanged = true; }

  void OnLogin(const Message& message);
  void OnList(const Message& message);
  void OnLoginPush(const Message& message);
  void OnOnlineReward(const Message& message);
  void OnZeroBuy(const Message& message);

  std::vector<ActivityPointer> calendarActivityList, otherActivityList;
  bool isChanged = false;

  std::set<std::tuple<int, int, int>> told;  // event, start and end of each window
  std::map<int, int> rounds;                 // the start of each open event whose manager has asked
  AtServerTime turn, day;
  int nextDay = 0;  // when it is told
  bool isGreeted = false;
  Question asked = Question::None;
};
