// The pages that both panels have in common. Each shows the companion on display, and follows what changes
// while it is in view.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "features/companions/cards/GirlPokerGame.h"
#include "features/companions/shared/GirlCells.h"
#include "features/companions/shared/GirlLoveBar.h"
#include "ui/lists/PooledLayouts.h"

// Roses, given by a game of cards; and the skills that affection brings.
class GirlGiftPage : public Component {
  COMPONENT(GirlGiftPage, Component, Love, ScrollView, Grid, Btn1GiveGift, Btn5GiveGift, EffectGas, LabEffect,
            BtnGiveGiftClick, BtnGiveGift5Click)
 public:
  void Init() { RefreshUI(); }
  // The cards lie beside the page: all of the game, and the arrow that hides it. To be told before the page
  // comes up.
  void UseCards(GirlPokerGame* game, SceneObject* area, SceneObject* arrow);

 protected:
  void OnCreate() override;
  void OnDisable() override;
  virtual bool IsInView() const { return true; }
  void RefreshUI();

 private:
  void ShowSkills();
  void BtnGiveGiftClick() { Give(1); }
  void BtnGiveGift5Click() { Give(5); }
  void Give(int roses);
  void PlayEffect(const Message& message);
  void OnSendRose(const Message& message);
  void OnRecvSendRose(const Message& message);

  GirlLoveBar* Love = nullptr;
  ::ScrollView* ScrollView = nullptr;
  UITable_SLG* Grid = nullptr;
  Button *Btn1GiveGift = nullptr, *Btn5GiveGift = nullptr;
  SceneObject* EffectGas = nullptr;
  Label* LabEffect = nullptr;  // rises with the affection won
  GirlPokerGame* girlPokerGame = nullptr;
  SceneObject *pokerGameobject = nullptr, *BtnDisplay = nullptr;

  int showGirl = 0;
  int cardGirl = 0, cardBeiShu = 1;  // who gets the roses of the game that goes on, and how many
  TweenHandle curSeq;
};

// Dresses: to look at, to wear and to get.
class GirlSkinPage : public Component {
  COMPONENT(GirlSkinPage, Component, ScrollView, Grid, LabName, LabDes, LabTime, LabBtnChangeSkin,
            BtnChangeSkin, BtnGetSkin, HaveGirl, BtnChangeSkinClick, BtnGetSkinClick)
 public:
  void Init();

 protected:
  void OnCreate() override;
  virtual bool IsInView() const { return true; }
  virtual std::string WaitText(const std::string& time) const { return time; }
  virtual void GoToGifts() = 0;  // which win her affection

 private:
  void RefreshAll();
  void RefreshItem();
  void RefreshInfo();
  void SecUpdate();
  void ItemClickCallBack(int skinId);
  void BtnChangeSkinClick();
  void BtnGetSkinClick();
  void OnChanged(const Message&) { RefreshAll(); }
  const GirlSkin* ShownSkin() const;  // none for a dress that isn't hers

  ::ScrollView* ScrollView = nullptr;
  UIGrid_SLG* Grid = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr, *LabTime = nullptr, *LabBtnChangeSkin = nullptr;
  Button *BtnChangeSkin = nullptr, *BtnGetSkin = nullptr;
  SceneObject* HaveGirl = nullptr;

  int showGirl = 0;
  int curSkin = 0, showSkin = 0;  // that she wears, and that is looked at
  bool needSecUpdate = false;     // she may put it on once she has waited long enough
};

// Who she is.
class GirlProfilePage : public Component {
  COMPONENT(GirlProfilePage, Component, ScrollView, LabAge, LabBirthday, LabJob, LabHeight, LabLike, LabPast)
 protected:
  void ShowProfile(int girl);

 private:
  ::ScrollView* ScrollView = nullptr;
  Label *LabAge = nullptr, *LabBirthday = nullptr, *LabJob = nullptr, *LabHeight = nullptr,
        *LabLike = nullptr, *LabPast = nullptr;
};
