// The game's own tables, read from content/ without a pack.
#pragma once

#include "data/ConfigLoader.h"
#include "standin/Folders.h"

inline void LoadGameTables() {
  ConfigLoader::source = ConfigLoader::FromFolder(Folders::Tables());
  ConfigLoader::instance().Clear();
  ConfigLoader::instance().LoadAllConfig();
  ConfigLoader::instance().LoadConfigList();
}
