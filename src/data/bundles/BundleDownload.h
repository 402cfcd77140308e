// Brings one bundle from the server into the cache: fetched, checked against the manifest, stored.
#pragma once

#include <memory>
#include <string>

#include "data/bundles/BundleCache.h"
#include "engine/network/Http.h"

class BundleDownload {
 public:
  explicit BundleDownload(const AssetBundleMeta& bundle);

  // Asked once a frame; moves on.
  bool IsDone();
  // All bytes are here; they are being checked and stored.
  bool HasArrived() const { return storing != nullptr; }
  // What went wrong; empty when the bundle stands in the cache.
  const std::string& Error() const { return error; }
  bool IsWorthRepeating() const { return !storing || storing->isWritable; }
  int64_t ReceivedBytes() const;
  const std::string& Url() const { return url; }

 private:
  bool Fail(std::string reason);

  AssetBundleMeta bundle;
  std::string url;
  HttpRequest request;
  std::shared_ptr<BundleCache::Storing> storing;
  std::string error;
  bool isDone = false;
};
