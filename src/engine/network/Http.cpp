/*
 * Runs HTTP transfers side by side on one curl multi handle, without a thread of its own. Start
 * prepares a Transfer and adds its handle; UpdateAll then drives all of them, while curl calls
 * Write with the bytes for memory or for a part file. When curl reports the end, UpdateAll
 * detaches the handle and Finish settles status, error and file. The multi handle and the two
 * variables beside it are shared without a lock, so calls from several threads would collide.
 */
#include "engine/network/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstdio>

#include "engine/files/Files.h"
#include "engine/values/Log.h"

namespace {

// Lives as long as the process, so that connections are used again.
CURLM* Multi() {
  // The initializer runs once, at the first call, and puts curl's global set-up before its first
  // handle.
  static CURLM* multi = [] {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    return curl_multi_init();
  }();
  return multi;
}

// Must match the handles added and removed, since UpdateAll does nothing at 0.
int running = 0;       // transfers that the multi handle holds
bool hasCome = false;  // something, in the last turn

void Detach(CURL* handle) {
  curl_multi_remove_handle(Multi(), handle);
  --running;
}

}  // namespace

// What one request owns. Curl keeps plain pointers to it and to its error buffer, so it must stay
// at one address: moving an HttpRequest moves only the pointer to it.
struct HttpRequest::Transfer {
  CURL* handle = curl_easy_init();
  HttpOptions options;
  std::filesystem::path partFile;
  std::FILE* file = nullptr;
  std::string body;
  std::string error;
  curl_slist* headers = nullptr;
  char curlError[CURL_ERROR_SIZE] = "";
  // Unpacked bytes, including those that TakeBody has already handed out.
  int64_t written = 0;
  int status = 0;
  bool isDone = false;
  bool isNetworkError = false;

  ~Transfer() {
    // Once done, a transfer has left the multi handle or never entered it; detaching it again
    // would put the count wrong. One that still runs must leave before its handle is cleaned up.
    if (!isDone) Detach(handle);
    curl_easy_cleanup(handle);
    // Curl doesn't copy this list, so it has to outlive the handle's use of it.
    curl_slist_free_all(headers);
    // Drops the part file of a cancelled request. After Finish the file is already closed and this
    // does nothing.
    CloseFile(false);
  }

  // Any return other than count makes curl end the transfer with an error, so a short fwrite on a
  // full disk stops it too.
  static size_t Write(char* bytes, size_t, size_t count, void* self) {
    auto* transfer = static_cast<Transfer*>(self);
    hasCome = true;
    transfer->written += static_cast<int64_t>(count);
    if (transfer->IsTooLong()) return CURL_WRITEFUNC_ERROR;
    if (transfer->file) return std::fwrite(bytes, 1, count, transfer->file);
    if (transfer->body.empty()) transfer->MakeRoom();
    transfer->body.append(bytes, count);
    return count;
  }

  // For the whole answer, if the server tells its length. A false one mustn't take all memory.
  void MakeRoom() {
    constexpr curl_off_t kMost = 64 << 20;
    curl_off_t length = 0;
    curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    // An unknown length is -1 and reserves nothing; a claimed 10 GB reserves 64 MiB, and the body
    // grows from there as bytes arrive.
    body.reserve(static_cast<size_t>(std::clamp<curl_off_t>(length, 0, kMost)));
  }

  // Counted here, as a packed answer grows when it is unpacked.
  bool IsTooLong() const { return options.maxBytes > 0 && written > options.maxBytes; }

  bool OpenFile() {
    if (options.file.empty()) return true;
    partFile = options.file;
    // Appends to the name itself: a/b.json becomes a/b.json.part, in the same folder, so that the
    // later rename stays within one file system.
    partFile += ".part";
    if (Files::CreateFolder(partFile.parent_path())) file = std::fopen(partFile.c_str(), "wb");
    return file != nullptr;
  }

