// An index of resources: a tree of folders and assets, by name and by path.
//
// For tools that list what a bundle holds. The game finds its assets by AssetLoader.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Registry.h"

class ResourceItem {
 public:
  enum class Type { Any, Folder, Asset };  // Any also stands for an unknown type

  // "a.b.png" is the name "a.b" with the extension "png".
  ResourceItem(std::string_view fileName, std::string path, Type type, std::string objectTypeName);

  const std::string& Name() const { return name; }
  const std::string& Ext() const { return ext; }
  const std::string& Path() const { return path; }
  std::string ResourcesPath() const { return path.empty() ? name : path + "/" + name; }
  Type ResourcesType() const { return type; }
  ResourceItem* Parent() const { return parent; }

  // Folders only. A path such as "ui/icons" leads through their children.
  ResourceItem* GetChild(std::string_view childPath, Type wanted) const;
  // An empty name is any name. Depth first, a folder's own children before those of its folders.
  std::vector<ResourceItem*> GetChilds(std::string_view wantedName, Type wanted, bool withSubFolders,
                                       const ClassInfo* assetType = nullptr) const;

 private:
  friend class ResourceDB;
  bool IsIt(std::string_view wantedName, Type wanted, const ClassInfo* assetType) const;

  std::string name, ext, path;
  Type type;
  std::string objectTypeName;
  const ClassInfo* objectType;  // none for other things than components
  ResourceItem* parent = nullptr;
  std::map<std::string, ResourceItem*, std::less<>> childs;
};

class ResourceDB {
 public:
  enum class DBType { RES, BUNDLE, SCRIPT };

  static ResourceDB& GetInstance(DBType type);

  void Add(std::unique_ptr<ResourceItem> item);
  // Builds the look-up by name; the first item of a name counts.
  static void Init(DBType type);
  std::string PathOf(const std::string& name) const;  // empty for an unknown one
  ResourceItem* GetItem(std::string_view name) const;
  static ResourceItem* GetFolder(std::string_view path, DBType type);
  static std::vector<ResourceItem*> GetAllAssets(std::string_view name, DBType type,
                                                 const ClassInfo* assetType = nullptr);
  static ResourceItem* GetAsset(std::string_view name, DBType type, const ClassInfo* assetType = nullptr);
  static std::string ConvertPath(std::string path);  // with "/" for "\\"

 private:
  ResourceItem& FolderOf(std::string_view path);

  ResourceItem root{"", "", ResourceItem::Type::Folder, ""};
  std::vector<std::unique_ptr<ResourceItem>> items;
  std::map<std::string, std::string> dict;
};
