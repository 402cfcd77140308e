/*
 * Connects to a host by trying its addresses one after another, and reads and writes on whichever
 * socket is current. Connect takes the addresses from a cache shared by all clients or resolves
 * them first, then GetHostAddressesCallback works through the list. Every Connect and Disconnect
 * raises lastAttempt, which stops an older attempt before it opens its next socket. The callbacks
 * given to the resolver and the sockets hold the client weakly, so a pending operation doesn't
 * keep it alive.
 */
#include "net/TCPClient.h"

#include <map>

#include "engine/values/Log.h"

namespace GameBase {

namespace {

constexpr int kTimeOutMilliseconds = 30000;

// The addresses of every host that are worth a try, by the text that was asked for: one that is being tried
// comes back when it has answered. Once none is left, the host is resolved anew.
class DnsCache {
 public:
  std::vector<std::string> Find(const std::string& host) {
    std::lock_guard lock(mutex);
    auto found = addresses.find(host);
    // Returns a copy, so the caller can work through it without the lock.
    return found == addresses.end() ? std::vector<std::string>() : found->second;
  }
  void Store(const std::string& host, const std::vector<std::string>& list) {
    std::lock_guard lock(mutex);
    addresses[host] = list;
  }
  void Try(const std::string& host, const std::string& address) {
    std::lock_guard lock(mutex);
    // With A and B known, trying A leaves B. If A fails and B is tried, nothing is left; once B
    // answers, the list is B alone.
    std::erase(addresses[host], address);
  }
  void Answered(const std::string& host, const std::string& address) {
    std::lock_guard lock(mutex);
    std::vector<std::string>& list = addresses[host];
    // Erased first, because a resolution may have stored the address again meanwhile and it would
    // be listed twice. At the front it is the first to be tried next time.
    std::erase(list, address);
    list.insert(list.begin(), address);
  }

