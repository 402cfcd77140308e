// What the world map asks of research, with the answer of a game without it. Who builds it puts the call of its
// manager where the question is asked, and deletes the question here.
#pragma once

#include <functional>

struct WorldHooks {
  std::function<int()> marchesByResearch = [] { return 0; };  // that the player has won so far

  inline static WorldHooks& Instance() {
    static WorldHooks hooks;
    return hooks;
  }
};
