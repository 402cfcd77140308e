// What a gem has become, and what it can become next.
#pragma once

#include <optional>

#include "engine/widgets/Button.h"
#include "player/widgets/BuffCommon.h"
#include "player/widgets/CostResItem.h"
#include "player/widgets/ItemNameAndDes.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

struct GemToRaise {
  static constexpr UIDataInfo& panel = UIConst::GemUpgradePanel;
  int gem = 0;
  int64_t equipId = 0;  // the piece that it is in; 0: it is in the bag
};

// The next level of a gem, and what it costs. It stays while the gem is raised, level by level.
class GemUpgradePanel : public PanelWith<GemToRaise> {
  COMPONENT(GemUpgradePanel, PanelWith<GemToRaise>, LabName, ItemCommon1, ItemCommon2, CostResItemMore, Grid,
            CostBtn, condition, BtnClick)
 protected:
  void Show(const GemToRaise& wanted) override;
  void OnCreate() override;

 private:
  void RefreshUI();
  void OnRecvGemUpgrade(const Message& message);
  void OnLogin();
  int Held() const;
  void BtnClick();

  Label* LabName = nullptr;
  ItemCommon *ItemCommon1 = nullptr, *ItemCommon2 = nullptr;  // now and then
  ::CostResItemMore* CostResItemMore = nullptr;
  UIGrid_SLG* Grid = nullptr;
  Button* CostBtn = nullptr;
  Label* condition = nullptr;  // a level that the lord doesn't have yet

  int gemId = 0;
  int64_t equipId = 0;
  int held = 0;  // when the gem was last shown
};

struct CreatedGem {
  static constexpr UIDataInfo& panel = UIConst::GemCreateSuccessPanel;
  int gem = 0;
  enum class Kind { New, RaisedInPiece, RaisedInBag } kind = Kind::New;
};

// A gem has been made. Where the gem panel shows a place for it, it can go there at once.
class GemCreateSuccessPanel : public PanelWith<CreatedGem> {
  COMPONENT(GemCreateSuccessPanel, PanelWith<CreatedGem>, Header, Grid, LabText, Panel, BtnClick)
 public:
  // The socket that the gem panel shows now; none while the player has no equipment. The page of the gem
  // panel sets it while it is shown.
  struct Socket {
    int64_t equipId;
    int gem;  // in it; 0: none
  };
  inline static std::function<std::optional<Socket>()> chosenSocket;

 protected:
  void Show(const CreatedGem& created) override;

 private:
  static std::optional<Socket> ChosenSocket() { return chosenSocket ? chosenSocket() : std::nullopt; }
  void BtnClick();

  ItemNameAndDes* Header = nullptr;
  UIGrid_SLG* Grid = nullptr;
  Label* LabText = nullptr;
  BasePopup* Panel = nullptr;

  int id = 0;
  bool needEquip = false;  // the button sets the gem
};
