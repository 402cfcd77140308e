// The pieces of pay lines between two neighbouring reels, from each row on the left to each on the right.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Image.h"

class SlotConnectLineContainer : public Component {
  COMPONENT(SlotConnectLineContainer, Component, line)
 public:
  Image* GetLine(int startIndex, int endIndex) const { return lines[startIndex * 3 + endIndex]; }
  void ChangeLineState(bool isBlue);  // blue: chosen; else it has won
  void TweenLineAlpha(int startIndex, int endIndex, float alpha, float duration);
  void ResetLinesAlpha(float alpha);

 protected:
  void OnCreate() override;

 private:
  Image* line = nullptr;  // the first piece, which the others are copied from
  std::vector<Image*> lines;
};
