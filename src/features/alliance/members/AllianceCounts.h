// What waits for the player in his alliance, as badges count it.
#pragma once

struct AllianceCounts {
  static int Applicants();  // players whom he may take in
  static int Help();
  static int Warfare();  // marches and buildings that the watch tower tells of
  static int Gifts();
  static int Donations();  // that he can still make to the sciences
};
