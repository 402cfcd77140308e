// The whole game against the stand-in, over real sockets, with nothing drawn. Both ends' clocks run with the
// frames, so that a minute of play takes seconds.
#pragma once

#include <functional>
#include <memory>
#include <random>
#include <string>

#include "standin/Standin.h"

class Play {
 public:
  enum Player { New, Middling, Rich };  // the rich one leads his alliance

  static void Begin(unsigned seed, Player player);
  static void Step();
  // False when it doesn't come to pass within so many seconds of the game.
  static bool StepUntil(const std::function<bool()>& done, double seconds);
  static void For(double seconds) {
    StepUntil([] { return false; }, seconds);
  }

  // The player's deeds; the last ones are printed with each fault.
  static void Note(std::string deed);
  static void Report(const std::string& fault);

  inline static double time = 0;  // seconds since the city stood
  inline static int faults = 0;
  inline static bool isTimeStill = false;  // at the server, so that nothing changes there by itself
  inline static std::unique_ptr<Standin> standin;

  static int Dice(int below) { return below > 0 ? static_cast<int>(random() % below) : 0; }
  static float Part() { return static_cast<float>(Dice(10000)) / 10000; }
  template<class List>
  static const auto& OneOf(const List& list) {
    return list[Dice(static_cast<int>(std::size(list)))];
  }

 private:
  inline static std::mt19937 random;
};