  // Keeps the file under its own name, or drops what there is of it.
  bool CloseFile(bool keep) {
    if (!file) return true;
    // Closing comes first in the condition, as it must happen in either case. It also writes out
    // buffered bytes, so its failure means an incomplete file.
    bool isKept = std::fclose(file) == 0 && keep;
    file = nullptr;
    std::error_code failure;
    if (isKept) std::filesystem::rename(partFile, options.file, failure);
    if (!isKept || failure) std::remove(partFile.c_str());
    return isKept && !failure;
  }

  void Fail(std::string reason) {
    isDone = isNetworkError = true;
    error = std::move(reason);
  }

  void Finish(CURLcode result) {
    long code = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &code);
    status = static_cast<int>(code);
    isDone = true;
    // Asked before the result, because stopping in Write reaches this point as a mere write error
    // of curl's, which wouldn't tell the reason.
    if (IsTooLong()) {
      Fail(Concat("the answer is longer than ", options.maxBytes, " bytes"));
    } else if (result != CURLE_OK) {
      Fail(*curlError ? curlError : curl_easy_strerror(result));
    } else if (status >= 400) {
      // An answer did arrive, so this isn't a network error, and a body held in memory stays
      // readable.
      error = Concat("the server answered with status ", status);
    }
    bool isSuccess = error.empty();
    // The second condition keeps an earlier reason from being replaced: CloseFile also returns
    // false when it was told to drop the file.
    if (!CloseFile(isSuccess) && isSuccess) Fail(Concat(options.file.native(), " can't be written"));
  }
};

// Defaulted here, where Transfer is complete: the unique_ptr needs its destructor.
HttpRequest::HttpRequest() = default;
HttpRequest::HttpRequest(std::unique_ptr<Transfer> transfer) : transfer(std::move(transfer)) {}
HttpRequest::~HttpRequest() = default;
HttpRequest::HttpRequest(HttpRequest&&) noexcept = default;
HttpRequest& HttpRequest::operator=(HttpRequest&&) noexcept = default;

HttpRequest HttpRequest::Get(const std::string& url, HttpOptions options) {
  return Start(url, std::move(options), true);
}
HttpRequest HttpRequest::Head(const std::string& url, HttpOptions options) {
  return Start(url, std::move(options), false);
}

// Returns a request that is under way, or one that has already failed if its file can't be opened.
HttpRequest HttpRequest::Start(const std::string& url, HttpOptions options, bool withBody) {
  // Comes before the Transfer, whose first member creates an easy handle and needs curl's global
  // set-up.
  CURLM* multi = Multi();
  auto transfer = std::make_unique<Transfer>();
  transfer->options = std::move(options);
  if (!transfer->OpenFile()) {
    // Marks it done, so the destructor won't detach a handle that was never added.
    transfer->Fail(Concat(transfer->options.file.native(), " can't be written"));
    return HttpRequest(std::move(transfer));
  }
  // Each turn takes up to a hundred such pieces of every transfer. With larger ones the start of a small
  // request beside a large one would take longer than a frame.
  constexpr long kPiece = 2048;
  CURL* handle = transfer->handle;
  curl_easy_setopt(handle, CURLOPT_BUFFERSIZE, kPiece);
  curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
  curl_easy_setopt(handle, CURLOPT_NOBODY, withBody ? 0L : 1L);
  // Lets UpdateAll find the Transfer again from the bare handle in curl's message.
  curl_easy_setopt(handle, CURLOPT_PRIVATE, transfer.get());
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Transfer::Write);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
  curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, transfer->curlError);
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // cancelling doesn't wait for a name look-up
  curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
  curl_easy_setopt(handle, CURLOPT_TIMEOUT, static_cast<long>(transfer->options.timeout.count()));
  for (auto& [name, value] : transfer->options.headers) {
    transfer->headers = curl_slist_append(transfer->headers, Concat(name, ": ", value).c_str());
  }
  curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer->headers);
  long stall = static_cast<long>(transfer->options.stall.count());
  curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, stall);
  // Together with the next option: less than 1 byte a second for the stall time, 30 seconds by
  // default, ends the transfer.
  curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, stall);
  curl_multi_add_handle(multi, handle);
  ++running;
  int left = 0;
  // This drives the other transfers too. Ends are only read in UpdateAll, so even a failure at
  // once shows there.
  curl_multi_perform(multi, &left);  // it leaves now, not in the next frame
  return HttpRequest(std::move(transfer));
}

