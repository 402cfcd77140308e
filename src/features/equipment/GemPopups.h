// What a gem has become, and what it can become next.
#pragma once

#include <optional>

#include "engine/widgets/Button.h"
#include "player/widgets/BuffCommon.h"
#include "player/widgets/CostResItem.h"
#include "player/widgets/ItemNameAndDes.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

// The next level of a gem, and what it costs. It stays while the gem is raised, level by level.
class GemUpgradePanel : public BasePanel {
  COMPONENT(GemUpgradePanel, BasePanel, LabName, ItemCommon1, ItemCommon2, CostResItemMore, Grid, CostBtn,
            condition, BtnClick)
 public:
  void OnShow(const Args& args) override;  // the gem, and the piece that it is in; 0: it is in the bag

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();
  void OnRecvGemUpgrade(const Message& message);
  void BtnClick();

  Label* LabName = nullptr;
  ItemCommon *ItemCommon1 = nullptr, *ItemCommon2 = nullptr;  // now and then
  ::CostResItemMore* CostResItemMore = nullptr;
  UIGrid_SLG* Grid = nullptr;
  Button* CostBtn = nullptr;
  Label* condition = nullptr;  // a level that the lord doesn't have yet

  int gemId = 0;
  int64_t equipId = 0;
};

// A gem has been made. Where the gem panel shows a place for it, it can go there at once.
class GemCreateSuccessPanel : public BasePanel {
  COMPONENT(GemCreateSuccessPanel, BasePanel, Header, Grid, LabText, Panel, BtnClick)
 public:
  enum class Type { CREATE_GEM, UPGRADE_EQUIP_GEM, UPGRADE_NO_EQUIP_GEM };
  static void OpenUI(int gemId, Type type);
  void OnShow(const Args& args) override;

  // The socket that the gem panel shows now; none while the player has no equipment. The page of the gem
  // panel sets it while it is shown.
  struct Socket {
    int64_t equipId;
    int gem;  // in it; 0: none
  };
  inline static std::function<std::optional<Socket>()> chosenSocket;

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
