// The phone's own side of the account SDK: a JSON text in, and answers as JSON texts for a named object's
// method. It runs where it is called; the one who joins it to the client delivers the answers in their order.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

class PhoneSdk {
 public:
  using Json = nlohmann::ordered_json;
  using Deliver =
      std::function<void(const std::string& object, const std::string& method, const std::string& text)>;

  enum class State { Success = 0, Cancel = 1, Error = 2, Used = 3 };
  enum Action {
    Init = 1000,
    Login = 1001,
    Logout = 1002,
    UserCenter = 1003,
    Switch = 1004,
    FloatingButton = 1005,
    Purchase = 1006,
    CustomerService = 1007,
    Bind = 1008,
    Extra = 1009,
    Track = 1011,
    ShowAd = 1012,
    CheckRealname = 1013,
    AuthRealname = 1014,
    ReturnToLogin = 1015,
    Locale = 2001,
    Passport = 9000,
  };

  struct Account {
    std::string uid;
    std::string type;
    std::string nickname;
    std::string Token() const { return "ticket-" + uid; }
  };

  explicit PhoneSdk(Deliver deliver);

  // From now on this file keeps who is logged in and which accounts are linked. It may be missing.
  void KeepIn(std::filesystem::path file);

  // What the phone says by itself once the client is up.
  void Start();

  // A call from the client: the object or class called, the method, and its text.
  void Call(const std::string& object, const std::string& method, const std::string& text);

  // The next answer to an action has this state, and the ones after it succeed again.
  void AnswerNext(Action action, State state) { next[action] = state; }
  // A native message. The phone also sends CustomerService, ReturnToLogin and Passport, unasked.
  void Send(Action action, State state, const Json& keys = Json::object());
  // A text from the publisher's SDK, which calls methods by name.
  void Publish(const std::string& method, const std::string& text) { deliver("SDKManager", method, text); }

  // Called with the request of a purchase that the store accepts, before the client hears of it. An exception
  // fails the purchase.
  std::function<void(const Json& purchase)> onPaid;

  Json settings;  // the message of the initialisation
  std::vector<Account> accounts;
  size_t current = 0;         // the account that is logged in
  std::vector<Json> tracked;  // track events, newest last

 private:
  void Handle(const Json& request);
  void AnswerLogin();
  State Take(int action);
  void Keep() const;

  Deliver deliver;
  std::filesystem::path file;
  std::map<int, State> next;
};
