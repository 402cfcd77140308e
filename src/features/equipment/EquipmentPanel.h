// The smithy: sets of equipment with a place for each piece, where pieces are forged, worn and strengthened,
// and on the second page melted. Beside both pages stands the chosen piece, or what would be forged.
//
// "MSG_EQUIP_SEL" chooses; it carries the piece's row.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/equipment/EquipmentMetingPanel.h"
#include "features/equipment/EquipmentRows.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// A row of the list of sets: the title of one, or its places while it is open.
struct EquipmentItem : ILoopGridItem {
  const ConfEquipmentGroup::Item* Group = nullptr;
  bool IsTittle = true;
  bool isExpend = false;
};

// One place of a set: its piece, or in grey the one that can be forged for it.
class EquipmentPanelEquipGridItemEquipment : public Component {
  COMPONENT(EquipmentPanelEquipGridItemEquipment, Component, icon, select, worn, red, Click)
 public:
  void Init(int newGroup, int newSlot);

 protected:
  void OnCreate() override;

 private:
  void RefreshData();
  void Click();

  ItemCommon* icon = nullptr;
  SceneObject *select = nullptr, *worn = nullptr, *red = nullptr;
  int group = 0, slot = 0;
  bool isGrey = false;
};

class EquipmentPanelEquipGridItem : public LoopGridItem<EquipmentItem> {
  COMPONENT(EquipmentPanelEquipGridItem, LoopGridItem<EquipmentItem>, title, label, arrow, icon, content,
            Expend)
 protected:
  void Show(const EquipmentItem& row) override;

 private:
  void Expend();

  SceneObject* title = nullptr;
  Label* label = nullptr;
  SceneObject* arrow = nullptr;
  Image* icon = nullptr;
  UIGrid_SLG* content = nullptr;
  std::vector<EquipmentPanelEquipGridItemEquipment*> tiles;
};

class EquipmentPanel : public BasePanel {
  COMPONENT(EquipmentPanel, BasePanel, baseTab, buildPanel, MetingPanel, equipGrid, selItemEquip, equipIcon,
            equipName, equipDes, att_resTab, attToggle, res_attGrid, build, building, forged, builded,
            Btnbuild, BtnbuildIM, timeLabel, goldLabel, queueName, queueBar, queueTime, queueGold, btnUpBody,
            btnDownBody, btnUpdate, Build, BuildIm, QueueSpeed, Collect, UpBody, DownBody, UpdateEqu,
            AttCheck)
 public:
  void OnShow(const Args& args) override;

  // For its lists.
  const ConfEquipment::Item* Selected() const { return mData; }
  void Expend(int row);  // or folds
  // Whether a piece stands beside the page, and which it is when others are of the same kind.
  void ShowSelected(bool isShown, const PieceRecord& which = nullptr);

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void ShowItems(int tab);
  void SelEquHandler(const Message& message);
  void ShowPieces();
  void ShowEquipData();
  void ShowDetailRows();
  void ShowArea();
  void ShowQueue();
  void ShowBuildCostBtn();
  void ShowTip();
  bool IsForging() const { return piece && piece->state == EquipmentPiece::Forging; }

  void AttCheck();
  void Build();
  void BuildIm();
  void QueueSpeed();
  void Collect();
  void UpBody();
  void DownBody();
  void UpdateEqu();

  BaseTabNew* baseTab = nullptr;
  SceneObject* buildPanel = nullptr;
  EquipmentMetingPanel* MetingPanel = nullptr;
  UILoopGrid* equipGrid = nullptr;

  SceneObject* selItemEquip = nullptr;  // the chosen piece
  ItemCommon* equipIcon = nullptr;
  Label *equipName = nullptr, *equipDes = nullptr;
  SceneObject* att_resTab = nullptr;
  Toggle* attToggle = nullptr;  // what it brings instead of what it costs
  UILoopGrid* res_attGrid = nullptr;

  // What can be done: one of these. `forged` is for the piece that waits in the forge.
  SceneObject *build = nullptr, *building = nullptr, *forged = nullptr, *builded = nullptr;
  Button *Btnbuild = nullptr, *BtnbuildIM = nullptr;
  Label *timeLabel = nullptr, *goldLabel = nullptr;
  Label* queueName = nullptr;
  ProgressBar* queueBar = nullptr;
  Label *queueTime = nullptr, *queueGold = nullptr;
  SceneObject *btnUpBody = nullptr, *btnDownBody = nullptr, *btnUpdate = nullptr;

  std::vector<EquipmentItem> EquipmentItems;
  EquipmentRows rows;
  const ConfEquipment::Item* mData = nullptr;  // the chosen row
  PieceRecord piece;                           // of the player's own, if he has one there
  int64_t instantPrice = 0;
};
