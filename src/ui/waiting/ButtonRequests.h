// A button whose request is under way does nothing until the answer has come or the connection has ended; if
// that takes long, a circle turns on it. This holds for every button by itself.
//
// A request that follows only after a question belongs to the button that led to the question. Dialogs see to
// that for the actions that they are given:
//
//   UIManager::instance().OpenUI(UIConst::confirmPanel, {ButtonRequests::Of(std::move(action)), ...});
#pragma once

#include <string>

#include "engine/values/Value.h"

class ButtonRequests {
 public:
  static void Watch();  // from now on

  // The same action; what it asks of the server keeps the button waiting that is tapped right now.
  static Action Of(Action action);
  // What that button says; empty without one.
  static std::string Caption();
};
