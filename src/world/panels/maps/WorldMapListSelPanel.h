// Every kingdom as a list: searched by its number, and visited.
#pragma once

#include <memory>

#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"

namespace pb {
class SeverInfo;
}

class WorldMapListSelPanel : public BasePanel {
  COMPONENT(WorldMapListSelPanel, BasePanel, input, loopGrid, OnClickSearch)
 public:
  void OnShow(const Args& args) override;

  int Selected() const { return selected; }
  void OnClickItem(int kingdom);  // marks it

 private:
  void OnClickSearch();

  TextInput* input = nullptr;
  UILoopGrid* loopGrid = nullptr;
  // The grid is given a pointer to this vector, not a copy, so it has to stay a member and live as
  // long as the grid reads from it.
  std::vector<std::shared_ptr<const pb::SeverInfo>> types;
  // The serverid of the marked row, 0 until the first tap. It is kept here because an item is
  // bound to whichever kingdom Show hands it.
  int selected = 0;
};

class WorldMapListSelItem : public LoopGridItem<std::shared_ptr<const pb::SeverInfo>> {
  COMPONENT(WorldMapListSelItem, LoopGridItem<std::shared_ptr<const pb::SeverInfo>>, text, selected, OnClick,
            OnClickGoto)
 protected:
  void Show(const std::shared_ptr<const pb::SeverInfo>& kingdom) override;

 private:
  void OnClick();
  void OnClickGoto();

  Label* text = nullptr;
  SceneObject* selected = nullptr;
  int serverId = 0;
};
