// Colours in which alliance texts are written, for the markup of labels.
#pragma once

struct AllianceData {
  static constexpr char COLOR_NORMAL_FONT[] = "EBDEC0";  // when it was
  static constexpr char COLOR_NORMAL_DES[] = "D3C182";   // who acts, and where a battle was
  static constexpr char COLOR_WHITE[] = "FFFFFF";        // to whom, and other alliances
  static constexpr char COLOR_GREEN[] = "53CB45";        // what a level adds
  static constexpr char COLOR_BLUE[] = "35ACEA";         // buildings and ranks
  static constexpr char COLOR_RED[] = "EA3535";
  static constexpr char COLOR_YELLOW[] = "EACE35";  // places
  static constexpr char COLOR_PURPLE[] = "A46FC2";  // sciences and things
};
