/*
 * Packs pictures, sounds and scripts with their bytes unchanged. Pictures and scripts get their
 * bundle by folder, sounds by how their name begins. What can't be read as a picture or parsed as
 * Lua becomes a fault but is added all the same, so one run reports the faults of the other files
 * too.
 */
#include "FilePackers.h"

#include <cctype>
#include <lua.hpp>
#include <map>
#include <memory>

#include "engine/drawing/Canvas.h"

namespace fs = std::filesystem;
using Kind = AssetBundle::Kind;

void PicturePacker::Pack(const PackFolders& folders, BundleSet& bundles,
                         std::vector<std::string>& faults) const {
  fs::path source = folders.source / "content/pictures";
  std::map<fs::path, std::string> atlases;  // the names of their pictures, one a line
  for (const fs::path& file : FilesIn(source, ".png")) {
    std::string name = file.stem().string(), bytes = ReadFile(file);
    fs::path folder = file.parent_path().lexically_relative(source);
    if (!Texture::FromFileBytes(bytes, name)) faults.push_back(file.string() + ": it is no picture");
    bundles.Add(BundleOf("pictures", folder), {name, Kind::Picture, std::move(bytes), file});
    // A picture directly in content/pictures has the relative folder "." and belongs to no atlas.
    // A folder with a.png and b.png collects "a\nb\n", which is added as its atlas below.
    if (folder != ".") atlases[folder] += name + '\n';
  }
  for (std::string_view extension : {".jpg", ".png"}) {
    for (const fs::path& file : FilesIn(folders.build / "content/pictures/files", extension)) {
      bundles.Add("drawn", {file.stem().string(), Kind::Picture, ReadFile(file), file});
    }
  }
  for (auto& [folder, names] : atlases) {
    bundles.Add(BundleOf("pictures", folder),
                {folder.filename().string(), Kind::Atlas, names, source / folder});
  }
}

void SoundPacker::Pack(const PackFolders& folders, BundleSet& bundles, std::vector<std::string>&) const {
  for (const fs::path& file : FilesIn(folders.build / "content/sounds/files", ".wav")) {
    std::string name = file.stem().string();
    std::string bundle = name.starts_with("U_") ? "sounds" : "music";
    bundles.Add(bundle, {name, Kind::Sound, ReadFile(file), file});
    if (name == "music_login") bundles.BuildIn(bundle, name);
  }
}

void ScriptPacker::Pack(const PackFolders& folders, BundleSet& bundles,
                        std::vector<std::string>& faults) const {
  fs::path source = folders.source / "content/scripts";
  std::unique_ptr<lua_State, decltype(&lua_close)> lua(luaL_newstate(), lua_close);
  for (const fs::path& file : FilesIn(source, ".lua")) {
    std::string text = ReadFile(file);
    // The "=" makes Lua show the path as it stands in its messages, and "t" refuses precompiled
    // chunks.
    if (luaL_loadbufferx(lua.get(), text.data(), text.size(), ("=" + file.string()).c_str(), "t") != LUA_OK) {
      faults.push_back(lua_tostring(lua.get(), -1));
    }
    // Drops the parsed chunk or the error message, so the stack doesn't grow from file to file.
    // The message has to be copied before this.
    lua_settop(lua.get(), 0);
    fs::path folder = file.parent_path().lexically_relative(source);
    std::string key = file.lexically_relative(source).replace_extension().generic_string();
    // "ui/Login" becomes "ui@login".
    for (char& letter : key) letter = letter == '/' ? '@' : static_cast<char>(std::tolower(letter));
    bundles.Add(BundleOf("scripts", folder), {key, Kind::Text, std::move(text), file});
  }
}
