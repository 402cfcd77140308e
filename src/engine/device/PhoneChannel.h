// Texts between the game and the phone's own side: the account SDK, the publisher's SDK, the app's shell.
// Either end can be replaced; on a desktop a stand-in connects as the phone.
#pragma once

#include <functional>
#include <string>

class PhoneChannel {
 public:
  using Receiver =
      std::function<void(const std::string& object, const std::string& method, const std::string& text)>;

  // Becomes the phone's end; none disconnects it. It is called on the main thread, inside Send.
  static void Connect(Receiver phone);
  // The game calls the phone. False, with a log line, when no phone is connected.
  static bool Send(const std::string& object, const std::string& method, const std::string& text = "");

  // The phone calls a method of a named scene object, from any thread. It runs at the start of the next
  // frame, in the order of the calls.
  static void Deliver(const std::string& object, const std::string& method, const std::string& text);
};
