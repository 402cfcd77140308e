/*
 * Plays the phone's part for the client: Call checks a request's text, Handle acts on its action
 * number, and Send hands the answer to deliver as JSON. Take decides how an answer turns out, by
 * using up the state that AnswerNext left or else with success. The account at current is the one
 * that logins and bindings speak of. Once KeepIn has named a file, changes to it are written
 * there.
 */
#include "standin/PhoneSdk.h"

#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/values/Log.h"

namespace {

// A missing key and a value that isn't a string both give an empty text, so callers need only one
// check.
std::string Text(const PhoneSdk::Json& object, const std::string& key) {
  auto value = object.find(key);
  return value != object.end() && value->is_string() ? value->get<std::string>() : "";
}

}  // namespace

PhoneSdk::PhoneSdk(Deliver deliver)
    : settings{{"vornAppId", "marchland"},
               {"channelAppId", ""},
               {"serverType", 0},
               {"package", "com.pellaro.app"},
               {"clientVersion", "1.0.0"},
               {"sdkType", 0},
               {"sdkVersion", "2.6.1"},
               {"mac", "02:00:00:00:00:01"},
               {"udid", "local-device"},
               {"device", "desktop"},
               {"brand", "local"},
               {"chip", "local"},
               {"platform", "android"},
               {"platformVersion", "13"},
               {"platformIsRoot", false},
               {"locale", Device::Locale()},
               {"adid", ""},
               {"versionCode", 1},
               {"versionName", "1.00.00"},
               {"crashReportEnable", false},
               {"crashReportDebug", false}},
      accounts{{"player-1", "0", "Player"}, {"player-2", "0", "Other"}},
      deliver(std::move(deliver)) {}

void PhoneSdk::KeepIn(std::filesystem::path path) {
  // The path is set before the file is read, so that a missing file can still be written later.
  // Text that isn't a JSON object leaves the accounts as they were built.
  file = std::move(path);
  const Json kept = Json::parse(Files::Read(file).value_or(""), nullptr, false);
  if (!kept.is_object()) return;
  for (size_t i = 0; i < accounts.size(); ++i) {
    if (Text(kept, "current") == accounts[i].uid) current = i;
    if (const std::string type = Text(kept, accounts[i].uid); !type.empty()) accounts[i].type = type;
  }
}

void PhoneSdk::Keep() const {
  if (file.empty()) return;
  Json kept{{"current", accounts[current].uid}};
  // The uids are keys beside "current", so no account may have that word as its uid.
  for (const Account& account : accounts) kept[account.uid] = account.type;
  Files::Write(file, kept.dump());
}

void PhoneSdk::Start() {
  // The settings go as a JSON text inside the message, so the receiver has to parse twice.
  Send(Init, Take(Init), {{"message", settings.dump()}});
}

void PhoneSdk::Call(const std::string& object, const std::string& method, const std::string& text) {
  if (method == "onBackPressed") return;
  Json request = Json::parse(text, nullptr, false);
  if (method != "onHandleGameMessage" || !request.is_object() || !request.contains("action") ||
      !request["action"].is_number_integer()) {
    Log::Warning("phone: no answer to ", object, ".", method);
    return;
  }
  Handle(request);
}

void PhoneSdk::Handle(const Json& request) {
  int action = request["action"];
  switch (action) {
    case Login:
      return AnswerLogin();
    case Logout:
    case UserCenter:
      return Send(static_cast<Action>(action), Take(action));
    // A switch that succeeds gives two answers: its own, then a login for the next account. With
    // two accounts current goes from 0 to 1 and back to 0. The login takes its own state, so it
    // can fail although the switch is already kept.
    case Switch: {
      State state = Take(action);
      Send(Switch, state);
      if (state != State::Success) return;
      current = (current + 1) % accounts.size();
      Keep();
      return AnswerLogin();
    }
    case FloatingButton:
      return Send(FloatingButton, Take(action),
                  {{"isShow", request.value("isEnable", true) ? "true" : "false"}});
    case Purchase: {
      State state = Take(action);
      std::string message = state == State::Success ? "" : "the store refused";
      try {
        // The goods are handed over before the answer is sent. If that throws, the client gets
        // Error with the exception's text instead of Success.
        if (state == State::Success && onPaid) onPaid(request);
      } catch (const std::exception& error) {
        state = State::Error;
        message = error.what();
      }
      return Send(Purchase, state, {{"message", message}});
    }
    case Bind: {
      State state = Take(action);
      Account& account = accounts[current];
      std::string type = Text(request, "accountType");
      if (state == State::Success) {
        // A request that names no type links the account as "3". After a failure the answer
        // carries the type it had before.
        account.type = type.empty() ? "3" : type;
        Keep();
      }
      return Send(Bind, state, {{"accountType", account.type}, {"nickName", account.nickname}});
    }
    case Extra:
      return Send(Extra, Take(action),
                  {{"extra", Json{{"firebaseToken", "push-" + accounts[current].uid}}.dump()}});
    case Track:
      // Track events are only collected; the client gets no answer to them.
      tracked.push_back(request);
      return;
    case ShowAd:
      return Send(ShowAd, Take(action), {{"message", Json{{"adEvent", "ad_close"}}.dump()}});
    case CheckRealname:
    case AuthRealname:
      return Send(static_cast<Action>(action), Take(action),
                  {{"message", Json{{"isAuth", "true"}, {"isAdult", "true"}}.dump()}});
    case Locale:
      return Send(Locale, Take(action), {{"message", Text(request, "locale")}});
    default:
      Log::Warning("phone: no action ", action);
  }
}

void PhoneSdk::AnswerLogin() {
  State state = Take(Login);
  if (state != State::Success) return Send(Login, state, {{"message", "no login"}});
  const Account& account = accounts[current];
  Send(Login, state,
       {{"token", account.Token()},
        {"uid", account.uid},
        {"accountType", account.type},
        {"nickName", account.nickname},
        {"message", ""}});
}

void PhoneSdk::Send(Action action, State state, const Json& keys) {
  Json message{{"action", action}, {"state", state}};
  // The keys are merged last, so one called "action" or "state" would replace the value set above.
  message.update(keys);
  deliver("VornSDK", "OnHandleNativeMessage", message.dump());
}

PhoneSdk::State PhoneSdk::Take(int action) {
  auto found = next.find(action);
  if (found == next.end()) return State::Success;
  State state = found->second;
  // A state serves one answer. Setting it twice before that keeps only the later one.
  next.erase(found);
  return state;
}
