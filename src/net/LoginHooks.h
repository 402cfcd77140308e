// What the login layer asks of the rest of the client. The owner of each fills it in when it comes up; what
// nobody has filled in does nothing.
#pragma once

#include <functional>
#include <string>

namespace pb {
class LoginReq;
}

struct LoginHooks {
  using Action = std::function<void()>;

  // The fields of the login request that the account SDK knows: the account, its tokens and the device.
  std::function<void(pb::LoginReq&)> describePlayer = [](auto&) {};
  // Whether a step of the tutorial's first group is in progress.
  std::function<bool()> isFirstTutorial = [] { return false; };

  // The loading panel's step for the login.
  Action showLoginStep = [] {};
  // The dialog of the network layer. It runs the action when it is confirmed or closed.
  std::function<void(const std::string& title, const std::string& text, Action action)> openConfirm =
      [](auto&&...) {};
  std::function<bool()> isConfirmOpen = [] { return false; };
  // The waiting panels, told every frame: a connect is in progress; an answer is late.
  std::function<void(bool isOpen)> showWaiting = [](bool) {};
  std::function<void(bool isOpen)> showReceiveWaiting = [](bool) {};

  // For analytics: the state that the login is in, and a point of the start-up that it has passed.
  std::function<void(const char* state)> setLoginState = [](auto) {};
  std::function<void(const char* point)> passPoint = [](auto) {};
};
