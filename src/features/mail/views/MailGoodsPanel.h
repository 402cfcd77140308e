// What the player's gatherers, traders, caravans and visitors have brought, or carried to others.
#pragma once

#include "features/mail/views/MailListPanel.h"
#include "features/mail/views/MailPosition.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"

class MailGoodsLine : public Component {
  COMPONENT(MailGoodsLine, Component, icon, text)
 public:
  void ShowItem(int id, int64_t count);
  void ShowMerchant(int id);

 private:
  Image* icon = nullptr;
  Label* text = nullptr;
};

class MailGoodsItem : public MailCard {
  COMPONENT(MailGoodsItem, MailCard, LabName, LabPos, LabTime, UIGrid, Button, OpenTrade)
 public:
  static int HeightOf(const UserMailMsg& mail);

 protected:
  void Show(const UserMailMsg& mail) override;

 private:
  void OpenTrade();

  Label *LabName = nullptr, *LabTime = nullptr;
  MailPosition* LabPos = nullptr;
  UIGrid_SLG* UIGrid = nullptr;
  SceneObject* Button = nullptr;  // to what a caravan got at each place
};

class MailGoodsPanel : public MailListPanel<MailGoodsItem> {
  COMPONENT(MailGoodsPanel, MailListPanel<MailGoodsItem>)
};
