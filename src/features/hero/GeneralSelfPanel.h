// The player's own lord: who he is, what he wears, and the way to everything that is his.
#pragma once

#include <cstdlib>

#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/equipment/EquipmentPiece.h"
#include "features/hero/GeneralArtifactPage.h"
#include "features/hero/GeneralDetails.h"
#include "features/hero/GeneralOffice.h"
#include "player/tips/TipCard.h"
#include "player/widgets/GeneralImage.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

// A place for a piece of equipment or an artifact. Its object's name tells kind and slot: "21" is the first
// of kind 2.
class GeneralEquipSelfItem : public Component {
  COMPONENT(GeneralEquipSelfItem, Component, ItemCommon, NoIcon, Select, Red, ItemClick)
 public:
  void RefreshUI();

 private:
  void ItemClick();
  int Type() const { return std::atoi(object->Name().c_str()) / 10; }
  int Part() const { return std::atoi(object->Name().c_str()) % 10; }

  ::ItemCommon* ItemCommon = nullptr;
  Image* NoIcon = nullptr;
  SceneObject *Select = nullptr, *Red = nullptr;
};

// A piece that fits the chosen place.
class GeneralEquipItem : public Component {
  COMPONENT(GeneralEquipItem, Component, ItemCommon, HaveEquiped, ItemClick)
 public:
  void Init(const PieceRecord& newPiece, bool isSelected);

 private:
  void ItemClick();

  ::ItemCommon* ItemCommon = nullptr;
  SceneObject* HaveEquiped = nullptr;
  PieceRecord piece;
};

class GeneralSelfPanel : public BasePanel {
  COMPONENT(GeneralSelfPanel, BasePanel, Equip, pages, Panel4, Image, LabName, LabAlliance, LabKingdom,
            LabCatch, Slider1, LabSlider1, Slider2, LabSlider2, BtnMyOfficial, talentDot, UILoopGrid, slots,
            GridPanel3, LabNo, EquipTip, BtnEquip, BtnReplace, BtnUnEquip, BtnBlacksmith, BtnBuy, ShowPanel1,
            ShowPanel2, BtnArmyClick, BtnTitleClick, BtnTalentClick, BtnSkillClick, BtnRankClick,
            BtnSettingClick, BtnCatchClick, BtnCopyClick, BtnRenameClick, BtnImageClick, BtnPlus1Click,
            BtnPlus2Click, BtnEquipClick, BtnUnEquipClick, BtnBlacksmithClick, BtnBuyClick)
 public:
  void OnShow(const Args& args) override;

  // For the slots and the pieces.
  void SelectSlot(int type, int part);
  bool IsShowEquip(int type, int part) const { return showType == type && showPart == part; }
  void SelectPiece(const PieceRecord& piece);

 protected:
  void OnCreate() override;

 private:
  // In the order in which they lie one above the other.
  enum Page : size_t { Profile, Details, Equipment, Artifacts };
  void ShowPage(Page page);
  void Mark(int type, int part);  // as the chosen slot

  void RefreshUI();
  void RefreshEnergy();
  void RefreshPanel3();

  void GeneralInfoRequest();
  template<class Record>
  void OnRecvGeneralInfo(const Message& message);

  void ShowPanel1();
  void ShowPanel2();
  void BtnArmyClick();
  void BtnTitleClick();
  void BtnTalentClick();
  void BtnSkillClick();
  void BtnRankClick();
  void BtnSettingClick();
  void BtnCatchClick();
  void BtnCopyClick();
  void BtnRenameClick();
  void BtnImageClick();
  void BtnPlus1Click();
  void BtnPlus2Click();
  void BtnEquipClick();
  void BtnUnEquipClick();
  void BtnBlacksmithClick();
  void BtnBuyClick();

  SceneObject* Equip = nullptr;
  std::vector<SceneObject*> pages;
  GeneralArtifactPage* Panel4 = nullptr;
  GeneralImage* Image = nullptr;
  Label *LabName = nullptr, *LabAlliance = nullptr, *LabKingdom = nullptr, *LabCatch = nullptr;
  ProgressBar *Slider1 = nullptr, *Slider2 = nullptr;
  Label *LabSlider1 = nullptr, *LabSlider2 = nullptr;
  GeneralOffice* BtnMyOfficial = nullptr;
  SceneObject* talentDot = nullptr;
  ::UILoopGrid* UILoopGrid = nullptr;
  std::vector<GeneralEquipSelfItem*> slots;
  UIGrid_SLG* GridPanel3 = nullptr;
  SceneObject* LabNo = nullptr;
  TipCard* EquipTip = nullptr;
  Button *BtnEquip = nullptr, *BtnReplace = nullptr, *BtnUnEquip = nullptr;
  SceneObject *BtnBlacksmith = nullptr, *BtnBuy = nullptr;

  Page shownPage = Profile;
  int showType = -1, showPart = -1;
  PieceRecord chosen;
  std::vector<GeneralDetail> details;
  bool hasDetails = false;  // of the lord as he is now
};
