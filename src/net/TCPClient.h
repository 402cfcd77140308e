// The socket of one connection to a game server. It finds the host's address, connects, reads in chunks and
// writes whole frames. Handlers run on the socket worker.
#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/network/Socket.h"

namespace GameBase {

class TCPClient : public std::enable_shared_from_this<TCPClient> {
 public:
  struct Options {
    std::string serverIp;
    int serverPort = 0;
  };
  static constexpr size_t BufferSize = Socket::kReadSize;

  // The number of the connection, for log lines.
  explicit TCPClient(int connection) : connection(connection) {}
  ~TCPClient();

  // Told of every failure.
  void On(std::function<void(const std::string&)> onError);

  void Connect(const std::string& ip, int port, std::function<void()> onConnected);
  // Reads once. An exception from the handler closes the connection, as a failed read does.
  void Recv(std::function<void(std::string_view bytes)> onRecv);
  // Does nothing, and calls nobody, while there is no connection.
  void Send(const std::string& bytes, std::function<void(bool success)> onSend);
  void Disconnect();

  bool IsConnected() const;
  // Asks the platform whether the far end is still there.
  bool Connected() const;
  const std::string& IP() const { return options.serverIp; }
  int Port() const { return options.serverPort; }

 private:
  using Addresses = std::vector<std::string>;

  // Tries them in their order.
  void GetHostAddressesCallback(const std::string& ip, Addresses addresses, int port, int attempt,
                                std::function<void()> onConnected);
  void OnReceived(const Socket* from, std::string_view bytes, const std::string& failure,
                  const std::function<void(std::string_view)>& onRecv);
  // Closes this socket if it is still the current one.
  void Release(const Socket* which);
  void Fail(const std::string& text);
  std::shared_ptr<Socket> Current() const;

  const int connection;
  Options options;

  mutable std::mutex mutex;  // of what follows
  std::shared_ptr<Socket> socket;
  std::function<void(const std::string&)> onError;
  int lastAttempt = 0;  // an address that arrives for an earlier one is not used any more
};

}  // namespace GameBase
