// A player whose server is the test: it answers the login and sends packets, which arrive as they do from the
// connection.
#pragma once

#include <gtest/gtest.h>

#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "net/GameSocketClient.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "startup/Global.h"
#include "tests/data/TableFixture.h"
#include "tests/engine/BlankRenderer.h"
#include "ui/UIManager.h"

// Stands in for every panel, and remembers which were opened with what.
class OpenedPanel : public BasePanel {
  COMPONENT(OpenedPanel, BasePanel)
 public:
  void OnShow(const Args& args) override {
    opened.emplace_back(info, args);
    if (info == &UIConst::uiLogPanel && args.size() > 0) toasts.push_back(args[0].ToText());
  }
  inline static std::vector<std::pair<const UIDataInfo*, Args>> opened;
  inline static std::vector<std::string> toasts;

  // What this panel was opened with last; empty if it wasn't.
  static Args Of(const UIDataInfo& panel) {
    for (int i = 0; i < 3; ++i) FrameLoop::Step(0);  // it may wait for the picture behind it
    auto last = std::find_if(opened.rbegin(), opened.rend(), [&](auto& one) { return one.first == &panel; });
    return last == opened.rend() ? Args() : last->second;
  }
  // The same for a panel with typed parameters.
  template<class Params>
  static std::optional<Params> With() {
    const Args args = Of(Params::panel);
    auto* params = args[0].template As<Params>();
    return params ? std::optional(*params) : std::nullopt;
  }
};

class PlayerTest : public testing::Test {
 protected:
  static constexpr int kNow = 1'700'000'000;

  PlayerTest() {
    Renderer::Use(std::make_unique<BlankRenderer>());
    SetTime(kNow);
    Layout::SetSource([](std::string_view) { return "<OpenedPanel width='400' height='300'/>"; });
    OpenedPanel::opened.clear();
    toasts.clear();
  }
  ~PlayerTest() override {
    UIManager::instance().CleartAllUI();
    Layout::ForgetAll();
    Global::instance().object->DestroyNow();  // and the managers with it
    Dispatcher::Clear();
    Clock::Unfreeze();
    GameSocketClient::hooks = {};
  }

  // Managers hear only what comes after their start.
  template<class... Managers>
  static void Start() {
    (Managers::instance(), ...);
    ::Login::instance();
    FrameLoop::Step(0);
  }
  // Logs in to the stand-in's game server.
  template<class Server>
  static void PlayOn(Server& server, int64_t now = kNow) {
    server.SetClock(now, 0);
    server.Start();
    GameSocketClient::hooks.describePlayer = [](pb::LoginReq& request) { request.set_uuid("player"); };
    GameSocketClient::instance().connectLogin = true;
    GameSocketClient::instance().Connect("127.0.0.1", server.Port(), "account", 1);
  }
  static void SetTime(int seconds) {
    Clock::Freeze(seconds);
    TimeUtils::SetServerTime(seconds);
  }
  static void Receive(int opcode, const google::protobuf::Message& message) {
    GameBase::Packet packet;
    packet.PacketCmdID = static_cast<int16_t>(opcode);
    packet.data = GameBase::Bytes(message.SerializeAsString());
    GameSocketClient::instance().RecieveData(packet);
    FrameLoop::Step(0);
  }
  static void Login(pb::LoginResponseMsg reply) {
    reply.set_servertime(TimeUtils::GetCurrentTimeSec());
    Receive(ProtoDef::LOGINREQ, reply);
    FrameLoop::Step(0);
  }

  static void OpenSwitch(pb::LoginResponseMsg& reply, int id) {
    pb::SwitchMsg& entry = *reply.mutable_switchlist()->add_switchlist();
    entry.set_switchid(id);
    entry.set_isopen(true);
  }

  void Hear(std::initializer_list<std::string_view> events) {
    for (std::string_view event : events) Dispatcher::Add(event, this, &PlayerTest::Note);
  }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  std::vector<std::string>& toasts = OpenedPanel::toasts;

 private:
  void Note(const Message& message) { heard.emplace_back(message.type); }

  std::vector<std::string> heard;
};
