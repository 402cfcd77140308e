// Over the troops of a march on the map: where they go, whose they are, and what can be done with them. The
// camera follows them while it is open.
#pragma once

#include <string_view>
#include <vector>

#include "engine/widgets/Label.h"
#include "ui/pinned/BasePanel_3D.h"
#include "world/marches/FootPrint.h"
#include "world/marches/WorldMapMarch.h"

class WorldMapArmyPanel : public BasePanel_3D {
  COMPONENT(WorldMapArmyPanel, BasePanel_3D, labelXY, labelPlayerName, currentState, BtnNode, blackBg,
            OnBtnGotoClick)
 public:
  // The troops' object, and the march.
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  struct Choice {
    std::string_view name, icon, caption;
    void (WorldMapArmyPanel::*press)();
  };
  static const Choice kTroops, kSpeedUp, kRecall, kLord, kTrade;

  std::vector<const Choice*> Offered() const;
  std::string Owner() const;
  std::string State() const;
  void RefreshUI();
  void OnMarch(const Message& message);
  void Follow();
  void Leave();  // the camera stays where it is

  void OnBtnArmyDetailClick();
  void OnBtnAccelerateClick();
  void OnBtnCallbackClick();
  void OnBtnLoadDetailClick();
  void OnBtnTradeDetailClick();
  void OnBtnGotoClick();

  Label *labelXY = nullptr, *labelPlayerName = nullptr, *currentState = nullptr;
  SceneObject *BtnNode = nullptr, *blackBg = nullptr;

  WorldMapMarch::Record res;
  Ref<FootPrint> followed;
};
