// Who plays, and the ways to play as somebody else: another account, or another of this account's roles.
#pragma once

#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/BaseUI.h"

class AccountSettingPanel : public BasePanel {
  COMPONENT(AccountSettingPanel, BasePanel, generalPhoto, playerName, serverName, worldLevel, bindingReward,
            bindGo, accountManage, accountBind, AcountManage, AcountBind, RoleChange)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void UpdateBindState();
  void OnBound(const Message&) { UpdateBindState(); }
  void AcountManage();
  void AcountBind();
  void RoleChange();

  GeneralPhoto* generalPhoto = nullptr;
  Label *playerName = nullptr, *serverName = nullptr, *worldLevel = nullptr;
  Label* bindingReward = nullptr;
  SceneObject* bindGo = nullptr;  // the reward's note
  SceneObject *accountManage = nullptr, *accountBind = nullptr;
};
