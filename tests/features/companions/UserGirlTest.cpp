// The companions: what the server's answers change, who hears of it in which order, and the rules that panels
// ask for.
#include "features/companions/UserGirl.h"

#include <gmock/gmock.h>

#include "proto/BeautyMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class UserGirlTest : public PlayerTest {
 protected:
  // Dresses are listed as 3, 1, 2, 9 with phases 100 and 300: 3 is hers from the start, 1 comes at
  // 100, 2 at 300, and 9 has no phase at all. The skills 11, 13, 12 belong to 100, 200, 200 in the
  // same way. Neither list is sorted by id, so a mix-up of place and id shows.
  UserGirlTest() {
    LoadTables(
        {{"ConfBeauty",
          "Id\tOrder\tSkinPhase\tSkillPhase\tAffectionSkill\tStarSkill\tSkin\tGreetText\tTapText\tStarEquip1"
          "\t"
          "StarEquip5\n"
          "1\t2\t100,300\t100,200,200\t11,13,12\t12,21\t3,1,2,9\ta,b,c\ta\t101,102,103,103\t101,101,101,101\n"
          "2\t1\t\t\t\t\t7\ta\ta\t101,102\t\n"},
         {"ConfBeautyLevel", "Id\tBeautyID\tLevel\tFightValue\n1\t1\t1\t1000\n2\t1\t2\t2000\n3\t2\t9\t1\n"},
         {"ConfBeautySkill", "Id\tFightValue\n11\t10\n12\t100\n13\t1\n21\t7777\n"},
         {"ConfBeautyEquipment",
          "Id\tCompose\tQuality\n101\t\t1\n102\t101,101\t2\n103\t102,102,"
          "101\t3\n104\t104\t4\n201\t\t1\n202\t\t2\n"},
         {"ConfParameter", "Id\tValue\nBeautyEquipment\t201,202\n"}});
    Start<UserGirl>();
    Hear({"MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE_", "MSG_GIRL_USERGIRL_SKIN_UPDATE", "MSG_GIRL_GET_NEW_GIRL",
          "MSG_GIRL_GET_NEW_SKILL", "MSG_GIRL_GET_NEW_SKIN_PART1", "MSG_GIRL_SEND_TEXT", "MSG_GIRL_ACTION",
          "MSG_GIRL_SEND_ROSE", "MSG_GIRL_SHOP_INFO_UPDATE", "MSG_GIRL_SHOP_TIME_UPDATE"});
  }
  // Companion 1 joins with dresses 3 and 1 whatever her affection is. The events this causes are
  // thrown away, so a test hears only what it does itself afterwards.
  void Join(int love, int star = 0) {
    pb::BeautyInfosResp info;
    pb::UserBeautyMsg& girl = *info.add_userbeautylist();
    girl.set_beautyid(1);
    girl.set_beautynice(love);
    girl.set_beautystar(star);
    for (int skin : {3, 1}) girl.add_skinids()->set_skinid(skin);
    Receive(ProtoDef::GIRL_INFO, info);
    Heard();
  }
  // Each count is the new total of a piece and not an addition: 5 and then 3 of piece 101 leaves
  // 3. A piece is taken away by sending 0.
  void Hold(std::initializer_list<std::pair<int, int>> pieces) {
    pb::BeautyEquipListResp push;
    for (auto [piece, count] : pieces) {
      pb::UserBeautyEquipMsg& stock = *push.add_beautyequips();
      stock.set_equipid(piece);
      stock.set_itemnum(count);
    }
    Receive(ProtoDef::PUSH_USERGIRL_EQUIP_UPDATE, push);
  }
  UserGirl& girls = UserGirl::instance();
};

TEST_F(UserGirlTest, AffectionBringsSkillsAndDressesInTheirOrder) {
  Join(100);
  EXPECT_TRUE(girls.IsSkillActive(1, 11)) << "reached exactly";
  // 1000 for level 1 and 10 for skill 11. Skills 12 and 13 aren't reached yet and add nothing.
  EXPECT_EQ(girls.GetGirlPower(1), 1010);
  // Star skills are 12 and 21, but 12 is in the affection list too, so only 21 remains.
  EXPECT_THAT(girls.GetGirlStarSkill(1), testing::SizeIs(1)) << "one that affection brings isn't a star's";

  std::vector<int> skills, dresses;
  // Heard() tells only the names of events. This listener takes the ids from their data, so that
  // the order within each kind can be checked.
  struct Ear {
    std::vector<int>*skills, *dresses;
    void Skill(const Message& message) { skills->push_back(static_cast<int>(message.data.ToInt())); }
    void Dress(const Message& message) { dresses->push_back(static_cast<int>(message.data.ToInt())); }
  } ear{&skills, &dresses};
  Dispatcher::Add("MSG_GIRL_GET_NEW_SKILL", &ear, &Ear::Skill);
  Dispatcher::Add("MSG_GIRL_GET_NEW_SKIN_PART1", &ear, &Ear::Dress);
  pb::BeautySendRoseResp roses;
  roses.set_beautyid(1);
  // From 100 to 300: the phase at 200 brings two skills, the one at 300 a dress. What was reached
  // at 100 must not be told again.
  roses.set_addnice(200);
  roses.set_beautynice(300);
  Receive(ProtoDef::GIRL_SEND_ROSE, roses);
  FrameLoop::Step(0);
  EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_GET_NEW_SKIN_PART1", "MSG_GIRL_SEND_TEXT",
                                   "MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE_", "MSG_GIRL_ACTION",
                                   "MSG_GIRL_SEND_ROSE", "MSG_GIRL_GET_NEW_SKILL", "MSG_GIRL_GET_NEW_SKILL"));
  // Both skills belong to the same phase. They are told by rising id, though the table has 13
  // before 12.
  EXPECT_THAT(skills, ElementsAre(12, 13));
  EXPECT_THAT(dresses, ElementsAre(2)) << "the one for 100 was hers";
  EXPECT_EQ(girls.GetGirlCurSkin(1), 2);
  // Both phases are behind her, so there is no next one to show.
  EXPECT_EQ(girls.GetNextPhase(1), "");

  roses.set_beautyid(2);
  Receive(ProtoDef::GIRL_SEND_ROSE, roses);
  EXPECT_THAT(Heard(), IsEmpty()) << "she hasn't joined";
}

