// The whole game from its first frame on, against the stand-ins, for a player who has never played.
#pragma once

#include "engine/device/Display.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/Folders.h"
#include "standin/Standin.h"

class StartedGame {
 public:
  // The folder keeps the player's files, and goes with the game.
  StartedGame(const char* name, std::unique_ptr<Renderer> renderer)
      : folder(std::filesystem::temp_directory_path() / name) {
    Log::SetLevel(Log::Level::Error);
    std::filesystem::remove_all(folder);
    std::filesystem::create_directory(folder);
    Files::SetPersistentFolder(folder);
    Display::Open({.title = "", .isHeadless = true});
    Renderer::Use(std::move(renderer));
    standin = std::make_unique<Standin>(Folders::Bundles(), "");
    standin->Start(0);
    NuvraSettings::accountHosts.fill(standin->account.Address());
    for (auto login = Scenes::LoadAsync("Login"); !login->isDone;) FrameLoop::Step(0);
    standin->phone.Start();
  }
  ~StartedGame() { std::filesystem::remove_all(folder); }
  StartedGame(const StartedGame&) = delete;
  StartedGame& operator=(const StartedGame&) = delete;

 private:
  std::filesystem::path folder;
  std::unique_ptr<Standin> standin;
};
