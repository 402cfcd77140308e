// The lord's looks: which copy of a skin counts, and trying one on, buying it and taking it off by hand.
#include "core/GameUtils.h"
#include "features/skins/GeneralSkinPanel.h"
#include "features/skins/GeneralSkinShopPanel.h"
#include "features/skins/UserSkin.h"
#include "proto/SkinMsg.pb.h"
#include "standin/requests/Skins.h"
#include "standin/world/Map.h"
#include "tests/city/CityOnScreen.h"
#include "tests/player/PlayerFixture.h"

namespace {

// Feeds the skin record with made-up server messages and small tables, so that every copy, time
// and rank is known to the test.
class UserSkinTest : public PlayerTest {
 protected:
  static constexpr int kTimed = 10, kForGood = 11, kFrame = 20, kLost = 99;

  UserSkinTest() {
    // Skins 10 and 11 belong to the castle's type 1, one with 60 in Times and one with 0, and 20
    // belongs to type 2. No row has 99, so kLost stands for a skin the tables don't know.
    LoadTables({{"ConfPlayerSkin", "Id\tSkinType\tTimes\n10\t1\t60\n11\t1\t0\n20\t2\t0\n"},
                {"ConfPlayerSkinGroup", "Id\tType\tRank\n1\t1\t2\n2\t2\t1\n3\t1\t1\n"}});
    Start<UserSkin>();
    Login({});
  }
  // With the defaults a copy is owned but not yet activated. An activation time with an end of 0
  // makes a copy that never runs out.
  static pb::UserSkinMsg Copy(int64_t id, int skinId, int activated = 0, int end = 0) {
    pb::UserSkinMsg copy;
    copy.set_id(id);
    copy.set_skinid(skinId);
    copy.set_activation_time(activated);
    copy.set_end_time(end);
    return copy;
  }
  static void Add(std::initializer_list<pb::UserSkinMsg> copies) {
    pb::AddUserSkinsResp added;
    for (auto& copy : copies) *added.add_userskinmsg() = copy;
    Receive(ProtoDef::PUSH_USERSKIN_ADD, added);
  }
  // Plays the server's answer to an activation. The same answer puts the skin on, so no second
  // message is needed before it counts as worn.
  static void Activated(const pb::UserSkinMsg& copy) {
    pb::ActivateUserSkinResp reply;
    *reply.mutable_userskinmsg() = copy;
    Receive(ProtoDef::USERSKIN_ACTIVATE_AND_TAKEON, reply);
  }
  UserSkin& skins = UserSkin::instance();
};

TEST_F(UserSkinTest, ACopyIsOwnedActivatedWornAndRunsOut) {
  EXPECT_EQ(skins.GetSkinGroupState(UserSkin::CASTLE, 0), UserSkin::Worn);
  EXPECT_EQ(skins.GetSkinGroupState(UserSkin::CASTLE, 1), UserSkin::NotOwned);
  // Two copies wait to be activated. The third has a skin without a table row, and it must not
  // disturb the state or the count of the others.
  Add({Copy(1, kTimed), Copy(2, kTimed), Copy(3, kLost, 5)});
  EXPECT_EQ(skins.GetSkinGroupState(UserSkin::CASTLE, 1), UserSkin::Waiting);
  EXPECT_EQ(skins.GetSkinCount(kTimed), 2);

  // The copy that is running isn't counted among those at hand, so the count falls from 2 to 1.
  // When its 60 seconds are over it is counted again, which is why 2 is expected below.
  Activated(Copy(1, kTimed, kNow, kNow + 60));
  EXPECT_EQ(skins.GetSkinState(UserSkin::CASTLE, kTimed), UserSkin::Worn);
  EXPECT_EQ(skins.GetCurSkinGroupByType(UserSkin::CASTLE), 1);
  EXPECT_EQ(skins.GetSkinGroupState(UserSkin::CASTLE, 0), UserSkin::Usable);
  EXPECT_EQ(skins.GetSkinGroupRemainTime(1), 60);
  EXPECT_EQ(skins.GetSkinCount(kTimed), 1);
  Receive(ProtoDef::USERSKIN_ACTIVATE_AND_TAKEON, pb::ActivateUserSkinResp());
  EXPECT_EQ(skins.GetCurSkinByType(UserSkin::CASTLE), kTimed) << "an answer without a skin says nothing";

  // Until the server takes it away it is owned, but no longer of use.
  SetTime(kNow + 60);
  EXPECT_EQ(skins.GetSkinGroupRemainTime(1), 0);
  EXPECT_EQ(skins.GetSkinCount(kTimed), 2);
  // Listening starts just before the push, so only what the removal itself sends is compared, and
  // in that order. Reading the list also empties it, or the second, repeated push could not be
  // found silent.
  Hear({MsgDef::MSG_MY_CASTLE_SKIN_UPDATE, MsgDef::MSG_SKIN_STATE_UPDATE});
  pb::UserSkinTimeOutResp gone;
  gone.set_id(1);
  Receive(ProtoDef::PUSH_USERSKIN_DEAD, gone);
  EXPECT_EQ(Heard(), (std::vector<std::string>{std::string(MsgDef::MSG_MY_CASTLE_SKIN_UPDATE),
                                               std::string(MsgDef::MSG_SKIN_STATE_UPDATE)}));
  EXPECT_EQ(skins.GetCurSkinGroupByType(UserSkin::CASTLE), 0);
  Receive(ProtoDef::PUSH_USERSKIN_DEAD, gone);
  EXPECT_TRUE(Heard().empty()) << "it is gone already";
}

TEST_F(UserSkinTest, EachPlaceHasItsOwnLook) {
  // Both copies have an end of 0, which is told as kForEver and not as no time left. Putting on
  // the border leaves the castle's skin worn, and so does taking the border off.
  Activated(Copy(1, kForGood, kNow));
  Activated(Copy(2, kFrame, kNow));
  EXPECT_EQ(skins.GetSkinGroupRemainTime(1), UserSkin::kForEver);
  EXPECT_EQ(skins.GetCurSkinGroupByType(UserSkin::BORDER), 2);
  pb::UserSkinTakeOffResp off;
  off.set_id(2);
  Receive(ProtoDef::USERSKIN_TAKEOFF, off);
  EXPECT_EQ(skins.GetSkinState(UserSkin::BORDER, kFrame), UserSkin::Usable);
  EXPECT_EQ(skins.GetCurSkinByType(UserSkin::CASTLE), kForGood);
  // Groups come by Rank and not by Id: group 3 has rank 1 and group 1 has rank 2. Group 2 is of
  // the other type and is left out.
  EXPECT_EQ(UserSkin::GetSkinGroupListByType(UserSkin::CASTLE), (std::vector<int>{3, 1}));
}

TEST_F(UserSkinTest, TheShopOffersWhatCanBeHad) {
  struct Offer {
    int skinId;
    // The condition fills two table columns, Condition and Param, parted by the tab inside it. The
    // other text names the one area that may be visible, and is empty if none may.
    const char *condition, *shown;
    bool canBuy;
  };
  // Skins 11, 15 and 16 have the same price and differ only in what the player owns: nothing, two
  // waiting copies, and one already activated. So the first can be bought, the second activated,
  // and the third shows no button.
  constexpr Offer kOffers[] = {
      {10, "0\t", "TypeNoSell", false},
      {11, "1\t1000000,500", "BtnRes", true},
      {12, "1\t1000001,500", "BtnRes", false},  // only gold is taken
      {13, "1\t500", "BtnRes", false},
      {14, "2\t77", "TypeNoSell", false},  // its pack isn't on offer
      {15, "1\t1000000,500", "BtnActive", true},
      {16, "1\t1000000,500", "", true},
  };
  std::string table = "Id\tSkinType\tCondition\tParam\n";
  // Skin 11, for example, becomes the row 11, 1, 1 and "1000000,500" under the four headings.
  for (const Offer& offer : kOffers) table += Concat(offer.skinId, "\t1\t", offer.condition, '\n');
  LoadTables({{"ConfPlayerSkin", table}, {"ConfPlayerSkinGroup", "Id\tType\n1\t1\n"}});
  Add({Copy(1, 15), Copy(2, 15), Copy(3, 16, kNow)});
  Layout::ReadFrom(Folders::Source() + "/src");
  UIManager::Open(SkinsOfGroup{1});
  for (int i = 0; i < 3; ++i) FrameLoop::Step(0);
  BaseUI* panel = UIManager::instance().GetUI(UIConst::GeneralSkinShopPanel);
  ASSERT_TRUE(panel);
  const auto offers = panel->object->AllInChildren<GeneralSkinShopPanelItem>(false);
  // Rows and offers are paired by index below, so their numbers must agree first.
  ASSERT_EQ(std::ssize(offers), std::ssize(kOffers));
  for (size_t i = 0; i < offers.size(); ++i) {
    const Offer& offer = kOffers[i];
    for (const char* area : {"TypeNoSell", "BtnRes", "BtnRecharge", "BtnActive"}) {
      SceneObject* part = GameUtils::GetTranformChildByName(offers[i]->object, area);
      // Checks the hidden areas as well as the visible one. For skin 16 the name is empty, so all
      // four must be off.
      EXPECT_EQ(part->IsActiveSelf(), std::string_view(area) == offer.shown) << offer.skinId << ' ' << area;
      // Whether the button can be used is compared only where the price is shown; canBuy has no
      // effect on the other offers.
      if (offer.shown == std::string_view("BtnRes") && part->Name() == "BtnRes") {
        EXPECT_EQ(part->Get<Button>()->IsUsable(), offer.canBuy) << offer.skinId;
      }
    }
  }
}

// Follows one castle skin through the panels and checks three places: the model in the city, the
// client's record and the server's.
TEST_F(CityOnScreenTest, ACastleIsTriedOnBoughtWornAndTakenOff) {
  BaseBuilding* castle = city.GetMaxBuildByType(BuildingType::CASTLE);
  auto model = [&] {
    return View(castle).Model()->AllInChildren<MeshRenderer>(true).front()->object->Name();
  };
  // Pairs the skin the server holds as worn with the number of skins listed for the player's city
  // on the map, so a change that reaches only one of them is noticed.
  auto worn = [&] {
    return server.WithPlayer([](Player& player) {
      return std::pair(Skins::Worn(player, Skins::Castle),
                       WorldMapRules::OwnCity(player).expandinfo().userskinequiplist_size());
    });
  };
  const std::string usual = model();
  UserSkin& skins = UserSkin::instance();
  // The first is a group and the second a skin within it: groups are compared with the look being
  // worn, skins with the copies owned.
  constexpr int kFort = 1, kFortForGood = 1620001;

  UIManager::Open(SkinChoice());
  ASSERT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::GeneralSkinPanel) != nullptr; }));
  const std::string fort = Language::GetLang("2620001"), usualLook = Language::GetLang("general_skin_7");
  // Text in quotes taps what shows that text, while the other taps name a path or an object.
  Taps({Concat('"', fort, '"')});
  EXPECT_EQ(model(), "castle_logs") << "tried on in the city";
  Taps({"Type1Btn", "GeneralSkinShopPanel/BtnRes", Concat('"', Language::GetLang("button_confirm"), '"')});
  // The copy has to arrive before the next tap, because the button for activating belongs to a
  // skin that is owned.
  ASSERT_TRUE(Shows([&] { return skins.GetSkinCount(kFortForGood) == 1; }));
  Taps({"GeneralSkinShopPanel/BtnActive"});
  ASSERT_TRUE(Shows([&] { return skins.GetCurSkinGroupByType(UserSkin::CASTLE) == kFort; }));
  EXPECT_EQ(worn(), std::pair(kFortForGood, 1));

  // The fort is still worn here, so choosing the usual look is only a trial. Closing the panel
  // must bring the fort back.
  Taps({Concat('"', usualLook, '"')});
  EXPECT_EQ(model(), usual);
  UIManager::instance().CloseUI(UIConst::GeneralSkinPanel);
  EXPECT_TRUE(Shows([&] { return model() == "castle_logs"; })) << "what is only tried on is taken off again";

  UIManager::Open(SkinChoice());
  // This takes the skin off for good: group 0 is the usual look, and the server must list nothing
  // any more.
  Taps({"Type3Btn"});
  EXPECT_TRUE(Shows([&] { return skins.GetCurSkinGroupByType(UserSkin::CASTLE) == 0; }));
  EXPECT_EQ(worn(), std::pair(0, 0));
}

}  // namespace
