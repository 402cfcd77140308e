/*
 * Lays the emojis out in a list whose rows are whole pages. The picker sets the list's callbacks
 * once on creation and reloads the list whenever it is enabled. A clicked icon looks for the
 * picker among its parents and hands it the sprite's name.
 */
#include "features/chat/ui/ChatEmoji.h"

#include "ui/Emoji.h"

REGISTER_COMPONENT(ChatEmojiIco)
REGISTER_COMPONENT(ChatEmojiItem)
REGISTER_COMPONENT(ChatEmoji)

void ChatEmojiIco::OnClick() {
  auto* picker = object->InParents<ChatEmoji>();
  if (picker && picker->clickEmoji) picker->clickEmoji(emoji->SpriteName());
}

void ChatEmojiItem::Create(int page) {
  const auto& all = DefaultEmojiProvider::instance().GetAllEmojis();
  grid->Clear();
  // The last page may be short: with 30 emojis, page 1 runs from 24 to 29.
  for (int i = page * kIcons; i < std::min<int>((page + 1) * kIcons, static_cast<int>(all.size())); ++i) {
    grid->AddItem<ChatEmojiIco>(false)->Show(all[i]);
  }
  grid->Reposition();
}

int ChatEmoji::Pages() {
  const auto count = static_cast<int>(DefaultEmojiProvider::instance().GetAllEmojis().size());
  // Rounds up: 25 emojis give (25 + 23) / 24 = 2 pages.
  return (count + ChatEmojiItem::kIcons - 1) / ChatEmojiItem::kIcons;
}

void ChatEmoji::OnCreate() {
  listView->numOfRows = [](KListView*) { return Pages(); };
  listView->itemForRowAtIndexPath = [this](KListView*, int page) {
    auto* item = listView->Take(itemTemplate);
    item->Create(page);
    return item;
  };
  listView->onListViewDragFinished = [this] { ShowDots(); };
}

void ChatEmoji::OnEnable() {
  listView->ReloadData();
  ShowDots();
}

void ChatEmoji::ShowDots() {
  constexpr int kApart = 40;
  dots->Init(listView->FocusedItemIndex() + 1, Pages(), kApart);
}
