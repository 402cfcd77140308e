// What others ask about the daily challenge. Whoever builds it answers here.
#pragma once

struct DailyChallenge {
  // The castle level that opens it; 0 once it is open.
  static int CastleLevelNeeded() { return 0; }
};
