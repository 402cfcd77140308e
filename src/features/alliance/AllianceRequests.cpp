// All that is asked of the server about alliances.
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "net/RequestsInTurn.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"

namespace {

using Manager = NewAllianceManager;

// A reply that can't be read is nobody's.
template<class M>
void Ask(int opcode, const google::protobuf::Message& request, Manager::Action<M> then) {
  // The reply is read only when the request succeeded and somebody waits for it, so a failure
  // never reaches the callback. A caller that must hear of a refusal uses RequestsInTurn::Send
  // itself, as CreateAllianceRequest does. The message goes out as a shared pointer, so that a
  // cache and a caller can hold the same one.
  RequestsInTurn::Send(opcode, request,
                       [then = std::move(then)](bool success, const GameBase::Packet& packet) {
                         if (success && then) then(std::make_shared<M>(packet.Read<M>()));
                       });
}

// For requests whose success is all that matters: the content of the reply isn't looked at. An
// empty callback is allowed and makes the request one that nobody waits for.
void Ask(int opcode, const google::protobuf::Message& request, Manager::Done then) {
  RequestsInTurn::Send(opcode, request, [then = std::move(then)](bool success, const GameBase::Packet&) {
    if (success && then) then();
  });
}

// Serves the requests that need just one number; here that is the id of an alliance.
pb::Int32Req Number(int param) {
  pb::Int32Req request;
  request.set_param(param);
  return request;
}

// Two numbers under one opcode: mostly what to do as the id and the player it concerns as the
// value, which is why the value has 64 bits.
pb::LongPairMsg Pair(int id, int64_t value) {
  pb::LongPairMsg request;
  request.set_id(id);
  request.set_val(value);
  return request;
}

// The same with two texts. A number that belongs in the key has to be turned into text first, as
// GetInvitePlayerListRequest does.
pb::StringPairMsg Pair(const std::string& key, const std::string& value) {
  pb::StringPairMsg request;
  request.set_key(key);
  request.set_value(value);
  return request;
}

// Read at the moment of the call. Inside a callback that is when the reply comes, not when the
// request went out.
std::string MyName() {
  return UserGeneral::instance().UserGeneralMsg().name();
}

}  // namespace

template<class M>
bool NewAllianceManager::Cache<M>::IsFresh() const {
  // Both ends count: a reply kept at second 100 is good up to and including 103, and asked for
  // again from 104 on. A cache that was never filled, or was reset, has no data and time 0, and so
  // is never fresh.
  constexpr int kSeconds = 3;
  return data && time > 0 && TimeUtils::GetCurrentTimeSec() - time <= kSeconds;
}

template<class M>
void NewAllianceManager::Cache<M>::Keep(const std::shared_ptr<M>& reply) {
  // Only the pointer is kept, so whoever was handed this reply shares it with the cache and must
  // not change it.
  data = reply;
  time = TimeUtils::GetCurrentTimeSec();
}

void NewAllianceManager::ClearAllCache() {
  // An empty cache in place of the old one resets data and time together, so that IsFresh fails at
  // once. Replies already handed out live on with those who hold them.
  myAllianceMemberInfoCache = {};
  myAllianceInfoCache = {};
  allianceJoinListCache = {};
  allianceRankCache.clear();
}

// --- Founding, joining and leaving ---

void NewAllianceManager::CreateAllianceRequest(const Info& basicInfo, int itemId, bool useGold, Code action) {
  // Sent without Ask, because here it is the refusal that the caller wants to hear: the callback
  // gets the status of the packet, and isn't called at all on success.
  pb::AllianceCreateReq request;
  *request.mutable_info() = basicInfo;
  request.set_itemid(itemId);
  request.set_isimmediately(useGold);
  RequestsInTurn::Send(ProtoDef::ALLIANCE_CREATION, request,
                       [action = std::move(action)](bool success, const GameBase::Packet& packet) {
                         if (!success) return action ? action(packet.Status) : void();
                         const auto founded =
                             std::make_shared<Info>(packet.Read<pb::AllianceCreateResp>().info());
                         // The state comes first: it makes the player R6, drops the caches and
                         // announces the new id. The panel opened last thus finds him in his
                         // alliance already.
                         instance().EnterAllianceData(*founded, true);
                         UIManager::instance().ClearPopUI();
                         UIManager::instance().OpenUI(UIConst::AllianceManagementPanel, {founded});
                       });
  // Counted when the request goes out, without waiting for the server's answer.
  SDKManager::instance().SDKTrackGameEvent(SDKManager::TRACK_EVENT_TYPE_SOCIAL, "set_alliance", "1");
}

