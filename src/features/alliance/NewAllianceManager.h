// The player's own alliance: which one it is, his rank in it, and all that is asked of the server about
// alliances.
//
//   NewAllianceManager::instance().GetAllianceMemberInfoRequest(
//       id, {this, [this](const auto& members) { Fill(*members); }});
//
// "MSG_ALLIANCE_MYALLIANCE_UPDATE" carries the id of his new alliance, 0 when he has left.
//
// A reply goes to the request that asked for it, whatever else is asked meanwhile. A request that fails is
// told to the player by the connection.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/Singleton.h"
#include "data/tables/AllianceTables.h"
#include "features/alliance/AllianceRank.h"
#include "net/Granted.h"
#include "proto/AllianceMsg.pb.h"
#include "proto/WorldMsg.pb.h"

class NewAllianceManager : public BaseGameSingleton<NewAllianceManager> {
  COMPONENT(NewAllianceManager, BaseGameSingleton<NewAllianceManager>, AllianceId, AllianceTag, AllianceName,
            AllianceLevel, MyRank, AllianceApprovalCount, AllianceHelpCount, AllianceGiftPanel1Count,
            AllianceGiftPanel3Count)
 public:
  int AllianceId = 0;  // below 1: he has none
  std::string AllianceTag, AllianceName;
  int AllianceLevel = 0;
  AllianceRank MyRank = AllianceRank::NONE;
  // What waits for him, as the badges show it.
  int AllianceApprovalCount = 0;    // players who want to join
  int AllianceHelpCount = 0;        // members whom he can help
  int AllianceGiftPanel1Count = 0;  // gifts that can be sent
  int AllianceGiftPanel3Count = 0;  // boxes that he can claim

  void EnterAllianceData(const pb::AllianceBasicInfo& allianceBasicInfo, bool isCreat);
  void LeaveAllianceData();
  void SetAllianceApprovalCount(int value);
  void SetAllianceHelpCountTotal(int value);
  void SetAllianceHelpCountAdd(int value);
  void SetAllianceHelpCountSub(int value);
  void SetAllianceGiftPanel1Count(int value);
  void SetAllianceGiftPanel3Count(int value);
  void SetAllianceGiftPanel3CountAdd(int value);

  // --- Requests ---

  template<class M>
  using Action = Granted<std::shared_ptr<M>>;
  using Code = Granted<int>;
  using Done = Granted<>;
  using Info = pb::AllianceBasicInfo;

  // The founder finds himself in his alliance, so that only a refusal is left to tell.
  void CreateAllianceRequest(const Info& basicInfo, int itemId, bool useGold, Done action);
  // 1: free, 0: taken, 2: not allowed. One of the two texts is empty.
  void CheckTagOrNameRequest(const std::string& tag, const std::string& name, Code action);
  // Those of the own alliance, and its record, are kept for a moment and then told at once.
  void GetAllianceMemberInfoRequest(int allianceId, Action<pb::MemberListResp> action,
                                    bool needNewest = false);
  void GetAllianceInfoRequest(int allianceId, Action<Info> action, bool needNewest = false);
  // 2: recorded, 3: had applied before, 4: it is full, 5: failed, 6: too little power. Whoever is taken in at
  // once finds himself in his new alliance instead. -1: the server chooses one.
  void AllianceApplyRequest(int allianceId, Code action = {});
  void LeaveAllianceRequest();
  void GetAllianceJoinListRequest();  // opens the list
  void AllianceSearchRequest(const std::string& text, Action<pb::RecommendAllianceResp> action);
  void GetApplyListRequest(Action<pb::ApplyMemberListResp> action);
  // 1: take in, 2: refuse, 3: refuse all.
  void ApprovalRequest(int type, int64_t uid, const std::string& name, Done action = {});
  // 1: up, 2: down, 51 to 53: to this post, 6: he leads from now on, 7: out.
  void ChangeMemberRankRequest(int type, int64_t uid, const std::string& playerName, AllianceRank newRank);
  void ReplaceLeaderRequest(int itemId, bool useGold, const std::string& playerName);
  // 1: those whom the server suggests, 2: by name.
  void GetInvitePlayerListRequest(int type, const std::string& name, Action<pb::InviteMemberListResp> action);
  void InvitePlayerRequest(const pb::AllianceMemberInfo& player, Done action);  // he gets it in the chat
  void AcceptInviteRequest(int allianceId, Done action);
  // "1": the tag, "2": the name.
  void ModifyAllianceNameRequest(const std::string& type, const std::string& name, Done action);
  void ModifyAllianceInfoRequest(const Info& basicInfo);
  void GetHelpInfoListRequest(Action<pb::AllianceHelpListResp> action);
  void HelpAllRequest();
  // 2: what members buy, 1: what managers stock.
  void GetAllianceStoreInfoRequest(int type, Action<pb::GetAllianceShopResp> action);
  void AllianceStoreBuyRequest(int type, int shopId, int64_t itemCount, Done action = {});
  void GetAllianceStoreLogRequest(int type, Action<pb::GetAllianceShopLogResp> action);
  void GetMemberLogListRequest(Action<pb::GetAllianceMemberLogResp> action);
  void GetEventLogListRequest(Action<pb::GetAllianceEventLogResp> action);
  void GetBattleLogListRequest(Action<pb::GetAllianceBattleLogResp> action);
  void AllianceRankRequest(int type, Action<pb::GetAllianceRankResp> action);
  void GetAllianceBuildingListRequest(Action<pb::WorldAllianceBuildListResp> action);
  void GetAllianceGiftPanel1InfoRequest(Action<pb::GetAllianceMainBoxResp> action);
  void SendAllianceGiftRequest();
  void GetAllianceGiftPanel3InfoRequest(Action<pb::GetAllianceBoxListResp> action);
  // 1: claim the box, 2: only see who has opened it.
  void AllianceGiftGetOrViewRequest(int boxId, int param, Action<pb::GetAllianceBoxOpenInfoResp> action);
  void GetAllianceGiftHistoryRequest(Action<pb::GetAllianceBoxOpenInfoListResp> action);
  void ClearAllCache();

