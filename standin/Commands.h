// The tester's commands, as the client's command panel sends them. Each is told where its feature lives:
//
//   const Command attack{"attack", "an enemy sets out, and no shield stops him", Attack};
//
// "help" lists them all. Several at once are parted by semicolons: add gold 5000; skip 3600
#pragma once

#include <sstream>
#include <string>

#include "standin/Player.h"

class Command {
 public:
  // Returns the text that the panel shows.
  using Function = std::string (*)(Player& player, std::istringstream& words);

  // `usage` begins with the command's words as they are typed: "building ID LEVEL: raises it".
  Command(const char* name, const char* usage, Function function);

  static std::string Run(Player& player, const std::string& line);
};
