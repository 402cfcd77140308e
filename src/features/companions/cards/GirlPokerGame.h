// A game of three cards decides how much a rose is worth: they are shuffled face down, and the player picks
// one. The rose wins.
//
// What he sees are three cards in the garden; what he taps are flat ones above them in the page. Card n keeps
// its picture and its partner wherever it goes. The result is told by "MSG_GIRL_SEND_FLOWR", 2 for a win and
// 1 for a loss, and the page sends the rose. A game that is left early tells nothing.
#pragma once

#include <array>

#include "engine/drawing/SceneRenderers.h"
#include "engine/widgets/Widget.h"

class GirlPokerGame;

// A flat card, named by its number, 1 to 3.
class GirlPokerItem : public Component {
  COMPONENT(GirlPokerItem, Component, Send)
 public:
  void Init(GirlPokerGame* girlPokerGame);
  void Send();
  void OnSendRose(const Message& message);
  int Index() const { return index; }

 protected:
  void OnCreate() override;

 private:
  void ShowEffect();
  void TellResult();

  SceneObject* _3DTr = nullptr;
  int index = 0;
  GirlPokerGame* m_girlPokerGame = nullptr;
};

class GirlPokerGame : public Component {
  COMPONENT(GirlPokerGame, Component, cards, movetime, z_3d, display, StartAni, ShowOrHidePoker)
 public:
  static constexpr int kWinner = 2;

  void StartAni();
  void ShowOrHidePoker();
  void ShowHidePoker(bool show);

  bool CanSend = false;  // a card can be picked now
  // The page's own, which rest while a game goes on: the arrow that hides the cards, and the two gifts.
  SceneObject *btnDisplay = nullptr, *btnGirlFlow = nullptr, *btnGirl2Flow = nullptr;
  SceneObject* Card3D(int number) const { return card3DSprites[number - 1]->object; }
  bool IsFaceDown(int number) const;
  // Edge on first, then the other side.
  void Turn(int number, bool faceUp, std::function<void()> done = nullptr);
  // From the left to the right.
  const std::vector<SceneObject*>& Cards() const { return cards; }

 protected:
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Routine ShowCard();
  Routine CardAni();
  Routine ShowSides(bool faceUp);  // of all, once they stand edge on
  void Shuffle();
  void Move(const std::array<int, 3>& from);  // for each slot, the one that its new card comes from
  void PutInPlace();
  void PlaceTable();
  void ShowButtons(bool show);
  void OnSendRose(const Message&) { ShowButtons(true); }
  void Slide(bool show, float seconds);
  void PointArrow(bool down);

  std::vector<SceneObject*> cards;             // by their slots
  std::vector<SceneObject*> cards3D;           // the same; none without the garden
  std::vector<SpriteRenderer*> card3DSprites;  // by their numbers
  std::vector<Vector3> cardsPoses, card3DsPoses;
  Ref<SceneObject> poker3DParent;
  float movetime = 0.7f;  // of one move
  float z_3d = 0.4f;      // how far a card leaves its row
  bool display = true;
  float startPostion = 0;
};
