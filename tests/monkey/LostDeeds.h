// Goes through the game tap by tap. Each deed is done by the server, and its answer lost with the connection;
// the panels that are still open after the login are compared with the same ones opened anew. Whatever
// differs there leads the player to do his deed twice.
#pragma once

#include <string>

class LostDeeds {
 public:
  // Only what the panels with this in their names lead to, for so many minutes of the game. What has happened
  // to the player before, as the stand-in's commands, is half of all that can unless it is told.
  static void Try(double minutes, const std::string& only = "", const std::string& happened = "");
};
