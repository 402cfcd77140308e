// What the makers learn of the start-up, of purchases and of new players.
#include "core/time/TimeUtils.h"
#include "engine/device/Reports.h"
#include "engine/script/ScriptClass.h"
#include "sdk/SDKManager.h"
#include "sdk/nuvra/JObjectEx.h"
#include "sdk/nuvra/NuvraManager.h"

REGISTER_COMPONENT(AnalyticsAttr)
SCRIPT_CLASS(AnalyticsAttr, instance)

namespace {

// One step on the player's way. Callers name it by point_id alone; the number and the name come
// from the tables below, so that each step is reported the same from everywhere. Payment events
// leave the name out.
struct LoginBeforeData {
  int point_sort;
  std::string_view point_id, point_name;
  bool useBefor = false;  // reports the order of the point before it
};

// The start-up. Code that passes a point must use an id from this table: "get_server_info_start",
// which SDKManager::Get sends before each attempt, is reported with the number 120. Removing or
// renaming a row makes its callers throw.
constexpr LoginBeforeData loginBeforeDatas[] = {
    {10, "start_sdk", "唤醒SDK"},
    {20, "get_firebase_token", "获取firebase的token"},
    {30, "get_sdk_account_complete", "获取账号及token完成"},
    {40, "downloading_start", "二次下载游戏资源"},
    {50, "parse_asset_start", "解析Asset"},
    {60, "parse_asset_complete", "解析Asset完成"},
    {70, "downloading_complete", "二次游戏资源下载完成"},
    {80, "load_game_configuration_start", "加载游戏资源开始"},
    {90, "load_game_configuration_complete", "加载游戏资源完成"},
    {100, "lua_vm_start", "启动lua虚拟机"},
    {110, "lua_vm_complete", "加载lua完成"},
    {120, "get_server_info_start", "获取登入服务器信息"},
    {130, "get_server_info_complete", "获取登入服务器信息完成"},
    {140, "player_enter_start", "角色登入服务器开始"},
    {150, "player_enter_complete", "角色登入服务器完成"},
    {160, "loading_player_data_start", "加载玩家数据开始"},
    {170, "loading_player_data_complete", "加载玩家数据完成"},
    {180, "loading_game_scene_start", "加载场景开始"},
    {190, "loading_game_scene_complete", "加载场景完成"},
};

// The steps of a purchase. BeginPurchase sends "turn_paymentpage", whose order is then remembered
// for the two flagged steps at the end. The numbers may have gaps, since the lookup compares ids
// only.
constexpr LoginBeforeData paymentDatas[] = {
    {10, "click_icon", "点击各付费点所在图标"},
    {20, "is_open", "是否成功打开各付费点界面，没成功返回未成功原因"},
    {30, "click_purchase", "点击各付费点"},
    {40, "turn_paymentpage", "是否成功跳转到付款界面，没成功返回未成功原因"},
    {50, "click_buy", "玩家进行付款，没成功返回原因", true},
    {70, "is_getreward", "玩家是否获得奖励，没获得返回原因", true},
};

// Serves both tables. The first row with the id wins, so ids must be unique within a table. The
// reference points into a constant table and stays valid for the whole run.
const LoginBeforeData& PointOf(std::span<const LoginBeforeData> points, std::string_view id) {
  for (const LoginBeforeData& point : points) {
    if (point.point_id == id) return point;
  }
  throw std::out_of_range(Concat("analytics know no point ", id));
}

}  // namespace

std::string AnalyticsAttr::eventTime() const {
  // Worked out anew at each call, so an event carries the time when it is sent, not the time when
  // an attribute last changed.
  return TimeUtils::GetTimeSeconds_LocalZone_Des(TimeUtils::UnixTimeStamp());
}

void SDKManager::AnalyticsSendLoginBefore(const std::string& point_id) {
  // Looked up before anything is sent, so an unknown id throws and leaves no half-filled event
  // behind. Of the player's attributes only channel and platform go along, since the account's ids
  // and levels may still hold their defaults this early.
  const LoginBeforeData& point = PointOf(loginBeforeDatas, point_id);
  const AnalyticsAttr& attr = analyticsAttr();
  Analytics::Current().Track("login_before", {{"channel", attr.channel},
                                              {"platform", attr.platform},
                                              {"point_sort", point.point_sort},
                                              {"point_id", point.point_id},
                                              {"point_name", point.point_name}});
}

