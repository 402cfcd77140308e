// The phone's side and the account service on this machine, and a start-up that writes down what they answer.
#pragma once

#include <gtest/gtest.h>

#include "engine/device/PhoneChannel.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/NuvraManager.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/PhoneSdk.h"
#include "standin/WebServices.h"
#include "tests/net/FarEnd.h"

// Writes each callback down as one line of text for the tests to wait for. Callbacks that carry a
// flow further also call NuvraManager; the others end here.
class StartUp : public NuvraManager {
  COMPONENT(StartUp, NuvraManager)
 public:
  std::vector<std::string> heard;

  void OnClientInitCallback(State state, const std::string&) override { Hear("profile", state); }
  void OnClientLoginServerCallback(State state, int code, const std::string& message,
                                   const std::string& data) override {
    Hear("login server", state, code);
    // Off by default, so that a login ends with the server's reply unless a test wants the real
    // name check that follows.
    if (checksRealname) NuvraManager::OnClientLoginServerCallback(state, code, message, data);
  }
  void OnClientPayBuildChannelCallback(State state, const std::vector<VornPurchaseProduct>& common,
                                       const std::vector<VornPurchaseProduct>& direct,
                                       const std::vector<VornPurchaseProduct>& subscription) override {
    Hear("prices", state, common.size(), direct.size(), subscription.size());
  }
  void OnSdkLoginCallback(State state, const std::string& token, const std::string& uid,
                          const std::string& accountType, const std::string& nickname,
                          const std::string& message) override {
    Hear("login", state, uid, accountType, nickname);
    // The base class has to see the result, as it goes on to log in at the account service.
    NuvraManager::OnSdkLoginCallback(state, token, uid, accountType, nickname, message);
  }
  void OnSdkPurchaseCallback(State state, const std::string& message) override {
    Hear("purchase", state, message);
  }
  void OnSdkFloateEnableCallback(State state, bool isShow) override { Hear("button", state, isShow); }
  void OnSdkBindCallback(State state, const std::string& accountType, const std::string& nickname) override {
    Hear("bind", state, accountType, nickname);
  }
  void OnSdkCheckRealnameCallback(State state, const std::string& message) override {
    Hear("real name", state);
    NuvraManager::OnSdkCheckRealnameCallback(state, message);
  }

  bool checksRealname = false;

 private:
  template<class... Values>
  void Hear(const char* what, const Values&... values) {
    // Puts a space before each value, even an empty one: state 0 with an empty message gives
    // "purchase 0 ", with the space at the end.
    std::string line = what;
    ((line += Concat(" ", values)), ...);
    heard.push_back(line);
  }
};

// Each test runs in a process of its own, so that the bridge is new.
class PhoneFixture : public testing::Test {
 protected:
  PhoneFixture() {
    PhoneChannel::Connect(
        [this](const std::string& object, const std::string& method, const std::string& text) {
          // A call without text is noted by its method name. Any other text has to be JSON, or
          // parse throws; dump brings it to one line for comparing.
          sent.push_back(text.empty() ? method : Json::parse(text).dump());
          phone.Call(object, method, text);
        });
    // The service has to be started before its address is handed to the settings.
    account.Start();
    NuvraSettings::accountHosts.fill(account.Address());
  }
  // The connected function holds this fixture's address, so it is taken out before the members go.
  ~PhoneFixture() override { PhoneChannel::Connect({}); }

  // Runs frames until the start-up has heard this; false when it doesn't come.
  bool Hears(const std::string& line) {
    return StepUntil([&] {
      auto found = std::find(startUp.heard.begin(), startUp.heard.end(), line);
      if (found == startUp.heard.end()) return false;
      // Each line answers one wait; a second wait for the same text needs a new line. Lines before
      // it stay for later calls.
      startUp.heard.erase(found);
      return true;
    });
  }
  void Init() {
    phone.Start();
    // A failure here leaves Init only, and the test itself goes on.
    ASSERT_TRUE(Hears("profile 0"));
    // Tests can then count the messages to the phone from zero.
    sent.clear();
  }

  // The object's name is the address that the phone's messages are delivered to.
  StartUp& startUp = *SceneObject::Create("VornSDK")->Add<StartUp>();
  PhoneSdk phone{PhoneChannel::Deliver};
  // The routes ask for the address when they need it, since the service hasn't started when they
  // are built.
  HttpServer account{"account service",
                     AccountRoutes({[this] { return account.Address(); }, [] { return "info:1"; },
                                    [] { return "bundles:2"; }, [] { return "game:3"; }})};
  std::vector<std::string> sent;  // to the phone, each text in one line
};
