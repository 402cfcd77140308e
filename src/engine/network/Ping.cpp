#include <netdb.h>
#include <netinet/in.h>
#include <netinet/ip_icmp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/device/Device.h"

struct Ping::State {
  std::atomic<bool> isDone{false};
  std::atomic<int> milliseconds{-1};
};

namespace {

constexpr int kLongestWait = 30000;  // milliseconds; who asks gives up earlier

// Needs no rights: the system numbers the echo itself and hands over only its own answer.
int Measure(const addrinfo& target) {
  bool isV6 = target.ai_family == AF_INET6;
  int file = socket(target.ai_family, SOCK_DGRAM, isV6 ? int(IPPROTO_ICMPV6) : int(IPPROTO_ICMP));
  if (file < 0) return -1;
  constexpr unsigned char kEchoV4 = 8, kEchoV6 = 128;
  unsigned char echo[16] = {isV6 ? kEchoV6 : kEchoV4};
  // The checksum of a message that is empty but for its type; IPv6 fills in its own.
  if (!isV6) echo[2] = static_cast<unsigned char>(0xFF - kEchoV4), echo[3] = 0xFF;
  auto start = std::chrono::steady_clock::now();
  int result = -1;
  if (sendto(file, echo, sizeof echo, 0, target.ai_addr, target.ai_addrlen) == sizeof echo) {
    pollfd answer{file, POLLIN, 0};
    if (poll(&answer, 1, kLongestWait) == 1 && recv(file, echo, sizeof echo, 0) > 0) {
      auto trip = std::chrono::steady_clock::now() - start;
      result = static_cast<int>(std::chrono::round<std::chrono::milliseconds>(trip).count());
    }
  }
  close(file);
  return result;
}

}  // namespace

Ping::Ping(const std::string& address) : state(std::make_shared<State>()) {
  std::thread([state = state, address] {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_socktype = SOCK_DGRAM;
    if (getaddrinfo(address.c_str(), nullptr, &wanted, &found) == 0) {
      state->milliseconds = Measure(*found);
      freeaddrinfo(found);
    }
    state->isDone = true;
  }).detach();
}

bool Ping::IsDone() const {
  return state->isDone;
}
int Ping::Milliseconds() const {
  return state->milliseconds;
}
