// The player's heroes: who there is, and the rules of their level, stars and power.
#include "features/hero/HeroStars.h"
#include "features/hero/UserHero.h"

#include "player/SwitchServerData.h"
#include "proto/GeneralMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

class UserHeroTest : public PlayerTest {
 protected:
  // Heroes 1 and 2 share ArmyType 1 and hero 3 has 2. ConfHeroStar holds one row of fight values
  // for StarCost 7, with a blank in its list on purpose or not, while ConfHeroStarV2 has rows by
  // hero and star, here for hero 1 only.
  UserHeroTest() {
    LoadTables({{"ConfHero",
                 "Id\tQuality\tArmyType\tStarCost\tMaxLevel\tName\tMaxStar\n1\t1\t1\t7\t30\t\t3\n"
                 "2\t2\t1\t7\t2\t\t3\n3\t4\t2\t7\t30\t\t5\n"},
                {"ConfHeroLevel",
                 "Id\tExp\tLimit\tTroop\tFightPower\n1\t100\t0\t50\t5\n2\t200\t0\t100\t6\n3\t400\t4\t150\t7\n"
                 "4\t800\t5\t200\t8\n"},
                {"ConfHeroStar", "Id\tUnlock\tFightValue\n7\t20\t100, 180,320\n"},
                {"ConfHeroStarV2", "Id\tHeroID\tStar\tFightValue\n1\t1\t1\t11\n2\t1\t6\t66\n"},
                {"ConfHeroShard", "Id\tHeroId\tRecruit\n1\t1\t30\n"}});
    Start<UserHero, SwitchServerData>();
    Hear({MsgDef::MSG_USERHERO_NEW, MsgDef::MSG_USERHERO_UPDATE});
  }
  // The star is 1 in each. State -1 is a hero who is not owned yet and has only debris; 0 and 1
  // are owned.
  static pb::UserHeroMsg Hero(int id, int level, int state, int debris = 0) {
    pb::UserHeroMsg hero;
    hero.set_heroid(id);
    hero.set_level(level);
    hero.set_herostar(1);
    hero.set_state(state);
    hero.set_debris(debris);
    return hero;
  }
  // With isSecond, switch 28 is open and the stars are read by hero from ConfHeroStarV2.
  static void LoginWith(std::initializer_list<pb::UserHeroMsg> list, bool isSecond = false) {
    pb::LoginResponseMsg reply;
    for (auto& hero : list) *reply.mutable_userherolist()->add_userherolist() = hero;
    if (isSecond) {
      pb::SwitchMsg& starsByHero = *reply.mutable_switchlist()->add_switchlist();
      starsByHero.set_switchid(28);
      starsByHero.set_isopen(true);
    }
    Login(reply);
  }
  UserHero& heroes = UserHero::instance();
};

using Events = std::vector<std::string>;

