// What the game server grants a player for his ranger, and what it takes for it.
#include <gtest/gtest.h>

#include "net/ProtoDef.h"
#include "proto/RangerMsg.pb.h"
#include "standin/Requests.h"

namespace {

constexpr int kLeather = 1043101, kCoins = 1000024, kBook = 1043211, kSkillStar = 1043221;
constexpr int kBullseye = 1740100;

// Fixture that talks to the server through its request handlers, with messages as bytes, and
// checks the player's goods before and after.
class RangerRequestsTest : public testing::Test {
 protected:
  RangerRequestsTest() {
    player.now = 1'700'000'000;
    player.Begin();
  }
  // Sends a request that should succeed and returns the parsed reply. A Refusal isn't caught here
  // and would end the test. The opcode must have a handler, since the result of Find is used
  // unchecked.
  template<class Reply, class Request>
  Reply Ask(int opcode, const Request& request) {
    Reply reply;
    EXPECT_TRUE(reply.ParseFromString((*Requests::Find(opcode))(player, request.SerializeAsString())));
    return reply;
  }
  // Only a Refusal counts as a no; other exceptions pass through. A request that isn't refused is
  // really carried out, with all it costs.
  template<class Request>
  bool IsRefused(int opcode, const Request& request) {
    try {
      (*Requests::Find(opcode))(player, request.SerializeAsString());
    } catch (const Refusal&) {
      return true;
    }
    return false;
  }
  static pb::Int64Req Piece(int64_t id) {
    pb::Int64Req request;
    request.set_param(id);
    return request;
  }
  // The item is needed for resets alone; teaching and raising stars leave it at 0.
  static pb::RangerSkillOperateReq Skill(int resetItem = 0) {
    pb::RangerSkillOperateReq request;
    request.set_skillgroupid(kBullseye);
    request.set_itemid(resetItem);
    return request;
  }

  Player player;
};

TEST_F(RangerRequestsTest, AMeltedPieceGivesBackWhatItCost) {
  const int64_t leather = player.Count(kLeather), coins = player.Count(kCoins);
  pb::Int32Req model;
  model.set_param(1731030);
  const auto made = Ask<pb::RangerEquipInfo>(ProtoDef::RANGER_EQUIP_MAKE, model);
  EXPECT_LT(player.Count(kLeather), leather);
  EXPECT_EQ(Ask<pb::RangerEquipInfo>(ProtoDef::RANGER_EQUIP_UPGRADE, Piece(made.equipid())).modelid(),
            1731031);
  EXPECT_TRUE(Ask<pb::RangerEquipInfo>(ProtoDef::RANGER_EQUIP_ONLINE, Piece(made.equipid())).flag());

  pb::RangerEquipResolveReq melted;
  melted.add_equipids(made.equipid());
  EXPECT_TRUE(IsRefused(ProtoDef::RANGER_EQUIP_METLING, melted)) << "the ranger wears it";
  // The same request that put the piece on takes it off again, as the flag in the reply shows.
  EXPECT_FALSE(Ask<pb::RangerEquipInfo>(ProtoDef::RANGER_EQUIP_ONLINE, Piece(made.equipid())).flag());
  Ask<pb::EmptyResp>(ProtoDef::RANGER_EQUIP_METLING, melted);
  // The whole cost is back, that of the upgrade as well as that of the making.
  EXPECT_EQ(player.Count(kLeather), leather);
  EXPECT_EQ(player.Count(kCoins), coins);
  // After melting, the id no longer stands for a piece that could be upgraded.
  EXPECT_TRUE(IsRefused(ProtoDef::RANGER_EQUIP_UPGRADE, Piece(made.equipid())));
}

TEST_F(RangerRequestsTest, ASkillGrowsWithTheRangerAndCanBeReset) {
  const int64_t books = player.Count(kBook), stars = player.Count(kSkillStar);
  pb::RangerSkillOperateReq taught = Skill();
  taught.add_costitemlist()->set_itemid(kBook);
  taught.mutable_costitemlist(0)->set_itemcount(5);
  const auto skill = Ask<pb::RangerSkillInfo>(ProtoDef::RANGER_SKILL_LEVEL_UPGRADE, taught);
  // Five books are worth 250, so 50 each. Level 2 takes 80 and level 3 takes 130, together 210,
  // which leaves the 40 checked below.
  EXPECT_EQ(skill.level(), 3) << "80 and 130 of 250";
  EXPECT_EQ(skill.skillid(), 1740103);
  EXPECT_EQ(skill.exp(), 40);
  const auto reset = Ask<pb::RangerSkillInfo>(ProtoDef::RANGER_SKILL_LEVEL_RESET, Skill(1040043));
  EXPECT_EQ(reset.skillid(), 1740101);
  // The reset returns the books as well, which lets the second lesson below start from the first
  // level.
  EXPECT_EQ(player.Count(kBook), books);
  EXPECT_TRUE(IsRefused(ProtoDef::RANGER_SKILL_LEVEL_RESET, Skill(1040043))) << "nothing to reset";

  EXPECT_TRUE(IsRefused(ProtoDef::RANGER_SKILL_STAR_UPGRADE, Skill())) << "the ranger is too young";
  pb::RangerUpGradeReq feast;
  feast.add_cost()->set_key(1043202);
  feast.mutable_cost(0)->set_value(2);
  // Two of these are enough for level 10, after which the star refused above is granted.
  EXPECT_GE(Ask<pb::RangerBaseInfo>(ProtoDef::RANGER_LEVEL_UPGRADE, feast).levelmodelid(), 10);
  // Forty books are worth 2000, yet the skill stops at level 5, and the next lesson is refused.
  taught.mutable_costitemlist(0)->set_itemcount(40);
  EXPECT_EQ(Ask<pb::RangerSkillInfo>(ProtoDef::RANGER_SKILL_LEVEL_UPGRADE, taught).level(), 5);
  EXPECT_TRUE(IsRefused(ProtoDef::RANGER_SKILL_LEVEL_UPGRADE, taught)) << "only an artifact goes further";
  EXPECT_EQ(Ask<pb::RangerSkillInfo>(ProtoDef::RANGER_SKILL_STAR_UPGRADE, Skill()).star(), 1);
  EXPECT_LT(player.Count(kSkillStar), stars);
  EXPECT_EQ(Ask<pb::RangerSkillInfo>(ProtoDef::RANGER_SKILL_STAR_RESET, Skill(1040044)).star(), 0);
  // As with the books, a reset gives back the stars that were spent.
  EXPECT_EQ(player.Count(kSkillStar), stars);
}

}  // namespace
