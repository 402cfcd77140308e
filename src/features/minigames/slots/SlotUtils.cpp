/*
 * Works out spins of the slot machine and can play many of them in a row. GetSlotData reads the
 * reels' strips once and keeps them. GenSlotStopData moves the caller's stops on along those
 * strips and fills the table in sight, which CalWinMagnification then reads along the pay lines.
 * SlotSimulate repeats the two, handing the same stops from spin to spin. Payments are multiples
 * of the chips on one line, not amounts of chips.
 */
#include "features/minigames/slots/SlotUtils.h"

#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/tables/Cells.h"
#include "data/tables/MiniGameTables.h"
#include "engine/values/Log.h"
#include "engine/values/Random.h"

namespace {

constexpr int kRuleIds = 1000000;  // the row of pattern 4 is 1000004

// By pay line, the row on each reel.
constexpr uint8_t SLOT_LINE_TABLE_DATA[SlotDefines::kPayLines][SlotDefines::MAX_LINE_NUM] = {
    {1, 1, 1, 1, 1}, {0, 0, 0, 0, 0}, {2, 2, 2, 2, 2}, {0, 1, 2, 1, 0}, {2, 1, 0, 1, 2},
    {1, 0, 0, 0, 1}, {1, 2, 2, 2, 1}, {0, 0, 1, 2, 2}, {2, 2, 1, 0, 0}, {1, 2, 1, 0, 1},
    {1, 0, 1, 2, 1}, {0, 1, 1, 1, 0}, {2, 1, 1, 1, 2}, {0, 1, 0, 1, 0}, {2, 1, 2, 1, 2},
    {1, 1, 0, 1, 1}, {1, 1, 2, 1, 1}, {0, 0, 2, 0, 0}, {2, 2, 0, 2, 2}, {0, 2, 2, 2, 0},
    {2, 0, 0, 0, 2}, {1, 2, 0, 2, 1}, {1, 0, 2, 0, 1}, {0, 2, 0, 2, 0}, {2, 0, 2, 0, 2}};

// What a run of a pattern pays, as a multiple of the chips on its line.
int64_t Payment(int pattern, int run) {
  // Number and Bet belong together by place: with runs 3, 4, 5 and bets 5, 20, 100, a run of 4 is
  // found at place 1 and pays 20. A run that isn't listed, or has no bet at its place, pays
  // nothing.
  auto* rule = ConfigLoader::Row<ConfSlotRule>(kRuleIds + pattern);
  if (!rule) return 0;
  const std::vector<int> runs = NumberList(rule->Number), bets = NumberList(rule->Bet);
  const auto found = static_cast<size_t>(std::ranges::find(runs, run) - runs.begin());
  return found < runs.size() && found < bets.size() ? bets[found] : 0;
}

}  // namespace

// The pointer stays good, as a map doesn't move its entries and none is removed here. Only whole
// sets are kept; a failed one is looked up again at the next call.
const SlotUtils::Strips* SlotUtils::GetSlotData(int rollerID) {
  static std::map<int, Strips> known;
  if (auto found = known.find(rollerID); found != known.end()) return &found->second;
  auto* row = ConfigLoader::Row<ConfSlotRoller>(rollerID);
  if (!row) return nullptr;
  Strips strips;
  int reel = 0;
  for (std::string_view rule : {row->rule1, row->rule2, row->rule3, row->rule4, row->rule5}) {
    strips[reel++] = NumberList(rule);
  }
  // One empty strip spoils the whole set, since GenSlotStopData divides by each strip's length.
  const bool isWhole = std::ranges::none_of(strips, [](auto& strip) { return strip.empty(); });
  if (isWhole) return &(known[rollerID] = strips);
  Log::Error("the slot machine's reels ", rollerID, " lack symbols");
  return nullptr;
}

// Entries are pairs of chips and set, and must rise by chips. With 100 to 1, 1000 to 2 and 5000 to
// 3, 1500 chips give set 2. Fewer chips than the first entry asks still give the first set; -1
// means that there is no usable entry.
int SlotUtils::GetCurRollerIndex(int64_t chip) {
  int roller = -1;
  for (const std::vector<int>& entry : NumberLists(Parameters::Text("slotRules"))) {
    if (entry.size() < 2) continue;
    if (roller == -1) roller = entry[1];
    if (entry[0] > chip) break;
    roller = entry[1];
  }
  return roller;
}