void NewAllianceManager::CheckTagOrNameRequest(const std::string& tag, const std::string& name, Code action) {
  // Borrows the message of the founding, with nothing but tag and name filled in. The verdict is
  // passed on as the server gave it; when the request fails, the callback hears nothing.
  pb::AllianceCreateReq request;
  request.mutable_info()->set_tag(tag);
  request.mutable_info()->set_name(name);
  Ask<pb::Int32Req>(ProtoDef::ALLIANCE_VERIFY_NAME_TAG, request,
                    [action = std::move(action)](const auto& verdict) { action(verdict->param()); });
}

// The player is taken in at once.
void NewAllianceManager::Join(const std::shared_ptr<Info>& alliance) {
  // He enters as R1, since he didn't found it. This has to precede the panel and the notice, which
  // belong to a member.
  EnterAllianceData(*alliance, false);
  UIManager::Tell("alliance_label_joined_aln");
  UIManager::instance().ClearPopUI();
  UIManager::instance().OpenUI(UIConst::AllianceManagementPanel, {alliance});
  hooks.sendNotice(JOIN_ALLIANCE, MyName(), "", "");
}

void NewAllianceManager::AllianceApplyRequest(int allianceId, Code action) {
  // These are the caller's codes, not the server's: counting on from 2, they are 3, 4, 5 and 6 for
  // the rest. The server's own result 2, for instance, becomes TooWeak, which is 6, while 2 means
  // Recorded here.
  enum { Recorded = 2, Repeated, Full, Failed, TooWeak };
  RequestsInTurn::Send(ProtoDef::ALLIANCE_APPLY_TO_JOIN, Number(allianceId),
                       [action = std::move(action)](bool success, const GameBase::Packet& packet) {
                         constexpr int kFullStatus = 2011;
                         // Text and callback are both optional: without a callback the player
                         // still gets the text, and a null text leaves the telling to others.
                         auto answer = [&](int code, const char* text) {
                           if (text) UIManager::Tell(text);
                           if (action) action(code);
                         };
                         // A failed request has no result to read, only a status: 2011 becomes
                         // Full, any other Failed.
                         if (!success) return answer(packet.Status == kFullStatus ? Full : Failed, nullptr);
                         const auto reply = packet.Read<pb::AllianceApplyResp>();
                         switch (reply.result()) {
                           case 0:
                             // Result 0 has two meanings. With a record the player is a member
                             // already, and Join takes over without calling the callback; without
                             // one his application merely waits.
                             if (reply.has_info())
                               return instance().Join(std::make_shared<Info>(reply.info()));
                             return answer(Recorded, "alliance_label_apply_succeed");
                           case 1:
                             return answer(Repeated, "alliance_label_apply_repeated");
                           case 2:
                             return answer(TooWeak, "alliance_label_power_not_enough");
                           default:
                             break;
                         }
                       });
}

void NewAllianceManager::AcceptInviteRequest(int allianceId, Done action) {
  Ask<pb::AllianceApplyResp>(ProtoDef::ALLIANCE_ACCEPT_INVITE, Number(allianceId),
                             [action = std::move(action)](const auto& reply) {
                               // Without a record there is nothing to enter, so neither the
                               // callback nor the notice follows.
                               if (!reply->has_info()) return;
                               instance().EnterAllianceData(reply->info(), false);
                               // Runs once the new alliance is entered, so the callback can rely
                               // on AllianceId and MyRank. Unlike Join, this opens no panel; what
                               // is shown next is up to the caller.
                               if (action) action();
                               hooks.sendNotice(JOIN_ALLIANCE, MyName(), "", "");
                             });
}

void NewAllianceManager::LeaveAllianceRequest() {
  // Nothing is given up until the server agrees: if the request fails, the player keeps his
  // alliance, his rank and his windows.
  Ask(ProtoDef::ALLIANCE_LEAVE, pb::EmptyReq(), [] {
    instance().LeaveAllianceData();
    UIManager::instance().ClearPopUI();
  });
}

void NewAllianceManager::OpenJoinPanel(const std::shared_ptr<pb::RecommendAllianceResp>& msg) {
  // The entry panel makes way for the list, whether that comes from the cache or from the server.
  UIManager::instance().CloseUI(UIConst::AllianceEnteryPanel);
  UIManager::instance().OpenUI(UIConst::AllianceJoinPanel, {msg});
}

