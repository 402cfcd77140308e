/*
 * Fetches files in steps driven from outside, once a frame. A download first asks for the headers,
 * compares the full length with what is on disk, and then requests the rest, writing each piece as
 * it comes. AutoDownload runs a list of them in order and stops at the first error.
 * DownloadVersions is a separate map in memory, which reaches its text file only through Save.
 */
#include "data/bundles/legacy/AssetDownload.h"

#include "engine/files/Files.h"
#include "engine/script/ScriptClass.h"
#include "engine/text/Text.h"
#include "engine/values/Concat.h"

SCRIPT_CLASS(AssetDownload, Create, Start, Step, Stop, url, version, isDone, state, error, progress, maxlen,
             len)
SCRIPT_CLASS(AutoDownload, Create, Add, Start, Step, state)
SCRIPT_CLASS(DownloadVersions, Load, Save, Clear, set, get)

// Ranges count the bytes as they lie on the server.
static HttpOptions Plain() {
  HttpOptions options;
  options.headers["Accept-Encoding"] = "identity";
  return options;
}

void AssetDownload::Start() {
  state = HeadRequest;
  isDone = false;
  progress = 0;
  request = ::HttpRequest::Head(url, Plain());
}

void AssetDownload::Step() {
  if (isDone) return;
  // FinishRequest lasts until the next step, so isDone comes one step after the last byte.
  if (state == FinishRequest) {
    state = Completed;
    isDone = true;
    return;
  }
  if (state == BodyRequest) WriteBuffer(request.TakeBody());
  // isDone is tested again because a failed write in WriteBuffer stops the download and drops the
  // request.
  if (isDone || !request.IsDone()) return;
  error = request.Error();
  if (!error.empty()) {
    fs.close();
    isDone = true;  // the next start goes on with what there is
  } else if (state == HeadRequest) {
    AskForTheRest();
  } else {
    fs.close();
    state = FinishRequest;
  }
}

void AssetDownload::Stop() {
  request = {};
  fs.close();
  isDone = true;
}

void AssetDownload::AskForTheRest() {
  maxlen = Text::Parse<int64_t>(request.Headers()["content-length"]).value_or(-1);
  Files::CreateFolder(savePath.parent_path());
  std::error_code none;
  len = Files::Exists(savePath) ? static_cast<int64_t>(std::filesystem::file_size(savePath, none)) : 0;
  // With 1000 bytes on disk of 1000, no body is requested. An unknown length, -1, never matches.
  if (len == maxlen) {
    state = FinishRequest;
    return;
  }
  HttpOptions options = Plain();
  options.maxBytes = std::max<int64_t>(maxlen, 0);
  if (len > maxlen) len = 0;  // that is no part of it
  // With 300 bytes on disk of 1000 this is "bytes=300-", and the answer is appended.
  if (len > 0) options.headers["Range"] = Concat("bytes=", len, "-");
  request = ::HttpRequest::Get(url, options);
  state = BodyRequest;
}

void AssetDownload::WriteBuffer(const std::string& received) {
  constexpr int kPartOfIt = 206, kFirstError = 400;
  // The body of an error answer must not end up in the file.
  if (received.empty() || request.Status() >= kFirstError) return;
  // Opened only with the first bytes, when the status tells whether to append or to start over.
  if (!fs.is_open()) {
    // A server that sends all of it again gets a new file.
    bool goesOn = request.Status() == kPartOfIt;
    if (!goesOn) len = 0;
    fs.open(savePath, std::ios::binary | (goesOn ? std::ios::app : std::ios::trunc));
  }
  // Flushed each time, so that the size on disk, from which a later start resumes, keeps up with
  // `len`.
  fs << received << std::flush;
  if (!fs) {
    error = Concat(savePath.native(), " can't be written");
    return Stop();
  }
  len += static_cast<int64_t>(received.size());
  progress = maxlen > 0 ? static_cast<float>(len) / static_cast<float>(maxlen) : 0;
}

void AutoDownload::Add(std::string url, std::filesystem::path savePath) {
  _downloads.push_back(std::make_unique<AssetDownload>(std::move(url), std::move(savePath)));
}

void AutoDownload::Start() {
  // Begins with the first download again, even after an error; files already whole need only their
  // header request.
  _downloadIndex = 0;
  state = _downloads.empty() ? Done : Downloading;
  if (state == Downloading) _downloads[0]->Start();
}

void AutoDownload::Step() {
  if (state != Downloading) return;
  AssetDownload& current = *_downloads[_downloadIndex];
  current.Step();
  if (!current.isDone) return;
  if (!current.error.empty()) {
    // The index stays at the failed download, and those behind it aren't started.
    state = Error;
  } else if (++_downloadIndex == _downloads.size()) {
    state = Done;
  } else {
    _downloads[_downloadIndex]->Start();
  }
}

std::filesystem::path DownloadVersions::File() {
  return Files::PersistentFolder() / "cache/download.txt";
}

void DownloadVersions::Load() {
  data.clear();
  std::string text = Files::Read(File()).value_or("");
  for (std::string_view line : Text::Split(text, '\n')) {
    auto parts = Text::Split(line, '=');
    // Keys and versions can't contain "=": "a=b=c" is read as version "b" of "a". Of two lines
    // with the same key, the first counts.
    if (parts.size() >= 2) data.emplace(parts[0], parts[1]);
  }
}

bool DownloadVersions::Save() {
  std::string text;
  for (auto& [key, version] : data) text += Concat(key, "=", version, "\n");
  return Files::Write(File(), text);
}

std::string DownloadVersions::get(const std::string& key) {
  auto found = data.find(key);
  return found == data.end() ? "" : found->second;
}
