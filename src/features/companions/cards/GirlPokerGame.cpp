/*
 * Runs a game with three cards: it shows their faces, turns them down, shuffles them ten times and
 * then opens the pick through CanSend. Each card exists twice, flat on the page and solid in the
 * garden scene, and both move together. Shuffling reorders cards and cards3D, which are indexed by
 * slot, while card3DSprites keeps its first order and is indexed by card number less one. Without
 * a GirlScene, poker3DParent stays null, and the methods that need the solid cards test it first.
 */
#include "features/companions/cards/GirlPokerGame.h"

#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "engine/values/Random.h"
#include "features/companions/scene/GirlScene.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(GirlPokerGame)

namespace {

constexpr char kBack[] = "cardback";
constexpr float kQuarterTurn = 0.25f;  // seconds
constexpr float kShownY = -0.1f, kHiddenY = -0.5f, kAway = 1000;

std::string FaceOf(int number) {
  return Concat("girl_card_", number);
}

TweenHandle TurnBetween(SceneObject* card, float from, float to, std::function<void()> done = nullptr) {
  return Tween::RotateEuler(card, {0, from, 0}, {0, to, 0}, kQuarterTurn)
      .With(Ease::Linear)
      .OnComplete(std::move(done))
      .Play();
}

}  // namespace

void GirlPokerGame::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_GIRL_SEND_FLOWR, &GirlPokerGame::OnSendRose);
  // The resting places belong to the slots, not to the cards, so they are taken once, before any
  // shuffle.
  for (const SceneObject* card : cards) cardsPoses.push_back(card->LocalPosition());
  if (!GirlScene::instance) return;
  SceneObject* scene = GirlScene::instance->object;
  poker3DParent = GameUtils::GetTranformChildByName(scene, "pokers");
  for (size_t slot = 0; slot < cards.size(); ++slot) {
    // Scene names count from 0 but card numbers from 1: "card0" is number 1 and shows
    // "girl_card_1".
    cards3D.push_back(GameUtils::GetTranformChildByName(scene, Concat("card", slot)));
    card3DsPoses.push_back(cards3D[slot]->LocalPosition());
    card3DSprites.push_back(cards3D[slot]->Get<SpriteRenderer>());
  }
  for (const SceneObject* card : cards) card->Get<GirlPokerItem>()->Init(this);
}

void GirlPokerGame::OnStart() {
  // The height at which the page is shown; Slide and PlaceTable measure from it, so it has to be
  // read before the first slide.
  startPostion = object->LocalPosition().y;
}

void GirlPokerGame::OnEnable() {
  PointArrow(display);
  if (!poker3DParent) return;
  poker3DParent->SetActive(true);
  PutInPlace();
  if (display) StartRoutine(ShowCard());
}

void GirlPokerGame::OnDisable() {
  CanSend = false;
  if (poker3DParent) poker3DParent->SetActive(false);
}

bool GirlPokerGame::IsFaceDown(int number) const {
  return card3DSprites[number - 1]->Sprite() == kBack;
}

void GirlPokerGame::ShowButtons(bool show) {
  for (SceneObject* button : {btnGirlFlow, btnGirl2Flow, btnDisplay}) button->SetActive(show);
}

// A game that was left in the middle of a move leaves its cards anywhere.
void GirlPokerGame::PutInPlace() {
  for (size_t slot = 0; slot < cards.size(); ++slot) {
    // The tweens must end first, or they would go on moving the cards away from the places set
    // below. A card goes to the slot it holds now, so the order of the last shuffle stays.
    Tween::KillAll(cards[slot]);
    Tween::KillAll(cards3D[slot]);
    cards[slot]->SetLocalPosition(cardsPoses[slot]);
    cards3D[slot]->SetLocalPosition(card3DsPoses[slot]);
    cards3D[slot]->SetLocalEuler({});
  }
}

// The table lies where the flat cards are, whatever the screen's shape.
void GirlPokerGame::PlaceTable() {
  const Camera* garden = Camera::Main();
  SceneObject* table = poker3DParent->Parent();
  if (!garden || cards.size() < 2) return;
  // With a shown height of 50 and the page hidden at -950 this is 1000. Added to each place, it
  // gives the spot as if the page were up, even in the middle of a slide.
  const float shownAt = startPostion - object->LocalPosition().y;  // while it is hidden, it lies lower
  auto seenAt = [&](size_t slot) {
    const Vector3 place = object->ToWorld(cardsPoses[slot] + Vector3(0, shownAt, 0));
    return UIManager::instance().Camera_2D().WorldToScreen(place);
  };
  const Vector3 first = seenAt(0), last = seenAt(cards.size() - 1);
  Vector3 middle = (first + last) * 0.5f;
  // Takes the table's own depth, so that the way back from screen to world ends at the distance
  // where the table already stands.
  middle.z = garden->WorldToScreen(table->Position()).z;
  // World units per pixel at that depth: a half height of 3 on a screen 1200 pixels high gives 6 /
  // 1200 = 0.005.
  const float perPixel = 2 * garden->HalfHeight(middle.z) / garden->PixelSize().y;
  // Outer cards 400 pixels apart then need 2 units; if their unscaled places are 4 apart, the
  // scale is 0.5.
  const float scale = (last.x - first.x) * perPixel / (card3DsPoses.back().x - card3DsPoses.front().x);
  table->SetLocalScale({scale, scale, scale});
  // The scale has to be set before this, because ToWorld depends on it. The table moves by the gap
  // between the wanted middle and the point where the cards rest when shown.
  table->SetPosition(table->Position() + garden->ScreenToWorld(middle) - table->ToWorld({0, kShownY, 0}));
}

