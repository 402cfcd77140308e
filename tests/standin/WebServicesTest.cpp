#include <curl/curl.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "standin/Standin.h"
#include "tests/TestFolder.h"

namespace {

using Json = nlohmann::json;

struct Fetched {
  long status = 0;  // 0: no answer
  std::string body;
};

// A transfer that fails gives an empty Fetched, without the part of the body that had already
// come.
Fetched Fetch(const std::string& url) {
  Fetched fetched;
  std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
  // The plus turns the lambda into a plain function pointer, which is needed because
  // curl_easy_setopt is variadic and would be passed the lambda object itself. libcurl gives 1 as
  // the second argument and the number of bytes as the third; returning any other number breaks
  // the transfer off.
  auto append = +[](char* data, size_t, size_t size, std::string* body) {
    body->append(data, size);
    return size;
  };
  curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
  // Keeps libcurl from resolving dots in the path, so the service gets it as written.
  curl_easy_setopt(curl.get(), CURLOPT_PATH_AS_IS, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, append);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &fetched.body);
  if (curl_easy_perform(curl.get()) != CURLE_OK) return {};
  curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &fetched.status);
  return fetched;
}

}  // namespace

TEST(Standin, LeadsFromTheProfileToTheGameServerAndTheBundles) {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / "marchland_bundles_test";
  std::filesystem::create_directories(folder / "android/140/assets");
  std::ofstream(folder / "android/140/manifest.bin") << "manifest";
  // Lies beside the folder, not in it, but its path begins with the folder's whole path, so
  // comparing beginnings alone wouldn't tell it apart.
  std::ofstream(folder.string() + ".secret") << "secret";
  std::vector<Json> native;
  Standin standin(folder, "", [&](const std::string&, const std::string&, const std::string& text) {
    native.push_back(Json::parse(text));
  });
  standin.Start(0);

  Json profile =
      Json::parse(Fetch("http://" + standin.account.Address() + "/passport/vorn/client/profile?a=b").body);
  PhoneChannel::Send("activity", "onHandleGameMessage", R"({"action":1001,"loginMode":2})");
  std::string host = "http://" + profile["passporturl"].get<std::string>();
  Json login = Json::parse(Fetch(host + profile["loginURI"].get<std::string>() +
                                 "?ticket=" + native.at(0)["token"].get<std::string>())
                               .body);
  EXPECT_EQ(login["code"], 0);
  EXPECT_EQ(login["data"]["token"], native[0]["token"]);

  Json info =
      Json::parse(Fetch("http://" + profile["checkurl"].get<std::string>() + "/server/info?uuid=x").body);
  EXPECT_EQ(info["server_port"], std::to_string(standin.game.Port()));

  std::string bundles = profile["updateurl"].get<std::string>() + "/bundles/";
  EXPECT_EQ(Fetch(bundles + "android/140/manifest.bin").body, "manifest");
  EXPECT_EQ(Fetch(bundles + "..%2Fmarchland_bundles_test.secret").status, 404);

  standin.account.FailWith(500);
  EXPECT_EQ(Fetch(host + "/passport/vorn/client/profile").status, 500);
  // Refusing goes further than failing: no answer comes at all, which Fetch reports as 0.
  standin.info.SetBadDay({.refuse = true});
  EXPECT_EQ(Fetch("http://" + standin.info.Address() + "/server/info").status, 0);

  int64_t gold = standin.game.WithPlayer([](Player& player) { return player.Count(Player::Gold); });
  Json result =
      Json::parse(Fetch("http://" + standin.commands.Address() + "/api?command=add%20gold%205000").body);
  EXPECT_EQ(result["result"], "ok");
  EXPECT_EQ(standin.game.WithPlayer([](Player& player) { return player.Count(Player::Gold); }), gold + 5000);

  PhoneChannel::Send(
      "activity", "onHandleGameMessage",
      R"({"action":1006,"amount":"4.99","productId":"gold_5","orderInfo":"order-2-1461001-1460004-1"})");
  EXPECT_EQ(native.back()["state"], 0);
  EXPECT_EQ(standin.game.WithPlayer([](Player& player) { return player.Count(Player::Gold); }), gold + 6000)
      << "500 gold, and as much again the first time";
  std::filesystem::remove_all(folder);
  std::filesystem::remove(folder.string() + ".secret");
}

TEST(PhoneSdk, AnswersActionsAndCanRefuse) {
  std::vector<Json> native;
  PhoneSdk phone([&](const std::string& object, const std::string& method, const std::string& text) {
    EXPECT_EQ(object + "." + method, "VornSDK.OnHandleNativeMessage");
    native.push_back(Json::parse(text));
  });
  // Forgets earlier messages first, so at(0) is the first answer to this request.
  auto ask = [&](const std::string& text) {
    native.clear();
    phone.Call("activity", "onHandleGameMessage", text);
    return native;
  };
  phone.Start();
  // The message is itself JSON in a string and has to be parsed a second time.
  EXPECT_EQ(Json::parse(native.at(0)["message"].get<std::string>())["clientVersion"], "1.0.0");

  // Holds for one login only: the next one succeeds again and gives the uid.
  phone.AnswerNext(PhoneSdk::Login, PhoneSdk::State::Cancel);
  EXPECT_EQ(ask(R"({"action":1001})").at(0)["state"], 1);
  std::string first = ask(R"({"action":1001})").at(0)["uid"];
  phone.AnswerNext(PhoneSdk::Purchase, PhoneSdk::State::Error);
  EXPECT_EQ(ask(R"({"action":1006,"productId":"gold_1"})").at(0)["state"], 2);
  auto switched = ask(R"({"action":1004})");
  ASSERT_EQ(switched.size(), 2u) << "the switch, and the login of the other account";
  EXPECT_NE(switched[1]["uid"], first);
  EXPECT_TRUE(ask("no JSON").empty());
}

TEST(PhoneSdk, TheAccountThatWasSwitchedToComesUpAgain) {
  const auto file = TestFolder() / "phone";
  // Each call makes a new phone that shares nothing with the last but the file, like a restart of
  // the game. Every answer overwrites login, so what is returned belongs to the final login and
  // not to the requests before it.
  auto logIn = [&](std::initializer_list<const char*> before) {
    Json login;
    PhoneSdk phone(
        [&](const std::string&, const std::string&, const std::string& text) { login = Json::parse(text); });
    phone.KeepIn(file);
    for (const char* request : before) phone.Call("activity", "onHandleGameMessage", request);
    phone.Call("activity", "onHandleGameMessage", R"({"action":1001})");
    return login["uid"].get<std::string>() + ' ' + login["accountType"].get<std::string>();
  };
  const std::string first = logIn({});
  const std::string second = logIn({R"({"action":1004})", R"({"action":1008})"});
  EXPECT_NE(second, first);
  EXPECT_EQ(logIn({}), second);
  // Switching once more leads back to the first account.
  EXPECT_EQ(logIn({R"({"action":1004})"}), first);
}
