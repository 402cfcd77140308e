// A TCP connection whose operations return at once.
//
// Every method may be called from any thread. Completions run on the one worker thread that all sockets
// share, never two at a time. They get an empty text for success, else the reason of the failure. No
// completion begins once Close has been called.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Socket {
 public:
  using Done = std::function<void(const std::string& failure)>;
  // No bytes and no failure: the far end has closed.
  using Received = std::function<void(std::string_view bytes, const std::string& failure)>;
  // Addresses in text form; those of IPv6 contain colons.
  using Resolved = std::function<void(const std::vector<std::string>& addresses, const std::string& failure)>;

  static constexpr size_t kReadSize = 4096;

  static void Resolve(const std::string& host, Resolved done);

  Socket();
  ~Socket() { Close(); }
  Socket(const Socket&) = delete;
  Socket& operator=(const Socket&) = delete;

  // To an address in text form. The time-outs are those of the platform's socket options.
  void Connect(const std::string& address, int port, int timeOutMilliseconds, Done done);
  // One read of at most kReadSize bytes; the next one is asked for when it is done. The bytes are valid
  // during the call.
  void Read(Received done);
  // Texts leave whole and in the order of the calls.
  void Write(std::string bytes, Done done);
  void Close();

  // From the completed connect to the close, or to the end of the first read that told a failure.
  bool IsConnected() const;
  // Asks the platform: false also when the far end has closed and everything it sent has been read.
  bool IsAlive() const;

 private:
  struct State;
  std::shared_ptr<State> state;
};
