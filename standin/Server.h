// A far end on the loopback interface, with a thread of its own. Everything of a server and of what it
// keeps runs on that thread; other threads reach in through Do.
#pragma once

#include <array>
#include <asio.hpp>
#include <cstdint>
#include <deque>
#include <future>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <thread>
#include <type_traits>
#include <utility>

// What goes wrong on the way to the client. Each field can be changed while the server runs.
struct BadDay {
  bool refuse = false;  // nothing listens on the port
  bool hangUp = false;  // new connections are closed as soon as they are there
  bool late = false;    // replies are held back until this is false again
  int twice = 0;        // so many of the next replies are sent twice, one right after the other
  size_t pieces = 0;    // above 0: replies leave in writes of this many bytes
  std::optional<size_t>
      breakAfter{};  // the next reply ends after this many bytes, and so does its connection
};

class Server {
 public:
  explicit Server(std::string name) : name(std::move(name)) {}
  virtual ~Server();
  Server(const Server&) = delete;
  Server& operator=(const Server&) = delete;

  // Port 0 takes any free one. Throws when the port is taken.
  void Start(uint16_t port = 0);
  // Closes every connection and ends the thread. The last class of a family calls it when it is destroyed,
  // before its own members go.
  void Stop();

  uint16_t Port() const { return port; }
  std::string Address() const { return "127.0.0.1:" + std::to_string(port); }

  // Runs a function on the server's thread and returns what it returns. A server that is not running has no
  // thread to share its state with, so the function runs here.
  template<class F>
  auto Do(F&& function) {
    if (!thread.joinable() || std::this_thread::get_id() == thread.get_id()) return function();
    std::packaged_task<std::invoke_result_t<F>()> task(std::forward<F>(function));
    auto result = task.get_future();
    asio::post(io, [&task] { task(); });
    return result.get();
  }

  void SetBadDay(const BadDay& day);
  // Closes the connections that are open now; new ones are accepted.
  void DropConnections();
  int Connections();

 protected:
  class Connection : public std::enable_shared_from_this<Connection> {
   public:
    Connection(Server& server, asio::ip::tcp::socket socket) : server(server), socket(std::move(socket)) {}
    void Read();
    void Send(std::string bytes);
    // After what was sent has left.
    void Finish();
    void Close();

    std::string received;  // read and not yet taken by OnData

   private:
    friend class Server;
    void Write();

    Server& server;
    asio::ip::tcp::socket socket;
    std::deque<std::string> outgoing;
    std::array<char, 16384> chunk{};
    bool writing = false;
    bool finished = false;
    bool closed = false;
  };

  // Takes whole requests off the front of connection.received. An exception closes the connection.
  virtual void OnData(Connection& connection) = 0;
  virtual void OnClosed(Connection&) {}
  // Run on the server's thread, first and last.
  virtual void OnStart() {}
  virtual void OnStop() {}

  const std::string name;
  asio::io_context io;
  BadDay badDay;
  // False once OnStop has run. A handler that was due by then still follows, and must start nothing new.
  bool running = false;

 private:
  void Bind();
  void Accept();

  std::optional<asio::executor_work_guard<asio::io_context::executor_type>> work;
  asio::ip::tcp::acceptor acceptor{io};
  std::set<std::shared_ptr<Connection>> connections;
  std::thread thread;
  uint16_t port = 0;
};
