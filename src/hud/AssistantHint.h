// What the assistant on the main screen can tell of a feature: rows in its list, and a sentence in its speech
// bubble. A feature tells them in one of its own files:
//
//   const AssistantHint market{{.firstRow = 6010, .count = CountTrades, .look = LookAtTrade,
//                               .bubbleRank = 10, .bubble = SuggestTrade}};
#pragma once

#include <functional>
#include <string>
#include <vector>

// One thing to act on, as the list shows it now. Parts that are left empty aren't shown.
struct AssistantRow {
  struct Button {
    std::string caption = {};
    std::function<void()> press = {};
    bool isGreen = false;     // done on the spot; else it leads somewhere
    bool closesList = false;  // and keeps the bubble silent for a while
  };

  std::string name = {}, icon = {};
  std::string state = {};                                 // or advice
  bool isFree = false;                                    // the state is green
  std::string note = {};                                  // at the right end
  float progress = -1;                                    // 0 to 1; below 0: no bar
  std::string progressText = {}, otherProgressText = {};  // the bar shows them in turn
  Button button = {};
};

struct AssistantHints {
  // The rows' ids, in steps of 10; the thousands are the section, of eight that there are.
  int firstRow = 0;
  int (*count)() = nullptr;  // of its rows that are listed now; none: always one
  // The row of that place, from 0. Asked once a second while the list is open.
  AssistantRow (*look)(int row) = nullptr;
  bool (*endsWithLine)() = nullptr;  // below its last row, though nothing follows in the section

  // The sentence of the lowest rank that isn't empty is the one that shows.
  int bubbleRank = 0;
  std::string (*bubble)() = nullptr;
};

class AssistantHint {
 public:
  explicit AssistantHint(const AssistantHints& hints);
  // Of all features, by their rows.
  static const std::vector<AssistantHints>& All();
};
