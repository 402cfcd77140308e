// Downloads that go on where they were broken off, and the list of what has been downloaded.
//
// For tools that fetch large single files. The game's own bundles come by BundleUpdate.
#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/network/Http.h"

class AssetDownload {
 public:
  enum State { HeadRequest, BodyRequest, FinishRequest, Completed };

  AssetDownload(std::string url, std::filesystem::path savePath, std::string version = {})
      : url(std::move(url)), savePath(std::move(savePath)), version(std::move(version)) {}

  static std::shared_ptr<AssetDownload> Create(std::string url, std::filesystem::path savePath) {
    return std::make_shared<AssetDownload>(std::move(url), std::move(savePath));
  }

  void Start();
  void Step();  // once a frame
  void Stop();

  const std::string url;
  const std::filesystem::path savePath;
  const std::string version;
  bool isDone = false;
  State state = HeadRequest;
  std::string error;
  float progress = 0;
  int64_t maxlen = 0, len = 0;  // bytes of the whole (-1: unknown), and on disk

 private:
  void AskForTheRest();
  void WriteBuffer(const std::string& received);

  ::HttpRequest request;
  std::ofstream fs;
};

// One download after the other.
class AutoDownload {
 public:
  enum State { Wait, Checking, Downloading, Done, Error };

  AutoDownload() = default;
  AutoDownload(const AutoDownload&) = delete;
  static std::shared_ptr<AutoDownload> Create() { return std::make_shared<AutoDownload>(); }
  void Add(std::string url, std::filesystem::path savePath);
  void Start();
  void Step();  // once a frame

  State state = Wait;
  const std::vector<std::unique_ptr<AssetDownload>>& Downloads() const { return _downloads; }

 private:
  size_t _downloadIndex = 0;
  std::vector<std::unique_ptr<AssetDownload>> _downloads;
};

// Versions by key, kept in a text file with a line "key=version" each.
struct DownloadVersions {
  static std::filesystem::path File();
  static void Load();
  static bool Save();
  static void Clear() { data.clear(); }
  static void set(const std::string& key, const std::string& version) { data[key] = version; }
  static std::string get(const std::string& key);  // empty for an unknown one

  inline static std::map<std::string, std::string> data;
};
