/*
 * Keeps one tree of folders and assets for each DBType, filled through Add, which makes missing
 * folders on the way. The items list owns what is added, while the tree links it by plain
 * pointers. Searches walk the tree or scan the list; PathOf alone needs Init first, as it reads a
 * map built from the items added so far.
 */
#include "data/bundles/legacy/ResourceDB.h"

#include <algorithm>

// objectType is looked up from the member, as the parameter of the same name has been moved from
// by then. A leading dot splits nothing: ".meta" stays the whole name, with no extension.
ResourceItem::ResourceItem(std::string_view fileName, std::string path, Type type, std::string objectTypeName)
    : name(fileName),
      path(std::move(path)),
      type(type),
      objectTypeName(std::move(objectTypeName)),
      objectType(ClassInfo::Find(this->objectTypeName)) {
  size_t dot = fileName.rfind('.');
  if (dot == std::string_view::npos || dot == 0) return;
  name = fileName.substr(0, dot);
  ext = fileName.substr(dot + 1);
}

// For "ui/icons" the child "ui" is asked for "icons"; wanted is tested on the last part alone.
ResourceItem* ResourceItem::GetChild(std::string_view childPath, Type wanted) const {
  size_t slash = childPath.find('/');
  auto child = childs.find(childPath.substr(0, slash));
  if (child == childs.end()) return nullptr;
  if (slash != std::string_view::npos) return child->second->GetChild(childPath.substr(slash + 1), wanted);
  return wanted == Type::Any || child->second->type == wanted ? child->second : nullptr;
}

// An item without an objectType fails every assetType filter.
bool ResourceItem::IsIt(std::string_view wantedName, Type wanted, const ClassInfo* assetType) const {
  return (wanted == Type::Any || type == wanted) && (wantedName.empty() || name == wantedName) &&
         (!assetType || (objectType && objectType->IsA(*assetType)));
}

std::vector<ResourceItem*> ResourceItem::GetChilds(std::string_view wantedName, Type wanted,
                                                   bool withSubFolders, const ClassInfo* assetType) const {
  std::vector<ResourceItem*> found;
  for (auto& [key, child] : childs) {
    if (child->IsIt(wantedName, wanted, assetType)) found.push_back(child);
  }
  // A second walk, so that matches in this folder come before deeper ones; within a folder they
  // follow the map's name order.
  for (auto& [key, child] : childs) {
    if (!withSubFolders) break;
    auto below = child->GetChilds(wantedName, wanted, true, assetType);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

ResourceDB& ResourceDB::GetInstance(DBType type) {
  // Never freed, so pointers to items last as long as the program.
  static auto* instances = new std::map<DBType, ResourceDB>;
  return (*instances)[type];
}

// The folder of a path, with all folders on the way.
ResourceItem& ResourceDB::FolderOf(std::string_view path) {
  if (path.empty()) return root;
  if (ResourceItem* known = root.GetChild(path, ResourceItem::Type::Folder)) return *known;
  size_t slash = path.rfind('/');
  std::string above(slash == std::string_view::npos ? "" : path.substr(0, slash));
  // Add makes the folders above first and appends its own item last, so back() is this folder. For
  // "ui/icons" in an empty index, "ui" goes in before "icons".
  Add(std::make_unique<ResourceItem>(path.substr(slash + 1), above, ResourceItem::Type::Folder, ""));
  return *items.back();
}

void ResourceDB::Add(std::unique_ptr<ResourceItem> item) {
  ResourceItem& folder = FolderOf(item->path);
  item->parent = &folder;
  folder.childs.emplace(item->name, item.get());
  items.push_back(std::move(item));
}

void ResourceDB::Init(DBType type) {
  ResourceDB& index = GetInstance(type);
  // Items added later are unknown to PathOf until the next Init, though GetItem finds them at
  // once.
  index.dict.clear();
  for (auto& item : index.items) index.dict.emplace(item->name, item->path);
}

// Also empty for an item at the top level.
std::string ResourceDB::PathOf(const std::string& name) const {
  auto found = dict.find(name);
  return found == dict.end() ? "" : found->second;
}

ResourceItem* ResourceDB::GetItem(std::string_view name) const {
  auto found = std::find_if(items.begin(), items.end(), [&](auto& item) { return item->name == name; });
  return found == items.end() ? nullptr : found->get();
}

ResourceItem* ResourceDB::GetFolder(std::string_view path, DBType type) {
  return GetInstance(type).root.GetChild(path, ResourceItem::Type::Folder);
}

std::vector<ResourceItem*> ResourceDB::GetAllAssets(std::string_view name, DBType type,
                                                    const ClassInfo* assetType) {
  return GetInstance(type).root.GetChilds(name, ResourceItem::Type::Asset, true, assetType);
}

ResourceItem* ResourceDB::GetAsset(std::string_view name, DBType type, const ClassInfo* assetType) {
  auto found = GetAllAssets(name, type, assetType);
  return found.empty() ? nullptr : found.front();
}

// Look-ups split paths at "/" only, so paths with backslashes must pass through here first.
std::string ResourceDB::ConvertPath(std::string path) {
  std::replace(path.begin(), path.end(), '\\', '/');
  return path;
}
