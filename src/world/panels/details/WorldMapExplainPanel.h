// Explains what there is to do on the world map, a page for each.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"

class WorldMapExplainPanel : public BasePanel {
  COMPONENT(WorldMapExplainPanel, BasePanel, desLabel, centerSprite, toggles, ChangeDesLabel)
 public:
  void OnShow(const Args& args) override;  // the page, from 1
  void UpdateLabel(int value);
  void ChangeDesLabel(const std::string& page);

 private:
  Label* desLabel = nullptr;
  Image* centerSprite = nullptr;
  std::vector<Toggle*> toggles;  // in the pages' order
};