void NewAllianceManager::GetAllianceJoinListRequest() {
  // Opening the list again within the three seconds shows the same reply and asks nothing.
  if (allianceJoinListCache.IsFresh()) return OpenJoinPanel(allianceJoinListCache.data);
  Ask<pb::RecommendAllianceResp>(ProtoDef::ALLIANCE_OBTAIN_RECOMMENDED_LIST, pb::EmptyReq(),
                                 [](const auto& reply) {
                                   instance().allianceJoinListCache.Keep(reply);
                                   OpenJoinPanel(reply);
                                 });
}

void NewAllianceManager::AllianceSearchRequest(const std::string& text,
                                               Action<pb::RecommendAllianceResp> action) {
  // No type is named, since M follows from the type of the callback. Where a lambda is passed M
  // has to be written out, as it can't be deduced from one; a lambda without M goes to the Ask
  // that ignores the content.
  Ask(ProtoDef::ALLIANCE_SEARCH_ALLIANCE, Pair("", text), std::move(action));
}

// --- Records and members ---

void NewAllianceManager::GetAllianceMemberInfoRequest(int allianceId, Action<pb::MemberListResp> action,
                                                      bool needNewest) {
  // Only the list of the own alliance is ever kept, so any other id goes to the server. On a hit
  // the callback runs before this method returns, so the caller must be ready for it by then.
  if (!needNewest && allianceId == AllianceId && myAllianceMemberInfoCache.IsFresh()) {
    return action ? action(myAllianceMemberInfoCache.data) : void();
  }
  Ask<pb::MemberListResp>(ProtoDef::ALLIANCE_OBTAIN_MEMBER_INFOS, Number(allianceId),
                          [allianceId, action = std::move(action)](const auto& reply) {
                            NewAllianceManager& manager = instance();
                            // Compared again, because the player may have changed alliance
                            // meanwhile. If he asked for 7 and has left since, AllianceId is 0:
                            // the caller still gets his list, but it isn't kept as that of the own
                            // alliance.
                            if (allianceId == manager.AllianceId)
                              manager.myAllianceMemberInfoCache.Keep(reply);
                            if (action) action(reply);
                          });
}

void NewAllianceManager::GetAllianceInfoRequest(int allianceId, Action<Info> action, bool needNewest) {
  if (!needNewest && allianceId == AllianceId && myAllianceInfoCache.IsFresh()) {
    return action ? action(myAllianceInfoCache.data) : void();
  }
  Ask<pb::AllianceCreateResp>(ProtoDef::ALLIANCE_OBTAIN_BASIC_INFOS, Number(allianceId),
                              [action = std::move(action)](const auto& reply) {
                                NewAllianceManager& manager = instance();
                                // The record is copied out of the reply, as the cache and the
                                // callers deal in the record alone.
                                const auto info = std::make_shared<Info>(reply->info());
                                // Judged by the id in the record that came, not by the one asked
                                // for.
                                if (info->allianceid() == manager.AllianceId)
                                  manager.myAllianceInfoCache.Keep(info);
                                if (action) action(info);
                              });
}

void NewAllianceManager::GetApplyListRequest(Action<pb::ApplyMemberListResp> action) {
  Ask<pb::ApplyMemberListResp>(ProtoDef::ALLIANCE_OBTAIN_APPLY_LIST, pb::EmptyReq(),
                               [action = std::move(action)](const auto& reply) {
                                 if (action) action(reply);
                                 // The list is the newest word on how many wait, so the badge
                                 // follows it: with 4 applicants the count becomes 4, and a
                                 // message goes out only if it was something else.
                                 instance().SetAllianceApprovalCount(reply->members_size());
                               });
}

void NewAllianceManager::ApprovalRequest(int type, int64_t uid, const std::string& name, Code failed) {
  constexpr int kAccept = 1;
  RequestsInTurn::Send(
      ProtoDef::ALLIANCE_APPROVAL, Pair(type, uid),
      [type, name, failed = std::move(failed)](bool success, const GameBase::Packet& packet) {
        // Only a player taken in is announced, under his own name. A refusal that succeeds does
        // nothing here, and the callback is for failures alone, with their status.
        if (success && type == kAccept) hooks.sendNotice(JOIN_ALLIANCE, name, "", "");
        if (!success && failed) failed(packet.Status);
      });
}

