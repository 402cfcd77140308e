// The four resources that the warehouse of an alliance keeps. They are moved by the thousand, and what is
// precious weighs more.
#pragma once

#include <array>
#include <functional>

#include "engine/widgets/Image.h"
#include "ui/widgets/BaseBar.h"

namespace pb {
class RewardMsg;
}

struct WarehouseGoods {
  struct Kind {
    int id;
    const char* name;  // a text's key
  };
  static constexpr int kStep = 1000;
  static constexpr std::array<Kind, 4> kKinds{{{1000001, "resName_food"},
                                               {1000002, "resName_wood"},
                                               {1000003, "resName_stone"},
                                               {1000004, "resName_ore"}}};

  // What one of each weighs.
  static std::array<int64_t, 4> Loads();
  static int64_t WeightOf(const pb::RewardMsg& goods);
  static int64_t AmountOf(const pb::RewardMsg& goods, size_t kind);  // they are listed in the kinds' order
  static bool IsOpen(size_t kind);                                   // to a castle like the player's
};

// One resource with its slider.
class WarehouseSlider : public Component {
  COMPONENT(WarehouseSlider, Component, icon, storedLabel, multipleLabel, bar, input)
 public:
  void Init(int64_t max, int64_t value, std::function<void(int64_t)> changed);
  void SetValue(int64_t value) { bar->SetValue(value); }
  int64_t Value() const { return bar->GetValue(); }

  Image* icon = nullptr;
  Label *storedLabel = nullptr, *multipleLabel = nullptr;

 private:
  void OnTyped(int64_t amount);

  BaseBar* bar = nullptr;
  UINumInput* input = nullptr;
};
