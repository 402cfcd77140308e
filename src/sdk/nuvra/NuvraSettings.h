// What the phone's side and the account service have told about the app, the device and the other services.
// Empty until they have.
#pragma once

#include <array>
#include <string>

#include "sdk/nuvra/NuvraConsts.h"

struct NuvraSettings {
  // The account service of each region, by ServerType: the one address that the client must be given. Like
  // every service address it may name its scheme; see NuvraNetUtils::ServiceUrl.
  inline static std::array<std::string, 10> accountHosts;

  // From the phone, once it is up
  inline static std::string package, clientVersion, sdkVersion;
  inline static std::string mac, udid, device, brand, chip, platform, platformVersion, adid;
  inline static std::string locale;  // as NuvraFormatUtils::GetGameLocale gives it
  inline static std::string vornAppId, channelAppId;
  inline static NuvraConsts::SdkType sdkType = NuvraConsts::SdkType::VORN;
  inline static NuvraConsts::ServerType serverType = NuvraConsts::ServerType::SANDBOX;
  inline static bool platformIsRoot = false;
  inline static bool wifi = false;
  inline static int androidVersionCode = 0;
  inline static std::string androidVersionName;
  inline static bool crashReportEnable = false, crashReportDebug = false;

  // From the account service's profile of this client
  inline static std::string game, channel;
  inline static std::string checkUrl;   // of the server-information service
  inline static std::string updateUrl;  // of the bundle server
  inline static std::string notifyUrl;
  inline static std::string passportUrl;  // of the account service for all that follows
  inline static std::string loginUri, tradeUri, priceUri, policyUri, agreementUri, portalUrl;
  inline static bool isNeedDownload = false;  // a newer client, to be had at downloadUrl
  inline static std::string downloadUrl, downloadDesc;
  inline static bool helperForce = false, directDown = false, maintain = false;
  inline static std::string notice, dataFormat, clientVersionStatus, shareTip, vendorType;
  inline static std::string format = "JSON";  // of the service's replies
};
