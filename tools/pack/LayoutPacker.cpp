/*
 * Adds each layout to the bundle of its folder, then finds out which bundles need each other. A
 * layout includes another when an element in it bears the other's name. So all files are read into
 * one map before any is searched, and circles are ruled out before the layouts are built to
 * collect their faults.
 */
#include "LayoutPacker.h"

#include <map>
#include <pugixml.hpp>
#include <set>

#include "engine/scene/Layout.h"
#include "engine/scene/SceneObject.h"

namespace fs = std::filesystem;

namespace {

struct Source {
  std::string text, bundle;
  fs::path file;
  std::set<std::string> included;
};
using Sources = std::map<std::string, Source>;

// Looks at the elements below `node`, at any depth, but not at `node` itself.
void FindIncluded(const Sources& layouts, pugi::xml_node node, std::set<std::string>& included) {
  for (pugi::xml_node child : node.children()) {
    if (layouts.count(child.name())) included.insert(child.name());
    FindIncluded(layouts, child, included);
  }
}

// Searches depth first for a way from `layout` to `wanted`. `seen` lets each layout be entered
// once, so the search also ends when it meets a circle that `wanted` is no part of. at() finds
// each name, as `included` holds only keys of the map.
bool Includes(const Sources& layouts, const std::string& layout, const std::string& wanted,
              std::set<std::string>& seen) {
  for (const std::string& name : layouts.at(layout).included) {
    if (name == wanted || (seen.insert(name).second && Includes(layouts, name, wanted, seen))) return true;
  }
  return false;
}

// What the start-up shows before any bundle has come.
bool IsBuiltIn(const std::string& bundle) {
  // "layouts_ui_shop" is built in, "layouts_ui_hud" and what lies below it is not. Bundles of
  // script layouts begin with "script_layouts" and never match.
  return bundle.starts_with("layouts_startup") || bundle.starts_with("layouts_core") ||
         (bundle.starts_with("layouts_ui") && !bundle.starts_with("layouts_ui_hud"));
}

}  // namespace

void LayoutPacker::Pack(const PackFolders& folders, BundleSet& bundles,
                        std::vector<std::string>& faults) const {
  Sources layouts;
  constexpr struct {
    const char *folder, *kind;
  } kRoots[] = {{"src", "layouts"}, {"content/scripts", "script_layouts"}};
  for (auto [folder, kind] : kRoots) {
    fs::path source = folders.source / folder;
    for (const fs::path& file : FilesIn(source, ".xml")) {
      std::string bundle = BundleOf(kind, file.parent_path().lexically_relative(source));
      std::string name = file.stem().string();
      bundles.Add(bundle, {name, AssetBundle::Kind::Layout, ReadFile(file), file});
      // Of two layouts with the same name the map keeps the first, and src is read before the
      // scripts.
      layouts.emplace(name, Source{ReadFile(file), bundle, file, {}});
    }
  }
  for (auto& [name, layout] : layouts) {
    pugi::xml_document document;
    document.load_string(layout.text.c_str());
    FindIncluded(layouts, document.document_element(), layout.included);
    layout.included.erase(name);  // in its own file the name means the class
  }
  for (auto& [name, layout] : layouts) {
    std::set<std::string> seen;
    if (!Includes(layouts, name, name, seen)) continue;
    faults.push_back(layout.file.string() + ":1: it includes itself");
    return;  // building it would never end
  }

  // Gives Layout the texts of included layouts from the map. It refers to the local map, so it is
  // taken back at the end.
  Layout::SetSource([&](std::string_view name) -> std::optional<std::string> {
    auto found = layouts.find(std::string(name));
    return found == layouts.end() ? std::nullopt : std::optional(found->second.text);
  });
  for (auto& [name, layout] : layouts) {
    std::vector<std::string> found;
    // Only the faults matter, so the built object is destroyed at once.
    if (SceneObject* built = Layout::Build(layout.text, name, found)) built->DestroyNow();
    // The layout's name at the front of the fault gives way to the path of its file.
    for (const std::string& fault : found) faults.push_back(layout.file.string() + fault.substr(name.size()));
    for (const std::string& included : layout.included) {
      const std::string& needed = layouts.at(included).bundle;
      // Layouts in the same bundle need no connection.
      if (needed != layout.bundle) bundles.Connect(layout.bundle, needed);
    }
    if (IsBuiltIn(layout.bundle)) bundles.BuildIn(layout.bundle, name);
  }
  Layout::SetSource(nullptr);
}
