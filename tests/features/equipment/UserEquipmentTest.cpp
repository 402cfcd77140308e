// The lord's equipment and gems, as the server tells of them.
#include "features/equipment/EquipmentForgingSuccessPanel.h"
#include "features/equipment/UserEquipment.h"

#include "player/UserResource.h"
#include "proto/GeneralMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

class UserEquipmentTest : public PlayerTest {
 protected:
  UserEquipmentTest() {
    // Item 11 is item 10 one level higher, and its own row holds the price of getting there. Gems
    // 100, 101 and 102 are one kind at three levels; 200 is another kind with one level.
    LoadTables(
        {{"ConfEquipment",
          "Id\tType\tParts\tLevel\tGroup\tCostResource\n10\t2\t1\t0\t5\t\n11\t2\t1\t1\t5\t1000001:50\n"
          "20\t2\t2\t0\t5\t\n30\t1\t1\t0\t6\t\n"},
         {"ConfGem", "Id\tType\tParts\tLevel\n100\t2\t1\t0\n101\t2\t1\t1\n102\t2\t1\t2\n200\t1\t2\t0\n"}});
    Start<UserResource, UserEquipment>();
    Hear({MsgDef::MSG_USEREQUIP_UPDATE});
  }
  static pb::UserEquipmentMsg Piece(int64_t id, int item, int state) {
    pb::UserEquipmentMsg piece;
    piece.set_equipid(id);
    piece.set_itemid(item);
    piece.set_state(state);
    return piece;
  }
  UserEquipment& equipment = UserEquipment::instance();
};

TEST_F(UserEquipmentTest, PiecesAreSharedAndCountForTheirSet) {
  pb::LoginResponseMsg reply;
  // One piece for each state, and a fourth whose item 99 isn't in the table.
  for (auto& piece : {Piece(1, 10, EquipmentPiece::Worn), Piece(2, 20, EquipmentPiece::Forging),
                      Piece(3, 30, EquipmentPiece::InBag), Piece(4, 99, EquipmentPiece::Worn)}) {
    *reply.mutable_equipmentlist()->add_userequipmentlist() = piece;
  }
  Login(reply);
  EXPECT_EQ(Heard().size(), 1u) << "one event for all";
  EXPECT_TRUE(equipment.IsForging());
  // The set counts the piece still being forged as well, while the next check counts only what is
  // worn.
  EXPECT_EQ(equipment.GetCountByGroup(5), 2);
  EXPECT_EQ(equipment.EquipGroupCount(*equipment.UserEquipments[1]->ConfigData()), 1);
  // Pieces 1 and 3. Piece 2 isn't finished, and the one with the unknown item is left out.
  EXPECT_EQ(equipment.GetCompleteEquipment().size(), 2u);
  EXPECT_TRUE(equipment.HaveEquip(2, 1));
  EXPECT_EQ(UserEquipment::MaxLevel(*equipment.UserEquipments[1]->ConfigData()), 1);

  // A copy of the shared pointer, not of the piece. The answers below change the same object, and
  // it lives on after the piece is deleted from the map.
  const PieceRecord hat = equipment.UserEquipments[1];
  EXPECT_FALSE(hat->CanStrengthen()) << "it costs food";
  pb::UserResourceMsg food;
  food.set_food(50);
  Receive(ProtoDef::PUSH_USERRESOURCE_MSG, food);
  EXPECT_TRUE(hat->CanStrengthen());
  Receive(ProtoDef::EQUIP_UPDATE, Piece(1, 11, EquipmentPiece::Worn));
  EXPECT_EQ(hat->itemId, 11);
  EXPECT_FALSE(hat->CanStrengthen()) << "the highest level";

  Receive(ProtoDef::PUSH_EQUIP_DEL, Piece(1, 11, EquipmentPiece::Worn));
  EXPECT_FALSE(equipment.HaveEquip(2, 1));
  EXPECT_EQ(hat->itemId, 11) << "who shares it still can";

  // Emptied first, so that the panel found below was opened by this answer and by nothing earlier.
  OpenedPanel::opened.clear();
  Receive(ProtoDef::EQUIP_GET, Piece(2, 20, EquipmentPiece::InBag));
  EXPECT_TRUE(OpenedPanel::With<FinishedPiece>());
}

// Both pieces are hats of set 5. In the bag the higher level wins, which is piece 2. Once piece 1
// is worn it wins, though its level is lower.
TEST_F(UserEquipmentTest, APlaceStandsForWhatIsWornThereOrElseTheBest) {
  auto shown = [&] { return equipment.GetGroupPos(5, 1)->equipId; };
  Receive(ProtoDef::PUSH_USEREQUIPMENT, Piece(1, 10, EquipmentPiece::InBag));
  Receive(ProtoDef::PUSH_USEREQUIPMENT, Piece(2, 11, EquipmentPiece::InBag));
  EXPECT_EQ(shown(), 2);
  Receive(ProtoDef::PUSH_USEREQUIPMENT, Piece(1, 10, EquipmentPiece::Worn));
  EXPECT_EQ(shown(), 1);
}

TEST_F(UserEquipmentTest, GemsFitTheirSocketWhileThereAreAny) {
  pb::UserEquipmentGemList gems;
  // Gem 102 comes with a count of 0, so it must be missing from every list of what the player has.
  for (auto [id, count] : {std::pair(101, 2), {102, 0}, {200, 1}}) {
    auto& gem = *gems.add_gemlist();
    gem.set_itemid(id);
    gem.set_itemaount(count);
  }
  Receive(ProtoDef::PUSH_USERGEMLIST, gems);
  EXPECT_EQ(equipment.GetUserGemByTypeAndTag(UserEquipment::BATTLE, 1), std::vector{101});
  EXPECT_EQ(equipment.GetUserGemAll().size(), 2u);
  // Gem 200 is left out: there is just one, and its kind has no higher level.
  EXPECT_EQ(equipment.GetUserGemCanSmelt(), std::vector{101});
  // This one reads the table and not the player's stock: it gives the lowest gem of the kind,
  // though he owns none.
  EXPECT_EQ(UserEquipment::GetGemMapByTypeAndTag(UserEquipment::BATTLE, 1), std::vector{100});
  EXPECT_EQ(UserEquipment::GetMaxLevelGem(100), 102);
}

}  // namespace
