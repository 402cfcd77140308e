// An input field for a whole number.
//
// A tap selects the number, and what is typed first takes its place. The text stays as it is typed until the
// player leaves the field; then it shows the number that is in force, grouped: 1,500.
#pragma once

#include "engine/widgets/TextInput.h"

class UINumInput : public TextInput {
  COMPONENT(UINumInput, TextInput, clapped)
 public:
  UINumInput() { selectsAll = true; }
  bool clapped = false;  // keeps the number within its bounds

  void Init(int64_t min, int64_t max, int64_t defaultNum);
  void SetValue(int64_t value);
  int64_t CurNum() const { return curNum; }

  void OnSelected(bool isSelected) override;

  // What the player typed, as it is: who listens keeps it within its own bounds.
  Event<int64_t> valueChanged;

 private:
  void Write(bool isSelected);
  void OnTyped(std::string text, bool byPlayer);
  bool isTyping = false;  // the text is his; whatever is set now shows later
  int64_t minNum = 0, maxNum = 1000, curNum = 1;
};
