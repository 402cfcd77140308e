// The companions' garden and its game of cards: which dress shows, whom a touch reaches, and where the cards
// go.
#include "features/companions/scene/GirlScene.h"

#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "features/companions/cards/GirlPokerGame.h"
#include "features/companions/scene/GirlImage.h"
#include "standin/Folders.h"
#include "tests/player/PlayerFixture.h"

namespace {

using testing::ElementsAre;
using testing::StartsWith;

// The scene and the image hang below one stage, so destroying the stage in the destructor removes
// them all. Dress 3 stands in the table with a model that can't be found, which lets the tests
// follow a load that fails.
class GirlSceneTest : public PlayerTest {
 protected:
  GirlSceneTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadTables({{"ConfBeautySkin", "Id\tModel\n1\tgirl_1_1\n2\tgirl_1_2\n3\tnobody_knows\n"}});
    stage = SceneObject::Create("stage");
    scene = Layout::Create("GirlScene", stage)->Get<GirlScene>();
    image = SceneObject::Create("image", stage)->Add<GirlImage>();
    Hear({MsgDef::MSG_GIRL_MODEL_LOADED, MsgDef::MSG_GIRL_LOADING_MODEL, MsgDef::MSG_GIRL_AUTO_CD_START,
          MsgDef::MSG_GIRL_AUTO_CD_FINISH});
    FrameLoop::Step(0);
  }
  ~GirlSceneTest() override { stage->DestroyNow(); }

  // Time goes by in steps of 0.05 seconds and not in one leap, so that animations and timers run
  // through their stages in order. Pass(3) makes about sixty frames.
  static void Pass(float seconds) {
    for (float passed = 0; passed < seconds; passed += 0.05f) FrameLoop::Step(0.05f);
  }
  // With nobody shown the state is an empty string, so a check fails with a message instead of
  // following a null pointer.
  std::string State() const { return scene->Shown() ? scene->Shown()->animator->CurrentState() : ""; }

  SceneObject* stage;
  GirlScene* scene;
  GirlImage* image;
};

TEST_F(GirlSceneTest, WhoIsThePlayersGreetsHimAndOthersLookAtTheGarden) {
  image->Init(1, true);
  EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_MODEL_LOADED"));
  EXPECT_EQ(State(), "switch on");
  // Kept for later: when dress 1 returns it must be this same object and not a second load of the
  // model.
  const GirlModel* first = scene->Shown();
  image->Init(2, false);
  EXPECT_THAT(State(), StartsWith("idle"));
  // Half a turn can be read as 180 or as -180 degrees, hence the absolute value.
  EXPECT_NEAR(std::abs(scene->Shown()->object->LocalEuler().y), 180, 0.01f);
  image->Init(2, true);
  EXPECT_NEAR(scene->Shown()->object->LocalEuler().y, 0, 0.01f) << "she has joined him";
  EXPECT_FALSE(first->object->IsActive());
  image->Init(1, true);
  EXPECT_EQ(scene->Shown(), first) << "she is kept";
  // Reading the events also empties the list, so the next check sees only what the repeated Init
  // brings about.
  Heard();
  image->Init(1, true);
  EXPECT_THAT(Heard(), ElementsAre()) << "she shows already";

  // The event comes even though the load fails and Shown() is null afterwards. A listener
  // therefore can't conclude from it that there is a model.
  image->Init(3, true);
  EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_MODEL_LOADED")) << "nobody waits for what there isn't";
  EXPECT_FALSE(scene->Shown());
  image->Init(2, true);
  EXPECT_TRUE(scene->Shown());
  // Unloading must also forget which dress was shown. Otherwise the same Init would count as a
  // repeat and nothing would appear.
  Dispatcher::Send(MsgDef::MSG_GIRL_UNLOAD_MODEL);
  image->Init(2, true);
  EXPECT_TRUE(scene->Shown());
}

TEST_F(GirlSceneTest, GesturesWaitForNobodyAndInterruptNone) {
  image->Init(1, true);
  // The greeting is still playing, so the gift is dropped and the state stays as it was. From
  // idle, below, a gesture starts at once.
  MsgDef::MSG_GIRL_ACTION.Send(GirlModel::Gift);
  EXPECT_EQ(State(), "switch on");
  Pass(3);
  EXPECT_THAT(State(), testing::StartsWith("idle"));
  MsgDef::MSG_GIRL_ACTION.Send(GirlModel::Date);
  EXPECT_EQ(State(), "date of feedback");
  MsgDef::MSG_GIRL_ACTION.Send(GirlModel::Idle);
  EXPECT_THAT(State(), testing::StartsWith("idle"));
}

TEST_F(GirlSceneTest, SheTurnsWithTheFingerAndStaysSo) {
  image->Init(1, true);
  Input::FingerDown(0, {400, 300});
  Input::FingerMove(0, {460, 300});
  FrameLoop::Step(0.05f);
  Input::FingerUp(0, {460, 300});
  FrameLoop::Step(0.05f);
  const SceneObject* root = scene->Shown()->object->Parent();
  // The turn is on the parent of the model, one degree for each unit of the finger's way and
  // against its direction: from 400 to 460 gives -60. The remainder brings an angle read as 300
  // back to -60.
  EXPECT_NEAR(std::remainder(root->LocalEuler().y, 360.0f), -60, 0.1f);
}

