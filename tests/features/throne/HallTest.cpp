// The king's hall, as the player uses it when he is the king.
#include "features/events/ActivityManager.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "features/throne/hall/KingBattleHallPanel.h"
#include "features/throne/hall/KingBattleOfficialPanel.h"
#include "features/throne/hall/KingBattleSelPeoplePanel.h"
#include "features/throne/hall/KingBattleSettingPanel.h"
#include "features/throne/hall/KingBattleUseSkillForWorldPanel.h"
#include "player/PlayerInfo.h"
#include "player/SwitchServerData.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"

namespace {

// The first two are offices, the third is a skill.
constexpr int kMarshal = 1680002, kThief = 1680005, kExile = 1681004;

class HallTest : public CityOnScreenTest {
 protected:
  // The managers are started before the player is crowned, and the hall is opened only once the
  // client knows he is king, because what the hall offers depends on that.
  HallTest() {
    Start<UserGeneral, ActivityManager, SwitchServerData, KingBattleManager>();
    server.WithPlayer([](Player& player) { return Command::Run(player, "throne crown"); });
    EXPECT_TRUE(Shows([&] { return KingBattleManager::IsMeKing(); }));
    Visit(1);
  }
  static void Visit(int kingdom) {
    KingBattleHallPanel::OpenUI(kingdom);
    Play("until KingBattleHallPanel\nwait 1");
  }
  // The first one who is offered.
  static int64_t Choose() {
    Play("until KingBattleSelPeoplePanel\nwait 1");
    auto* panel = UIManager::instance().Get<KingBattleSelPeoplePanel>(PlayerChoice::panel);
    const auto rows = panel->object->AllInChildren<KingBattleSelPeopleGridItem>();
    // Looks for index 0 instead of taking the first child, as the order of the children need not
    // be that of the rows shown. At least one person must be offered.
    const auto* first = *std::ranges::find(rows, 0, &LoopGridBaseItem::m_index);
    // Read before the taps, since they end the choice and the row may not outlast its panel.
    const int64_t uid = first->rowKey;
    Play(Concat("tap \"", first->object->InChildren<Label>()->Text(),
                "\"\nuntil ConfirmPanel\nwait 1\ntap \"OK\"\nwait 1"));
    return uid;
  }
  // Finds another player who has a place on the map. The first match is kept, because uid 0 means
  // that nobody has been found yet.
  pb::SimpleUserProfileResp Somebody() {
    pb::SimpleUserProfileResp somebody;
    war.GetOfficialListRequest(1, {&war, [&](const pb::KingCityGetAllyInfoResp& people) {
                                     for (const pb::RankData& one : people.list()) {
                                       const bool isOnMap =
                                           one.info().x() >= 0 && one.info().uid() != PlayerInfo::Uid();
                                       if (somebody.uid() == 0 && isOnMap) somebody = one.info();
                                     }
                                   }});
    EXPECT_TRUE(Shows([&] { return somebody.uid() != 0; }));
    return somebody;
  }
  const Kingdom& Own() const { return war.KingdomOf(); }

  KingBattleManager& war = KingBattleManager::instance();
};

TEST_F(HallTest, TheKingGivesOfficesAndChests) {
  Taps({"\"Offices\"", "\"Marshal\"", "\"Appoint\""});
  const int64_t chosen = Choose();
  EXPECT_TRUE(Shows([&] { return Own().GetOfficialByUser(chosen) == kMarshal; }));
  Taps({"\"Bad offices\"", "\"Thief\"", "\"Appoint\""});
  // Closing the choice without tapping anybody must leave the office empty, so appointing takes
  // effect only with a chosen player.
  Play("until KingBattleSelPeoplePanel\nwait 1");
  UIManager::instance().CloseUI(PlayerChoice::panel);
  EXPECT_FALSE(Own().KingdomOfficialInfo.at(kThief).has_player());
  UIManager::instance().ClearPopUI();

  Visit(1);
  Taps({"\"Chests\"", "\"Give\""});
  const int64_t receiver = Choose();
  EXPECT_TRUE(Shows([&] { return Own().IsUserGetBox(receiver); }));
}

TEST_F(HallTest, AnotherKingdomsHallLeavesTheOwnOneAlone) {
  // What is typed is added to the name already in the input, so typing West makes MarchlandWest.
  Play("tap \"Settings\"\nwait 1\ntype KingBattleSettingPanel/Input West\nwait 1\ntap \"OK\"\nwait 1");
  EXPECT_TRUE(Shows([&] { return Own().KingdomInfo->name() == "MarchlandWest"; }));
  UIManager::instance().ClearPopUI();
  Visit(2);
  auto* hall = UIManager::instance().Get<KingBattleHallPanel>(KingdomHall::panel);
  // Compares whole texts, so a label that merely contains the words doesn't count.
  auto shows = [&](const char* text) {
    return std::ranges::any_of(hall->object->AllInChildren<Label>(),
                               [text](Label* label) { return label->Text() == text; });
  };
  EXPECT_FALSE(shows("Settings"));
  EXPECT_FALSE(shows("MarchlandWest (no. 1)"));
  EXPECT_TRUE(shows("Silver Creek (no. 2)"));
  // The visit to kingdom 2 must not write over the record of the player's own kingdom.
  EXPECT_EQ(Own().KingdomInfo->name(), "MarchlandWest");
}

TEST_F(HallTest, FromAPlayersProfileTheKingChoosesOnlyTheOffice) {
  const pb::SimpleUserProfileResp player = Somebody();
  // The player is handed over with the panel, so the taps go from the office straight to the
  // confirmation, with no list of people between.
  UIManager::Open(KingdomOffices{.player = player});
  Taps({"\"Good offices\"", "\"Marshal\"", "\"OK\""});
  EXPECT_TRUE(Shows([&] { return Own().GetOfficialByUser(player.uid()) == kMarshal; }));
  // The same player now holds an office, so tapping a second one must not even ask for
  // confirmation.
  Taps({"\"Surgeon\""});
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::confirmPanel)) << "he has an office";
}

TEST_F(HallTest, ASkillIsUsedOnTheCityThatWasTapped) {
  const int64_t target = Somebody().uid();
  UIManager::instance().ClearPopUI();
  UIManager::Open(SkillAim{.skill = kExile});
  Play("until KingBattleUseSkillForWorldPanel\nwait 1");
  // Stands for a tapped city on the map. Only its owner is filled in, which is all that is needed
  // to choose the target.
  auto city = std::make_shared<pb::WorldPointMsg>();
  city->mutable_owner()->set_uid(target);
  GridClickInfo tile;
  tile.pointMsg = city;
  KingBattleUseSkillForWorldPanel::SelectPlayer(tile);
  Play("tap \"Use\"\nwait 1");
  // The use is counted in the kingdom's own record, and the panel closes itself after it.
  EXPECT_TRUE(Shows([&] { return Own().Skill(kExile)->todayused() == 1; }));
  EXPECT_FALSE(UIManager::instance().Opening(SkillAim::panel));
}

// Tests both edges of the length: 2 letters fail and 3 pass, 20 pass and 21 fail. MarchlandWest
// has a fitting length and fails only because it is the present name.
TEST(KingdomNameTest, HasThreeToTwentyLettersAndIsNew) {
  for (auto [name, isValid] : {std::pair("ab", false),
                               {"abc", true},
                               {"MarchlandWest", false},
                               {"abcdefghijklmnopqrst", true},
                               {"abcdefghijklmnopqrstu", false}}) {
    EXPECT_EQ(KingBattleSettingPanel::IsValid(name, "MarchlandWest"), isValid) << name;
  }
}

}  // namespace