void NewAllianceManager::ChangeMemberRankRequest(int type, int64_t uid, const std::string& playerName,
                                                 AllianceRank newRank) {
  Ask(ProtoDef::ALLIANCE_APPOINT_POSITION, Pair(type, uid), [type, playerName, newRank] {
    auto tell = [&](const char* text, Notice notice) {
      UIManager::Tell(text);
      // The notice names the new post, so it is left out when no row exists for that rank. The
      // player sees his text either way.
      if (const auto* post = GetAllianceOfficialData(static_cast<int>(newRank))) {
        hooks.sendNotice(notice, playerName, MyName(), std::to_string(post->ShortName));
      }
    };
    switch (type) {
      // Being given a post counts as a promotion: type 52 with R52 shows the same text as a plain
      // step up and sends PROMOTE.
      case 1:
      case 51:
      case 52:
      case 53:
        return tell("alliance_panel_22", PROMOTE);
      case 2:
        return tell("alliance_panel_23", DEMOTE);
      // The notice names the new leader first and the old one second. MyRank isn't touched here.
      case 6:
        UIManager::Tell("alliance_panel_24");
        return hooks.sendNotice(TRANSFER, playerName, MyName(), "");
      case 7:
        return UIManager::Tell("alliance_panel_25");
      default:
        break;
    }
  });
  // Runs as soon as the request is on its way, not when the reply comes, so the next look at the
  // members asks the server.
  ClearAllCache();
}

void NewAllianceManager::ReplaceLeaderRequest(int itemId, bool useGold, const std::string& playerName) {
  pb::ReplaceAllianceLeaderReq request;
  request.set_itemid(itemId);
  request.set_isimmediately(useGold);
  Ask(ProtoDef::ALLIANCE_REPLACE_LAEDER, request, [playerName] {
    // Set before the message goes out, so that those who listen read the new rank.
    instance().MyRank = AllianceRank::R6;
    Dispatcher::Send(MsgDef::MSG_ALLIANCE_MY_RANK_UPDATE);
    UIManager::Tell("alliance_panel_13");
    // Here the player himself is the new leader, so his name comes first, as the other one's does
    // in TRANSFER.
    hooks.sendNotice(REPLACE, MyName(), playerName, "");
  });
  ClearAllCache();
}

void NewAllianceManager::GetInvitePlayerListRequest(int type, const std::string& name,
                                                    Action<pb::InviteMemberListResp> action) {
  Ask(ProtoDef::ALLIANCE_OBTAION_INVITE_PLAYER_LIST, Pair(std::to_string(type), name), std::move(action));
}

void NewAllianceManager::InvitePlayerRequest(int64_t uid, Action<Info> action) {
  Ask(ProtoDef::ALLIANCE_INVITE_PLAYER, Pair(0, uid), std::move(action));
}

void NewAllianceManager::ModifyAllianceNameRequest(const std::string& type, const std::string& name,
                                                   Done action) {
  // The own AllianceTag and AllianceName stay as they are here; OnRecvNameOrTagChangePush changes
  // them, by the same keys "1" and "2".
  Ask(ProtoDef::ALLIANCE_MODIFY_NAME, Pair(type, name), [action = std::move(action)] {
    if (action) action();
    UIManager::Tell("collect_update_des");
  });
  ClearAllCache();
}

void NewAllianceManager::ModifyAllianceInfoRequest(const Info& basicInfo) {
  pb::AllianceCreateReq request;
  *request.mutable_info() = basicInfo;
  // The whole record travels, not just what was changed, so the caller has to pass it complete.
  Ask(ProtoDef::ALLIANCE_MODIFY_INFO, request, [] { UIManager::Tell("collect_update_des"); });
  ClearAllCache();
}

// --- Help, store, logs, rankings and gifts ---

void NewAllianceManager::GetHelpInfoListRequest(Action<pb::AllianceHelpListResp> action) {
  Ask(ProtoDef::ALLIANCE_OBTAION_HELP_INFO_LIST, pb::EmptyReq(), std::move(action));
}

void NewAllianceManager::HelpAllRequest() {
  // The sound answers the tap at once, while the text waits for the server's success.
  // AllianceHelpCount isn't touched here; it follows the pushes.
  AudioManager::instance().PlayEffect(AudioManager::alliance_help);
  Ask(ProtoDef::ALLIANCE_HELP_ALL, pb::EmptyReq(), [] { UIManager::Tell("alliance_help_tip_1"); });
}

void NewAllianceManager::GetAllianceStoreInfoRequest(int type, Action<pb::GetAllianceShopResp> action) {
  pb::GetAllianceShopReq request;
  request.set_shoptype(type);
  Ask(ProtoDef::ALLIANCE_OBTAIN_STORE_ITEM_LIST, request, std::move(action));
}

