// An input field for a whole number.
#pragma once

#include "engine/widgets/TextInput.h"

class UINumInput : public TextInput {
  COMPONENT(UINumInput, TextInput, clapped)
 public:
  bool clapped = false;  // keeps the number within its bounds

  void Init(int64_t min, int64_t max, int64_t defaultNum);
  void SetValue(int64_t value);
  int64_t CurNum() const { return curNum; }

  void OnSelected(bool isSelected) override;
  void OnText(const std::string& typed) override;
  void OnKey(Key key) override;

  // What the player typed, as it is: who listens keeps it within its own bounds.
  Event<int64_t> valueChanged;

 private:
  void OnTyped(std::string text, bool byPlayer);
  bool isWhole = false;  // the whole number is selected: what is typed first takes its place
  int64_t minNum = 0, maxNum = 1000, curNum = 1;
};
