// Switches between scenes. A scene is the layout named after it with "Scene" behind: "City" is CityScene.xml.
//
// The new objects replace all roots that aren't lasting. They appear no sooner than in the next frame, after
// its messages; the load is done one frame after their start hooks.
#pragma once

#include <memory>
#include <string>

class Scenes {
 public:
  struct Loading {
    float progress = 0;  // to 1
    bool isDone = false;
    bool hasFailed = false;  // there is no such scene; the old one stays
  };
  static std::shared_ptr<const Loading> LoadAsync(const std::string& name);

  // The scene whose objects stand now; none before the first load.
  static const std::string& Current();
};
