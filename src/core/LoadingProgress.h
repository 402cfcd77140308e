#pragma once

// The steps of the start-up, as the loading panel shows them.
enum class LoadingProgress {
  INIT_SDK = 1,
  CONNECT_SERVERLIST,
  LOAD_BUNDLE_CONFIG,
  COPY_FILE,
  DOWNLOAD,
  LOAD_CONFIG,
  LOAD_LUA,
  CONNECT_GAMESERVER,
  CONNECT_LOGINACCOUNT,
  LOAD_SCENE,
};
