// The companions' garden and its game of cards: which dress shows, whom a touch reaches, and where the cards
// go.
#include "features/companions/scene/GirlScene.h"

#include <gmock/gmock.h>

#include "features/companions/cards/GirlPokerGame.h"
#include "features/companions/scene/GirlImage.h"
#include "standin/Folders.h"
#include "tests/player/PlayerFixture.h"

namespace {

using testing::ElementsAre;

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

  static void Pass(float seconds) {
    for (float passed = 0; passed < seconds; passed += 0.05f) FrameLoop::Step(0.05f);
  }
  std::string State() const { return scene->Shown() ? scene->Shown()->animator->CurrentState() : ""; }

  SceneObject* stage;
  GirlScene* scene;
  GirlImage* image;
};

TEST_F(GirlSceneTest, WhoIsThePlayersGreetsHimAndOthersLookAtTheGarden) {
  image->Init(1, true);
  EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_MODEL_LOADED"));
  EXPECT_EQ(State(), "switch on");
  const GirlModel* first = scene->Shown();
  image->Init(2, false);
  EXPECT_EQ(State(), "idle1");
  EXPECT_NEAR(std::abs(scene->Shown()->object->LocalEuler().y), 180, 0.01f);
  EXPECT_FALSE(first->object->IsActive());
  image->Init(1, true);
  EXPECT_EQ(scene->Shown(), first) << "she is kept";
  Heard();
  image->Init(1, true);
  EXPECT_THAT(Heard(), ElementsAre()) << "she shows already";

  image->Init(3, true);
  EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_MODEL_LOADED")) << "nobody waits for what there isn't";
  EXPECT_FALSE(scene->Shown());
  image->Init(2, true);
  EXPECT_TRUE(scene->Shown());
  Dispatcher::Send(MsgDef::MSG_GIRL_UNLOAD_MODEL);
  image->Init(2, true);
  EXPECT_TRUE(scene->Shown());
}

TEST_F(GirlSceneTest, GesturesWaitForNobodyAndInterruptNone) {
  image->Init(1, true);
  Dispatcher::Send(MsgDef::MSG_GIRL_ACTION, GirlModel::Gift);
  EXPECT_EQ(State(), "switch on");
  Pass(3);
  EXPECT_EQ(State(), "idle1");
  Dispatcher::Send(MsgDef::MSG_GIRL_ACTION, GirlModel::Date);
  EXPECT_EQ(State(), "date of feedback");
  Dispatcher::Send(MsgDef::MSG_GIRL_ACTION, GirlModel::Idle);
  EXPECT_EQ(State(), "idle1");
}

TEST_F(GirlSceneTest, ADressThatAffectionHasWonIsPutOnOnceThePlayerHasTapped) {
  image->Init(1, true);
  for (int dress : {2, 3}) {
    Heard();
    Dispatcher::Send(MsgDef::MSG_GIRL_GET_NEW_SKIN_PART2, dress);
    Pass(4);
    EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_AUTO_CD_START"));
    Dispatcher::Send(MsgDef::MSG_GIRL_AUTO_CD_GUIDE);
    Pass(1.5f);
    EXPECT_EQ(State(), dress == 2 ? "huanzhuang" : "idle1") << "or she keeps what she wears";
    Pass(1.5f);
    EXPECT_EQ(Heard().back(), "MSG_GIRL_AUTO_CD_FINISH") << "in any case";
  }
  EXPECT_EQ(scene->Shown()->Name(), "girl_1_2");
}

}  // namespace
