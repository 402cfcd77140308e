// The war for the throne, and the reign of the king who comes out of it.
//
//   if (KingBattleManager::instance().IsKing()) ...
//   KingBattleManager::instance().SetKingdomNameRequest(name, {this, [this] { CloseSelf(); }});
//
// Alliances first fight for four little towers (SmallBattle); then the great battle is announced
// (OnBigBattle) and fought (BigBattle). The leader of the alliance that holds the throne names the king
// (KingSetting), who reigns until the next war (King).
//
// A change of the phase is told by "MSG_KINGACTINFO_UPDATE". In the reign "MSG_KING_BATTLE_KINGDOM_UPDATE",
// "MSG_KING_BATTLE_OFFICIAL_UPDATE" and "MSG_KING_BATTLE_BOX_UPDATE" tell of changes in the kingdom's record,
// offices and boxes, "MSG_KING_UPDATE_SKILL" of a skill and "MSG_KING_PUSH_MONEY" of the treasury.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "net/Granted.h"
#include "net/ProtoDef.h"

namespace pb {
class KingCityGetAllyInfoResp;
class KingCityIntegral;
class KingCityRankResp;
class KingCityStateInfoResp;
class KingCityTowerRatioResp;
class KingdomBoxHistoryResp;
class KingdomSkillHistoryResp;
class LoginKingActInfo;
class PointMsg;
}  // namespace pb
struct Kingdom;

class KingBattleManager : public BaseGameSingleton<KingBattleManager> {
  COMPONENT(KingBattleManager, BaseGameSingleton<KingBattleManager>)
 public:
  KingBattleManager();
  ~KingBattleManager() override;

  static constexpr int activityEventID = 1400004;
  enum class KingBattleState : int { SmallBattle, OnBigBattle, BigBattle, KingSetting, King };

  // ---- the war
  static bool IsKingBattleSwitch();  // without it there are only the little towers
  KingBattleState CurState() const;
  bool IsLittleWar() const { return CurState() == KingBattleState::SmallBattle; }
  bool IsKingBattle() const { return CurState() == KingBattleState::BigBattle; }
  bool IsKingSetting() const { return CurState() == KingBattleState::KingSetting; }
  bool IsKing() const { return CurState() == KingBattleState::King; }
  static bool IsFirstRound();
  int NextActOpenTime() const;  // when the next great battle begins; 0 while nobody knows

  // As the server told them last, or none.
  std::shared_ptr<const pb::LoginKingActInfo> CurKingActInfo() const { return kingActInfo; }
  std::shared_ptr<const pb::KingCityStateInfoResp> myKingBaseInfo() const { return baseInfo; }
  std::shared_ptr<const pb::KingCityRankResp> myKingRankInfo() const { return rankInfo; }

  static int64_t Sum(const pb::KingCityIntegral& points);  // of their three kinds

  // Towers fire ever faster from the moment at which an alliance has taken them: seconds until the next shot,
  // 0 when it falls now, and how long the present pause between two shots is.
  int TimeInterval(int occupyTimes);
  int getTimeInterValCdTime(int occupyTimes);

  void GetBasePageInfo();  // answered by "MSG_KINGBASEPAGEINFOUPDATE"
  void GetRankInfo();      // by "MSG_KINGRANKINFOUPDATE"
  void SendOpenBuffPanel(Granted<pb::KingCityTowerRatioResp> action);
  // Whose march leads the troops that stand there.
  void SendSetLeader(const pb::PointMsg& pointMsg, int64_t uid, int64_t marchId);
  void SendKingBattleOpenUI();                  // by "MSG_KING_BATTLE_OPEN_UI"
  void SendKingBattleOpenRankUI(int x, int y);  // by "MSG_KING_BATTLE_OPEN_RANK_UI"
  // The alliance's leader names the king among these.
  void GetKingCandidates(Granted<pb::KingCityGetAllyInfoResp> action);
  void SetKing(int64_t uid);  // by "MSG_KINGBASEPAGEINFOUPDATE"

  // ---- the reign
  enum KingdomOfficialType : int { KING, GOOD_OFFICIAL, BAD_OFFICIAL };  // of an office's row

  // What is known of a kingdom; 0 is the player's own. Another's never takes the place of his own.
  const Kingdom& KingdomOf(int server = 0) const;

  static bool IsOfficialIdKing(int id);
  static bool IsMeKing();
  static std::string GetKindomFlagIcon(int id);
  static std::string GetKingdomName(const std::string& name);  // one without a name is called "Kingdom"
  // Skills that do something of their own, by their rows.
  enum KingdomSkillId : int { GIFT = 1681001, PIPE = 1681003, EXILE, CALL_PLAYER };
  static std::string GetSkillDes(int id);
  static int64_t SkillValue(int id);  // what the skill gives, the first number of its effect

  // 1 and 2 for the two best boxes of a kind, which look like nothing else; 3 for any other.
  static int GetBoxRank(int id);

  using Done = Granted<>;
  using People = Granted<pb::KingCityGetAllyInfoResp>;
  void GetKingdomInfoRequest(Done action, int server);
  void SetKingdomNoticeRequest(const std::string& notice, Done action);
  void SetKingdomNameRequest(const std::string& name, Done action);
  void SetKingdomFlagRequest(int id, Done action);
  void SetKingdomIconRequest(int id, Done action);

  void GetOfficialInfoRequest(Done action, int server);
  void GetOfficialListRequest(int type, People action);
  void AppointOfficialRequest(int id, int64_t uid, Done action);
  void CancelOfficialRequest(int id, Done action);

  void SendGetBoxInfo(Done action, int server);
  void SendGetSelectBoxList(People action);
  void SendAllocationBox(int id, int64_t uid, Done action);
  void SendGetAllocationBoxHistoryList(Granted<pb::KingdomBoxHistoryResp> action, int server);

  // `uid` for those on a city of the map, `name` for those on a player by name.
  void SendUseSkill(int id, int64_t uid, const std::string& name, Done action = {});
  void SendGetSkillHistoryList(Granted<pb::KingdomSkillHistoryResp> action, int server);
  void SearchRequest(const std::string& name, People action);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  struct Shot;
  Shot NextShot(int64_t passed);
  void OnLogin(const Message& message);
  void OnKingInfo(const Message& message);
  void OnBaseInfo(const Message& message);
  void OnRankInfo(const Message& message);
  void OnOpenUI(const Message& message);
  void OnRankList(const Message& message);
  void TakeActInfo(const pb::LoginKingActInfo& info);

  void OnSkillPush(const Message& message);
  void OnMoneyPush(const Message& message);
  void OnMyOffice(const Message& message);
  Kingdom& Known(int server);
  void AskAgain();  // after a login, what open panels still show
  template<class Request, class Reply>
  void SetKingdom(Op<Request, Reply> opcode, const Request& request, const char* told, Done action,
                  std::function<void(pb::KingdomInfoResp&)> change);

  std::shared_ptr<const pb::LoginKingActInfo> kingActInfo;
  std::shared_ptr<const pb::KingCityStateInfoResp> baseInfo;
  std::shared_ptr<const pb::KingCityRankResp> rankInfo;
  std::vector<int> IntervalTime;                     // the pauses between a tower's shots, the longest first
  std::map<int, std::unique_ptr<Kingdom>> kingdoms;  // by server
  std::set<int> forgotten;                           // those known before the last login
  bool hadPage = false, hadRanking = false;          // the war's, before it
};
