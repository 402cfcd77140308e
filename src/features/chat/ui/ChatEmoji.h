// The game's emoji, by pages.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/lists/KListView.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePage.h"

class ChatEmojiIco : public Component {
  COMPONENT(ChatEmojiIco, Component, emoji, OnClick)
 public:
  void Show(const std::string& name) { emoji->SetSprite(name); }

 private:
  void OnClick();
  Image* emoji = nullptr;
};

class ChatEmojiItem : public ViewListItem {
  COMPONENT(ChatEmojiItem, ViewListItem, grid)
 public:
  // Both the slice that a page shows and the number of pages come from this, so they agree.
  static constexpr int kIcons = 24;
  void Create(int page);

 private:
  UIGrid_SLG* grid = nullptr;
};

class ChatEmoji : public Component {
  COMPONENT(ChatEmoji, Component, listView, itemTemplate, dots)
 public:
  // Gets the sprite's name without brackets. While it is empty, a click does nothing.
  std::function<void(const std::string& name)> clickEmoji;
  // Runs whenever the picker is disabled, whatever the cause, so its owner can take back the room
  // it used.
  std::function<void()> onHidden;

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override {
    if (onHidden) onHidden();
  }

 private:
  static int Pages();
  void ShowDots();

  KListView* listView = nullptr;
  ChatEmojiItem* itemTemplate = nullptr;
  BasePage* dots = nullptr;
};