void HttpRequest::UpdateAll(std::chrono::milliseconds wait) {
  if (running == 0) return;
  CURLM* multi = Multi();
  // Returns early as soon as a connection has something to do.
  if (wait.count() > 0) curl_multi_poll(multi, nullptr, 0, static_cast<int>(wait.count()), nullptr);
  // One turn takes a small part of what has come: with no more of them a frame, a fast line would be slow.
  constexpr std::chrono::milliseconds kLongest{1};
  const auto start = std::chrono::steady_clock::now();
  do {
    hasCome = false;
    int left = 0;
    curl_multi_perform(multi, &left);
    while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      CURL* handle = message->easy_handle;
      CURLcode result = message->data.result;  // the message goes with the handle
      Transfer* transfer = nullptr;
      curl_easy_getinfo(handle, CURLINFO_PRIVATE, &transfer);
      // Detached before Finish sets isDone, which tells the destructor that this has been done.
      Detach(handle);
      transfer->Finish(result);
    }
  } while (hasCome && std::chrono::steady_clock::now() - start < kLongest);
}

bool HttpRequest::IsDone() const {
  return !transfer || transfer->isDone;
}
bool HttpRequest::IsNetworkError() const {
  return !transfer || transfer->isNetworkError;
}
int HttpRequest::Status() const {
  // Finish has stored the status of a done transfer; a running one asks curl, which gives 0 before
  // an answer.
  if (!transfer || transfer->isDone) return transfer ? transfer->status : 0;
  long code = 0;
  curl_easy_getinfo(transfer->handle, CURLINFO_RESPONSE_CODE, &code);
  return static_cast<int>(code);
}
std::string HttpRequest::Error() const {
  return transfer ? transfer->error : "no request";
}

const std::string& HttpRequest::Body() const {
  static const std::string none;
  return transfer ? transfer->body : none;
}

std::string HttpRequest::TakeBody() {
  return transfer ? std::move(transfer->body) : "";
}

std::map<std::string, std::string> HttpRequest::Headers() const {
  std::map<std::string, std::string> headers;
  curl_header* header = nullptr;
  // The -1 asks for the last answer, so headers of redirects on the way don't mix in. Of several
  // with the same name, the last value stays.
  while (transfer && (header = curl_easy_nextheader(transfer->handle, CURLH_HEADER, -1, header))) {
    std::string name = header->name;
    for (char& letter : name) letter = static_cast<char>(std::tolower(letter));
    headers[name] = header->value;
  }
  return headers;
}

int64_t HttpRequest::ReceivedBytes() const {
  curl_off_t bytes = 0;
  // Curl's own count, which goes on when the body is taken or goes into a file.
  if (transfer) curl_easy_getinfo(transfer->handle, CURLINFO_SIZE_DOWNLOAD_T, &bytes);
  return bytes;
}

int64_t HttpRequest::TotalBytes() const {
  curl_off_t bytes = -1;
  if (transfer) curl_easy_getinfo(transfer->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &bytes);
  return bytes;
}

std::string PercentEncode(std::string_view value) {
  if (value.empty()) return {};  // whose length of 0 would mean one that isn't known
  // The view needn't end in a zero, so its size is passed along. The result is curl's memory and
  // goes back through curl_free: "a b" gives "a%20b".
  const std::unique_ptr<char, decltype(&curl_free)> encoded(
      curl_easy_escape(nullptr, value.data(), static_cast<int>(value.size())), curl_free);
  return encoded ? encoded.get() : "";
}
