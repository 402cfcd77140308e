// A visit to the companions as a player makes it: from the saloon to their garden and back.
#include "core/GameUtils.h"
#include "features/companions/UserGirl.h"
#include "features/companions/cards/GirlPokerGame.h"
#include "features/companions/main/ThirdGirlPanel.h"
#include "features/companions/popups/GirlEquipPanel.h"
#include "net/Ask.h"
#include "standin/Commands.h"
#include "startup/SceneLoader.h"
#include "tests/city/CityOnScreen.h"

namespace {

class CompanionsOnScreenTest : public CityOnScreenTest {
 protected:
  static constexpr int kClara = 1290100;

  // The buildings are raised on the server, so the client has to hear of it first. Waiting for the
  // castle's level 12 makes sure of that before anybody looks for a building.
  CompanionsOnScreenTest() {
    Command("building 1 8; building 2 12");
    EXPECT_TRUE(Shows([&] { return city.GetCastleLevel() == 12; }));
  }
  void Command(const std::string& line) {
    // The leading colons are needed, because inside this class the plain name means the method
    // itself.
    server.WithPlayer([&](Player& player) { ::Command::Run(player, line); });
  }
  void Visit() {
    Taps({At(city.GetMaxBuildByType(BuildingType::DRUNKERY)), "BtnGirl"});
    EXPECT_TRUE(Shows([&] { return Panel() != nullptr; }));
  }
  // Null while the panel isn't open, which Visit waits on and other tests use to see that it has
  // closed.
  static ThirdGirlPanel* Panel() {
    return UIManager::instance().Get<ThirdGirlPanel>(UIConst::ThirdGirlPanel);
  }
  UserGirl& girls = UserGirl::instance();
};

TEST_F(CompanionsOnScreenTest, WhoVisitsThemGetsToKnowThem) {
  Visit();
  EXPECT_EQ(Panel()->GetShowGirl(), kClara);
  EXPECT_EQ(Panel()->ShowPanel(), ThirdGirlPanel::Overview);

  Taps({"BtnExpPlus", "BtnUpgrade"});
  EXPECT_TRUE(Shows([&] { return girls.GetGirlLevel(kClara) == 2; }));
  // The message that gives roses is sent while another page is open. Friendship must stay at 90,
  // since this page doesn't take it.
  MsgDef::MSG_GIRL_SEND_FLOWR.Send(2);
  Taps({"Panel3/BtnReturn", "BtnLovePlus"});
  EXPECT_EQ(girls.GetGirlLove(kClara), 90) << "no roses are given but on their page";

  const auto roses = owned.GetResourceByType(UserGirl::kRose);
  Taps({"Btn5GiveGift"});
  auto* game = Panel()->object->InChildren<GirlPokerGame>();
  // The cards can't be chosen at once; a tap before the game allows it would be lost.
  EXPECT_TRUE(Shows([&] { return game->CanSend; }));
  Taps({"girlPokerGame/2"});
  EXPECT_TRUE(Shows([&] { return girls.GetGirlLove(kClara) == 140; })) << "the rose wins";
  // The gift costs 5 roses and raises friendship by 50, from 90 to 140.
  EXPECT_EQ(owned.GetResourceByType(UserGirl::kRose), roses - 5);

  Play("key back\nwait 1");
  EXPECT_EQ(Panel()->ShowPanel(), ThirdGirlPanel::Overview);
  const int left = UserGirl::GetGirlPaCount();
  Taps({"BtnPaNormal"});
  // The 5 roses spent leave the stock at 5 below the start. This brings in 3, hence 2 below, and
  // uses up one of the remaining turns.
  EXPECT_TRUE(Shows([&] { return owned.GetResourceByType(UserGirl::kRose) == roses - 2; }));
  EXPECT_EQ(UserGirl::GetGirlPaCount(), left - 1);
  Play("wait 10\nuntil BtnPaNormal\ntap ThirdGirlPanel/CloseButton");
  EXPECT_TRUE(Shows([&] { return SceneLoader::instance().CurSceneName == SceneLoader::CitySceneName; }));
  EXPECT_FALSE(Panel());
}

TEST_F(CompanionsOnScreenTest, ADressThatFriendshipHasWonIsPutOnAtOnce) {
  // Friendship is set so high that a single gift is enough to win the dress.
  Command("admire 395");
  Visit();
  const int worn = girls.GetGirlCurSkin(kClara);
  Taps({"BtnLovePlus", "Btn1GiveGift"});
  EXPECT_TRUE(Shows([&] { return Panel()->object->InChildren<GirlPokerGame>()->CanSend; }));
  Taps({"girlPokerGame/1"});
  EXPECT_TRUE(Shows([&] { return girls.GetGirlCurSkin(kClara) != worn; }));
  Taps({"AutoChangeSkinGuideClick"});
  // The leading colons pick the type, which the method of the same name hides here. At full alpha
  // the page is back after the change of dress.
  EXPECT_TRUE(Shows([&] { return Panel()->object->InChildren<::Panel>()->Alpha() == 1; }));
  EXPECT_EQ(girls.GetIntGirlChangeSkinTime(kClara), 0) << "she may change again";

  Taps({"Panel4/BtnReturn", "\"Change dress\"", "Grid/NewGirlPanelPanel3Item", "BtnChangeSkin"});
  // Putting the old dress back on is the player's own choice, and it starts the waiting time that
  // the automatic change left at 0.
  EXPECT_TRUE(Shows([&] { return girls.GetGirlCurSkin(kClara) == worn; }));
  EXPECT_GT(girls.GetIntGirlChangeSkinTime(kClara), 0) << "but not after the player has chosen";
}

TEST_F(CompanionsOnScreenTest, WhoJoinsWhileSheIsLookedAtIsThere) {
  constexpr int kMei = 1290500;
  Visit();
  // Picks somebody who hasn't joined yet, so her profile opens and not the overview. When she
  // joins, the open panel has to change over by itself and drop its lock.
  MsgDef::MSG_THIRD_PHOTO_SELECT.Send(kMei);
  EXPECT_EQ(Panel()->ShowPanel(), ThirdGirlPanel::Profile);
  Command("add 1310052 1");
  EXPECT_TRUE(Shows([&] { return girls.IsHaveGirl(kMei); }));
  EXPECT_EQ(Panel()->ShowPanel(), ThirdGirlPanel::Overview);
  EXPECT_FALSE(GameUtils::GetTranformChildByName(Panel()->object, "AnimatorLock")->IsActive());
}

TEST_F(CompanionsOnScreenTest, WhoIsMissedLeadsToTheCastleThatBringsHer) {
  constexpr int kMei = 1290500;
  Visit();
  MsgDef::MSG_THIRD_PHOTO_SELECT.Send(kMei);
  Play("wait 1\ntap BtnLock");
  // The lock leads out of the companions' scene to a building in the city, so their panel must be
  // gone by then.
  EXPECT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::buildingFunctionPanel) != nullptr; }));
  EXPECT_FALSE(Panel());
}

