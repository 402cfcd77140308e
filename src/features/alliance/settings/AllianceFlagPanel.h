// The flag editor. It gives its flag to the open form, which sends it.
#pragma once

#include "engine/widgets/Button.h"
#include "features/alliance/AllianceFlag.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

// A badge, a pattern or a colour to choose.
class AllianceFlagOption : public Component {
  COMPONENT(AllianceFlagOption, Component, sprite, frame, OnClick)
 public:
  // Has to run before the first click, because OnClick calls choose without testing it.
  void Init(const std::string& spriteName, const Color& color, std::function<void()> choose);
  void Select(bool isSelected) { frame->SetActive(isSelected); }

 private:
  void OnClick() { choose(); }

  Image* sprite = nullptr;
  SceneObject* frame = nullptr;
  std::function<void()> choose;
};

class AllianceFlagPanel : public BasePanel {
  COMPONENT(AllianceFlagPanel, BasePanel, flag, badgeItems, patternItems, mainColorItems, stripeColorItems,
            OnRandomButtonClick, OnEstablishButtonClick)
 public:
  void OnShow(const Args& args) override;

 private:
  // Options in each grid; their ids run from 0 to 9.
  static constexpr int kOptions = 10;
  // Nested, so that its entries may point at the private grids below.
  struct Kind;
  static const Kind kKinds[4];
  // Changes the flag and moves the frame in one step, so that the two agree after a click, a draw
  // or opening.
  void Set(const Kind& kind, int id);
  void OnRandomButtonClick();
  void OnEstablishButtonClick();

  // The flag being edited. The form keeps its own until the player confirms.
  AllianceFlag* flag = nullptr;
  UIGrid_SLG *badgeItems = nullptr, *patternItems = nullptr, *mainColorItems = nullptr,
             *stripeColorItems = nullptr;
};
