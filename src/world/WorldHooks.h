// What the world map asks of chat and research, with the answers of a game without them. Who builds one
// puts the call of its manager where the question is asked, and deletes the question here.
#pragma once

#include <functional>

struct WorldHooks {
  // Puts the place of a bookmark into a chat. Not offered while there is none.
  std::function<void(int kingdom, int x, int y)> shareBookmark;

  inline static WorldHooks& Instance() {
    static WorldHooks hooks;
    return hooks;
  }
};
