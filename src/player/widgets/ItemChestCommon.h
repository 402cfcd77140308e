// The icon of a chest. A tap tells what is in it.
#pragma once

#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "player/tips/ItemTipsPanel.h"

class ItemChestCommon : public Component {
  COMPONENT(ItemChestCommon, Component, IconItem, LabNum, nameObj, nameLabel, ShowTips)
 public:
  // The name is a text key.
  void InitItem(int chestId, const std::string& name, const std::string& desc, const std::string& icon,
                int num);
  void ShowTips();
  bool IsOptional(std::string_view field) const override { return field.starts_with("name"); }

 protected:
  void OnEnable() override;

 private:
  void OnTapped(Collider*) { ShowTips(); }

  Image* IconItem = nullptr;
  Label* LabNum = nullptr;
  SceneObject* nameObj = nullptr;
  Label* nameLabel = nullptr;
  ChestTip chest;
};