// Whoever holds a HeroRecord must see later changes in it, so updates and even a new login write
// into the same objects instead of replacing them.
TEST_F(UserHeroTest, RecordsStayTheSameWhileTheServerChangesThem) {
  LoginWith({Hero(1, 1, 0), Hero(2, 1, -1, 12), Hero(99, 1, 0)});
  EXPECT_EQ(Heard(), Events{"MSG_USERHERO_NEW"});
  EXPECT_EQ(heroes.MyHeros.size(), 2u) << "an unknown hero is left out";

  // Hero 3 is in the table but not in the login, and still gets a record, which the push below
  // fills.
  HeroRecord second = heroes.Find(2), third = heroes.GetData(3);
  EXPECT_FALSE(heroes.ContainHeroID(2));
  EXPECT_EQ(heroes.GetHeroClipCount(2), 12);
  EXPECT_FALSE(heroes.GetData(99));
  Receive(ProtoDef::PUSH_USERHEROMSG, Hero(3, 1, 0));
  EXPECT_TRUE(third->IsOwned());
  EXPECT_EQ(Heard(), Events{"MSG_USERHERO_NEW"});

  // Forgets panels of earlier steps, so the one found below belongs to this answer.
  OpenedPanel::opened.clear();
  Receive(ProtoDef::C2S_HERO_CONTROL, Hero(2, 2, -1, 3));
  EXPECT_EQ(second->debris, 3);
  EXPECT_EQ(Heard(), Events{"MSG_USERHERO_UPDATE"});
  const auto shown = OpenedPanel::With<ReachedHeroLevel>();
  ASSERT_TRUE(shown);
  EXPECT_EQ(shown->levelBefore, 1);
  EXPECT_EQ(shown->level, 2);

  pb::UserHeroMsg impossible = Hero(3, 1, 0);
  // A number the server should never send is cut down to the limit on arrival.
  impossible.set_herostar(1'000'000);
  Receive(ProtoDef::PUSH_USERHEROMSG, impossible);
  EXPECT_EQ(third->heroStar, UserHeroMsg::kMostStars) << "panels draw each";

  pb::UserHeroMsg marching = Hero(1, 1, 1);
  marching.set_march(true);
  Receive(ProtoDef::PUSH_USERHEROMSG, marching);
  Receive(ProtoDef::PUSH_USERHEROMSG, Hero(2, 2, 1));
  // Hero 3 is owned too, but of another ArmyType, which leaves hero 2 alone.
  ASSERT_EQ(heroes.GetOwnedIdleHero(1).size(), 1u) << "one marches";
  EXPECT_EQ(heroes.GetOwnedIdleHero(1)[0], second);
  EXPECT_EQ(heroes.GetOwnedHero().size(), 3u);

  // This login no longer names heroes 1 and 3. Hero 3 loses his owner, but the record held since
  // the start stays valid.
  LoginWith({Hero(2, 1, 1)});
  EXPECT_EQ(heroes.Find(2), second) << "a panel may be open";
  EXPECT_EQ(heroes.GetData(3), third);
  EXPECT_FALSE(third->IsOwned());
}

// The same questions are asked under both ways of reckoning stars, with the numbers taken from the
// tables above.
TEST_F(UserHeroTest, RulesFollowTheServersChoiceOfStars) {
  LoginWith({Hero(1, 2, 0), Hero(2, 2, -1, 20), Hero(3, 4, 0)});
  const UserHeroMsg &first = *heroes.Find(1), &second = *heroes.Find(2), &third = *heroes.Find(3);
  // Level 3 has a Limit of 4 stars and he can have 3, so he stops there although his own MaxLevel
  // is 30.
  EXPECT_EQ(first.MaxLevel(), 3) << "the next level asks for more stars than he can have";
  EXPECT_EQ(second.MaxLevel(), 2);
  EXPECT_EQ(first.GetMaxExp(), 200);
  // He stands at his highest level, so there is nothing more to gain.
  EXPECT_EQ(second.GetMaxExp(), 0);
  // Star 1 gives 100 and level 2 gives 6.
  EXPECT_EQ(first.Power(), 106);
  EXPECT_EQ(first.Troop(), 100);
  EXPECT_EQ(second.GetDebrisStr(), "20/20");
  EXPECT_TRUE(second.CanCall());
  EXPECT_EQ(first.GetDebrisStr(), "");

  // The sort works on a list of its own, to which the hero who is not yet owned is added by hand.
  HeroRecords list = heroes.GetOwnedHero();
  list.push_back(heroes.Find(2));
  UserHero::SortHeroList(list);
  EXPECT_EQ(list[0]->heroId, 2) << "who can be summoned comes first";
  // Hero 3 is ahead of hero 1 in quality, level and power alike.
  EXPECT_EQ(list[1]->heroId, third.heroId);

  LoginWith({Hero(1, 0, 0), Hero(2, 1, -1, 20)}, true);
  const HeroRecord strong = heroes.Find(1);
  EXPECT_EQ(strong->MaxStar(), 6);
  // Level 0 is reckoned as level 1, which makes 5 + 11 = 16.
  EXPECT_EQ(strong->Power(), 16) << "of level and star 1 at least";
  // His 20 debris were enough before, but the shard table has a row for hero 1 only.
  EXPECT_FALSE(heroes.Find(2)->CanCall()) << "nothing tells what he costs";
}

}  // namespace
