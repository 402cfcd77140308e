// All that is asked of the server about alliances.
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/join/AllianceJoinPanel.h"
#include "features/alliance/members/AllianceManagementPanel.h"
#include "features/chat/ChatManager.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"

namespace {

// The reply as the record that panels and the manager share.
template<class Then>
auto Shared(Then then) {
  // The lambda is itself a template, so it takes whatever reply type the request brings. The copy
  // on the heap lets the record outlive the reply it was read from, and one pointer can go to a
  // cache and a panel alike.
  return [then = std::move(then)]<class M>(const M& reply) { then(std::make_shared<M>(reply)); };
}

std::string MyName() {
  return UserGeneral::instance().UserGeneralMsg().name();
}

}  // namespace

// A record counts as fresh for three seconds, the last one included: kept at 100, it still serves
// at 103 and is asked for again at 104. A cache without data is not fresh, whatever its time.
template<class M>
bool NewAllianceManager::Cache<M>::IsFresh() const {
  constexpr int kSeconds = 3;
  return data && time > 0 && TimeUtils::GetCurrentTimeSec() - time <= kSeconds;
}

// Stamps the moment the reply arrives, not the moment it was asked for. The result refers to the
// cache's own pointer, so a caller can keep a reply and pass it on in one expression.
template<class M>
const std::shared_ptr<M>& NewAllianceManager::Cache<M>::Keep(std::shared_ptr<M> reply) {
  time = TimeUtils::GetCurrentTimeSec();
  return data = std::move(reply);
}

// After this the cached getters go back to the server. Panels that hold a shared record keep it,
// since only the manager's own pointers are dropped here.
void NewAllianceManager::ClearAllCache() {
  myAllianceMemberInfoCache = {};
  myAllianceInfoCache = {};
  allianceJoinListCache = {};
  allianceRankCache.clear();
}

// --- Founding, joining and leaving ---

void NewAllianceManager::CreateAllianceRequest(const Info& basicInfo, int itemId, bool useGold, Done action) {
  // A founding that succeeds is handled here in full. Of action only the refusal part is passed
  // on, so a caller should not wait for action to run on success.
  pb::AllianceCreateReq request;
  *request.mutable_info() = basicInfo;
  request.set_itemid(itemId);
  request.set_isimmediately(useGold);
  Ask(
      this, ProtoDef::ALLIANCE_CREATION, request,
      [this](const auto& founded) {
        // The manager takes in the new alliance before its panel opens, and the popups are cleared
        // before that too, so the clearing can't touch the panel just opened.
        EnterAllianceData(founded.info(), true);
        UIManager::instance().ClearPopUI();
        UIManager::Open(OwnAlliance{std::make_shared<Info>(founded.info())});
      },
      action.Refused());
  SDKManager::instance().SDKTrackGameEvent(SDKManager::TRACK_EVENT_TYPE_SOCIAL, "set_alliance", "1");
}

// Uses the same message as a founding with only tag and name filled in; the protocol number makes
// it a check. The server's verdict goes to action as a bare number.
void NewAllianceManager::CheckTagOrNameRequest(const std::string& tag, const std::string& name, Code action) {
  pb::AllianceCreateReq request;
  request.mutable_info()->set_tag(tag);
  request.mutable_info()->set_name(name);
  Ask(this, ProtoDef::ALLIANCE_VERIFY_NAME_TAG, request,
      [action](const auto& verdict) { action(verdict.param()); });
}

// The player is taken in at once.
void NewAllianceManager::Join(const Info& alliance) {
  // Membership has to be in place first, because the panel and the chat notice that follow both
  // concern the new alliance.
  EnterAllianceData(alliance, false);
  UIManager::Tell("alliance_label_joined_aln");
  UIManager::instance().ClearPopUI();
  UIManager::Open(OwnAlliance{std::make_shared<Info>(alliance)});
  ChatManager::instance().SendAlliancePosToMessage(JOIN_ALLIANCE, MyName(), "", "");
}

