/*
 * Serves TCP connections on a thread of its own, where asio calls the handlers. Start binds and
 * launches the thread, after which Accept and each connection's Read and Write keep themselves
 * going by asking for the next step from the handler of the last. Other threads hand their changes
 * over through asio::post or Do rather than touch the connections themselves. badDay makes the
 * server misbehave on request: refuse, hang up, or hold back, repeat, cut or split what it sends.
 */
#include "standin/Server.h"

#include <algorithm>
#include <utility>

#include "engine/values/Log.h"

using asio::ip::tcp;

Server::~Server() {
  Stop();
}

void Server::Start(uint16_t wanted) {
  Stop();
  port = wanted;
  // Done on the caller's thread, so that a port that can't be bound throws to him.
  Bind();
  if (!badDay.refuse) acceptor.listen();
  // After an earlier Stop the context counts as stopped, and run would return at once.
  io.restart();
  // Keeps run from returning while nothing is pending, as when connections are refused.
  work.emplace(io.get_executor());
  asio::post(io, [this] {
    running = true;
    OnStart();
    if (!badDay.refuse) Accept();
  });
  thread = std::thread([this] { io.run(); });
}

void Server::Stop() {
  if (!thread.joinable()) return;
  asio::post(io, [this] {
    OnStop();
    running = false;
    acceptor.close();
    // Goes over a copy, since Close erases from connections.
    for (const auto& connection : std::set(connections)) connection->Close();
    work.reset();
  });
  thread.join();
}

void Server::SetBadDay(const BadDay& day) {
  Do([&] {
    bool wasRefusing = std::exchange(badDay, day).refuse;
    if (day.refuse && !wasRefusing) {
      // Bound but not listening, so that no other program gets the port meanwhile.
      acceptor.close();
      Bind();
    } else if (wasRefusing && !day.refuse) {
      acceptor.listen();
      // No accept is pending while connections are refused, so the chain has to be begun.
      Accept();
    }
    if (badDay.late) return;
    // Write returned early while late was set, so each connection needs a push to go on.
    for (const auto& connection : std::set(connections)) connection->Write();
  });
}

void Server::DropConnections() {
  Do([&] {
    for (const auto& connection : std::set(connections)) connection->Close();
  });
}

int Server::Connections() {
  return Do([&] { return static_cast<int>(connections.size()); });
}

void Server::Bind() {
  tcp::endpoint endpoint(asio::ip::address_v4::loopback(), port);
  acceptor.open(endpoint.protocol());
  acceptor.set_option(tcp::acceptor::reuse_address(true));
  try {
    acceptor.bind(endpoint);
  } catch (...) {
    acceptor.close();
    throw;
  }
  // Port 0 lets the system choose; the choice is remembered so that SetBadDay can bind the same
  // one again.
  if (port == 0) port = acceptor.local_endpoint().port();
}

void Server::Accept() {
  acceptor.async_accept([this](const asio::error_code& error, tcp::socket socket) {
    if (error == asio::error::operation_aborted || !acceptor.is_open()) return;
    if (!error && !badDay.hangUp) {
      asio::error_code ignored;
      socket.set_option(tcp::no_delay(true), ignored);
      auto connection = std::make_shared<Connection>(*this, std::move(socket));
      connections.insert(connection);
      connection->Read();
    }
    Accept();
  });
}

void Server::Connection::Read() {
  socket.async_read_some(asio::buffer(chunk),
                         [self = shared_from_this()](const asio::error_code& error, size_t size) {
                           if (error || self->closed) return self->Close();
                           self->received.append(self->chunk.data(), size);
                           try {
                             self->server.OnData(*self);
                           } catch (const std::exception& failure) {
                             Log::Warning(self->server.name, ": ", failure.what());
                             return self->Close();
                           }
                           if (!self->closed) self->Read();
                         });
}

void Server::Connection::Send(std::string bytes) {
  if (closed || finished) return;
  BadDay& day = server.badDay;
  // The order counts: 10 bytes sent twice are 20, a break after 15 cuts them there, and pieces of
  // 6 make 6, 6 and 3.
  if (day.twice > 0) {
    --day.twice;
    bytes += std::string(bytes);
  }
  bool broken = day.breakAfter.has_value();
  if (broken) {
    bytes.resize(std::min(bytes.size(), *day.breakAfter));
    day.breakAfter.reset();
  }
  size_t piece = day.pieces > 0 ? day.pieces : std::max<size_t>(bytes.size(), 1);
  for (size_t at = 0; at < bytes.size(); at += piece) outgoing.push_back(bytes.substr(at, piece));
  finished = finished || broken;
  Write();
}

void Server::Connection::Finish() {
  finished = true;
  Write();
}

void Server::Connection::Write() {
  // One write at a time, as overlapping ones could mix their bytes.
  if (writing || closed || server.badDay.late) return;
  if (outgoing.empty()) {
    if (finished) Close();
    return;
  }
  writing = true;
  asio::async_write(socket, asio::buffer(outgoing.front()),
                    [self = shared_from_this()](const asio::error_code& error, size_t) {
                      self->writing = false;
                      if (error) return self->Close();
                      self->outgoing.pop_front();
                      self->Write();
                    });
}

void Server::Connection::Close() {
  if (closed) return;
  closed = true;
  // The set may hold the last reference, and erase would then destroy this connection in the
  // middle of the call.
  auto self = shared_from_this();
  asio::error_code ignored;
  socket.shutdown(tcp::socket::shutdown_both, ignored);
  socket.close(ignored);
  server.OnClosed(*this);
  server.connections.erase(self);
}
