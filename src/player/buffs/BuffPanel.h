// Every effect that lasts for a time, with what it gives and how long it stays: those of the kingdom, the
// alliance and the player.
#pragma once

#include "player/UserState.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"

struct BuffPanelGridItem : ILoopGridItem {
  enum Kind { State, Title, Space };
  Kind kind = State;
  const char* title = nullptr;  // the text's key
  UserStateMsg state{};
};

class BuffPanelItem : public LoopGridItem<BuffPanelGridItem> {
  COMPONENT(BuffPanelItem, LoopGridItem<BuffPanelGridItem>, tittle, content, ItemCommon, LabName, LabLimit,
            LabBuff, LabTime)
 protected:
  void Show(const BuffPanelGridItem& row) override;

 private:
  void ShowState(const UserStateMsg& state);

  Label* tittle = nullptr;
  SceneObject* content = nullptr;
  ::ItemCommon* ItemCommon = nullptr;
  Label *LabName = nullptr, *LabLimit = nullptr, *LabBuff = nullptr, *LabTime = nullptr;
};

class BuffPanel : public BasePanel {
  COMPONENT(BuffPanel, BasePanel, LoopGrid, HaveBuff, NoBuff)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();
  void AddGroup(const char* title, const std::vector<UserStateMsg>& states);

  UILoopGrid* LoopGrid = nullptr;
  SceneObject *HaveBuff = nullptr, *NoBuff = nullptr;
  std::vector<BuffPanelGridItem> loopData;
};
