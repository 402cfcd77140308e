/*
 * Moves one download through its stages whenever IsDone is asked: the request, then the storing on
 * the file worker, then the notes in the cache. Nothing goes on to the next stage unless somebody
 * keeps asking.
 */
#include "data/bundles/BundleDownload.h"

#include "data/bundles/AssetManifest.h"
#include "data/bundles/Bundle.h"
#include "engine/values/Log.h"

BundleDownload::BundleDownload(const AssetBundleMeta& bundle)
    : bundle(bundle), url(AssetManifest::ServerAddress("assets/" + bundle.name)) {
  Log::Info("下载文件：", url);
  HttpOptions options;
  if (bundle.size > 0) options.maxBytes = bundle.size;
  request = HttpRequest::Get(url, options);
}

int64_t BundleDownload::ReceivedBytes() const {
  return storing ? bundle.size : request.ReceivedBytes();
}

// A failure counts as done too, so callers have to look at Error() after IsDone().
bool BundleDownload::Fail(std::string reason) {
  error = std::move(reason);
  Log::Error(url, "::", error);
  return isDone = true;
}

bool BundleDownload::IsDone() {
  if (isDone) return true;
  if (!storing) {
    if (!request.IsDone()) return false;
    if (!request.IsSuccess()) return Fail(request.Error());
    // The body is moved out, so this source can be called once; from here on ReceivedBytes tells
    // the manifest's size.
    storing = BundleCache::Store(bundle, [body = request.TakeBody()]() mutable { return std::move(body); });
  }
  if (!storing->task->IsDone()) return false;
  if (!storing->error.empty()) return Fail(storing->error);
  BundleCache::SetHash(bundle.name, bundle.hashValue);
  BundleCache::SetChecked(bundle.name, storing->written);
  BundleCache::Save();
  Bundles::Forget(bundle.name);  // here, since the update may end before it comes to this one
  return isDone = true;
}
