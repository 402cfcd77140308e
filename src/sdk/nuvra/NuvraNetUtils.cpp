#include "sdk/nuvra/NuvraNetUtils.h"

#include "sdk/nuvra/JObjectEx.h"
#include "sdk/nuvra/NuvraFormatUtils.h"
#include "sdk/nuvra/NuvraSettings.h"

namespace {

using Settings = NuvraSettings;
using SdkType = NuvraConsts::SdkType;
using Params = std::initializer_list<std::pair<const char*, std::string_view>>;

bool NamesScheme(std::string_view address) {
  return address.starts_with("http://") || address.starts_with("https://");
}

std::string_view AccountHost() {
  auto region = static_cast<size_t>(Settings::serverType);
  return region < Settings::accountHosts.size() ? Settings::accountHosts[region] : std::string_view();
}

void Append(std::string& url, Params params) {
  for (auto& [key, value] : params) {
    if (!url.ends_with('?')) url += '&';
    url.append(key).append("=").append(NuvraFormatUtils::UrlEncode(value));
  }
}

std::string_view Flag(bool value) {
  return value ? "True" : "False";
}

void AppendDevice(std::string& url) {
  Append(url, {{"game", Settings::game},
               {"channel", Settings::channel},
               {"clientVersion", Settings::clientVersion},
               {"sdkVersion", Settings::sdkVersion},
               {"mac", Settings::mac},
               {"udid", Settings::udid},
               {"device", Settings::device},
               {"brand", Settings::brand},
               {"chip", Settings::chip},
               {"platform", Settings::platform},
               {"platformVersion", Settings::platformVersion},
               {"platformIsRoot", Flag(Settings::platformIsRoot)},
               {"wifi", Flag(Settings::wifi)},
               {"locale", Settings::locale}});
}

std::string UrlOf(std::string_view address, std::string_view path) {
  return Concat(NuvraNetUtils::ServiceUrl(address), path, "?");
}

std::string UrlForDevice(std::string_view address, std::string_view path) {
  std::string url = UrlOf(address, path);
  Append(url, {{"package", Settings::package}});
  AppendDevice(url);
  Append(url, {{"adid", Settings::adid}});
  return url;
}

std::string UrlForPurchase(std::string_view path, const VornPlayer& player) {
  const bool hasOwnId = Settings::sdkType != SdkType::VORN && !Settings::channelAppId.empty();
  std::string url = UrlOf(Settings::passportUrl, path);
  Append(url, {{"package", Settings::package},
               {"account", player.account},
               {"appId", hasOwnId ? Settings::channelAppId : Settings::vornAppId},
               {"subgame", player.serverId},
               {"roleId", player.roleId},
               {"level", std::to_string(player.roleLevel)},
               {"vipLevel", std::to_string(player.vipLevel)},
               {"amount", player.productCost},
               {"priceCode", player.productId}});
  AppendDevice(url);
  Append(url, {{"uid", player.uid}});
  return url;
}

}  // namespace

std::string NuvraNetUtils::ServiceUrl(std::string_view address) {
  if (NamesScheme(address)) return std::string(address);
  return Concat(AccountHost().starts_with("https://") ? "https://" : "http://", address);
}

std::string NuvraNetUtils::GetVornClientProfileUrl() {
  std::string url = UrlForDevice(AccountHost(), "/passport/vorn/client/profile");
  Append(url, {{"appId", Settings::vornAppId}, {"format", Settings::format}});
  return url;
}

std::string NuvraNetUtils::GetVornClientLoginServerUrl(const VornPlayer& player, const Json& login) {
  std::string url = UrlForDevice(Settings::passportUrl, Settings::loginUri);
  if (Settings::sdkType == SdkType::VORN) {
    Append(url, {{"ticket", player.token}});
  } else {
    Append(url, {{"appId", Settings::channelAppId}, {"ticket", player.token}, {"uid", player.uid}});
  }
  if (Settings::sdkType == SdkType::HuaWei) {
    Append(url, {{"level", JObjectEx::OptString(login, "playerLevel")},
                 {"ext", JObjectEx::OptString(login, "ts")}});
  }
  Append(url, {{"format", Settings::format}});
  return url;
}

std::string NuvraNetUtils::GetVornClientPayBuildChannelUrl(const VornPlayer& player) {
  std::string url = UrlForPurchase(Settings::priceUri, player);
  Append(url, {{"format", Settings::format}});
  return url;
}

std::string NuvraNetUtils::GetVornClientPayTradeUrl(const VornPlayer& player, const std::string& cpOrder) {
  std::string url = UrlForPurchase(Settings::tradeUri, player);
  Append(url, {{"cpOrder", cpOrder}});
  return url;
}

std::string NuvraNetUtils::GetVornAccountLoginUrl(const std::string& userAccount,
                                                  const std::string& encipheredPassword) {
  std::string url = UrlForDevice(Settings::passportUrl, "/passport/vorn/account/login");
  Append(url, {{"username", userAccount}, {"password", encipheredPassword}, {"format", Settings::format}});
  return url;
}