TEST_F(GirlSceneTest, ADressThatAffectionHasWonIsPutOnOnceThePlayerHasTapped) {
  image->Init(1, true);
  // Dress 2 has a model and dress 3 has none. Both must go through the same events from start to
  // finish, or whoever waits for the end would wait forever.
  for (int dress : {2, 3}) {
    Heard();
    MsgDef::MSG_GIRL_GET_NEW_SKIN_PART2.Send(dress);
    // Four seconds are longer than the whole change takes below, yet only the start is heard:
    // without the guide's message the change doesn't go on.
    Pass(4);
    EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_AUTO_CD_START"));
    Dispatcher::Send(MsgDef::MSG_GIRL_AUTO_CD_GUIDE);
    // This looks into the middle of the change. After 1.5 seconds the animation for dress 2 still
    // runs, and the finish is looked for only after 1.5 more.
    Pass(1.5f);
    EXPECT_THAT(State(), testing::StartsWith(dress == 2 ? "huanzhuang" : "idle"))
        << "or she keeps what she wears";
    Pass(1.5f);
    EXPECT_EQ(Heard().back(), "MSG_GIRL_AUTO_CD_FINISH") << "in any case";
  }
  EXPECT_EQ(scene->Shown()->Name(), "girl_1_2");
}

// ---- the cards

class GirlPokerGameTest : public GirlSceneTest {
 protected:
  // The page is inactive while the game is created and gets its buttons, so the game becomes
  // active only when all three are in place. The second that passes afterwards lets the cards
  // settle before a test reads their positions.
  GirlPokerGameTest() {
    Hear({MsgDef::MSG_GIRL_SEND_FLOWR});
    Dispatcher::Add(MsgDef::MSG_GIRL_SEND_FLOWR, this, &GirlPokerGameTest::OnResult);
    SceneObject* page = SceneObject::Create("page", stage);
    page->SetActive(false);
    game = Layout::Create("GirlCards", page)->Get<GirlPokerGame>();
    for (SceneObject** button : {&game->btnDisplay, &game->btnGirlFlow, &game->btnGirl2Flow})
      *button = SceneObject::Create("button", stage);
    page->SetActive(true);
    Pass(1);
  }
  void OnResult(const Message& message) { results.push_back(MsgDef::MSG_GIRL_SEND_FLOWR.In(message)); }
  // Starts a round and waits until a card may be chosen. That moment lies between five and seven
  // seconds after the start, so a change to the length of the animation must keep within these
  // bounds or move them.
  void Shuffle() {
    game->StartAni();
    EXPECT_FALSE(game->btnGirlFlow->IsActiveSelf());
    Pass(5);
    EXPECT_FALSE(game->CanSend) << "they still move";
    Pass(2);
    EXPECT_TRUE(game->CanSend);
  }
  // Cards are found by name, since their place in Cards() changes with each shuffle. An unknown
  // number gives null, which the callers don't check, so only 1 to 3 may be asked for.
  GirlPokerItem* Card(int number) const {
    for (SceneObject* card : game->Cards()) {
      if (card->Name() == std::to_string(number)) return card->Get<GirlPokerItem>();
    }
    return nullptr;
  }

  GirlPokerGame* game;
  std::vector<int> results;
};

TEST_F(GirlPokerGameTest, EachCardLiesInASlotOfItsOwnAndTheRoseWins) {
  // The places are noted before the first shuffle. Later the card at index i of Cards() must lie
  // at place i, whatever its number is.
  std::vector<float> slots;
  for (SceneObject* card : game->Cards()) slots.push_back(card->LocalPosition().x);
  for (int picked = 1; picked <= 3; ++picked) {
    Shuffle();
    for (size_t slot = 0; slot < slots.size(); ++slot) {
      const SceneObject* flat = game->Cards()[slot];
      const SceneObject* solid = game->Card3D(std::atoi(flat->Name().c_str()));
      EXPECT_NEAR(flat->LocalPosition().x, slots[slot], 0.5f);
      // The solid cards stand 0.2 apart around the middle: slots 0, 1 and 2 give -0.2, 0 and 0.2.
      EXPECT_NEAR(solid->LocalPosition().x, 0.2f * (static_cast<float>(slot) - 1), 0.001f) << "under it";
      EXPECT_NEAR(solid->LocalPosition().z, 0, 0.001f);
      EXPECT_TRUE(game->IsFaceDown(std::atoi(flat->Name().c_str())));
    }
    Card(picked)->Send();
    // A second, different card is sent at once: 2 after 1, 3 after 2 and 1 after 3. It must not
    // change the result or add another.
    Card(picked % 3 + 1)->Send();
    EXPECT_TRUE(results.empty()) << "it turns first";
    Pass(2);
    // The exchange empties the list for the next round. Card 2 is the rose and gives 2, the others
    // give 1.
    EXPECT_THAT(std::exchange(results, {}), ElementsAre(picked == 2 ? 2 : 1)) << "the first one counts";
    for (int number = 1; number <= 3; ++number) EXPECT_FALSE(game->IsFaceDown(number));
    EXPECT_TRUE(game->btnGirlFlow->IsActiveSelf());
  }
}

TEST_F(GirlPokerGameTest, AGameThatIsLeftTellsNothing) {
  game->StartAni();
  Pass(3);
  game->SetActive(false);
  Pass(9);
  game->SetActive(true);
  Pass(1);
  // No round has been started since the return, so this card must not count, although the nine
  // seconds would have been enough to end the shuffle that was broken off.
  Card(2)->Send();
  Pass(1);
  Shuffle();
  Card(2)->Send();
  // The card was sent but is still turning when the game is left, so its result must be dropped as
  // well.
  game->SetActive(false);
  Pass(2);
  EXPECT_TRUE(results.empty());

  game->SetActive(true);
  Pass(1);
  game->ShowOrHidePoker();
  Pass(1);
  Shuffle();
  EXPECT_NEAR(game->object->LocalPosition().y, 0, 0.5f) << "hidden cards come back for a game";
}

}  // namespace