TEST_F(CompanionsOnScreenTest, PiecesAreCombinedAndGivenAway) {
  Command("add 1300101 3");
  Visit();
  Taps({"BtnChangeName"});
  Play("type GirlChangeNamePanel/Input Anna\ntap GirlChangeNamePanel/BtnItem");
  EXPECT_TRUE(Shows([&] { return girls.GetGirlName(kClara) == "Anna"; }));

  // The part given here is the index of the slot that is checked below.
  UIManager::Open(GirlPart{0});
  Play("wait 1");
  Taps({"BtnEquipNormal", "ConfirmPanel/BtnFree"});
  EXPECT_TRUE(Shows([&] { return girls.GetGirlEquippedEquip(kClara)[0] == 1300101; }));
  EXPECT_FALSE(UIManager::instance().GetUI(UIConst::GirlEquipPanel));

  // The better shoes want two more; those below them are complete.
  UIManager::Open(GirlRecipe{1300103, {}});
  Play("wait 1");
  // Choosing the missing piece moves the panel on to that piece's own recipe, so what is made is
  // 1300102 and not the 1300103 it was opened for.
  Taps({"GirlEquipSynthesizePanelItem", "GirlEquipSynthesizePanel/BtnSynthesize"});
  EXPECT_TRUE(Shows([&] { return girls.GetGirlEquipCount(1300102) == 1; }));
  Taps({"GirlEquipSynthesizePanel/CloseButton"});
  EXPECT_FALSE(UIManager::instance().GetUI(UIConst::GirlEquipSynthesizePanel))
      << "it was back at the first one";
}

TEST_F(CompanionsOnScreenTest, ALostConnectionTakesNobodyAway) {
  Visit();
  struct Ear {
    int changes = 0;
    void Note(const Message&) { ++changes; }
  } ear;
  // The dispatcher is given the address of a local object, so it has to be removed again before
  // the test ends.
  Dispatcher::Add(MsgDef::MSG_GIRL_USERGIRL_CURSKIN_UPDATE, &ear, &Ear::Note);
  // Eight seconds leave time to connect and load anew. She must still be there afterwards, not
  // lost with the old data.
  auto loseConnection = [&] {
    server.DropConnections();
    Play("wait 8");
    EXPECT_TRUE(Shows([&] { return girls.IsHaveGirl(kClara); }));
  };
  Taps({"BtnChangeName"});
  Play("type GirlChangeNamePanel/Input Ann");
  server.WithPlayer([&](Player& player) {
    // Changes the dress in the server's data without a push, so the client can learn of it from
    // nothing but the next login.
    for (pb::UserBeautyMsg& girl : *player.Kept<pb::BeautyInfosResp>().mutable_userbeautylist()) {
      if (girl.beautyid() == kClara) girl.set_skinid(girls.GetGirlSkinIdAndHave(kClara).back().first);
    }
    return true;
  });
  loseConnection();
  EXPECT_EQ(ear.changes, 1) << "she has dressed unheard";
  // This time the server's dress is the one already known, so a second message would mean that the
  // login reports a change where there is none.
  loseConnection();
  EXPECT_EQ(ear.changes, 1) << "a dress that he tries on stays";
  Dispatcher::Remove(MsgDef::MSG_GIRL_USERGIRL_CURSKIN_UPDATE, &ear, &Ear::Note);
  ASSERT_TRUE(UIManager::instance().Opening(UIConst::GirlChangeNamePanel)) << "he is still typing";
  Play("tap GirlChangeNamePanel/CloseButton\nwait 1");
  ASSERT_TRUE(Panel());
  Taps({"BtnExpPlus", "BtnUpgrade"});
  EXPECT_TRUE(Shows([&] { return girls.GetGirlLevel(kClara) == 2; }));
}

TEST_F(CompanionsOnScreenTest, ARefusedVisitEndsInTheCity) {
  // Loads the scene without a callback, so the request can be made by hand once the scene stands.
  // Giving up on it then has to lead back to the city, as there is nobody to show.
  SceneLoader::instance().LoadAsync(SceneLoader::GirlSceneName);
  EXPECT_TRUE(Shows([&] { return SceneLoader::instance().CurSceneName == SceneLoader::GirlSceneName; }));
  girls.GirlInfoRequest();
  Asking::GiveUp();
  EXPECT_TRUE(Shows([&] { return SceneLoader::instance().CurSceneName == SceneLoader::CitySceneName; }));
}

}  // namespace