// ---- turning

void GirlPokerGame::Turn(int number, bool faceUp, std::function<void()> done) {
  SceneObject* card = Card3D(number);
  // The sprite changes at 90 degrees, when the card is edge-on and the swap can't be seen. The
  // second half starts at 270 instead of 90, so the new side isn't mirrored, and done runs after
  // it.
  TurnBetween(card, 0, 90, [this, card, number, faceUp, done = std::move(done)] {
    card3DSprites[number - 1]->SetSprite(faceUp ? FaceOf(number) : kBack);
    TurnBetween(card, 270, 360, done);
  });
}

Routine GirlPokerGame::ShowSides(bool faceUp) {
  for (SceneObject* card : cards3D) TurnBetween(card, 0, 90);
  co_await Seconds(kQuarterTurn);
  // Goes by number and not by slot, so each card gets its own face wherever shuffling has put it.
  for (int number = 1; number <= static_cast<int>(card3DSprites.size()); ++number) {
    card3DSprites[number - 1]->SetSprite(faceUp ? FaceOf(number) : kBack);
    TurnBetween(Card3D(number), 270, 360);
  }
  co_await Seconds(kQuarterTurn);
}

Routine GirlPokerGame::ShowCard() {
  ShowButtons(false);
  for (SpriteRenderer* card : card3DSprites) card->SetSprite(kBack);
  co_await NextFrame();  // then the page has its size
  PlaceTable();
  CanSend = false;
  co_await ShowSides(true);
  ShowButtons(true);
}

// ---- the game

void GirlPokerGame::StartAni() {
  if (!poker3DParent) return;
  if (!display) ShowOrHidePoker();  // a card has to be picked
  // A ShowCard that is still running would otherwise turn the faces up during the shuffle.
  StopRoutines();
  StartRoutine(CardAni());
}

Routine GirlPokerGame::CardAni() {
  constexpr int kSteps = 10;
  ShowButtons(false);
  CanSend = false;
  PlaceTable();
  co_await ShowSides(false);
  co_await Seconds(1);
  for (int step = 0; step < kSteps; ++step) {
    Shuffle();
    co_await Seconds(movetime);
  }
  // Each step waits out its own movement, so picking opens only when the cards lie still.
  CanSend = true;
  UIManager::Tell("girl_pick_card");
}

void GirlPokerGame::Shuffle() {
  Random& random = Random::Shared();
  const bool isSwap = random.Int(0, 2) == 0;
  // d is 1 or 2, so t differs from c, and u is the slot that remains. from[x] names the slot whose
  // card goes to x. With c = 0 and d = 1, a swap gives {1, 0, 2} and a round gives {2, 0, 1};
  // either way at least two cards move.
  const int c = random.Int(0, 3), d = random.Int(1, 3), t = (c + d) % 3, u = (c - d + 3) % 3;
  std::array<int, 3> from{0, 1, 2};
  from[t] = c;
  if (isSwap) {
    from[c] = t;
  } else {
    from[u] = t;
    from[c] = u;
  }
  Move(from);
}

void GirlPokerGame::Move(const std::array<int, 3>& from) {
  // Copies, because the loop overwrites the slots that it still has to read from.
  const auto flat = cards, solid = cards3D;
  for (int to = 0; to < 3; ++to) {
    cards[to] = flat[from[to]];
    cards3D[to] = solid[from[to]];
    if (from[to] == to) continue;
    // Cards going to a higher slot and those going to a lower one swerve to opposite sides, so
    // they pass without running through each other. They swerve out in the first half and return
    // in the second.
    const float aside = from[to] < to ? z_3d : -z_3d, half = movetime / 2;
    Tween::MoveLocalAxis(cards[to], Tween::X, cardsPoses[to].x, movetime).Play();
    Tween::MoveLocalAxis(cards3D[to], Tween::X, card3DsPoses[to].x, movetime).Play();
    Tween::MoveLocalAxis(cards3D[to], Tween::Z, aside, half).Play();
    Tween::MoveLocalAxis(cards3D[to], Tween::Z, 0, half).Delay(half).Play();
  }
}

// ---- out of the way

// Its sign points to where they will go.
void GirlPokerGame::PointArrow(bool down) {
  if (SceneObject* sign = btnDisplay->Child("icon")) sign->SetLocalScale({1, down ? -1.0f : 1.0f, 1});
}

void GirlPokerGame::Slide(bool show, float seconds) {
  PointArrow(show);
  Tween::MoveLocalAxis(object, Tween::Y, show ? startPostion : startPostion - kAway, seconds).Play();
  // Set at once, not when the movement ends: ShowOrHidePoker reads the new value straight after
  // calling this.
  display = show;
}

void GirlPokerGame::ShowOrHidePoker() {
  constexpr float kTime = 0.26f;
  Slide(!display, kTime);
  // The solid cards must be active before they rise. When hiding they stay active and only sink,
  // so the movement can be seen.
  if (display && poker3DParent) poker3DParent->SetActive(true);
  if (poker3DParent)
    Tween::MoveLocalAxis(poker3DParent, Tween::Y, display ? kShownY : kHiddenY, kTime).Play();
}

void GirlPokerGame::ShowHidePoker(bool show) {
  Slide(show, 0.01f);
  if (poker3DParent) poker3DParent->SetActive(show && IsRunning());
}
