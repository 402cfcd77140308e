// The small flat records that the publisher's SDK sends and that track events carry. Their field names are
// the keys on the wire, and their order counts.
#pragma once

#include <optional>
#include <string>

#include "engine/text/Text.h"
#include "engine/values/Json.h"
#include "engine/values/Log.h"

// A record from a text of the publisher's SDK: a JSON object, or "first|second|..." in the order of the
// fields. None, with a log line, when parts are missing.
template<class Record>
std::optional<Record> ReadRecord(const char* method, const std::string& text) {
  Json record = Json::parse(text, nullptr, false);
  if (record.is_object()) return record.get<Record>();
  const auto parts = Text::Split(text, '|');
  record = Record();
  if (parts.size() < record.size()) {
    Log::Error("the publisher's SDK called ", method, " with a text that can't be read");
    return std::nullopt;
  }
  size_t next = 0;
  for (Json& field : record) field = parts[next++];
  return record.get<Record>();
}

struct SDK2CLoginInfo {
  std::string statusCode;  // "1": success
  std::string userType, userId, sign, timeStamp, dev, gameCode, channelId;
  std::string is_gp_bind, is_fb_bind, is_tw_bind, is_line_bind, is_naver_bind;
  std::string gp_name, tw_name, fb_name, line_name, naver_name;
  std::string token, appsflyerId, deviceID;
  JSON_RECORD(SDK2CLoginInfo, statusCode, userType, userId, sign, timeStamp, dev, gameCode, channelId,
              is_gp_bind, is_fb_bind, is_tw_bind, is_line_bind, is_naver_bind, gp_name, tw_name, fb_name,
              line_name, naver_name, token, appsflyerId, deviceID)
};

struct SDK2CBindSuccess {
  std::string is_gp_bind, is_fb_bind, is_tw_bind, is_line_bind, is_naver_bind;
  std::string gp_name, tw_name, fb_name, line_name, naver_name;
  JSON_RECORD(SDK2CBindSuccess, is_gp_bind, is_fb_bind, is_tw_bind, is_line_bind, is_naver_bind, gp_name,
              tw_name, fb_name, line_name, naver_name)
};

// A product as the store sells it here.
struct SDK2CGoodsInfo {
  std::string productId, description, title;
  std::string price;                // for the player, with its currency
  std::string price_currency_code;  // the same as a number, in millionths of the currency's unit
  JSON_RECORD(SDK2CGoodsInfo, productId, description, title, price, price_currency_code)
};

struct PhoneInfo {
  std::string cpu_name, number_of_cpu_cores, cpu_max_freq_khz;
  std::string total_memory;  // bytes
  JSON_RECORD(PhoneInfo, cpu_name, number_of_cpu_cores, cpu_max_freq_khz, total_memory)
};

struct PaySuccessMessage {
  std::string productId, cpOrderId, coOrderId, sdkOrderId, StateCode;
  JSON_RECORD(PaySuccessMessage, productId, cpOrderId, coOrderId, sdkOrderId, StateCode)
};

struct PayFailMessage {
  std::string StateCode, ErrorMsg, productId, cpOrderId, sdkOrderId;
  JSON_RECORD(PayFailMessage, StateCode, ErrorMsg, productId, cpOrderId, sdkOrderId)
};

struct IosPaySuccessMessage {
  std::string StateCode, sdkOrderId, cpOrderId, productId, coOrderId;
  JSON_RECORD(IosPaySuccessMessage, StateCode, sdkOrderId, cpOrderId, productId, coOrderId)
};

struct IosPayFailMessage {
  std::string sdkOrderId, StateCode, errorMsg, productId, cpOrderId, msg, errorCode;
  JSON_RECORD(IosPayFailMessage, sdkOrderId, StateCode, errorMsg, productId, cpOrderId, msg, errorCode)
};

struct IOSSDKLoginInfo {
  std::string FBName, GCName, LineName, NaverName, PID, SID, TWName, afid, channelId, dev, gameCode;
  std::string isFBBind, isGCBind, isLineBind, isNaverBind, isTWBind;
  std::string ptCode, remark, sign, timeStamp, uid, uniqueId, userId, userType;
  JSON_RECORD(IOSSDKLoginInfo, FBName, GCName, LineName, NaverName, PID, SID, TWName, afid, channelId, dev,
              gameCode, isFBBind, isGCBind, isLineBind, isNaverBind, isTWBind, ptCode, remark, sign,
              timeStamp, uid, uniqueId, userId, userType)
};

struct IOSSDKProductInfo {
  std::string credit1, credit2, credit3, credit4, credit5, credit6, credit7;
  JSON_RECORD(IOSSDKProductInfo, credit1, credit2, credit3, credit4, credit5, credit6, credit7)
};

struct LoginState {
  std::string loginState;
  JSON_RECORD(LoginState, loginState)
};

struct GameserverConnectFailEvent1 {
  std::string ErrorMassage, loginState;
  JSON_RECORD(GameserverConnectFailEvent1, ErrorMassage, loginState)
};

// How the store ended a payment
struct StartPay {
  std::string TalkId, Oderid;
  int GiftId = 0, GiftType = 0;
  std::string ErrorMsg, StateCode, GoogleErrorCode, productId, sdkOrderId, cpOrderId, coOrderId;
  JSON_RECORD(StartPay, TalkId, Oderid, GiftId, GiftType, ErrorMsg, StateCode, GoogleErrorCode, productId,
              sdkOrderId, cpOrderId, coOrderId)
};

// What a purchase holds, for the maker's books
struct SDKParamRemark {
  std::string castle_level, game_account_id, game_version, purchase_id, purchase_type, order_id;
  std::string purchase_real_type, purchase_content, purchase_gold;
  JSON_RECORD(SDKParamRemark, castle_level, game_account_id, game_version, purchase_id, purchase_type,
              order_id, purchase_real_type, purchase_content, purchase_gold)
};

// The server-information service's reply: which game server the account plays on.
struct S2CLoginInfo {
  std::string server_id, server_ip;
  int64_t account_id = 0;
  std::string server_port, server_zone, chat_ip, chat_port;
  int maintaince_time = 0;  // seconds
  int ServerTime = 0;
  int isUpgrade = 0;  // 1: notice, 2: forced upgrade, 3: maintenance, 4: upgrade on offer
  std::string upgrade_url, message, appVersion, userId;
  int group = 0;
  std::string title, gameVersion, gameVersionMd5;
  JSON_RECORD(S2CLoginInfo, server_id, server_ip, account_id, server_port, server_zone, chat_ip, chat_port,
              maintaince_time, ServerTime, isUpgrade, upgrade_url, message, appVersion, userId, group, title,
              gameVersion, gameVersionMd5)
};
