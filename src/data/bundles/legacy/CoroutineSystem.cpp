/*
 * Fetches a URL in a routine that looks at the request once a frame, then hands the outcome to a
 * callback. SyncDownload turns the body into the kind of content asked for and gives up after a
 * while; LoadFile passes on plain text and waits as long as the request takes.
 */
#include "data/bundles/legacy/CoroutineSystem.h"

#include "engine/drawing/Canvas.h"
#include "engine/files/AssetBundle.h"
#include "engine/network/Http.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(CoroutineSystem)
SCRIPT_CLASS(CoroutineSystem, Instance, SyncDownload, LoadFile)
SCRIPT_CLASS(DownLoadType, IMAGE, BINARY, TXT, BUNDLE, AUDIO, FONT, GZIP)
SCRIPT_CLASS(DownLoadRequest, tag, Type, headers)
SCRIPT_CLASS(DownLoadResponse, data, tag, Type, result, headers)

static Value ContentOf(DownLoadType type, const std::string& body, const std::string& url) {
  if (type == DownLoadType::IMAGE) return Texture::FromFileBytes(body, url);
  if (type == DownLoadType::BINARY || type == DownLoadType::TXT) return body;
  // AUDIO, FONT and GZIP get no data, though the response still reports success.
  if (type != DownLoadType::BUNDLE) return {};
  // Open takes over the buffer it is given, so the body is copied into one of its own.
  auto bytes = std::make_unique_for_overwrite<char[]>(body.size());
  body.copy(bytes.get(), body.size());
  std::string error;
  return AssetBundle::Open(std::move(bytes), body.size(), error);
}

CoroutineSystem* CoroutineSystem::Instance() {
  if (!current) Log::Error("you should put it on gameobject in scene!");
  return current;
}

void CoroutineSystem::OnCreate() {
  // The first component stays the instance; a second one destroys its own object.
  if (current) return object->Destroy();
  current = this;
  object->isLasting = true;
}

void CoroutineSystem::SyncDownload(std::string url, Handler handler, DownLoadRequest request) {
  StartRoutine(Download(std::move(url), std::move(handler), std::move(request)));
}

void CoroutineSystem::LoadFile(std::string url, TextHandler loaded, TextHandler failed) {
  Routines::Start(nullptr, LoadJson(std::move(url), std::move(loaded), std::move(failed)));
}

// The parameters are taken by value because the routine outlives the call that started it.
Routine CoroutineSystem::Download(std::string url, Handler handler, DownLoadRequest request) {
  constexpr float TIME_OUT = 30, kFrame = 0.033f;
  HttpOptions options;
  options.headers = request.headers;
  HttpRequest web = HttpRequest::Get(url, options);
  float timer = 0;
  // The timer adds a fixed 0.033 a frame and reads no clock: about 910 frames, some 15 seconds at
  // 60 frames a second.
  for (; timer < TIME_OUT && !web.IsDone(); timer += kFrame) co_await NextFrame();

  DownLoadResponse response;
  response.tag = request.tag;
  response.Type = request.Type;
  if (web.IsSuccess()) {
    response.result = 1;
    response.data = ContentOf(request.Type, web.Body(), url);
    response.headers = web.Headers();
    // A timeout reaches neither branch: nothing is logged, and the handler gets result 0 without
    // data.
    Log::Warning("download from=>", url, "costime=>", timer);
  } else if (web.IsDone()) {
    Log::Error(url, web.Error());
  }
  if (handler) handler(response);
}

Routine CoroutineSystem::LoadJson(std::string url, TextHandler loaded, TextHandler failed) {
  HttpRequest web = HttpRequest::Get(url);
  while (!web.IsDone()) co_await NextFrame();
  // One of the two is called, never both; an empty one is skipped.
  const TextHandler& handler = web.IsSuccess() ? loaded : failed;
  if (handler) handler(web.IsSuccess() ? web.Body() : web.Error());
}