void SDKManager::AnalyticsSendPayment(int gold_get_amount, float pay_amount, const std::string& payment_id,
                                      const std::string& order_id, const std::string& point_id,
                                      int payment_event_ok, const std::string& fail_cause) {
  // An unknown id throws here, before the remembered order is touched.
  const LoginBeforeData& point = PointOf(paymentDatas, point_id);
  // The event below reads only the remembered fields. A step without the flag writes them first
  // and so reports its own order; a flagged one reports what was written last. After
  // "turn_paymentpage" with order "A7" and 4.99, a "click_buy" with an empty order and 0 still
  // reports "A7" and 4.99. Before the first unflagged step the fields are empty and 0.
  if (!point.useBefor) {
    beforeOrderId = order_id;
    beforePayment_id = payment_id;
    beforePay_amount = pay_amount;
  }
  const AnalyticsAttr& attr = analyticsAttr();
  // Only order, payment id and amount come from memory. The gold, the outcome and the cause are
  // those of this very call, also for the flagged steps.
  Analytics::Current().Track("payment", {{"server", attr.server},
                                         {"channel", attr.channel},
                                         {"platform", attr.platform},
                                         {"vip_level", attr.vipLevel},
                                         {"payment_date", attr.eventTime()},
                                         {"account_level", attr.accountLevel},
                                         {"cp_account_uuid", attr.cpAccountUuid},
                                         {"cp_account_id", attr.cpAccountId},
                                         {"base_level", attr.baseLevel},
                                         {"currency_type", "UA"},
                                         {"gold_get_amount", gold_get_amount},
                                         {"order_id", beforeOrderId},
                                         {"payment_id", beforePayment_id},
                                         {"pay_amount", JObjectEx::Number(beforePay_amount)},
                                         {"payment_sort", point.point_sort},
                                         {"payment_event_id", point.point_id},
                                         {"payment_event_ok", payment_event_ok},
                                         {"fail_cause", fail_cause}});
}

// Number, id and name come from the caller and are checked against no table, so unlike the two
// methods above this one doesn't throw for an unknown id.
void SDKManager::AnalyticsSendNewuserPoint(int point_sort, const std::string& point_id,
                                           const std::string& point_name) {
  const AnalyticsAttr& attr = analyticsAttr();
  Analytics::Current().Track("newuser_point", {{"server", attr.server},
                                               {"channel", attr.channel},
                                               {"platform", attr.platform},
                                               {"vip_level", attr.vipLevel},
                                               {"event_time", attr.eventTime()},
                                               {"account_level", attr.accountLevel},
                                               {"cp_account_uuid", attr.cpAccountUuid},
                                               {"cp_account_id", attr.cpAccountId},
                                               {"base_level", attr.baseLevel},
                                               {"point_sort", point_sort},
                                               {"point_id", point_id},
                                               {"point_name", point_name}});
}

void SDKManager::AnalyticsSendLogin() {
  // The attributes are read when the event is sent. Whoever learns the account's ids and levels at
  // login must therefore write them to AnalyticsAttr before this call, or the event carries the
  // older values.
  const AnalyticsAttr& attr = analyticsAttr();
  Analytics::Current().Track("login", {{"channel", attr.channel},
                                       {"platform", attr.platform},
                                       {"vip_level", attr.vipLevel},
                                       {"event_time", attr.eventTime()},
                                       {"account_level", attr.accountLevel},
                                       {"cp_account_uuid", attr.cpAccountUuid},
                                       {"cp_account_id", attr.cpAccountId}});
}

void SDKManager::SDKSendGameEvent(const std::string& eventId, const std::string& param) {
  // `param` is already a JSON text. These events take the account SDK's way instead of
  // Analytics::Current(), and are dropped when there is no bridge.
  if (auto* sdk = NuvraManager::Instance()) sdk->SdkTrackEventCustom(eventId, param);
}

// Sends a start-up event with loginState as it is at this moment. A change of state that the event
// shall show must come before the call.
void SDKManager::TrackLoginState(const std::string& eventId) {
  SDKSendGameEvent(eventId, ToJson(LoginState{loginState}));
}
