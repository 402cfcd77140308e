/*
 * Answers the client's web requests from fixed data and from what the request itself carries; no
 * account or order is stored here. Each route function returns a table from path to handler for an
 * HttpServer. The handlers own copies of what they capture, since they run after the function that
 * made them has returned, and they ask for addresses anew at each request. Answers are JSON, but
 * for the bundle route, which sends raw bytes, and the trade, which is plain text.
 */
#include "standin/WebServices.h"

#include <fstream>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;
using Request = HttpServer::Request;
using Reply = HttpServer::Reply;

namespace {

Reply Answer(const Json& body) {
  return {.body = body.dump()};
}

// A key that isn't there reads as empty, so the handlers treat missing and empty alike.
std::string Value(const Request& request, const std::string& key) {
  auto found = request.query.find(key);
  return found == request.query.end() ? "" : found->second;
}

Json Profile(const WebAddresses& addresses) {
  return {
      {"checkurl", addresses.info()},
      {"updateurl", "http://" + addresses.bundles()},
      {"notifyurl", addresses.account()},
      {"passporturl", addresses.account()},
      {"isNeedDownload", false},
      {"downloadurl", ""},
      {"appGame", "marchland"},
      {"appChannel", "local"},
      {"helperForce", false},
      {"directDown", false},
      {"downloadDesc", ""},
      {"maintain", false},
      {"notice", ""},
      {"dataFormat", "JSON"},
      {"clientVersionStatus", "0"},
      {"shareTip", ""},
      {"loginURI", "/passport/vorn/client/login"},
      {"tradeURI", "/passport/vorn/client/trade"},
      {"priceURI", "/passport/vorn/client/price"},
      {"policyURI", "/policy"},
      {"agreementURI", "/agreement"},
      {"portalURL", ""},
      {"vendorType", "0"},
  };
}

Json Login(const std::string& account, const std::string& ticket) {
  // Without an account, code is 2 and data is an empty text instead of an object.
  if (account.empty()) return {{"code", 2}, {"message", "no account"}, {"data", ""}};
  return {{"code", 0},
          {"message", ""},
          {"data",
           {{"passport", account},
            {"token", ticket},
            {"isNew", "1"},
            {"account", account},
            {"uid", account},
            {"adult", "406"}}}};
}

Json Product(const std::string& code, const std::string& money, int points) {
  return {{"priceCode", code}, {"money", money},        {"points", points},    {"giftPoints", 0},
          {"eventPoints", 0},  {"eventTip", ""},        {"moneyMode", 1},      {"unused", true},
          {"name", code},      {"currencyUnit", "US$"}, {"remainingTimes", -1}};
}

Reply File(const std::filesystem::path& folder, const std::string& name) {
  // Both paths are resolved before they are compared, so that .. and links have been followed.
  // With the folder /b, the name ../x becomes /x, which is ../x as seen from /b and gets 404;
  // a/m.bin stays a/m.bin and is read.
  std::filesystem::path path = std::filesystem::weakly_canonical(folder / name);
  std::filesystem::path inside = path.lexically_relative(std::filesystem::weakly_canonical(folder));
  // The test for empty has to come first, as an empty path has no first part to look at.
  bool outside = inside.empty() || *inside.begin() == "..";
  std::ifstream file(path, std::ios::binary);
  if (outside || !std::filesystem::is_regular_file(path) || !file) return {404, "", "text/plain"};
  return {.body = {std::istreambuf_iterator<char>(file), {}}, .type = "application/octet-stream"};
}

}  // namespace

HttpServer::Routes AccountRoutes(const WebAddresses& addresses) {
  return {
      {"/passport/vorn/client/profile", [addresses](const Request&) { return Answer(Profile(addresses)); }},
      {"/passport/vorn/client/login",
       [](const Request& request) {
         std::string ticket = Value(request, "ticket");
         std::string uid = Value(request, "uid");
         // The uid names the account if there is one, else the ticket does: a ticket abc alone
         // logs in as account abc.
         return Answer(Login(uid.empty() ? ticket : uid, ticket));
       }},
      {"/passport/vorn/account/login",
       [](const Request& request) {
         std::string name = Value(request, "username");
         // An empty name still fails, since Login looks at the account and not at the ticket,
         // which is never empty here.
         return Answer(Login(name, "ticket-" + name));
       }},
      {"/passport/vorn/client/price",
       [](const Request&) {
         // Two products in braces become an array, as neither is a pair that begins with a text.
         // The empty lists need Json::array(), since {} would be null.
         return Answer({{"priceList", {Product("gold_1", "0.99", 100), Product("gold_5", "4.99", 500)}},
                        {"goodsPurchasePrices", Json::array()},
                        {"subscriptionPrices", Json::array()}});
       }},
      // The whole body is the order.
      {"/passport/vorn/client/trade",
       [](const Request& request) {
         // The cpOrder A7 comes back as trade-A7.
         return Reply{.body = "trade-" + Value(request, "cpOrder"), .type = "text/plain"};
       }},
  };
}

HttpServer::Routes InfoRoutes(const WebAddresses& addresses) {
  return {{"/server/info", [addresses](const Request& request) {
             const std::string game = addresses.game();
             const std::string host = game.substr(0, game.rfind(':')),
                               port = game.substr(game.rfind(':') + 1);
             return Answer({{"server_id", "1"},
                            {"server_ip", host},
                            {"account_id", 1001},
                            {"server_port", port},
                            {"server_zone", "1"},
                            {"chat_ip", host},
                            {"chat_port", port},
                            {"maintaince_time", 0},
                            {"ServerTime", 0},
                            {"isUpgrade", 0},
                            {"upgrade_url", ""},
                            {"message", ""},
                            {"appVersion", Value(request, "appversion")},
                            {"userId", Value(request, "uuid")},
                            {"group", 0},
                            {"title", ""},
                            {"gameVersion", ""},
                            {"gameVersionMd5", ""}});
           }}};
}

HttpServer::Routes BundleRoutes(const std::filesystem::path& folder) {
  const std::string root = "/bundles/";
  // For /bundles/T/1/manifest.bin, File gets T/1/manifest.bin. A path shorter than root would make
  // substr throw.
  return {{root, [=](const Request& request) { return File(folder, request.path.substr(root.size())); }}};
}

HttpServer::Routes CommandRoutes(std::function<std::string(const std::string& command)> run) {
  // code stays 0 whatever the command did; its outcome is told in result alone.
  return {{"/api", [run = std::move(run)](const Request& request) {
             return Answer({{"message", ""}, {"code", 0}, {"result", run(Value(request, "command"))}});
           }}};
}
