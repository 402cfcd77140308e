// Buffs, timed states, the wall, energy, counters and switches.
#include <gmock/gmock.h>

#include "features/shop/store/UserPurchase.h"
#include "features/skins/UserSkin.h"
#include "player/PlayerInfo.h"
#include "player/RoleData.h"
#include "player/SwitchServerData.h"
#include "player/UserBuff.h"
#include "player/UserEnergy.h"
#include "player/UserState.h"
#include "player/UserWall.h"
#include "tests/player/PlayerFixture.h"

namespace {

using PlayerStateTest = PlayerTest;

pb::BuffMsg Buff(int id, int64_t value) {
  pb::BuffMsg buff;
  buff.set_buffid(id);
  buff.set_val(value);
  return buff;
}

TEST_F(PlayerStateTest, BuffsAddUpAlongTheirPath) {
  // Rates are the value over 10000. Zeros in the parameters are skipped, so row 3 with 0, 7, 0
  // lies on the same path as row 2 with 7, 0, 0, and row 4 lies on 7, 8. Row 5 has value type 1
  // and counts as a plain number.
  LoadTables({{"ConfEffectBuff",
               "Id\tType\tValueType\tPara1\tPara2\tPara3\tName\tAddType\n"
               "1\t50\t10000\t0\t0\t0\tall\t1\n2\t50\t10000\t7\t0\t0\tfood\t-1\n"
               "3\t50\t10000\t0\t7\t0\tfood\t1\n4\t50\t10000\t7\t0\t8\tdeep\t1\n"
               "5\t50\t1\t7\t0\t0\tplain\t1\n"}});
  Start<UserBuff>();
  pb::LoginResponseMsg reply;
  *reply.mutable_bufflist()->add_bufflist() = Buff(1, 1000);
  *reply.mutable_bufflist()->add_bufflist() = Buff(99, 1000);
  Login(reply);
  pb::BuffList list;
  for (int id : {2, 3, 4, 5}) *list.add_bufflist() = Buff(id, id * 100);
  Receive(ProtoDef::PUSH_BUFF_LIST_MSG, list);
  const BuffValue& buff = UserBuff::instance().GetBuffValue(50);
  EXPECT_FLOAT_EQ(buff.GetRate(), 0.1f);
  EXPECT_FLOAT_EQ(buff.GetRate({6, 8}), 0.1f);
  // A path collects what lies on the way to it: 0.1 from row 1, which holds everywhere, 0.02 from
  // row 2 and 0.03 from row 3. The path 7, 8 adds row 4's 0.04, while 7, 9 adds nothing. Buff 99
  // has no row and doesn't count.
  EXPECT_FLOAT_EQ(buff.GetRate({7}), 0.15f);
  EXPECT_FLOAT_EQ(buff.GetRate({7, 9}), 0.15f);
  EXPECT_FLOAT_EQ(buff.GetRate({7, 8}), 0.19f);
  EXPECT_EQ(buff.GetValue({7, 8}), 500);
  // Row 2 falls from 200 to 0, so the rate for 7 drops by 0.02 to 0.13.
  Receive(ProtoDef::PUSH_BUFF_MSG, Buff(2, 0));
  EXPECT_FLOAT_EQ(buff.GetRate({7}), 0.13f) << "a new total takes the old one's place";
  EXPECT_EQ(UserBuff::instance().GetBuffValue(51).GetValue({7}), 0);

  EXPECT_EQ(UserBuff::GetBuffContent(1, -1550, true).value, "+15.5%");
  EXPECT_EQ(UserBuff::GetBuffContent(2, 1500).value, "-15%");
  // The second number is the gain and not the new total: 3400 - 1200 = 2,200. Each string is set
  // as the mark in front of its number, and empty ones leave the marks out.
  EXPECT_EQ(UserBuff::GetBuffContent(5, 1200, 3400, "aa", "bb").value, "[aa]1,200[-] [bb]+2,200[-]");
  EXPECT_EQ(UserBuff::GetBuffContent(2, 100, 100, "", "").value, "-1% -0%");
  EXPECT_EQ(UserBuff::GetBuffContent(99, 1).name, "");
}

TEST_F(PlayerStateTest, StatesLastForATime) {
  LoadTables({{"ConfEffectBuff", "Id\tType\n5\t1051026\n"}});
  Start<UserState>();
  UserState& states = UserState::instance();
  // Each state began 100 seconds ago and ends the given number of seconds from now, so 0 means it
  // ends in this very second.
  auto push = [](int id, int end, int original) {
    pb::UserStateMsg state;
    state.set_effectid(id);
    state.set_starttime(kNow - 100);
    state.set_endtime(kNow + end);
    state.set_original(original);
    Receive(ProtoDef::PUSH_USERSTATE, state);
  };
  push(6, 100, UserState::FIVE);
  push(5, 0, UserState::PERSONAGE);
  push(UserState::POWER_RECOVERY_ID, 100, UserState::PERSONAGE);
  EXPECT_TRUE(states.IsShield()) << "until the very end";
  EXPECT_EQ(states.GetAllAliveUserState().size(), 1u);
  EXPECT_EQ(states.GetKindomAliveUserState().size(), 1u);
  // 100 of 200 seconds have passed.
  EXPECT_FLOAT_EQ(states.GetAllAliveUserState()[0].GetProcess(), 0.5f);
  pb::Int64Resp power;
  power.set_param(1);
  // The recovery state was pushed earlier, but it is listed once the power to recover is known
  // too.
  Receive(ProtoDef::PUSH_POWER_RECOVERY, power);
  EXPECT_EQ(states.GetPersonalAliveUserState().size(), 1u);
  // Replaces the state with the same id by one that ended a second ago, which ends the shield.
  push(5, -1, UserState::PERSONAGE);
  EXPECT_FALSE(states.GetMainCityEffectByEffectId(5) || states.IsShield());
}

// Two points come back every 300 seconds, counted from the time at which this is called.
pb::EnergyMsg Energy(int type, int amount, int most) {
  pb::EnergyMsg energy;
  energy.set_energytype(type);
  energy.set_actionenergy(amount);
  energy.set_energymax(most);
  energy.set_energysynctime(TimeUtils::GetCurrentTimeSec());
  energy.set_energyrestorepoint(2);
  energy.set_energyrestore(300);
  return energy;
}

TEST_F(PlayerStateTest, TheWallBurnsAndIsMended) {
  Start<UserWall, UserEnergy>();
  Hear({MsgDef::MSG_WALL_UPDATE, MsgDef::MSG_WALL_DESTORY});
  UserWall& wall = UserWall::instance();
  pb::UserWallMsg fire;
  fire.set_firetime(kNow + 9);
  // An answer about a wall that the login hasn't brought yet must not create one.
  Receive(ProtoDef::C2S_WALL_EXTINGUISHING, fire);
  EXPECT_FALSE(wall.WallData());
  pb::LoginResponseMsg reply;
  reply.mutable_userwall()->set_health(90);
  reply.mutable_userwall()->set_repairtime(kNow);
  *reply.mutable_energylist()->add_energylist() = Energy(UserEnergy::CityWall, 100, 100);
  Login(reply);
  // The repair time has to be past, not merely reached: at kNow it is refused, a second later it
  // is allowed.
  EXPECT_FALSE(wall.CanRepairWall());
  SetTime(kNow + 1);
  EXPECT_TRUE(wall.CanRepairWall());
  // Only the fire time is set in this message, so the health of 90 from the login must survive it.
  Receive(ProtoDef::C2S_WALL_EXTINGUISHING, fire);
  EXPECT_EQ(wall.WallData()->fireTime, kNow + 9);
  EXPECT_EQ(wall.WallData()->health, 90);
  // Drops the events heard so far; the comparison below is for the last push alone.
  Heard();
  fire.set_destoy(1);
  Receive(ProtoDef::PUSH_USERWALL_MSG, fire);
  EXPECT_EQ(Heard(), (std::vector<std::string>{"MSG_WALL_UPDATE", "MSG_WALL_DESTORY"}));
}

TEST_F(PlayerStateTest, EnergyGrowsBack) {
  Start<UserEnergy>();
  UserEnergy& energy = UserEnergy::instance();
  Receive(ProtoDef::PUSH_ENERGY_MSG, Energy(UserEnergy::PVE, 15, 20));
  // Five points are missing at two per 300 seconds, which takes three whole rounds: 900 seconds.
  EXPECT_EQ(energy.GetPveFullTime(), 900);
  Hear({MsgDef::MSG_ENERGY_UPDATE});
  auto pass = [&](int seconds) {
    SetTime(TimeUtils::GetCurrentTimeSec() + seconds);
    // The frame lasts 0.3 seconds however far the clock has moved, so growth must be taken from
    // the clock and not from the sum of frame times.
    FrameLoop::Step(0.3f);  // the game stands still in the background
    return energy.CurPveEnergy();
  };
  EXPECT_EQ(pass(100), 15);
  // 300 seconds in all, one round: 15 + 2. After 600 it is 19, and after 900 it would be 21 but
  // stops at the maximum of 20.
  EXPECT_EQ(pass(200), 17);
  EXPECT_EQ(pass(300), 19);
  EXPECT_EQ(pass(300), 20);
  EXPECT_EQ(pass(300), 20);
  // Three of the five steps changed the amount; the first and the last are silent.
  EXPECT_EQ(Heard().size(), 3u);
  // An amount above the maximum is kept as it was sent, not cut down to 20.
  Receive(ProtoDef::PUSH_ENERGY_MSG, Energy(UserEnergy::PVE, 25, 20));
  EXPECT_EQ(energy.CurPveEnergy(), 25);
  pb::EnergyMsg still = Energy(UserEnergy::PVE, 5, 20);
  // An interval of zero would be a division by zero if it were used to count rounds.
  still.set_energyrestore(0);
  Receive(ProtoDef::PUSH_ENERGY_MSG, still);
  EXPECT_EQ(energy.CurPveEnergy(), 5) << "also where nothing grows back";
  Login({});
  EXPECT_EQ(energy.CurPveEnergy(), 0) << "another player's";
}

TEST_F(PlayerStateTest, CountersAndSwitchesComeWithTheLogin) {
  Start<RoleData, DayCount, SwitchServerData>();
  pb::LoginResponseMsg reply;
  reply.add_roledatas()->set_type(31);
  reply.mutable_roledatas(0)->set_value(1);
  reply.mutable_switchlist()->add_switchlist()->set_switchid(35);
  reply.mutable_switchlist()->mutable_switchlist(0)->set_isopen(true);
  Login(reply);
  EXPECT_EQ(RoleData::GetValue(31), 1);
  EXPECT_TRUE(SwitchServerData::instance().GetSwitchBool(35));
  pb::MultiDayCountMsg counts;
  counts.add_daycounts()->set_type(4);
  counts.mutable_daycounts(0)->set_value(6);
  Hear({MsgDef::MSG_DAY_COUNT_UPDATE});
  Receive(ProtoDef::PUSH_DAY_COUNT, counts);
  EXPECT_EQ(DayCount::GetValue(4), 6);
  EXPECT_EQ(Heard().size(), 1u);
  // A login with empty lists replaces what the last one brought, so nothing of the earlier player
  // is left over.
  Login({});
  EXPECT_EQ(RoleData::GetValue(31) + DayCount::GetValue(4), 0);
  EXPECT_FALSE(SwitchServerData::instance().GetSwitchBool(35));
}

// Answers may have been lost before it.
TEST_F(PlayerStateTest, OpenPanelsHearWhatALoginHasBrought) {
  Start<DayCount, UserSkin, UserPurchase>();
  const auto told = {MsgDef::MSG_DAY_COUNT_UPDATE, MsgDef::MSG_SKIN_STATE_UPDATE,
                     MsgDef::MSG_RECHARGE_ACTION_UPDATE};
  // The login comes before the listeners are added, so that its own events aren't counted below.
  Login({});
  Hear(told);
  // Receive already steps one frame, and the events must still be missing after it; they come with
  // the next.
  Receive(ProtoDef::PUSH_LOGIN_PUSH, pb::LoginPushMsg());
  EXPECT_TRUE(Heard().empty()) << "others have yet to take their part";
  FrameLoop::Step(0);
  // Each event is expected exactly once, in whatever order the managers send them.
  EXPECT_THAT(Heard(), testing::UnorderedElementsAreArray(told));
}

}  // namespace
