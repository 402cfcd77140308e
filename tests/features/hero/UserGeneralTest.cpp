// The lord's record, power and levels, his talents and his skills.
#include "features/hero/UserGeneral.h"

#include "data/Language.h"
#include "proto/GeneralMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

class UserGeneralTest : public PlayerTest {
 protected:
  UserGeneralTest() {
    LoadTables({{"ConfPlayerLevel", "Id\tExp\tTalent\n1\t100\t0\n2\t1000\t5\n3\t0\t8\n"},
                {"ConfVip", "Id\tExp\n1\t50\n2\t100\n"},
                {"ConfPlayerTalent",
                 "Id\tTag\tType\tLevel\tLimit\tPlayerSkill\n101\t1\t1\t1\t\t0\n102\t1\t1\t2\t\t0\n"
                 "201\t1\t2\t1\t102\t7\n301\t2\t3\t1\t999,101\t0\n"},
                {"ConfPlayerSkill", "Id\n7\n"}});
    Start<UserGeneral>();
  }
  static pb::UserGeneralMsg Lord(int level, int exp, int vip = 1) {
    pb::UserGeneralMsg lord;
    lord.set_level(level);
    lord.set_exp(exp);
    lord.set_viplevel(vip);
    return lord;
  }
  // Each pair is a talent line and its level; the page is the one the server calls current.
  static pb::GeneralTalentList Levels(std::initializer_list<std::pair<int, int>> levels, int page = 1) {
    pb::GeneralTalentList list;
    list.set_currentindex(page);
    for (auto [group, level] : levels) {
      pb::GeneralTalentMsg& talent = *list.add_generaltalent();
      talent.set_talentgroupid(group);
      talent.set_talentlevel(level);
    }
    return list;
  }
  UserGeneral& lord = UserGeneral::instance();
};

// Follows one lord through a record before the login, the login itself, and two rises in level.
// What counts as a change depends on what was known before.
TEST_F(UserGeneralTest, RecordsAndPowerTellWhatChanged) {
  Receive(ProtoDef::PUSH_USERGENERAL_UPDATE, Lord(2, 20, 2));
  EXPECT_TRUE(toasts.empty()) << "a record before the login's own is no change";

  pb::LoginResponseMsg reply;
  *reply.mutable_general() = Lord(1, 90);
  Login(reply);
  EXPECT_EQ(lord.GetExpSliderText(), "90/100");

  int64_t gained = 0;
  // Keeps the amount that the event carries, which a mere list of heard events would not show.
  struct Ear {
    int64_t* to;
    void Hear(const Message& message) { *to = MsgDef::MSG_GENERAL_EXP_ADD.In(message); }
  } ear{&gained};
  Dispatcher::Add(MsgDef::MSG_GENERAL_EXP_ADD, &ear, &Ear::Hear);
  Receive(ProtoDef::PUSH_USERGENERAL_UPDATE, Lord(2, 20));
  // Level 1 ends at 100, so going from 90 there to 20 in level 2 makes 10 + 20 = 30.
  EXPECT_EQ(gained, 30) << "over the end of a level";
  EXPECT_TRUE(toasts.empty());
  Receive(ProtoDef::PUSH_USERGENERAL_UPDATE, Lord(3, 7, 2));
  // The last level has an Exp of 0 in the table, so the bar counts as full instead of being
  // divided by it.
  EXPECT_EQ(lord.GetExpSlider(), 1);
  EXPECT_EQ(lord.GetExpSliderText(), "7") << "the highest level has no end";
  EXPECT_EQ(lord.UpMaxVipLevelPoint(), 100);
  // 100 points at 30 apiece take 4, as 3 would give only 90.
  EXPECT_EQ(lord.UpMaxVipLevelNeedNum(30), 4);

  // Listening starts only here, so that the level changes above are not counted among the power
  // events.
  Hear({MsgDef::MSG_POWER_UPDATE});
  pb::LongPairMsg power;
  power.set_val(500);
  Receive(ProtoDef::PUSH_POWER_MSG, power);
  EXPECT_TRUE(Heard().empty()) << "the first power is no change";
  // A loss of power is told of just as a gain would be.
  power.set_val(300);
  Receive(ProtoDef::PUSH_POWER_MSG, power);
  EXPECT_EQ(Heard().size(), 1u);
}

// The points left are those of the level less the levels learnt on the current page: first 5 - 1 =
// 4, then 5 - (2 + 1) = 2.
TEST_F(UserGeneralTest, TalentsAreLearntExchangedAndReset) {
  pb::LoginResponseMsg reply;
  *reply.mutable_general() = Lord(2, 0);
  *reply.mutable_talentlist() = Levels({{1, 1}});
  Login(reply);
  EXPECT_EQ(lord.CurTalentPoint(), 4);
  // With level 1 learnt, the row shown is the next one to learn.
  EXPECT_EQ(lord.GetDatasByTalentType(1).curItem->Id, 102);
  auto row = [](int id) -> const ConfPlayerTalent::Item& {
    return ConfigLoader::Get<ConfPlayerTalent>().dict.at(id);
  };
  // Row 201 asks for 102, and only 101 is learnt so far.
  EXPECT_FALSE(lord.CanDrawPreLine(row(201)));
  EXPECT_TRUE(lord.CanDrawPreLine(row(301))) << "one of its conditions is enough";

  Receive(ProtoDef::GENERAL_TALENT_ACTIVE, Levels({{1, 2}, {2, 1}}));
  EXPECT_EQ(lord.CurTalentPoint(), 2);
  EXPECT_EQ(lord.GetDatasByTalentType(1).curItem->Id, 102) << "the last, once all are learnt";
  ASSERT_EQ(lord.MySkill().size(), 1u);
  Receive(ProtoDef::GENERAL_TABLENT_EXCHANGE, Levels({{3, 1}}, 2));
  EXPECT_EQ(lord.GetTalentLevelByType(1), 0);
  EXPECT_EQ(lord.CurTalentIndex, 2);
  Receive(ProtoDef::GENERAL_TALENT_RESET, Levels({{3, 1}}, 2));
  EXPECT_EQ(lord.CurTalentPoint(), 5);
  EXPECT_TRUE(lord.MySkill().empty());

  pb::UserSkillMsg skill;
  // The table knows skill 7 alone, so 8 must be dropped.
  skill.set_skillid(8);
  Receive(ProtoDef::PUSH_PLAYER_SKILL, skill);
  EXPECT_TRUE(lord.MySkills().empty()) << "there is no such skill";
}

}  // namespace