 private:
  std::mutex mutex;
  std::map<std::string, std::vector<std::string>> addresses;
};

// Never destroyed: a resolution can end after the program's last frame.
DnsCache& dnsCache = *new DnsCache;

}  // namespace

TCPClient::~TCPClient() {
  if (socket) socket->Close();
}

void TCPClient::On(std::function<void(const std::string&)> handler) {
  std::lock_guard lock(mutex);
  onError = std::move(handler);
}

void TCPClient::Fail(const std::string& text) {
  std::unique_lock lock(mutex);
  // Called on a copy and without the lock, so the handler may call back into the client; the mutex
  // can't be locked twice by one thread.
  auto handler = onError;
  lock.unlock();
  if (handler) handler(text);
}

std::shared_ptr<Socket> TCPClient::Current() const {
  std::lock_guard lock(mutex);
  return socket;
}

void TCPClient::Connect(const std::string& ip, int port, std::function<void()> onConnected) {
  if (ip.empty() || port <= 0) return Fail(Concat("IP:", ip, " Port:", port));
  options = {ip, port};
  int attempt;
  {
    std::lock_guard lock(mutex);
    // From here on, the steps of an earlier Connect give up when they next compare their number.
    attempt = ++lastAttempt;
  }
  Addresses known = dnsCache.Find(ip);
  if (!known.empty()) return GetHostAddressesCallback(ip, known, port, attempt, std::move(onConnected));
  Socket::Resolve(ip, [weak = weak_from_this(), ip, port, attempt, onConnected = std::move(onConnected)](
                          const Addresses& addresses, const std::string& failure) {
    // Stored before the client is looked for, so the result serves other clients even if this one
    // is gone.
    if (!addresses.empty()) dnsCache.Store(ip, addresses);
    auto self = weak.lock();
    if (!self) return;
    if (addresses.empty()) return self->Fail(failure.empty() ? "no address of " + ip : failure);
    self->GetHostAddressesCallback(ip, addresses, port, attempt, onConnected);
  });
}

// The list must not be empty; each caller checks that first. One address is taken off per call and
// the rest travels along in the handler, for the next call if this one fails.
void TCPClient::GetHostAddressesCallback(const std::string& ip, Addresses addresses, int port, int attempt,
                                         std::function<void()> onConnected) {
  // The resolver puts first what can be reached from here.
  const std::string address = std::move(addresses.front());
  addresses.erase(addresses.begin());
  auto next = std::make_shared<Socket>();
  std::shared_ptr<Socket> previous;
  {
    std::lock_guard lock(mutex);
    // Compared under the same lock that swaps the socket, so an outdated attempt can't replace the
    // socket of a newer one.
    if (attempt != lastAttempt) return;
    previous = std::exchange(socket, next);
  }
  // The old socket is closed outside the lock, as in Release.
  if (previous) previous->Close();
  dnsCache.Try(ip, address);
  next->Connect(address, port, kTimeOutMilliseconds,
                [weak = weak_from_this(), ip, address, addresses = std::move(addresses), port, attempt,
                 onConnected = std::move(onConnected)](const std::string& failure) {
                  if (failure.empty()) dnsCache.Answered(ip, address);
                  auto self = weak.lock();
                  if (!self) return;
                  if (failure.empty()) {
                    if (onConnected) onConnected();
                  } else if (addresses.empty()) {
                    // Only the failure of the last address is reported; earlier ones just lead to
                    // the next address.
                    self->Fail(failure);
                  } else {
                    // Keeps the attempt number, so a Disconnect or a new Connect in the meantime
                    // ends the series.
                    self->GetHostAddressesCallback(ip, addresses, port, attempt, onConnected);
                  }
                });
}

void TCPClient::Recv(std::function<void(std::string_view)> onRecv) {
  std::shared_ptr<Socket> from = Current();
  if (!from) return;
  // The raw pointer serves only to compare this socket with the current one later; it isn't
  // dereferenced.
  from->Read([weak = weak_from_this(), socket = from.get(), onRecv = std::move(onRecv)](
                 std::string_view bytes, const std::string& failure) {
    if (auto self = weak.lock()) self->OnReceived(socket, bytes, failure, onRecv);
  });
}

void TCPClient::OnReceived(const Socket* from, std::string_view bytes, const std::string& failure,
                           const std::function<void(std::string_view)>& onRecv) {
  std::string reason = failure;
  // No bytes and no failure means that the far end has closed the connection.
  if (reason.empty() && bytes.empty()) {
    Log::Info("recv size=0 ");
    reason = Concat("recv size=0  server disconnect unexpected", connection);
  } else {
    try {
      // The normal way out. An exception from the handler becomes the reason and is treated like a
      // failed read.
      if (reason.empty()) return onRecv(bytes);
    } catch (const std::exception& error) {
      reason = error.what();
    }
    Log::Info("recv failed! ", connection, "::", reason);
  }
  // A socket that has been replaced or released meanwhile ends without a report, so its loss isn't
  // taken for that of the new connection.
  if (from != Current().get()) return;
  // In this order the reason is known when the loss shows.
  Fail(reason);
  // Compares once more, because the handler called by Fail may already have connected anew.
  Release(from);
}

void TCPClient::Send(const std::string& bytes, std::function<void(bool)> onSend) {
  std::shared_ptr<Socket> to = Current();
  if (!to || !to->IsConnected()) return;
  to->Write(bytes, [weak = weak_from_this(), onSend = std::move(onSend)](const std::string& failure) {
    if (!failure.empty()) Log::Error("send failed! ", failure);
    // Called even when the client is gone by now. After a failed write, onSend hears of it first
    // and the error handler second; the socket stays the current one.
    if (onSend) onSend(failure.empty());
    auto self = weak.lock();
    if (self && !failure.empty()) self->Fail(failure);
  });
}

void TCPClient::Disconnect() {
  std::shared_ptr<Socket> current;
  {
    std::lock_guard lock(mutex);
    // Raised even when there is no socket yet, so that a resolution still under way doesn't
    // connect afterwards.
    ++lastAttempt;
    current = socket;
  }
  Release(current.get());
}

void TCPClient::Release(const Socket* which) {
  std::shared_ptr<Socket> old;
  {
    std::lock_guard lock(mutex);
    if (!socket || socket.get() != which) return;
    // Moving leaves the member null, so of several callers only one gets to close the socket.
    old = std::move(socket);
  }
  Log::Info("#NET#SocketClose", connection);
  old->Close();
}

bool TCPClient::IsConnected() const {
  std::shared_ptr<Socket> current = Current();
  return current && current->IsConnected();
}

bool TCPClient::Connected() const {
  std::shared_ptr<Socket> current = Current();
  return current && current->IsAlive();
}

}  // namespace GameBase
