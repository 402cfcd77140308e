// What a panel needs to be opened by the test that opens all of them. Each is told beside the feature's
// tests:
//
//   const PanelSample plan{BankPlan{.id = 1}};
//   const PanelSample hero{UIConst::heroPanel, {heroId}, [] { GiveHero(); }};
#pragma once

#include <functional>
#include <map>

#include <google/protobuf/message.h>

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

  struct Opening {
    Args args;
    std::function<void()> prepare;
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
