// Drives the program from a text file, one command a line:
//
//   until MainPanel            waits until an object of that name or path is shown, 30 seconds at most
//   tap MainPanel/btnBag       taps its middle, once nothing covers it (after 2 seconds in any case)
//   poke MainPanel/btnBag      taps it at once, whatever covers it, as a player in a hurry does
//   tap "Upgrade"              or what shows this text
//   tap rig 90 -40             so many units to the right of it and above
//   may GiftPanel/CloseButton  taps it if it is shown, such as what comes up by itself on some days
//   hold bread 2.5             keeps the finger on its middle for so many seconds
//   drag bagGrid 0 200         drags it by so many units
//   wheel rig -3               turns the mouse's wheel over it: the map zooms out
//   type btnSearch Bob         taps it and types
//   key back                   or return, or backspace in a text
//   clear MainPanel/btnBag     goes back until nothing covers it
//   wait 1.5                   seconds of game time
//   picture bag.png            saves the screen
//   names BagPanel             logs the names of what is shown in it
//   # a remark
//
// A command that can't be done ends the script with one line that names it.
#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "engine/motion/Routine.h"

class InputScript {
 public:
  // Starts the script. It runs beside the game.
  void Start(std::string_view text, std::string name);
  bool IsOver() const { return isOver; }
  bool HasFailed() const { return hasFailed; }

 private:
  Routine Run();
  void Fail(const std::string& reason);

  struct Command {
    int line;
    std::string verb, target, rest;
  };
  std::deque<Command> commands;
  std::string name;
  int line = 0;
  bool isOver = false, hasFailed = false;
};
