// The ranks of an alliance's members, with the values that travel. The three posts of the fifth rank are held
// by one member each.
#pragma once

enum class AllianceRank : int {
  NONE = 0,
  R1 = 10,
  R2 = 20,
  R3 = 30,
  R4 = 40,  // the first that manages
  R51 = 51,
  R52 = 52,
  R53 = 53,
  R6 = 60,  // the leader
};
