// The rules of the slot machine: five reels with three rows in sight, and 25 pay lines. The client draws and
// judges each spin itself and tells the server how it ended.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

struct SlotDefines {
  static constexpr int MAX_LINE_NUM = 5;  // reels
  static constexpr int SHOW_ROW_NUM = 3;
  static constexpr int kPayLines = 25;
  static constexpr int SLOT_BET_NUM_RANGE[] = {1, 2, 3, 5, 10, 25, 50};  // chips on each line
  enum GameState { Idle = 1, Running, ShowWin };
};

// What is in sight after a spin: the patterns by reel and row, the top one first.
using SlotTable = std::array<std::array<int, SlotDefines::SHOW_ROW_NUM>, SlotDefines::MAX_LINE_NUM>;
// Where each reel stands on its strip. They grow from spin to spin.
using SlotStops = std::array<int64_t, SlotDefines::MAX_LINE_NUM>;

// How often a run of a pattern has won, in the tester's simulation.
struct SlotSimulatorPatternItemData {
  int pattern, patternNum;
  int64_t winNum;
};
struct SlotSimulatorItemData {
  int lineID;
  int64_t winNum, winChip;
};

class SlotUtils {
 public:
  using Strips = std::array<std::vector<int>, SlotDefines::MAX_LINE_NUM>;
  // None for a set of reels that the tables lack.
  static const Strips* GetSlotData(int rollerID);
  static int GetCurRollerIndex(int64_t chip);  // the set of reels for so many chips
  static std::string GetPatternName(int pattern);
  static int GetLineTableValue(int line, int reel);  // the row that a pay line passes there

  // Draws where the reels stop. Each turns further than the one before it.
  static void GenSlotStopData(int rollerID, SlotStops& linesStopIndex, SlotTable& linesStopTable);
  using WinLines = std::map<int, int64_t>;                          // multipliers by pay line
  using WinPatterns = std::map<int, SlotSimulatorPatternItemData>;  // by pattern and run
  // The sum of the multipliers of the first so many pay lines.
  static int64_t CalWinMagnification(WinLines& winLines, const SlotTable& linesStopTable, int buyLineNum,
                                     WinPatterns* winPatternsData = nullptr);

  struct Simulation {
    std::map<int, SlotSimulatorItemData> winData{};  // by pay line
    WinPatterns winPatternsData{};
    int64_t executeNum = 0, finalChip = 0;
  };
  static Simulation SlotSimulate(int rollerID, int64_t initChip, int buyLineNum, int64_t runNum);
};
