// The king writes his message to the kingdom.
#pragma once

#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class KingBattleNoticePanel : public BasePanel {
  COMPONENT(KingBattleNoticePanel, BasePanel, Input, TipIconsYes, TipIconsNo, BtnConfirm, OnValueChange,
            OnCreateButtonClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  // Compares with the notice held now, not the one at opening, so a kingdom update can change the
  // answer. An empty text passes if a notice is set.
  bool IsValid() const;
  void OnValueChange();
  void OnCreateButtonClick();

  TextInput* Input = nullptr;
  SceneObject *TipIconsYes = nullptr, *TipIconsNo = nullptr;
  Button* BtnConfirm = nullptr;
};