void NewAllianceManager::AllianceApplyRequest(int allianceId, Code action) {
  // These codes are what action receives, and they run on from 2: Repeated is 3, Full 4, Failed 5
  // and TooWeak 6. They are not the server's result numbers, so reordering them changes what
  // callers are told.
  enum { Recorded = 2, Repeated, Full, Failed, TooWeak };
  auto answered = [this, action](const pb::AllianceApplyResp& reply) {
    // A result of 0 has two meanings. With a record the player is already a member, and Join does
    // the rest without running action. Without one the application is only recorded, and the table
    // below answers it.
    if (reply.result() == 0 && reply.has_info()) return Join(reply.info());
    constexpr std::pair<int, const char*> kAnswers[] = {{Recorded, "alliance_label_apply_succeed"},
                                                        {Repeated, "alliance_label_apply_repeated"},
                                                        {TooWeak, "alliance_label_power_not_enough"}};
    // The result serves as an index into kAnswers, so the range check must come before the lookup.
    // A result of 2 picks TooWeak and action gets 6; a number outside the table ends here with no
    // text and no call.
    if (reply.result() < 0 || reply.result() >= std::ssize(kAnswers)) return;
    const auto [code, text] = kAnswers[reply.result()];
    UIManager::Tell(text);
    action(code);
  };
  // A refused request shows no text from here. Status 2011 reaches action as 4, and other statuses
  // as 5.
  Ask(this, ProtoDef::ALLIANCE_APPLY_TO_JOIN, Plain::Int32(allianceId), answered, [action](int status) {
    constexpr int kFull = 2011;
    action(status == kFull ? Full : Failed);
  });
}

void NewAllianceManager::AcceptInviteRequest(int allianceId, Done action) {
  Ask(this, ProtoDef::ALLIANCE_ACCEPT_INVITE, Plain::Int32(allianceId), [this, action](const auto& reply) {
    // Without a record there is no alliance to enter, so nothing changes and action does not run.
    if (!reply.has_info()) return;
    EnterAllianceData(reply.info(), false);
    action();
    ChatManager::instance().SendAlliancePosToMessage(JOIN_ALLIANCE, MyName(), "", "");
  });
}

void NewAllianceManager::LeaveAllianceRequest() {
  // The local membership is dropped in the reply handler, so the player still counts as a member
  // until the server has answered.
  Ask(this, ProtoDef::ALLIANCE_LEAVE, pb::EmptyReq(), [this] { LeaveAllianceData(); });
}

void NewAllianceManager::OpenJoinPanel(const std::shared_ptr<pb::RecommendAllianceResp>& list) {
  UIManager::instance().CloseUI(UIConst::AllianceEnteryPanel);
  UIManager::Open(AllianceChoice{list});
}

void NewAllianceManager::GetAllianceJoinListRequest() {
  // Both ways end in OpenJoinPanel: a fresh list opens the panel at once, otherwise the panel
  // waits for the reply.
  if (allianceJoinListCache.IsFresh()) return OpenJoinPanel(allianceJoinListCache.data);
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_RECOMMENDED_LIST, pb::EmptyReq(), [this](const auto& list) {
    OpenJoinPanel(allianceJoinListCache.Keep(std::make_shared<pb::RecommendAllianceResp>(list)));
  });
}

void NewAllianceManager::AllianceSearchRequest(const std::string& text,
                                               Action<pb::RecommendAllianceResp> action) {
  Ask(this, ProtoDef::ALLIANCE_SEARCH_ALLIANCE, Plain::Texts("", text), Shared(action));
}

// --- Records and members ---

void NewAllianceManager::GetAllianceMemberInfoRequest(int allianceId, Action<pb::MemberListResp> action,
                                                      bool needNewest) {
  // The cache holds the player's own alliance only, hence the comparison of ids. needNewest passes
  // over the cached list, but the reply is still kept for later callers.
  if (!needNewest && allianceId == AllianceId && myAllianceMemberInfoCache.IsFresh()) {
    return action(myAllianceMemberInfoCache.data);
  }
  auto keep = [this, allianceId, action](const auto& list) {
    // The id is compared again because AllianceId can change while the request is under way. If
    // the player asked for 7 and has left it since, action still gets the list, but it is not kept
    // as the player's own.
    if (allianceId == AllianceId) myAllianceMemberInfoCache.Keep(list);
    action(list);
  };
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_MEMBER_INFOS, Plain::Int32(allianceId), Shared(keep));
}

void NewAllianceManager::GetAllianceInfoRequest(int allianceId, Action<Info> action, bool needNewest) {
  if (!needNewest && allianceId == AllianceId && myAllianceInfoCache.IsFresh()) {
    return action(myAllianceInfoCache.data);
  }
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_BASIC_INFOS, Plain::Int32(allianceId),
      [this, action](const auto& reply) {
        const auto info = std::make_shared<Info>(reply.info());
        // Goes by the id in the reply rather than the one asked for. The cache and action then
        // share one record, so a change made through either is seen by both.
        if (info->allianceid() == AllianceId) myAllianceInfoCache.Keep(info);
        action(info);
      });
}

void NewAllianceManager::GetApplyListRequest(Action<pb::ApplyMemberListResp> action) {
  auto count = [this, action](const auto& list) {
    // The caller sees the list first. The count is then taken from that same list, so the two
    // agree.
    action(list);
    SetAllianceApprovalCount(list->members_size());
  };
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_APPLY_LIST, pb::EmptyReq(), Shared(count));
}