std::string SlotUtils::GetPatternName(int pattern) {
  return Concat("game_icon_", pattern);
}

// Expects a line from 0 to 24 and a reel from 0 to 4.
int SlotUtils::GetLineTableValue(int line, int reel) {
  return SLOT_LINE_TABLE_DATA[line][reel];
}

void SlotUtils::GenSlotStopData(int rollerID, SlotStops& linesStopIndex, SlotTable& linesStopTable) {
  const Strips* strips = GetSlotData(rollerID);
  if (!strips) return;
  // The advance adds up over the reels: draws of 50 and then 7, 5, 9, 6, 8 move them by 57, 62,
  // 71, 77 and 85 symbols.
  int64_t advance = Random::Shared().Int(40, 60);
  for (int reel = 0; reel < SlotDefines::MAX_LINE_NUM; ++reel) {
    advance += Random::Shared().Int(5, 10);
    // Stored without wrapping, so that the next spin goes on from here; only the lookup below
    // wraps.
    const int64_t stop = linesStopIndex[reel] += advance;
    const std::vector<int>& strip = (*strips)[reel];
    const auto length = static_cast<int64_t>(strip.size());
    for (int row = 0; row < SlotDefines::SHOW_ROW_NUM; ++row) {
      // The stop is the middle row. On a strip of 20, a stop of 57 shows the places 16, 17 and 18.
      // Adding the length keeps the index from going negative at a stop of 0.
      linesStopTable[reel][row] = strip[static_cast<size_t>((stop + row - 1 + length) % length)];
    }
  }
}

// Only lines that win are entered in winLines, and it isn't emptied first, so the caller passes an
// empty map.
int64_t SlotUtils::CalWinMagnification(WinLines& winLines, const SlotTable& linesStopTable, int buyLineNum,
                                       WinPatterns* winPatternsData) {
  int64_t total = 0;
  for (int line = 0; line < std::min(buyLineNum, SlotDefines::kPayLines); ++line) {
    auto patternOn = [&](int reel) { return linesStopTable[reel][GetLineTableValue(line, reel)]; };
    const int pattern = patternOn(0);
    // Runs count from the first reel without a gap: 4 4 4 7 4 is a run of 3.
    int run = 1;
    while (run < SlotDefines::MAX_LINE_NUM && patternOn(run) == pattern) ++run;
    const int64_t payment = run < 2 ? 0 : Payment(pattern, run);
    if (payment == 0) continue;
    total += payment;
    winLines[line] = payment;
    if (winPatternsData) {
      // Runs are at most 5, so the key is unique: pattern 4 with a run of 3 gives 23. An entry
      // that exists is kept and only its count rises.
      winPatternsData->try_emplace(run + SlotDefines::MAX_LINE_NUM * pattern, pattern, run, 0)
          .first->second.winNum++;
    }
  }
  return total;
}

// Bets one chip on each line: with 10 lines, a spin that pays 5 and 20 leaves 15 more. It ends
// after runNum spins or when the chips no longer cover a bet.
SlotUtils::Simulation SlotUtils::SlotSimulate(int rollerID, int64_t initChip, int buyLineNum,
                                              int64_t runNum) {
  Simulation result{.finalChip = initChip};
  if (!GetSlotData(rollerID) || buyLineNum < 1) return result;
  SlotStops stops{};
  SlotTable table{};
  while (result.executeNum < runNum && result.finalChip >= buyLineNum) {
    ++result.executeNum;
    WinLines winLines;
    GenSlotStopData(rollerID, stops, table);
    result.finalChip +=
        CalWinMagnification(winLines, table, buyLineNum, &result.winPatternsData) - buyLineNum;
    for (auto [line, payment] : winLines) {
      SlotSimulatorItemData& sum = result.winData.try_emplace(line, line, 0, 0).first->second;
      ++sum.winNum;
      sum.winChip += payment;
    }
  }
  return result;
}