void NewAllianceManager::AllianceStoreBuyRequest(int type, int shopId, int64_t itemCount, Done action) {
  pb::BuyAllianceShopReq request;
  request.set_shoptype(type);
  request.mutable_itemmsg()->set_itemid(shopId);
  request.mutable_itemmsg()->set_itemcount(itemCount);
  Ask(ProtoDef::ALLIANCE_BUY_STORE_ITEM, request, [type, action = std::move(action)] {
    // The text depends on the shop: members have bought something, or managers have stocked it.
    // The callback runs in both cases, after the text.
    if (type == 2) UIManager::Tell("alliance_purchase_item_succeed");
    if (type == 1) UIManager::Tell("alliance_panel_20");
    if (action) action();
  });
}

void NewAllianceManager::GetAllianceStoreLogRequest(int type, Action<pb::GetAllianceShopLogResp> action) {
  pb::GetAllianceShopLogReq request;
  request.set_shoptype(type);
  Ask(ProtoDef::ALLIANCE_OBTAIN_STORE_LOG_LIST, request, std::move(action));
}

// The logs aren't kept, so each call asks the server.
void NewAllianceManager::GetMemberLogListRequest(Action<pb::GetAllianceMemberLogResp> action) {
  Ask(ProtoDef::ALLIANCE_OBTAIN_MEMBER_LOG_LIST, pb::EmptyReq(), std::move(action));
}

void NewAllianceManager::GetEventLogListRequest(Action<pb::GetAllianceEventLogResp> action) {
  Ask(ProtoDef::ALLIANCE_OBTAIN_EVENT_LOG_LIST, pb::EmptyReq(), std::move(action));
}

void NewAllianceManager::GetBattleLogListRequest(Action<pb::GetAllianceBattleLogResp> action) {
  Ask(ProtoDef::ALLIANCE_OBTAIN_BATTLE_LOG_LIST, pb::EmptyReq(), std::move(action));
}

void NewAllianceManager::AllianceRankRequest(int type, Action<pb::GetAllianceRankResp> action) {
  // Looking up a type for the first time creates an empty cache for it, which isn't fresh and so
  // leads to a request. Each type ages on its own.
  if (const auto& cache = allianceRankCache[type]; cache.IsFresh()) {
    return action ? action(cache.data) : void();
  }
  pb::GetAllianceRankReq request;
  request.set_type(type);
  Ask<pb::GetAllianceRankResp>(ProtoDef::ALLIANCE_RANK, request,
                               [action = std::move(action)](const auto& reply) {
                                 // Filed under the type that the reply names, as the callback
                                 // doesn't carry the one that was asked for.
                                 instance().allianceRankCache[reply->type()].Keep(reply);
                                 if (action) action(reply);
                               });
}

void NewAllianceManager::GetAllianceBuildingListRequest(Action<pb::WorldAllianceBuildListResp> action) {
  Ask(ProtoDef::ALLIANCE_OBTAIN_BUILDING_INFO_LIST, pb::EmptyReq(), std::move(action));
}

void NewAllianceManager::GetAllianceGiftPanel1InfoRequest(Action<pb::GetAllianceMainBoxResp> action) {
  Ask(ProtoDef::ALLIANCE_GIFT_PANEL1_INFO, pb::GetAllianceMainBoxReq(), std::move(action));
}

// What comes of it is told by the counts of gifts.
void NewAllianceManager::SendAllianceGiftRequest() {
  // With an empty Done nobody is called back.
  Ask(ProtoDef::ALLIANCE_GIFT_PANEL1_SNED, pb::SendAllianceBoxReq(), Done());
}

void NewAllianceManager::GetAllianceGiftPanel3InfoRequest(Action<pb::GetAllianceBoxListResp> action) {
  Ask(ProtoDef::ALLIANCE_GIFT_PANEL3_INFO, pb::GetAllianceBoxListReq(), std::move(action));
}

void NewAllianceManager::AllianceGiftGetOrViewRequest(int boxId, int param,
                                                      Action<pb::GetAllianceBoxOpenInfoResp> action) {
  // Claiming and looking share this request and its reply; only the type sent along tells them
  // apart.
  pb::GetAllianceBoxOpenInfoReq request;
  request.set_boxid(boxId);
  request.set_type(param);
  Ask(ProtoDef::ALLIANCE_GIFT_PANEL3_GET, request, std::move(action));
}

void NewAllianceManager::GetAllianceGiftHistoryRequest(Action<pb::GetAllianceBoxOpenInfoListResp> action) {
  Ask(ProtoDef::ALLIANCE_GIFT_PANEL3_HISTORY, pb::GetAllianceBoxOpenInfoListReq(), std::move(action));
}
