// The panel that shows the companions one after another.
#include "features/companions/tabbed/NewGirlPanel.h"

#include <gmock/gmock.h>

#include "core/GameUtils.h"
#include "core/settings/LocalDataManager.h"
#include "data/Language.h"
#include "features/companions/UserGirl.h"
#include "features/companions/scene/GirlScene.h"
#include "player/RoleData.h"
#include "player/UserResource.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/Folders.h"
#include "tests/player/PlayerFixture.h"

namespace {

class NewGirlPanelTest : public PlayerTest {
 protected:
  NewGirlPanelTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    // Companion 1 wears dress 11 from the start and wins 12 at 400 and 13 at 900. Dress 12 has no
    // model on purpose. Companion 2 has an unlock value of 12, which her lock's label shows.
    LoadTables(
        {{"ConfBeauty",
          "Id\tUnlock\tOrder\tName\tSkin\tSkinPhase\tSkillPhase\tAffectionSkill\tStarSkill\tMaxAffection"
          "\tStarCost\n"
          "1\t0\t1\t901\t11,12,13\t400,900\t\t\t\t1000\t1,2,3,4,5\n"
          "2\t12\t2\t902\t21\t\t\t\t\t1000\t1,2,3,4,5\n"
          "3\t0\t3\t903\t31\t\t\t\t\t1000\t1,2,3,4,5\n"},
         {"ConfBeautySkin",
          "Id\tModel\n11\tgirl_1_1\n12\tnobody_knows\n13\tgirl_1_3\n21\tgirl_2_1\n31\tgirl_3_1\n"}});
    Start<UserGirl, UserResource, DayCount>();
    pb::BeautyInfosResp info;
    pb::UserBeautyMsg& girl = *info.add_userbeautylist();
    girl.set_beautyid(1);
    // Ten short of the first phase at 400, so that a small gift is enough to win a dress.
    girl.set_beautynice(390);
    girl.add_skinids()->set_skinid(11);
    UserGirl::instance().isGetGirlShopInfo = true;
    // The scene has no parent, so the destructor must destroy it by hand. It is made before the
    // panel opens, as the panel shows its companions there.
    scene = Layout::Create("GirlScene", nullptr);
    Receive(ProtoDef::GIRL_INFO, info);
    UIManager::instance().OpenUI(UIConst::NewGirlPanel);
    Pass(1);
    panel = UIManager::instance().Get<NewGirlPanel>(UIConst::NewGirlPanel);
  }
  ~NewGirlPanelTest() override { scene->DestroyNow(); }

  // Small steps let fades and delayed calls run as they would in play; one long frame could jump
  // over them.
  static void Pass(float seconds) {
    for (float passed = 0; passed < seconds; passed += 0.05f) FrameLoop::Step(0.05f);
  }
  SceneObject* Part(std::string_view name) const {
    return GameUtils::GetTranformChildByName(panel->object, name);
  }
  std::string Shown() const {
    return GirlScene::instance->Shown() ? GirlScene::instance->Shown()->Name() : "";
  }

  SceneObject* scene;
  NewGirlPanel* panel;
};

// The order is 1, 2, 3. One step left from 1 wraps round to 3, and two steps right from there pass
// 1 and reach 2.
TEST_F(NewGirlPanelTest, CompanionsFollowOneAnotherRoundInACircle) {
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->GetShowGirl(), 1);
  EXPECT_FALSE(Part("BtnLock")->IsActive());
  panel->object->Call("BtnLeftClick");
  EXPECT_EQ(panel->GetShowGirl(), 3);
  EXPECT_EQ(Shown(), "girl_3_1");
  EXPECT_TRUE(Part("BtnLock")->IsActive());
  EXPECT_TRUE(Part("AnimatorLock")->IsActive()) << "her dress isn't the player's";
  panel->object->Call("BtnRightClick");
  panel->object->Call("BtnRightClick");
  EXPECT_EQ(panel->GetShowGirl(), 2);
  EXPECT_EQ(Part("LabLock")->Get<Label>()->Text(), Text::Format(Language::GetLang("girl_panel_6"), 12));

  // Opening the panel again while it is open chooses the companion anew from the saved id. An id
  // that isn't in the table, such as 99, falls back to the first one.
  LocalDataManager::SetInt("playCardGirlId", 3);
  UIManager::instance().OpenUI(UIConst::NewGirlPanel);
  EXPECT_EQ(panel->GetShowGirl(), 3) << "whom he gave roses last";
  LocalDataManager::SetInt("playCardGirlId", 99);
  UIManager::instance().OpenUI(UIConst::NewGirlPanel);
  EXPECT_EQ(panel->GetShowGirl(), 1);
}

TEST_F(NewGirlPanelTest, ThePanelComesBackAfterANewDressEvenWhenThereIsNone) {
  ASSERT_TRUE(panel);
  const auto* all = Part("GirlPanel")->Get<Panel>();
  int affection = 390;
  // 390 and 10 make 400, which wins dress 12; another 500 make 900, which wins 13. So the failing
  // change comes first, and the panel must be fit for a second one after it.
  for (int won : {10, 500}) {  // the first dress has no model
    pb::BeautySendRoseResp roses;
    roses.set_beautyid(1);
    roses.set_addnice(won);
    roses.set_beautynice(affection += won);
    Receive(ProtoDef::GIRL_SEND_ROSE, roses);
    // No frame has run since the answer came, so the panel must be hidden at once and not by a
    // fade.
    EXPECT_LT(all->Alpha(), 0.1f) << "she changes";
    EXPECT_TRUE(Part("AutoChangeSkinGuideClick")->IsActive());
    // This stands for the player's tap. The change waits for it, and the four seconds afterwards
    // cover the change and the panel's return.
    panel->object->Call("GuideFinish");
    Pass(4);
    EXPECT_EQ(all->Alpha(), 1);
    EXPECT_FALSE(Part("AutoChangeSkinGuide")->IsActive());
    // After the dress without a model she still wears the first one.
    EXPECT_EQ(Shown(), won == 10 ? "girl_1_1" : "girl_1_3");
  }
}

}  // namespace
