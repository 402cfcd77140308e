/*
 * Answers GET and HEAD requests from the bytes that a connection has gathered. OnData cuts one
 * complete head after another out of them, has Serve choose the reply, and sends it with its
 * length. Serve notes the request first, then looks at the forced failure, the fixed answers and
 * the routes, in that order. The public methods reach this shared state through Do, so that they
 * don't collide with a request being served.
 */
#include "standin/HttpServer.h"

#include <charconv>
#include <sstream>
#include <stdexcept>

#include "engine/values/Log.h"

namespace {

constexpr size_t LargestHead = 64 * 1024;
constexpr size_t RequestsKept = 200;

int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

// "%41" becomes 4 * 16 + 1 = 65, the letter A. A percent sign without two hex digits after it
// stays as it is, and so does a plus sign.
std::string Decode(std::string_view text) {
  std::string result;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '%' && i + 2 < text.size() && HexDigit(text[i + 1]) >= 0 && HexDigit(text[i + 2]) >= 0) {
      result += static_cast<char>(HexDigit(text[i + 1]) * 16 + HexDigit(text[i + 2]));
      i += 2;
    } else {
      result += text[i];
    }
  }
  return result;
}

HttpServer::Request Parse(std::string_view target) {
  size_t mark = target.find('?');
  HttpServer::Request request;
  request.path = Decode(target.substr(0, mark));
  if (mark == std::string_view::npos) return request;
  std::istringstream pairs{std::string(target.substr(mark + 1))};
  for (std::string pair; std::getline(pairs, pair, '&');) {
    size_t equals = pair.find('=');
    // A pair without "=" is a key with an empty value. Splitting comes before decoding, so an
    // encoded "&" or "=" stays inside its key or value. The last of several equal keys wins.
    std::string value = equals == std::string::npos ? "" : Decode(std::string_view(pair).substr(equals + 1));
    request.query[Decode(std::string_view(pair).substr(0, equals))] = value;
  }
  return request;
}

// Where the part begins that a request wants: "Range: bytes=100-". 0 for the whole.
size_t RangeIn(std::string_view head) {
  constexpr std::string_view kRange = "\r\nRange: bytes=";
  size_t found = head.find(kRange), from = 0;
  if (found == head.npos) return 0;
  head.remove_prefix(found + kRange.size());
  // The number ends at the dash, so "100-" gives 100. Where no digit follows, as in "bytes=-5",
  // from stays 0 and the whole is sent.
  std::from_chars(head.data(), head.data() + head.size(), from);
  return from;
}

std::string Reason(int status) {
  switch (status) {
    case 200:
      return "OK";
    case 206:
      return "Partial Content";
    case 404:
      return "Not Found";
    case 405:
      return "Method Not Allowed";
    case 500:
      return "Internal Server Error";
    default:
      return "Status";
  }
}

}  // namespace

void HttpServer::FailWith(int status) {
  Do([&] { failure = status; });
}

void HttpServer::Answer(const std::string& path, Reply reply) {
  Do([&] { fixed[path] = std::move(reply); });
}

std::vector<HttpServer::Request> HttpServer::Seen() {
  return Do([&] { return seen; });
}

void HttpServer::OnData(Connection& connection) {
  std::string& received = connection.received;
  // Several requests may have arrived together, and each is answered in turn. A head that isn't
  // complete stays in received until more data comes.
  for (size_t end; (end = received.find("\r\n\r\n")) != std::string::npos;) {
    std::istringstream line(received.substr(0, received.find("\r\n")));
    const size_t from = RangeIn(std::string_view(received).substr(0, end));
    received.erase(0, end + 4);
    std::string method, target;
    line >> method >> target;
    bool known = method == "GET" || method == "HEAD";
    Reply reply = known ? Serve(target) : Reply{405, "", "text/plain"};
    // With 1000 bytes and a start of 100, the last 900 go out as 206. A start at or past the end
    // leaves the whole body and its 200.
    if (from > 0 && from < reply.body.size() && reply.status == 200) {
      reply.status = 206;
      reply.body.erase(0, from);
    }
    std::string head = "HTTP/1.1 " + std::to_string(reply.status) + " " + Reason(reply.status) +
                       "\r\nContent-Type: " + reply.type +
                       "\r\nContent-Length: " + std::to_string(reply.body.size()) +
                       (known ? "" : "\r\nConnection: close") + "\r\n\r\n";
    // HEAD gets the same head as GET, with the length of the body that is left out.
    connection.Send(method == "HEAD" ? head : head + reply.body);
    // The body of a request that isn't served would be read as the next request.
    if (!known) return connection.Finish();
  }
  if (received.size() > LargestHead) throw std::runtime_error("a request without an end");
}

HttpServer::Reply HttpServer::Serve(const std::string& target) {
  Request request = Parse(target);
  if (seen.size() == RequestsKept) seen.erase(seen.begin());
  seen.push_back(request);
  if (failure != 0) return {failure, "", "text/plain"};
  if (auto reply = fixed.find(request.path); reply != fixed.end()) return reply->second;
  // The first route that fits wins, so a narrow path must stand before a wider one that ends in
  // "/". The paths must not be empty, because of back().
  for (const auto& [path, handler] : routes) {
    bool below = path.back() == '/' && request.path.starts_with(path);
    if (!below && request.path != path) continue;
    try {
      return handler(request);
    } catch (const std::exception& error) {
      Log::Warning(name, ": ", request.path, ": ", error.what());
      return {500, "", "text/plain"};
    }
  }
  Log::Warning(name, ": nothing at ", request.path);
  return {404, "", "text/plain"};
}
