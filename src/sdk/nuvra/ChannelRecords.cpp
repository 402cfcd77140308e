#include "sdk/nuvra/ChannelRecords.h"

#include <span>

#include "sdk/nuvra/JObjectEx.h"

namespace {

using SdkType = NuvraConsts::SdkType;

struct Field {
  const char* key;
  const char* source;    // the common key; none when the value is always the same
  const char* fallback;  // while the common key is absent
};

constexpr Field BaiDuPurchaseExtra[] = {{"rate", "rate", "100"}};
constexpr Field QiHu360PurchaseExtra[] = {
    {"channelUid", "channelUid", ""}, {"serverName", "serverName", ""}, {"roleName", "roleName", ""},
    {"rate", "rate", "100"},          {"balance", "roleBalance", "0"},  {"guildName", "guildName", "无"},
};
constexpr Field XiaoMiPurchaseExtra[] = {
    {"serverName", "serverName", ""},
    {"roleName", "roleName", ""},
    {"balance", "roleBalance", "0"},
    {"partyName", "guildName", "无"},
};
constexpr Field VivoPurchaseExtra[] = {{"productDescription", "productDescription", ""}};
constexpr Field AiDouGamePurchaseExtra[] = {
    {"productDescription", "productDescription", ""},
    {"roleName", "roleName", ""},
};
constexpr Field YouLongPurchaseExtra[] = {
    {"roleName", "roleName", ""},
    {"productDescription", "productDescription", ""},
    {"serverName", "serverName", ""},
};
constexpr Field TTPurchaseExtra[] = {
    {"roleName", "roleName", ""},
    {"serverName", "serverName", ""},
    {"body", "productDescription", ""},
};
constexpr Field DownJoyPurchaseExtra[] = {
    {"serverName", "serverName", ""},
    {"roleName", "roleName", ""},
    {"body", "productDescription", ""},
};

constexpr Field BaiDuTrackData[] = {
    {"eventMoment", "eventMoment", ""}, {"nick", nullptr, ""},       {"role", "roleName", ""},
    {"region", nullptr, "中国"},        {"server", "serverId", "0"}, {"level", "roleLevel", "1"},
    {"power", "rolePower", "0"},
};
constexpr Field QiHu360TrackData[] = {
    {"eventMoment", "eventMoment", ""}, {"zoneid", "serverId", "0"},     {"zonename", "serverName", ""},
    {"roleid", "roleId", "0"},          {"rolename", "roleName", "0"},   {"professionid", nullptr, "0"},
    {"profession", nullptr, "无"},      {"gender", nullptr, "无"},       {"rolelevel", "roleLevel", "1"},
    {"power", "rolePower", "0"},        {"vip", "vipLevel", "0"},        {"partyid", "guildId", "0"},
    {"partyname", "guildName", "无"},   {"partyroleid", nullptr, "0"},   {"partyrolename", nullptr, "无"},
    {"friendlist", nullptr, "无"},      {"balance", "roleBalance", "0"},
};
constexpr Field HmsTrackData[] = {
    {"eventMoment", "eventMoment", ""}, {"area", "serverId", "0"},      {"role", "roleName", ""},
    {"rank", "roleLevel", "1"},         {"sociaty", "guildName", "无"},
};
constexpr Field VivoTrackData[] = {
    {"eventMoment", "eventMoment", ""}, {"roleId", "roleId", "0"},
    {"roleName", "roleName", ""},       {"roleLevel", "roleLevel", "0"},
    {"serviceArea", "serverId", "0"},   {"serviceAreaName", "serverName", ""},
};
constexpr Field AiDouGameTrackData[] = {
    {"eventMoment", "eventMoment", ""}, {"serverId", "serverId", "0"},
    {"serverName", "serverName", ""},   {"roleId", "roleId", "0"},
    {"roleName", "roleName", ""},       {"roleBalance", "roleBalance", "0"},
    {"roleLevel", "roleLevel", "1"},    {"vipLevel", "vipLevel", "0"},
    {"partyName", "guildName", "无"},   {"roleCreateTime", "roleCreateTime", "0"},
};
constexpr Field YouLongTrackData[] = {
    {"eventMoment", "eventMoment", ""}, {"serverId", "serverId", "0"}, {"serverName", "serverName", ""},
    {"roleId", "roleId", "0"},          {"roleName", "roleName", ""},  {"roleLevel", "roleLevel", "0"},
};
constexpr Field TTTrackData[] = {
    {"eventMoment", "eventMoment", ""}, {"serverId", "serverId", "0"}, {"serverName", "serverName", ""},
    {"roleId", "roleId", "0"},          {"roleName", "roleName", ""},  {"roleLevel", "roleLevel", "1"},
    {"balance", "roleBalance", "0"},    {"power", "rolePower", "0"},   {"vipLevel", "vipLevel", "0"},
    {"partyName", "guildName", "无"},
};
constexpr Field DownJoyTrackData[] = {
    {"eventMoment", "eventMoment", ""},
    {"serverId", "serverId", "0"},
    {"serverName", "serverName", ""},
    {"roleId", "roleId", "0"},
    {"roleName", "roleName", ""},
    {"roleLevel", "roleLevel", "1"},
    {"roleCTime", "roleCreateTime", "1480747870001"},
};

struct Channel {
  SdkType type;
  std::span<const Field> purchaseExtra, trackData;
};
constexpr Channel kChannels[] = {
    {SdkType::BaiDu, BaiDuPurchaseExtra, BaiDuTrackData},
    {SdkType::QiHu360, QiHu360PurchaseExtra, QiHu360TrackData},
    {SdkType::XiaoMi, XiaoMiPurchaseExtra, {}},
    {SdkType::HuaWei, {}, HmsTrackData},
    {SdkType::VIVO, VivoPurchaseExtra, VivoTrackData},
    {SdkType::AiDouGame, AiDouGamePurchaseExtra, AiDouGameTrackData},
    {SdkType::YouLong, YouLongPurchaseExtra, YouLongTrackData},
    {SdkType::TT, TTPurchaseExtra, TTTrackData},
    {SdkType::DownJoy, DownJoyPurchaseExtra, DownJoyTrackData},
};

std::string Write(SdkType type, std::span<const Field> Channel::*fields, const Json& from) {
  for (const Channel& channel : kChannels) {
    if (channel.type != type || (channel.*fields).empty()) continue;
    Json record;
    for (const Field& field : channel.*fields) {
      record[field.key] =
          field.source ? JObjectEx::OptString(from, field.source, field.fallback) : field.fallback;
    }
    return JObjectEx::ToText(record);
  }
  return "";
}

}  // namespace

std::string ChannelRecords::PurchaseExtra(SdkType channel, const Json& purchase) {
  return Write(channel, &Channel::purchaseExtra, purchase);
}

std::string ChannelRecords::TrackData(SdkType channel, const Json& role) {
  return Write(channel, &Channel::trackData, role);
}
