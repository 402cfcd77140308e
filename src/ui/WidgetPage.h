// Every widget on one page, alive: ./run --widgets
#pragma once

#include "engine/widgets/DropDown.h"
#include "engine/widgets/ProgressBar.h"
#include "ui/BaseUI.h"
#include "ui/lists/KListView.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BaseInfoList.h"
#include "ui/widgets/BasePage.h"
#include "ui/widgets/TabBars.h"
#include "ui/widgets/TimeCompent.h"
#include "ui/widgets/UILableWithCtrButton.h"

// The fields below start as null and OnShow uses them without checks, so they must be bound before
// the page is shown.
class WidgetPage : public BasePanel {
  COMPONENT(WidgetPage, BasePanel, tabs, pages, status, greyButton, simple, strip, choice, amount, progress,
            steps, dots, search, emoji, clock, rows, tiles, pictures, OnButton, OnChoice, OnLanguage,
            OnSearch, OpenPopup, OpenListPage)
 public:
  void OnShow(const Args& args) override;
  // Public because rows and tiles call it from below the page. Each text replaces the last one.
  void Say(const std::string& text) { status->SetText(text); }

 private:
  // Takes an index from 0 to 4; any other value hides all five pages.
  void ShowPage(int page);
  void OnButton(const std::string& name);
  void OnChoice(const std::string& name);
  // Gets no name, unlike OnChoice: it reads the selected entry from choice itself.
  void OnLanguage();
  void OnSearch();
  void OpenPopup();
  void OpenListPage();

  BaseTabNew* tabs = nullptr;
  SceneObject* pages = nullptr;
  Label* status = nullptr;
  Button* greyButton = nullptr;
  BaseSimpleTab* simple = nullptr;
  BaseTab* strip = nullptr;
  DropDown* choice = nullptr;
  BaseBar* amount = nullptr;
  ProgressBar* progress = nullptr;
  UILableWithCtrButton* steps = nullptr;
  BasePage* dots = nullptr;
  TextInput* search = nullptr;
  Label* emoji = nullptr;
  TimeCompent* clock = nullptr;
  // Each grid gets its whole data in OnShow: 100,000 strings, 500 numbers and the names of the
  // sprites.
  UILoopGrid *rows = nullptr, *tiles = nullptr, *pictures = nullptr;
  // Not reset in OnShow, so it goes on counting when the same page is shown again.
  int taps = 0;
};

class WidgetRow : public LoopGridItem<std::string> {
  COMPONENT(WidgetRow, LoopGridItem<std::string>, title, OnGo)
 protected:
  void Show(const std::string& text) override { title->SetText(text); }

 private:
  void OnGo();
  Label* title = nullptr;
};

// One number determines the whole tile: its frame, its icon and the text of count.
class WidgetTile : public LoopGridItem<int> {
  COMPONENT(WidgetTile, LoopGridItem<int>, frame, icon, count, OnTap)
 protected:
  void Show(const int& number) override;

 private:
  void OnTap();
  Image *frame = nullptr, *icon = nullptr;
  // OnTap reads the number back from this label, as the tile keeps no copy of its own.
  Label* count = nullptr;
};

// A picture of the theme with its name.
class WidgetPicture : public LoopGridItem<std::string> {
  COMPONENT(WidgetPicture, LoopGridItem<std::string>, picture, title)
 protected:
  void Show(const std::string& name) override;

 private:
  // Show sets its size anew for each name, at most 120 by 76.
  Image* picture = nullptr;
  Label* title = nullptr;
};

// A popup over the page.
class WidgetPopup : public BasePanel {
  COMPONENT(WidgetPopup, BasePanel, amount, cost, Train)
 public:
  void OnShow(const Args& args) override;

 private:
  void Train();
  // Runs from 1 to 2000; its callback keeps cost up to date.
  BaseBar* amount = nullptr;
  Label* cost = nullptr;
};

// A list with rows of different heights, and what the chosen one says.
class WidgetMessage : public ViewListItem {
  COMPONENT(WidgetMessage, ViewListItem, text, OnTap)
 public:
  void SetData(Value value) override;

 private:
  void OnTap();
  Label* text = nullptr;
};

// Builds the rows of messages through three callbacks that capture this page, while levels gets a
// finished table.
class WidgetListPage : public BasePanel {
  COMPONENT(WidgetListPage, BasePanel, messages, item, chosen, levels)
 public:
  void OnShow(const Args& args) override;
  // Public for WidgetMessage, which passes on its text when tapped.
  void Choose(const std::string& text);

 private:
  KListView* messages = nullptr;
  // The pattern for the rows: the callback hands it to Take and fills what comes back.
  WidgetMessage* item = nullptr;
  Label* chosen = nullptr;
  BaseInfoList* levels = nullptr;
  // Row n shows entry n, and its height is computed from n alone, so reordering or removing
  // entries would break the match.
  std::vector<std::string> texts;
};
