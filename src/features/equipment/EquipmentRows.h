// The rows in which lists tell of a piece of equipment: the gems in it, what it and its set bring, and what
// it costs.
//
//   EquipmentRows rows;                              // the panel keeps them
//   rows.AddEffects(*row);
//   grid->CreateScrollView<EquipmentPanelResAndAttGridItem>(&rows.list);
#pragma once

#include "engine/widgets/Image.h"
#include "features/equipment/EquipmentPiece.h"
#include "player/widgets/CostResItem.h"
#include "player/widgets/SelectHeroAttItem.h"
#include "ui/lists/UILoopGrid.h"

struct EquipmentRes_AttItem : ILoopGridItem {
  enum Type { Title = 1, Cost, Effect, NextEffect, Gems };
  Type type = Title;
  std::string tittleName;
  int key = 0, value = 0;
  int nextValue = 0;         // with the next level
  int groupCount = 0;        // for this many worn pieces of the set; 0: for the piece itself
  bool displayGray = false;  // it doesn't work yet
  PieceRecord equip;
};

class EquipmentRows {
 public:
  // So high are titles and the other rows.
  explicit EquipmentRows(int title = 40, int line = 65) : titleHeight(title), lineHeight(line) {}

  void AddTitle(std::string_view key);
  void AddCost(const ConfEquipment::Item& row);
  void AddGems(const PieceRecord& piece);  // and what they bring
  // What the piece brings, then its set.
  void AddEffects(const ConfEquipment::Item& row);
  void AddNextEffects(const ConfEquipment::Item& row, const ConfEquipment::Item& next);
  void AddSetBonus(const ConfEquipment::Item& row);

  // Before something is raised: that the lord couldn't put it on again at his level.
  static void ShowCondition(Label& label, int level);

  std::vector<EquipmentRes_AttItem> list;

 private:
  EquipmentRes_AttItem& Add(EquipmentRes_AttItem::Type type, int height, int key = 0, int value = 0);
  int titleHeight, lineHeight;
};

// A gem in its socket, or the empty socket.
class EquipGemSocket : public Component {
  COMPONENT(EquipGemSocket, Component, icon, gemname, gemlevel, filled, empty)
 public:
  void Show(int gem);

 private:
  Image* icon = nullptr;
  Label *gemname = nullptr, *gemlevel = nullptr;
  SceneObject *filled = nullptr, *empty = nullptr;
};

// The three sockets of a piece. A tap leads to the gems for it.
class EquipGemItems : public Component {
  COMPONENT(EquipGemItems, Component, sockets, OpenGemPanel)
 public:
  void Init(const PieceRecord& piece);

 private:
  void OpenGemPanel(const std::string& socket);

  std::vector<EquipGemSocket*> sockets;
  PieceRecord mEquip;
};

class EquipmentPanelResAndAttGridItem : public LoopGridItem<EquipmentRes_AttItem> {
  COMPONENT(EquipmentPanelResAndAttGridItem, LoopGridItem<EquipmentRes_AttItem>, title, cost, effect, gems)
 protected:
  void Show(const EquipmentRes_AttItem& row) override;

 private:
  Label* title = nullptr;
  CostResItemMore* cost = nullptr;
  SelectHeroAttItem* effect = nullptr;
  EquipGemItems* gems = nullptr;
};
