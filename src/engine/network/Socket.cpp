/*
 * Runs the operations of all sockets on one worker thread with asio. Connect, Read and Write post
 * a step to that thread, and the step starts an asynchronous operation whose completion calls back
 * there. Since one thread does it all, the asio socket and the write queue need no lock; the flags
 * are atomic, and a mutex guards the descriptor that IsAlive probes from other threads. Each
 * pending step or completion holds the State, so it may outlive its Socket.
 */
#include "engine/network/Socket.h"

#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <sys/time.h>

#include <array>
#include <asio.hpp>
#include <atomic>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>

#include "engine/values/Log.h"

namespace {

using asio::ip::tcp;

// The thread on which everything of every socket happens.
class Worker {
 public:
  Worker() : thread([this] { Run(); }) {}
  ~Worker() {
    io.stop();
    thread.join();
  }
  static asio::io_context& Io() {
    static Worker worker;
    return worker.io;
  }

 private:
  void Run() {
    // Without this guard run() would return whenever no operation is pending.
    auto work = asio::make_work_guard(io);
    while (!io.stopped()) {
      try {
        io.run();
      } catch (const std::exception& error) {
        // An exception from a completion leaves run(); the loop enters it again, so one bad
        // callback doesn't stop the other sockets.
        Log::Error("a socket's completion failed: ", error.what());
      }
    }
  }

  // Never destroyed: that would wait for name resolutions that nobody needs any more.
  asio::io_context& io = *new asio::io_context(1);
  // Declared after io, which the thread uses as soon as it starts.
  std::thread thread;
};

std::string Reason(const asio::error_code& error) {
  return error ? error.message() : std::string();
}

}  // namespace

struct Socket::State : std::enable_shared_from_this<State> {
  struct Outgoing {
    std::string bytes;
    Done done;
  };

  tcp::socket socket{Worker::Io()};  // touched on the worker alone
  std::array<char, kReadSize> chunk;
  std::deque<Outgoing> outgoing;
  std::atomic<bool> isClosed = false;
  std::atomic<bool> isConnected = false;
  mutable std::mutex handleMutex;
  int handle = -1;  // for the probe, which any thread may make

  template<class F>
  void Post(F&& step) {
    asio::post(Worker::Io(), [self = shared_from_this(), step = std::forward<F>(step)]() mutable {
      // Asked on the worker, when the step's turn comes, as Close may have been called since the
      // posting.
      if (!self->isClosed) step(*self);
    });
  }

  void Open(const tcp::endpoint& endpoint, int timeOutMilliseconds) {
    socket.open(endpoint.protocol());
    socket.set_option(tcp::no_delay(true));
    // Seconds and microseconds: 2500 ms becomes 2 and 500000.
    timeval timeOut{timeOutMilliseconds / 1000, timeOutMilliseconds % 1000 * 1000};
    setsockopt(socket.native_handle(), SOL_SOCKET, SO_RCVTIMEO, &timeOut, sizeof timeOut);
    setsockopt(socket.native_handle(), SOL_SOCKET, SO_SNDTIMEO, &timeOut, sizeof timeOut);
    std::lock_guard lock(handleMutex);
    handle = socket.native_handle();
  }

  // Sends the front entry, which stays in the queue until its completion because asio reads
  // straight from its bytes. Entries added behind it don't move it.
  void WriteNext() {
    asio::async_write(socket, asio::buffer(outgoing.front().bytes),
                      [self = shared_from_this()](const asio::error_code& error, size_t) {
                        if (self->isClosed) return self->outgoing.clear();
                        Done done = std::move(self->outgoing.front().done);
                        self->outgoing.pop_front();
                        // The next write starts before the callback, so a callback that throws
                        // can't halt the queue.
                        if (!self->outgoing.empty()) self->WriteNext();
                        // The reader finds the end too, after all that came before it.
                        if (done) done(Reason(error));
                      });
  }

  void Release() {
    {
      std::lock_guard lock(handleMutex);
      // Cleared before the close, so that IsAlive can't probe a descriptor number that the system
      // has given to something else.
      handle = -1;
    }
    asio::error_code ignored;
    socket.shutdown(tcp::socket::shutdown_both, ignored);
    socket.close(ignored);
  }
};

void Socket::Resolve(const std::string& host, Resolved done) {
  auto resolver = std::make_shared<tcp::resolver>(Worker::Io());
  // The handler holds the resolver, which would otherwise be destroyed on return and cancel the
  // look-up.
  resolver->async_resolve(
      host, "", [resolver, done = std::move(done)](const asio::error_code& error, const auto& found) {
        std::vector<std::string> addresses;
        for (const auto& entry : found) addresses.push_back(entry.endpoint().address().to_string());
        done(addresses, Reason(error));
      });
}

Socket::Socket() : state(std::make_shared<State>()) {}

void Socket::Connect(const std::string& address, int port, int timeOutMilliseconds, Done done) {
  state->Post([=, done = std::move(done)](State& self) {
    try {
      // Thrown to reach the catch below, so it is reported through done like other failures.
      // Unchecked, 70000 would be cast to 4464.
      if (port < 0 || port > 0xFFFF) throw std::out_of_range("no such port");
      tcp::endpoint endpoint(asio::ip::make_address(address), static_cast<uint16_t>(port));
      self.Open(endpoint, timeOutMilliseconds);
      self.socket.async_connect(endpoint,
                                [self = self.shared_from_this(), done](const asio::error_code& error) {
                                  if (self->isClosed) return;
                                  self->isConnected = !error;
                                  done(Reason(error));
                                });
    } catch (const std::exception& error) {
      done(error.what());
    }
  });
}

void Socket::Read(Received done) {
  state->Post([done = std::move(done)](State& self) {
    self.socket.async_read_some(asio::buffer(self.chunk), [self = self.shared_from_this(), done](
                                                              const asio::error_code& error, size_t size) {
      if (self->isClosed) return;
      // The end of the stream is told as no bytes and no failure. The view points into chunk,
      // which the next read overwrites.
      done({self->chunk.data(), size}, error == asio::error::eof ? "" : Reason(error));
      if (error) self->isConnected = false;
    });
  });
}

void Socket::Write(std::string bytes, Done done) {
  state->Post([bytes = std::move(bytes), done = std::move(done)](State& self) mutable {
    self.outgoing.push_back({std::move(bytes), std::move(done)});
    // More than one entry means that a write is under way, and its completion will reach this one.
    if (self.outgoing.size() == 1) self.WriteNext();
  });
}

void Socket::Close() {
  // Only the first call goes on, so the destructor may follow an explicit Close.
  if (state->isClosed.exchange(true)) return;
  state->isConnected = false;
  // Posted directly, since Post would skip the step now that isClosed is set.
  asio::post(Worker::Io(), [state = state] { state->Release(); });
}

bool Socket::IsConnected() const {
  return state->isConnected;
}

bool Socket::IsAlive() const {
  // Held through the probe, so that Release can't close the descriptor meanwhile.
  std::lock_guard lock(state->handleMutex);
  if (state->handle < 0) return false;
  pollfd probe{state->handle, POLLIN, 0};
  int ready = poll(&probe, 1, 0);
  if (ready == 0) return true;
  int available = 0;
  // Readable with 0 bytes available means the far end has closed; with unread bytes it still
  // counts as alive.
  return ready > 0 && ioctl(state->handle, FIONREAD, &available) == 0 && available > 0;
}