void NewAllianceManager::ApprovalRequest(int type, int64_t uid, const std::string& name, Done action) {
  constexpr int kAccept = 1;
  auto decided = [type, name, action] {
    // Only an acceptance is announced, under the applicant's name and not the player's own. action
    // runs for either decision.
    if (type == kAccept) ChatManager::instance().SendAlliancePosToMessage(JOIN_ALLIANCE, name, "", "");
    action();
  };
  Ask(this, ProtoDef::ALLIANCE_APPROVAL, Plain::Pair(type, uid), decided, action.Refused());
}

void NewAllianceManager::ChangeMemberRankRequest(int type, int64_t uid, const std::string& playerName,
                                                 AllianceRank newRank) {
  // The server gets only type and uid. newRank serves just the chat notice, so the caller must
  // pass the rank that belongs to type.
  Ask(this, ProtoDef::ALLIANCE_APPOINT_POSITION, Plain::Pair(type, uid), [type, playerName, newRank] {
    auto tell = [&](const char* text, Notice notice) {
      UIManager::Tell(text);
      // If the rank has no row, the text has already been shown and only the chat notice is left
      // out. ShortName is a number and goes into the notice as digits.
      if (const auto* post = GetAllianceOfficialData(static_cast<int>(newRank))) {
        ChatManager::instance().SendAlliancePosToMessage(notice, playerName, MyName(),
                                                         std::to_string(post->ShortName));
      }
    };
    switch (type) {
      case 1:
      case 51:
      case 52:
      case 53:
        return tell("alliance_panel_22", PROMOTE);
      case 2:
        return tell("alliance_panel_23", DEMOTE);
      // A transfer names no post, so it needs no row and bypasses tell. Type 7 shows a text
      // without a chat notice, and unlisted types do neither.
      case 6:
        UIManager::Tell("alliance_panel_24");
        return ChatManager::instance().SendAlliancePosToMessage(TRANSFER, playerName, MyName(), "");
      case 7:
        return UIManager::Tell("alliance_panel_25");
      default:
        break;
    }
  });
  ClearAllCache();
}

void NewAllianceManager::ReplaceLeaderRequest(int itemId, bool useGold, const std::string& playerName) {
  pb::ReplaceAllianceLeaderReq request;
  request.set_itemid(itemId);
  request.set_isimmediately(useGold);
  Ask(this, ProtoDef::ALLIANCE_REPLACE_LAEDER, request, [this, playerName] {
    // The rank is set before the message is sent, so that listeners who read MyRank already find
    // the new one.
    MyRank = AllianceRank::R6;
    Dispatcher::Send(MsgDef::MSG_ALLIANCE_MY_RANK_UPDATE);
    UIManager::Tell("alliance_panel_13");
    ChatManager::instance().SendAlliancePosToMessage(REPLACE, MyName(), playerName, "");
  });
  ClearAllCache();
}

void NewAllianceManager::GetInvitePlayerListRequest(int type, const std::string& name,
                                                    Action<pb::InviteMemberListResp> action) {
  Ask(this, ProtoDef::ALLIANCE_OBTAION_INVITE_PLAYER_LIST, Plain::Texts(std::to_string(type), name),
      Shared(action));
}

void NewAllianceManager::InvitePlayerRequest(const pb::AllianceMemberInfo& player, Done action) {
  Ask(this, ProtoDef::ALLIANCE_INVITE_PLAYER, Plain::Pair(0, player.uid()),
      [player, action](const Info& alliance) {
        // The reply is the alliance record itself, which the chat invitation carries. The
        // invitation is sent only once that reply has come.
        ChatManager::instance().SendInvitePlayer(player.uid(), player.nickname(), player.photo(), alliance);
        action();
      });
}

void NewAllianceManager::ModifyAllianceNameRequest(const std::string& type, const std::string& name,
                                                   Done action) {
  Ask(this, ProtoDef::ALLIANCE_MODIFY_NAME, Plain::Texts(type, name), [action] {
    action();
    UIManager::Tell("collect_update_des");
  });
  ClearAllCache();
}

void NewAllianceManager::ModifyAllianceInfoRequest(const Info& basicInfo) {
  pb::AllianceCreateReq request;
  *request.mutable_info() = basicInfo;
  Ask(this, ProtoDef::ALLIANCE_MODIFY_INFO, request, [] { UIManager::Tell("collect_update_des"); });
  ClearAllCache();
}

// --- Help, store, logs, rankings and gifts ---

void NewAllianceManager::GetHelpInfoListRequest(Action<pb::AllianceHelpListResp> action) {
  // The help list is not cached: each call asks the server and hands the reply straight to action.
  Ask(this, ProtoDef::ALLIANCE_OBTAION_HELP_INFO_LIST, pb::EmptyReq(), Shared(action));
}

