// What can be done about troops in a report depends on whose they are, what they do and who looks at them.
#include "world/panels/troops/TroopButtons.h"

#include "features/alliance/NewAllianceManager.h"
#include "proto/Report.pb.h"
#include "tests/player/PlayerFixture.h"
#include "world/marches/WorldMapMarch.h"

namespace {

using March = pb::WorldMarchResp;

// The logged-in player is kMe, so a uid of kMe in a report means his own troops and kOther
// somebody else's.
class TroopButtonsTest : public PlayerTest {
 protected:
  static constexpr int kMe = 5, kOther = 6;

  TroopButtonsTest() {
    Start<WorldMapMarch, NewAllianceManager>();
    pb::LoginResponseMsg reply;
    reply.set_gameuid(kMe);
    Login(reply);
  }
  // Their first letters: contrast, details, recall, callback, leader.
  static std::string Buttons(int64_t uid, int type, int state, bool isMail = false) {
    pb::ScoutReprotPlayerInfo player;
    player.mutable_userprofile()->set_uid(uid);
    // A single empty buff is present in each case, so a player without buffs isn't covered here.
    player.add_buffs();
    // Type 0 stands for a report without a march; the state is then ignored.
    if (type > 0) {
      player.mutable_march()->set_type(static_cast<March::MarchType>(type));
      player.mutable_march()->set_marchstate(static_cast<March::MarchState>(state));
      player.mutable_march()->set_teamid(77);
    }
    const TroopButtons shown = TroopButtons::Of(player, isMail);
    // The letters come in this fixed order, so the expected strings must keep it: "drl", not
    // "rdl".
    return Concat(shown.contrast ? "c" : "", shown.details ? "d" : "", shown.recall ? "r" : "",
                  shown.callback ? "b" : "", shown.setLeader ? "l" : "");
  }
};

TEST_F(TroopButtonsTest, EachHasThoseThatHelp) {
  struct Case {
    int64_t uid;
    int type, state;
    const char* shown;
  };
  // The player holds no officer's rank yet, and the expectations rely on that. State matters as
  // much as type: another's BATTLE march gives "d" while marching but "cr" while assembling. The
  // first element is written out as Case so that the list has a type; the others can then be bare
  // braces.
  for (const Case& one : {Case{kOther, 0, 0, "cd"},
                          {kMe, March::ALLIANCE_RALLY_BATTLE, March::RALLY_ASSEMBLING, ""},
                          {kMe, March::ALLIANCE_RALLY_BATTLE, March::MARCHING, "b"},
                          {kOther, March::RALLY_BOSS, March::RALLY_ASSEMBLED, "cd"},
                          {kMe, March::ALLIANCE_RALLY_ASSEMBLY, March::RALLY_ASSEMBLING, "b"},
                          {kOther, March::ALLIANCE_RALLY_ASSEMBLY, March::MARCHING, "c"},
                          {kOther, March::ALLIANCE_BUILDING, March::ENCAMPING, "c"},
                          {kOther, March::BATTLE, March::MARCHING, "d"},
                          {kMe, March::BATTLE, March::RETURNING, ""},
                          {kOther, March::BATTLE, March::RALLY_ASSEMBLING, "cr"}}) {
    EXPECT_EQ(Buttons(one.uid, one.type, one.state), one.shown)
        << one.uid << ' ' << one.type << ' ' << one.state;
  }
  // Set only after the table, which has the same encamped building march with just "c". With the
  // rank it gains details, recall and the choice of a leader but loses contrast.
  NewAllianceManager::instance().MyRank = AllianceRank::R4;
  EXPECT_EQ(Buttons(kOther, March::ALLIANCE_BUILDING, March::ENCAMPING), "drl") << "an officer";
  // A mail takes the officer's buttons away again, leaving what a plain member sees.
  EXPECT_EQ(Buttons(kOther, March::ALLIANCE_BUILDING, March::ENCAMPING, true), "c") << "in a mail";
}

}  // namespace
