// Small services of the phone's shell.
#pragma once

#include <string>

#include "engine/scene/Component.h"

class NativeCaller {
 public:
  static void CopyTextToClipboard(const std::string& input);
  // From now on the phone tells the object "ChatBottomView" of its keyboard: KeyboardShow and KeyboardHide,
  // each with the height in pixels.
  static void RegisterKeyBoard();
  static int GetKeyboardHeight();  // pixels
};

// Stands under the root object for the phone's buttons. The back key goes through Input.
class AndroidButtonManager : public Component {
  COMPONENT(AndroidButtonManager, Component)
};