// Her own dresses come first and the rest after them, each part by rising id: 1 and 3, then 2 and
// 9. The table's order doesn't count here, but it does for the dress she wears.
TEST_F(UserGirlTest, DressesShowFirstThoseThatAreTheirs) {
  Join(0);
  EXPECT_THAT(girls.GetGirlSkinIdAndHave(1),
              ElementsAre(Pair(1, true), Pair(3, true), Pair(2, false), Pair(9, false)));
  EXPECT_EQ(girls.GetGirlCurSkin(1), 3) << "the first one";
  const auto& skins = girls.GetGirlSkin().at(1);
  EXPECT_EQ(skins.TryGetValue(2)->Need, 300);
  // Fourth in a list with only two phases, so no affection leads to it, and it counts as one that
  // is paid for.
  EXPECT_EQ(skins.TryGetValue(9)->Origin, GirlSkin::RECHARGE);
  // She has joined with no star, which is level 1. One who hasn't joined is level 0, and the
  // highest level comes from the level table's rows for her.
  EXPECT_EQ(girls.GetGirlLevel(1), 1);
  EXPECT_EQ(girls.GetGirlLevel(2), 0);
  EXPECT_EQ(girls.GetGirlMaxLevel(1), 2);
  EXPECT_THAT(girls.GetNoGirl(), ElementsAre(2));
}

TEST_F(UserGirlTest, PiecesAreCountedOnceHoweverDeepTheyAreUsed) {
  Join(0);
  EXPECT_THAT(girls.GetGirlEquippedEquip(1), ElementsAre(0, 0, 0, 0));
  // 103 is made of two 102 and one 101, each 102 of two 101.
  Hold({{101, 4}});
  // Two 102 take four of 101 and the last part takes one more: five in all. With four, a count
  // that checks each part on its own would wrongly say yes.
  EXPECT_FALSE(girls.IsHaveGirlEquipOrCanSynthesize(103));
  Hold({{101, 5}});
  EXPECT_TRUE(girls.IsHaveGirlEquipOrCanSynthesize(103));
  // One 102 is there, the other is made of two 101, and the third 101 is the last part.
  Hold({{101, 3}, {102, 1}});
  EXPECT_TRUE(girls.IsHaveGirlEquipOrCanSynthesize(103));
  // Piece 104 needs itself. The search has to end with no instead of going round forever.
  EXPECT_FALSE(girls.IsHaveGirlEquipOrCanSynthesize(104)) << "made of itself";
  // Each entry is what is left for that place: three of 101 give 3 and then 2, one of 102 gives 1
  // and then 0.
  EXPECT_THAT(girls.GetGirlEquipCount({101, 101, 102, 102}), ElementsAre(3, 2, 1, 0));
  // Nothing is left to make 102 from, but 202 is in the parameter's list and has the same quality,
  // 2.
  Hold({{101, 0}, {102, 0}, {202, 1}});
  EXPECT_TRUE(girls.IsHaveGirlEquipOrCanSynthesize(102)) << "another stands in";
  // At the highest star there is nothing more to put on, so the last star's pieces show as worn,
  // where a new companion has four zeros.
  Join(0, UserGirl::MAX_STAR);
  EXPECT_THAT(girls.GetGirlEquippedEquip(1), ElementsAre(101, 101, 101, 101));
}

TEST_F(UserGirlTest, TheShopAsksForNewGoodsWhenTheirTimeHasCome) {
  pb::BeautyShopInfoResp shop;
  shop.set_freshtime(kNow + 60);
  // The goods are sent in falling order to see that the shop sorts them.
  for (int good : {5, 4}) shop.add_shopinfos()->set_shopid(good);
  Receive(ProtoDef::GIRL_SHOP_INFO, shop);
  EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_SHOP_INFO_UPDATE", "MSG_GIRL_SHOP_TIME_UPDATE"));
  EXPECT_THAT(girls.GetGirlShop(), ElementsAre(4, 5));
  EXPECT_EQ(girls.GetGirlShopTIme(), "01:00");
  pb::BeautyShopBuyResp bought;
  // Two purchases but one update: after 5 is bought, 4 still remains, while buying 4 empties the
  // shop and tells nobody.
  for (int good : {5, 4}) {
    bought.set_shopid(good);
    Receive(ProtoDef::GIRL_SHOP_BUY, bought);
  }
  EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_SHOP_INFO_UPDATE")) << "none after the last one";
}

TEST_F(UserGirlTest, TextsFollowOneAnother) {
  Join(0);
  const int first = girls.GetGreetIndex().at(1);
  // She has three texts, and the first index is never the last one. From 1, four greetings give 2,
  // 0, 1, 2.
  EXPECT_LT(first, 2);
  for (int i = 1; i <= 4; ++i) {
    girls.SendGreetText(1);
    EXPECT_EQ(girls.GetGreetIndex().at(1), (first + i) % 3);
  }
  Heard();
  girls.SendTabText(0);
  EXPECT_THAT(Heard(), ElementsAre("MSG_GIRL_SEND_TEXT")) << "for nobody, with no panel open";
}

}  // namespace
