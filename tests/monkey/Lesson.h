// What the random player is taught of a feature, in a file *Lesson.cpp beside the feature's tests:
//
//   const Lesson bank{{.open = {[] { UIManager::instance().OpenUI(UIConst::BankPanel); }},
//                      .events = {"add gold 5000"},
//                      .held = [](Held& held) { held("deposit",
//                      BankManager::instance().GetBankInfo(1).money); }}};
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/values/Concat.h"

// What the client holds of the player, as texts by names. After a new login it must hold the same.
class Held {
 public:
  template<class... Values>
  void operator()(const std::string& name, const Values&... values) {
    std::string text;
    ((text += Concat(values, ' ')), ...);
    all[name] += text;
  }
  std::map<std::string, std::string> all;
};

class Lesson {
 public:
  struct Content {
    // Ways into the feature that a player has somewhere in the game.
    std::vector<std::function<void()>> open{};
    // What he taps most, where it is on the screen: buildings in the city, say.
    void (*visit)() = nullptr;
    // What a middling and a rich player begin with, as the stand-in's commands.
    std::string middling{}, rich{};
    // The stand-in's commands for what happens to a player now and then.
    std::vector<std::string> events{};
    void (*held)(Held& held) = nullptr;
    // The command for what would change something at the next login.
    std::string settle{};
    // Deeds that the client does without the player, also right after a login.
    std::vector<int> byItself{};
  };
  explicit Lesson(Content content) { All().push_back(std::move(content)); }
  static std::vector<Content>& All() {
    static std::vector<Content> all;
    return all;
  }
};