  // --- Ranks and rules ---

  // Without a member: the player himself.
  bool IsAtLeastR4(const pb::AllianceMemberInfo* allianceMemberInfo = nullptr) const;
  bool IsAtLeastR5(const pb::AllianceMemberInfo* allianceMemberInfo = nullptr) const;
  bool IsR6(const pb::AllianceMemberInfo* allianceMemberInfo = nullptr) const;

  static const ConfAllianceOfficial::Item* GetAllianceOfficialData(int rank);
  static std::string GetJoinConditionName(int type);
  static std::string GetLanguageName(int languageType);
  static std::string GetAllianceMessage(const std::string& message);
  static std::string GetAllianceMessage(const Info& allianceBasicInfo);

  // By alliance building: the alliance level from which one, two, three... of it are allowed.
  using UnlockData = std::unordered_map<int, std::vector<int>>;
  static const UnlockData& GetAllianceBuildingUnlockData();
  int GetAllowBuildCount(int allianceBuildingId, int allianceLevel = 0) const;  // level 0: the own one's
  static int GetMaxBuildCount(int allianceBuildingId);
  static int GetAllowLevelByAllianceBuildingIndex(int allianceBuildingId, int index);

  void BtnAllianceClick();
  void OpenAllianceVisitPanel(int id);

  enum Notice { JOIN_ALLIANCE, PROMOTE, DEMOTE, TRANSFER, REPLACE };

 protected:
  void OnStart() override;
  // The login's own push tells which alliance the player is in, so that he doesn't seem to have left it.
  void ClearData() override;

 private:
  // The latest reply, as long as it is good.
  template<class M>
  struct Cache {
    std::shared_ptr<M> data;
    int time = 0;
    bool IsFresh() const;
    const std::shared_ptr<M>& Keep(std::shared_ptr<M> reply);
  };

  void OnRecvLoginPush(const Message& message);
  void OnRecvAllianceHelpBehelp(const Message& message);
  void OnRecvApplyAccepted(const Message& message);
  void OnRecvAllianceBeInvited(const Message& message);
  void OnRecvNameOrTagChangePush(const Message& message);
  void OnRecvExpChangePush(const Message& message);
  void OnRecvMyRankChange(const Message& message);
  void OnRecvMembersizeChange(const Message& message);
  void OnRecvAllianceBeKicked(const Message& message);
  void OnRecvCount(const Message& message);
  bool TellAlliance();
  void Join(const Info& alliance);
  static void OpenJoinPanel(const std::shared_ptr<pb::RecommendAllianceResp>& list);

  Cache<pb::MemberListResp> myAllianceMemberInfoCache;
  Cache<Info> myAllianceInfoCache;
  Cache<pb::RecommendAllianceResp> allianceJoinListCache;
  std::unordered_map<int, Cache<pb::GetAllianceRankResp>> allianceRankCache;
};
