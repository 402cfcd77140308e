// Mails that are text, with what the player can collect from them and where they lead: notices, letters to
// the alliance, and what the game's keepers write.
#pragma once

#include "engine/widgets/Button.h"
#include "features/mail/views/MailInfoBase.h"
#include "ui/lists/PooledLayouts.h"

class MailSystemPanel : public MailInfoBase {
  COMPONENT(MailSystemPanel, MailInfoBase, LabContent, GiftNode, ItemCommonGrid, Buttons, BtnGetReward,
            LabBtnGetReward, BtnOther, LabBtnOther, BtnUpgrade, GetReward, Follow, Upgrade)
 public:
  void Show() override;

 protected:
  void OnCreate() override;

 private:
  void ShowReward();
  void ShowCollect();
  void ShowLink(std::string_view key, Action follow);
  void GetReward();
  void Follow();
  void Upgrade();

  Label* LabContent = nullptr;
  SceneObject* GiftNode = nullptr;
  UIGrid_SLG* ItemCommonGrid = nullptr;
  SceneObject* Buttons = nullptr;
  Button* BtnGetReward = nullptr;
  Label* LabBtnGetReward = nullptr;
  SceneObject* BtnOther = nullptr;  // leads on, mostly to an address
  Label* LabBtnOther = nullptr;
  SceneObject* BtnUpgrade = nullptr;  // leads to the store

  Action follow;
};
