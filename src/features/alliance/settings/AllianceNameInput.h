// A field for an alliance's tag or name. While the player types, the server is asked whether he can have it.
#pragma once

#include <optional>

#include "engine/widgets/TextInput.h"

// Beside a field: whether what stands in it can be taken.
class ValidMark : public Image {
  COMPONENT(ValidMark, Image)
 public:
  void Show(bool isValid);
};

class AllianceNameInput : public Component {
  COMPONENT(AllianceNameInput, Component, input, mark, isTag)
 public:
  static constexpr int kTagLength = 3, kNameLeast = 3, kNameMost = 18;
  bool isTag = false;

  // With the text that the alliance has now; a new alliance has none yet.
  void Init(std::optional<std::string> currentText = {});
  const std::string& Text() const { return input->Text(); }
  // The key of the text that says why it can't be taken. None as long as only the server can know.
  const char* Refusal() const;
  void MarkTaken();  // the server has said so

 private:
  enum Result { Unknown = -1, Taken, Free, NotAllowed, Unchanged };
  void OnValueChange(std::string typed, bool byPlayer);
  void OnRecvCheckTagOrName(int verdict);

  TextInput* input = nullptr;
  ValidMark* mark = nullptr;
  std::optional<std::string> current;
  int result = Unknown;  // of the text that stands there
};
