// The warehouse of the player's alliance: stores his resources there, takes them out, or shows what everybody
// has in it.
#pragma once

#include "features/alliance/buildings/WarehouseGoods.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/WorldMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "world/GridClickInfo.h"

struct WarehouseUIItem : ILoopGridItem {
  static constexpr int kClosed = 122, kOpen = 247;
  bool isPull = false;  // shows each resource
  std::shared_ptr<const pb::WareHouseInfoPlayer> player;
};

class AllianceWarehouseGridItem : public LoopGridItem<WarehouseUIItem> {
  COMPONENT(AllianceWarehouseGridItem, LoopGridItem<WarehouseUIItem>, back, photo, nameLabel, numLabel, arrow,
            detail, amounts, OnPullBtnClick)
 public:
  void OnPullBtnClick();

 protected:
  void Show(const WarehouseUIItem& row) override;

 private:
  Widget* back = nullptr;
  GeneralPhoto* photo = nullptr;
  Label *nameLabel = nullptr, *numLabel = nullptr;
  SceneObject *arrow = nullptr, *detail = nullptr;
  std::vector<Label*> amounts;  // in the kinds' order
};

struct AllianceWarehouse {
  static constexpr UIDataInfo& panel = UIConst::allianceWarehouseDetailPanel;
  enum Mode { View, Fetch, Store } mode = View;
  GridClickInfo tile;
};

class AllianceWarehouseDetailPanel : public PanelWith<AllianceWarehouse> {
  COMPONENT(AllianceWarehouseDetailPanel, PanelWith<AllianceWarehouse>, picture, desLabel, leftDetailState,
            rightDetailState, leftResState, rightResState, timeLabel, dailyLabel, totalLabel, memberLabel,
            resTotalLabel, nothingLabel, sliders, btnLabel, btnDismantle, grid, OnBtnClick, Dismantle)
 public:
  using enum AllianceWarehouse::Mode;

  void Pull(int index);  // opens or closes a member's row

 protected:
  void Show(const AllianceWarehouse& warehouse) override;
  void OnCreate() override;

 private:
  void SaveInit();
  void FetchInit();
  void InitSlider(size_t kind, int64_t max, int64_t value);
  int64_t Choice() const;  // what is chosen, in thousands of load
  void OnChanged(size_t kind, int64_t value);
  void KeepWithin(size_t kind);
  void ShowLimits();
  void OnStored(const Message& message);
  void OnMembers(const Message& message);
  void OnBtnClick();
  void Dismantle();

  class FigureView* picture = nullptr;
  Label* desLabel = nullptr;
  SceneObject *leftDetailState = nullptr, *rightDetailState = nullptr;
  SceneObject *leftResState = nullptr, *rightResState = nullptr;
  Label *timeLabel = nullptr, *dailyLabel = nullptr, *totalLabel = nullptr;
  Label *memberLabel = nullptr, *resTotalLabel = nullptr, *nothingLabel = nullptr;
  std::vector<WarehouseSlider*> sliders;  // in the kinds' order
  Label* btnLabel = nullptr;
  Button* btnDismantle = nullptr;
  UILoopGrid* grid = nullptr;

  AllianceWarehouse::Mode state = View;
  GridClickInfo gridInfo;
  std::array<int64_t, 4> loads{};
  int64_t max = 0;                              // what may still be stored, in thousands of load
  std::shared_ptr<const pb::RewardMsg> stored;  // none until the server has told it
  std::vector<WarehouseUIItem> warehouseList;
};
