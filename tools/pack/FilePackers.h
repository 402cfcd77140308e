// Content that is packed as it is: pictures, sounds and scripts.
#pragma once

#include "ContentPacker.h"

// content/pictures/: each is a sprite of its file's name; a folder is an atlas of all that lie in it.
class PicturePacker : public ContentPacker {
 public:
  void Pack(const PackFolders& folders, BundleSet& bundles, std::vector<std::string>& faults) const override;
};

// The composed sounds.
class SoundPacker : public ContentPacker {
 public:
  void Pack(const PackFolders& folders, BundleSet& bundles, std::vector<std::string>& faults) const override;
};

// content/scripts/: the module "ui.login" is ui/login.lua. Each is parsed, not run.
class ScriptPacker : public ContentPacker {
 public:
  void Pack(const PackFolders& folders, BundleSet& bundles, std::vector<std::string>& faults) const override;
};
