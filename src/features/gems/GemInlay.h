// The page that sets gems into the lord's equipment: his pieces, the sockets of one of them, and for the
// chosen socket the drawings after which gems are made and the gems in the bag. Beside them stands the chosen
// drawing or gem with what can be done with it.
#pragma once

#include "engine/widgets/Button.h"
#include "features/equipment/EquipmentPiece.h"
#include "player/widgets/CostResItem.h"
#include "player/widgets/ItemCard.h"
#include "ui/lists/UILoopGrid.h"

// What can be chosen for a socket.
struct GemChoice {
  enum Kind { None, Map, InBag, InSocket };
  Kind kind = None;
  int id = 0;
  int count = 0;

  // There is one gem in a socket, whatever its level becomes.
  bool IsSame(const GemChoice& other) const {
    return kind == other.kind && (id == other.id || kind == InSocket);
  }
};

// A socket with its gem, or empty.
class GemSocket : public Component {
  COMPONENT(GemSocket, Component, Filled, Icon, LabLevel, Empty, Mark)
 public:
  void Show(int gem, bool isChosen);
  void SetGrey(bool isGrey);

 private:
  Image *Filled = nullptr, *Icon = nullptr;
  Label* LabLevel = nullptr;
  SceneObject *Empty = nullptr, *Mark = nullptr;
};

// The chosen drawing or gem.
class GemChoiceCard : public Component {
  COMPONENT(GemChoiceCard, Component, Card, Map, Costs, BtnActive, BtnCreate, BtnEquip, BtnReplace, BtnRemove,
            BtnUpgrade, Gem, Activate, Create, PutOn, TakeOff, Upgrade)
 public:
  // With the piece and the gem of the chosen socket; 0: there is none.
  void Init(const GemChoice& newChoice, int64_t newEquipId, int gemThere);

 protected:
  void OnCreate() override;

 private:
  void RefreshCosts();
  void Activate();
  void Create();
  void PutOn();
  void TakeOff();
  void Upgrade();

  ItemCard* Card = nullptr;
  SceneObject *Map = nullptr, *Gem = nullptr;  // one of them, with its buttons
  UIGrid_SLG* Costs = nullptr;
  Button *BtnActive = nullptr, *BtnCreate = nullptr;
  SceneObject *BtnEquip = nullptr, *BtnReplace = nullptr, *BtnRemove = nullptr, *BtnUpgrade = nullptr;

  GemChoice choice;
  int64_t equipId = 0;
};

class GemInlay : public Component {
  COMPONENT(GemInlay, Component, TrHaveEquip, TrNoEquip, Pieces, Sockets, Maps, Gems, NoGem, Card, NoCard,
            GemTagClick, BtnClick, BtnResGemClick)
 public:
  // At this piece's socket; the first one where there is no such piece or socket.
  void Init(int64_t equipId, int tag);

  // For its lists.
  void ChooseSocket(int64_t equipId, int tag);
  void Choose(const GemChoice& choice);
  bool IsChosen(const GemChoice& choice) const { return shown.IsSame(choice); }
  bool IsShown(const EquipmentPiece& piece) const { return piece.equipId == showEquip; }
  int ShowGemTag() const { return showGemTag; }

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  PieceRecord Piece() const;
  int GemThere() const;  // in the chosen socket; 0: none
  void Refresh();
  void FindChoices();
  void OnGems(const Message& message);
  void OnPutOnOrOff(const Message& message);
  void OnUpgrade(const Message& message);

  void GemTagClick(const std::string& tag);
  void BtnClick();
  void BtnResGemClick();

  SceneObject *TrHaveEquip = nullptr, *TrNoEquip = nullptr;
  UILoopGrid* Pieces = nullptr;
  std::vector<GemSocket*> Sockets;
  UILoopGrid *Maps = nullptr, *Gems = nullptr;
  SceneObject* NoGem = nullptr;
  GemChoiceCard* Card = nullptr;
  SceneObject* NoCard = nullptr;

  std::vector<PieceRecord> pieces;
  std::vector<GemChoice> maps, gems;
  int64_t showEquip = 0;  // the chosen piece
  int showGemTag = 1;     // and its socket
  // What the player chose. What is shown differs from it while that isn't there, as between the news of a
  // gem's new level and that of the gem itself.
  GemChoice wanted, shown;
};

// One of the pieces with its sockets.
class GemPiece : public LoopGridItem<PieceRecord> {
  COMPONENT(GemPiece, LoopGridItem<PieceRecord>, Frame, Bg, Icon, LabName, HaveEquiped, Sockets, Click,
            GemClick)
 protected:
  void Show(const PieceRecord& row) override;

 private:
  void Click();
  void GemClick(const std::string& tag);

  Image *Frame = nullptr, *Bg = nullptr, *Icon = nullptr;
  Label* LabName = nullptr;
  SceneObject* HaveEquiped = nullptr;
  std::vector<GemSocket*> Sockets;
  PieceRecord piece;
};

// A drawing or gem to choose.
class GemChoiceItem : public LoopGridItem<GemChoice> {
  COMPONENT(GemChoiceItem, LoopGridItem<GemChoice>, Gem, LabNum, HaveEquiped, Red, Click)
 protected:
  void OnCreate() override;
  void Show(const GemChoice& row) override;

 private:
  void RefreshRed();
  void Click() { handleUI<GemInlay>()->Choose(choice); }

  GemSocket* Gem = nullptr;
  Label* LabNum = nullptr;
  SceneObject *HaveEquiped = nullptr, *Red = nullptr;
  GemChoice choice;
};
