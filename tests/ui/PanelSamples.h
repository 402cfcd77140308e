// What a panel needs to be opened by the test that opens all of them. Each is told beside the feature's
// tests:
//
//   const PanelSample plan{BankPlan{.id = 1}};
//   const PanelSample hero{UIConst::heroPanel, {heroId}, [] { GiveHero(); }};
//   const PanelSample wall{UIConst::wallPanel, [] { return Args{SomeWall()}; }};
#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <map>

#include "engine/scene/FrameLoop.h"
#include "engine/values/Value.h"
#include "net/Packet.h"
#include "ui/UIConst.h"

class PanelSample {
 public:
  // `prepare` gives the player what the panel is about.
  PanelSample(UIDataInfo& panel, Args args, std::function<void()> prepare = nullptr) {
    All()[&panel] = {std::move(args), std::move(prepare)};
  }
  template<class Params>
  requires requires { Params::panel; }
  explicit PanelSample(Params params, std::function<void()> prepare = nullptr)
      : PanelSample(Params::panel, {std::move(params)}, std::move(prepare)) {}

  // For `prepare`: the manager hears this from the server.
  template<class Manager>
  static void Tell(int opcode, const google::protobuf::Message& message) {
    Manager::instance();
    FrameLoop::Step(0);  // it hears only what comes after its start
    GameBase::Packet packet;
    packet.PacketCmdID = static_cast<int16_t>(opcode);
    packet.data = GameBase::Bytes(message.SerializeAsString());
    Dispatcher::Send(Packet(opcode), packet);
  }

  // For what exists only once the game runs.
  template<class Make>
  requires std::is_same_v<std::invoke_result_t<Make>, Args> PanelSample(
      UIDataInfo& panel, Make make, std::function<void()> prepare = nullptr) {
    All()[&panel] = {.prepare = std::move(prepare), .make = std::move(make)};
  }

  // For one that closes at once, since what it is about isn't going on in the test.
  enum Absent { kAbsent };
  PanelSample(UIDataInfo& panel, Absent) : PanelSample(panel, Args(), kAbsent) {}
  PanelSample(UIDataInfo& panel, Args args, Absent) {
    All()[&panel] = {.args = std::move(args), .isAbsent = true};
  }

  struct Opening {
    Args args = {};
    std::function<void()> prepare = nullptr;
    std::function<Args()> make = nullptr;
    bool isAbsent = false;

    Args Parameters() const {
      if (prepare) prepare();
      return make ? make() : args;
    }
  };
  static Opening Of(const UIDataInfo& panel) {
    auto found = All().find(&panel);
    return found == All().end() ? Opening() : found->second;
  }

 private:
  static std::map<const UIDataInfo*, Opening>& All() {
    static std::map<const UIDataInfo*, Opening> all;
    return all;
  }
};
