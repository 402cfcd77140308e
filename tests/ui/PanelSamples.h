// What a panel needs to be opened by the test that opens all of them. Each is told beside the feature's
// tests:
//
//   const PanelSample plan{BankPlan{.id = 1}};
//   const PanelSample hero{UIConst::heroPanel, {heroId}, [] { GiveHero(); }};
#pragma once

#include <functional>
#include <map>

#include "engine/values/Value.h"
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
