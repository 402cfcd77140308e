// Requests over HTTP. The frame loop moves all of them on once a frame; nothing blocks, and everything is
// used on the main thread.
//
//   HttpRequest request = HttpRequest::Get(url);
//   ... each frame: if (request.IsDone()) use(request.IsSuccess(), request.Body());
//
// Certificates are checked, and redirects lead to http and https only. There is no limit on the whole time
// unless one is set, but a transfer that stands still ends with an error. Destroying a request cancels it.
#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

struct HttpOptions {
  std::chrono::seconds timeout{0};  // 0: none
  std::chrono::seconds stall{30};   // the longest time without a byte
  int64_t maxBytes = 64 << 20;      // a longer body ends the transfer with an error; 0: any length
  std::map<std::string, std::string> headers{};
  // When set, the body goes into this file, which appears once it is complete and the answer was a success.
  std::filesystem::path file{};
};

class HttpRequest {
 public:
  static HttpRequest Get(const std::string& url, HttpOptions options = {});
  static HttpRequest Head(const std::string& url, HttpOptions options = {});

  HttpRequest();  // none; counts as done and failed
  ~HttpRequest();
  HttpRequest(HttpRequest&&) noexcept;
  HttpRequest& operator=(HttpRequest&&) noexcept;

  bool IsDone() const;
  // A whole answer with a status below 400.
  bool IsSuccess() const { return IsDone() && !IsNetworkError() && Status() < 400; }
  bool IsNetworkError() const;  // no answer, or only a part of it
  int Status() const;           // 0 without an answer; known as soon as its body begins
  std::string Error() const;    // "" unless done without success
  const std::string& Body() const;
  std::string TakeBody();  // what has come so far, without a copy; Body goes on after it
  std::map<std::string, std::string> Headers() const;  // names in lower case
  int64_t ReceivedBytes() const;
  int64_t TotalBytes() const;  // -1 while unknown

  // Moves all requests on. Waits up to this long for something to happen; the frame loop doesn't wait.
  static void UpdateAll(std::chrono::milliseconds wait = {});

 private:
  struct Transfer;
  explicit HttpRequest(std::unique_ptr<Transfer> transfer);
  static HttpRequest Start(const std::string& url, HttpOptions options, bool withBody);
  std::unique_ptr<Transfer> transfer;
};

// A value for the query of an address: all but letters, digits and -._~ as %XX.
std::string PercentEncode(std::string_view value);