void NewAllianceManager::HelpAllRequest() {
  // The sound answers the tap at once, while the text waits for the reply.
  AudioManager::instance().PlayEffect(AudioManager::alliance_help);
  Ask(this, ProtoDef::ALLIANCE_HELP_ALL, pb::EmptyReq(), [] { UIManager::Tell("alliance_help_tip_1"); });
}

void NewAllianceManager::GetAllianceStoreInfoRequest(int type, Action<pb::GetAllianceShopResp> action) {
  pb::GetAllianceShopReq request;
  request.set_shoptype(type);
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_STORE_ITEM_LIST, request, Shared(action));
}

void NewAllianceManager::AllianceStoreBuyRequest(int type, int shopId, int64_t itemCount, Done action) {
  pb::BuyAllianceShopReq request;
  request.set_shoptype(type);
  request.mutable_itemmsg()->set_itemid(shopId);
  request.mutable_itemmsg()->set_itemcount(itemCount);
  Ask(this, ProtoDef::ALLIANCE_BUY_STORE_ITEM, request, [type, action] {
    // Only types 1 and 2 have a text of their own; action runs after a purchase of whatever type.
    if (type == 2) UIManager::Tell("alliance_purchase_item_succeed");
    if (type == 1) UIManager::Tell("alliance_panel_20");
    action();
  });
}

void NewAllianceManager::GetAllianceStoreLogRequest(int type, Action<pb::GetAllianceShopLogResp> action) {
  pb::GetAllianceShopLogReq request;
  request.set_shoptype(type);
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_STORE_LOG_LIST, request, Shared(action));
}

void NewAllianceManager::GetMemberLogListRequest(Action<pb::GetAllianceMemberLogResp> action) {
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_MEMBER_LOG_LIST, pb::EmptyReq(), Shared(action));
}

void NewAllianceManager::GetEventLogListRequest(Action<pb::GetAllianceEventLogResp> action) {
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_EVENT_LOG_LIST, pb::EmptyReq(), Shared(action));
}

void NewAllianceManager::GetBattleLogListRequest(Action<pb::GetAllianceBattleLogResp> action) {
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_BATTLE_LOG_LIST, pb::EmptyReq(), Shared(action));
}

void NewAllianceManager::AllianceRankRequest(int type, Action<pb::GetAllianceRankResp> action) {
  // Looking up a type for the first time creates an empty entry. It has no data and so is not
  // fresh, and the request below goes out.
  if (const auto& cache = allianceRankCache[type]; cache.IsFresh()) {
    return action(cache.data);
  }
  pb::GetAllianceRankReq request;
  request.set_type(type);
  auto keep = [this, action](const auto& ranking) {
    // Filed under the type the reply names, so a ranking can't land under another type's key.
    allianceRankCache[ranking->type()].Keep(ranking);
    action(ranking);
  };
  Ask(this, ProtoDef::ALLIANCE_RANK, request, Shared(keep));
}

void NewAllianceManager::GetAllianceBuildingListRequest(Action<pb::WorldAllianceBuildListResp> action) {
  Ask(this, ProtoDef::ALLIANCE_OBTAIN_BUILDING_INFO_LIST, pb::EmptyReq(), Shared(action));
}

void NewAllianceManager::GetAllianceGiftPanel1InfoRequest(Action<pb::GetAllianceMainBoxResp> action) {
  Ask(this, ProtoDef::ALLIANCE_GIFT_PANEL1_INFO, pb::GetAllianceMainBoxReq(), Shared(action));
}

// What comes of it is told by the counts of gifts.
void NewAllianceManager::SendAllianceGiftRequest() {
  Ask(this, ProtoDef::ALLIANCE_GIFT_PANEL1_SNED, pb::SendAllianceBoxReq(), {});
}

void NewAllianceManager::GetAllianceGiftPanel3InfoRequest(Action<pb::GetAllianceBoxListResp> action) {
  Ask(this, ProtoDef::ALLIANCE_GIFT_PANEL3_INFO, pb::GetAllianceBoxListReq(), Shared(action));
}

void NewAllianceManager::AllianceGiftGetOrViewRequest(int boxId, int param,
                                                      Action<pb::GetAllianceBoxOpenInfoResp> action) {
  pb::GetAllianceBoxOpenInfoReq request;
  request.set_boxid(boxId);
  request.set_type(param);
  Ask(this, ProtoDef::ALLIANCE_GIFT_PANEL3_GET, request, Shared(action));
}

void NewAllianceManager::GetAllianceGiftHistoryRequest(Action<pb::GetAllianceBoxOpenInfoListResp> action) {
  Ask(this, ProtoDef::ALLIANCE_GIFT_PANEL3_HISTORY, pb::GetAllianceBoxOpenInfoListReq(), Shared(action));
}
