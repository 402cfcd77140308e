// The tester's commands, as the client's command panel sends them:
//   add gold 5000, add item all, add 1040001 3, buff,
//   building ID LEVEL, building ROW 0 X Y (a new one at that cell),
//   alliance ID RANK (9001 to 9004, 0: none; 60 leads), invite ID (the first after a login shows),
//   attack (an enemy sets out, and no shield stops him), march hunt 100 (or gather, raid, rally, scout),
//   switch 28 on (or off),
//   place ROW (of an alliance building), grow (completes those) or grow 3000 (experience for the alliance)
//   lose 10 (the connection breaks in ten seconds), skip 3600 (an hour passes at once)
//   after 5 alliance 0 (any of them, five seconds later: while another panel is open)
// Several at once are parted by semicolons.
#pragma once

#include <string>

#include "standin/Player.h"

// The text that the panel shows.
std::string RunCommand(Player& player, const std::string& command);
