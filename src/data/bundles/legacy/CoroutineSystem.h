// Downloads of anything, for scripts and tools. The game's own bundles come by BundleUpdate.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/scene/Component.h"

enum class DownLoadType { IMAGE = 1, BINARY, TXT, BUNDLE, AUDIO, FONT, GZIP };

struct DownLoadRequest {
  std::string tag;
  DownLoadType Type = DownLoadType::TXT;
  std::map<std::string, std::string> headers{};
};

struct DownLoadResponse {
  Value data;  // a Texture, the bytes, a text or an AssetBundle; none for the other types
  std::string tag;
  DownLoadType Type = DownLoadType::TXT;
  int16_t result = 0;  // 1: success
  std::map<std::string, std::string> headers{};
};

class CoroutineSystem : public Component {
  COMPONENT(CoroutineSystem, Component)
 public:
  using Handler = std::function<void(const DownLoadResponse& response)>;
  using TextHandler = std::function<void(const std::string& text)>;

  static CoroutineSystem* Instance();

  // Answers in any case, after some 900 frames at the latest.
  void SyncDownload(std::string url, Handler handler, DownLoadRequest request);
  void LoadFile(std::string url, TextHandler loaded, TextHandler failed);

 protected:
  void OnCreate() override;

 private:
  static Routine Download(std::string url, Handler handler, DownLoadRequest request);
  static Routine LoadJson(std::string url, TextHandler loaded, TextHandler failed);

  inline static Ref<CoroutineSystem> current;
};
