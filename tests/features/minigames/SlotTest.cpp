#include "engine/widgets/Image.h"
#include "features/minigames/slots/SlotData.h"
#include "features/minigames/slots/SlotMain.h"
#include "features/minigames/slots/SlotReel.h"
#include "proto/CowboyMsg.pb.h"
#include "tests/city/CityOnScreen.h"

namespace {

class SlotRulesTest : public PlayerTest {
 protected:
  SlotRulesTest() {
    // The parameter gives the roller for an amount: 1 from 100 and 2 from 1000. In the rules,
    // Number and Bet are read in pairs, so symbol 4 pays 3 for a run of two and 40 for five.
    LoadTables({{"ConfParameter", "Id\tValue\nslotRules\t100,1;1000,2\n"},
                {"ConfSlotRule", "Id\tNumber\tBet\n1000004\t2,5\t3,40\n1000009\t3,4,5\t2,10,50\n"},
                {"ConfSlotRoller",
                 "Id\trule1\trule2\trule3\trule4\trule5\n1\t1,2,3\t1,2,3\t1,2,3\t1,2,3\t1,2,3\n"}});
  }
};

TEST_F(SlotRulesTest, RunsFromTheFirstReelPay) {
  // An amount below the first threshold still gets the first roller.
  EXPECT_EQ(SlotUtils::GetCurRollerIndex(50), 1);
  EXPECT_EQ(SlotUtils::GetCurRollerIndex(999), 1);
  EXPECT_EQ(SlotUtils::GetCurRollerIndex(1000), 2);
  // The wins map the index of a line, counted from 0, to what it pays.
  struct Case {
    const char* what;
    SlotTable table;
    int lines;
    SlotUtils::WinLines wins;
  };
  // Each inner list is one reel from top to bottom. The middle row reads 4, 4, 7, 4, 4: the run
  // from the left is two long and pays 3, though four symbols are equal.
  const SlotTable middle{{{0, 4, 0}, {0, 4, 0}, {0, 7, 0}, {0, 4, 0}, {0, 4, 0}}};
  // The nines lie on rows 0, 1, 2, 1, 0, which is the line with index 3. Five of them pay 50, but
  // only if at least four lines are bought.
  const SlotTable arrow{{{9, 1, 2}, {3, 9, 5}, {6, 7, 9}, {1, 9, 3}, {9, 2, 1}}};  // passes line 4
  for (const Case& one : std::vector<Case>{{"a later equal symbol doesn't count", middle, 1, {{0, 3}}},
                                           {"four lines, the last wins", arrow, 4, {{3, 50}}},
                                           {"it wasn't bought", arrow, 3, {}}}) {
    SlotUtils::WinLines wins;
    const int64_t total = SlotUtils::CalWinMagnification(wins, one.table, one.lines);
    EXPECT_EQ(wins, one.wins) << one.what;
    // No case wins on more than one line, so the total is that line's pay or 0.
    EXPECT_EQ(total, one.wins.empty() ? 0 : one.wins.begin()->second) << one.what;
  }
  EXPECT_EQ(SlotUtils::SlotSimulate(1, 10, 25, 100).executeNum, 0) << "he can't pay for one spin";
}

class SlotMachineTest : public CityOnScreenTest {};

TEST_F(SlotMachineTest, TheRowsShownAreTheRowsPaid) {
  ASSERT_TRUE(Shows([] { return SlotData::instance().chip > 0; }));
  const int64_t before = SlotData::instance().chip;
  UIManager::instance().OpenUI(UIConst::slotMainPanel);
  Taps({"SlotMain/startBtn"});
  EXPECT_EQ(SlotData::instance().gameState, SlotDefines::Running);
  // One chip is staked and any win is added while the reels still turn, so the count can't be
  // lower than before - 1.
  EXPECT_GE(SlotData::instance().chip, before - 1) << "settled at once";
  ASSERT_TRUE(Shows([] { return SlotData::instance().gameState != SlotDefines::Running; }));
  auto* machine = UIManager::instance().Get<SlotMain>(UIConst::slotMainPanel);
  int wins = 0;
  const auto reels = machine->object->AllInChildren<SlotReel>();
  ASSERT_EQ(reels.size(), 5u);
  std::vector<std::string> middle;
  for (SlotReel* reel : reels) {
    for (Image* cell : reel->object->AllInChildren<Image>()) {
      // A reel holds other images too. Only the symbols count, and of those only the one whose
      // local y is within 1 of zero, the middle row.
      const bool isSymbol = cell->SpriteName().starts_with("game_icon");
      if (isSymbol && std::abs(cell->object->LocalPosition().y) < 1) middle.push_back(cell->SpriteName());
    }
  }
  ASSERT_EQ(middle.size(), 5u) << "each reel has come to rest on a symbol";
  while (wins < 5 && middle[wins] == middle[0]) ++wins;
  const int fewest = middle[0] >= "game_icon_7" ? 2 : 3;  // the rare ones pay in pairs
  // The chips exceed before - 1 exactly when the run from the first reel is long enough. Two
  // game_icon_3 at the start must leave them at before - 1, while three must raise them.
  EXPECT_EQ(SlotData::instance().chip > before - 1, wins >= fewest) << "one line was bought, the middle one";
  UIManager::instance().CloseUI(UIConst::slotMainPanel);
  EXPECT_TRUE(Shows([&] {
    return server.WithPlayer([](Player& player) { return player.Kept<pb::SlotMachineReq>().newchip(); }) ==
           SlotData::instance().chip;
  }));
}

TEST_F(SlotMachineTest, ARefusedSpinHasNotTakenPlace) {
  ASSERT_TRUE(Shows([] { return SlotData::instance().chip > 0; }));
  const int64_t before = SlotData::instance().chip;
  server.SpoilNext(ProtoDef::SLOT_GAME_OVER, {.status = 1});
  // Stakes 50 and wins 20, so 30 go at once. The refusal has to give back those 30, not the whole
  // stake.
  SlotData::instance().Settle(50, 20);
  EXPECT_EQ(SlotData::instance().chip, before - 30);
  EXPECT_TRUE(Shows([&] { return SlotData::instance().chip == before; }));
}

// With 1000 chips the spin leaves 970. A told 1100 doesn't include the spin yet and becomes 1070;
// a told 970 does include it and stays 970. Taking the 30 off again would give 940.
TEST_F(SlotMachineTest, ChipsThatComeDuringASpinStay) {
  SlotData& machine = SlotData::instance();
  ASSERT_TRUE(Shows([&] { return machine.chip > 0; }));
  const int64_t before = machine.chip;
  auto tell = [&](int64_t chips) {
    pb::SlotMachineChipResp told;
    told.set_chip(chips);
    Receive(ProtoDef::SLOT_INFO, told);
  };
  server.SpoilNext(ProtoDef::SLOT_GAME_OVER, {.lost = true, .isLast = true});
  machine.Settle(50, 20);
  EXPECT_NE(SlotData::Awaited(), 0) << "the next spin would report too few";
  tell(before + 100);
  EXPECT_EQ(machine.chip, before + 70) << "counted before the spin was heard";
  tell(before - 30);
  EXPECT_EQ(machine.chip, before - 30) << "counted with it";
  EXPECT_TRUE(Shows([&] { return SlotData::Awaited() == 0 && machine.chip == before - 30; }));
  // The report was lost, but the count told since then settles it, so it must not be sent a second
  // time.
  EXPECT_EQ(std::ranges::count(server.Seen(), int{ProtoDef::SLOT_GAME_OVER}), 1);
}

TEST_F(SlotMachineTest, ASimulationTakesWhatWasTyped) {
  UIManager::instance().OpenUI(UIConst::SlotSimulatorPanel);
  Play("type initChipInput 19\ntype lineInput 20\ntap SlotSimulatorPanel/buttons\nwait 0.5");
  const auto labels =
      UIManager::instance().GetUI(UIConst::SlotSimulatorPanel)->object->AllInChildren<Label>();
  EXPECT_EQ(std::ranges::count(labels, "19", [](Label* label) { return label->Text(); }), 2)
      << "too few for one spin: typed and left";
}

}  // namespace
