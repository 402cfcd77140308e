/*
 * Builds one flat list out of the contact groups: a title for each group, followed by its players
 * while it is open. Clicking a title goes through Toggle, which rebuilds the rows, and clicking a
 * player goes to clickItemHandler. The rows are only built while isOpen is set, so Open sets it
 * before it fills the list.
 */
#include "features/chat/ui/ChatFriends.h"

#include "data/Language.h"
#include "features/chat/ChatManager.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(ChatFriendItem)
REGISTER_COMPONENT(ChatFriends)

void ChatFriendItem::Show(const FriendRow& row) {
  // OnClickItem later reads the group or the player from this copy.
  shown = row;
  groupPart->SetActive(!row.player);
  playerPart->SetActive(row.player != nullptr);
  if (!row.player) {
    label->SetText(row.title);
    arrow->SetLocalEuler({0, 0, row.isOpen ? -90.0f : 0.0f});
    redPoint->SetNumber(row.waiting);
    return;
  }
  playerPart->SetSprite(row.isChosen ? "row_selected" : "row");
  ico->Init(row.player->Photo(), "", row.player->skinGroupId);
  ico->SetTint(row.player->isOnline ? Color() : Color{0.5f, 0.5f, 0.5f, 1});
  labelName->SetText(row.player->fullName());
}

void ChatFriendItem::OnClickItem() {
  auto* list = object->InParents<ChatFriends>();
  if (!list) return;
  if (!shown.player) return list->Toggle(shown.group);
  if (list->clickItemHandler) list->clickItemHandler(*shown.player);
}

// ---- the list

void ChatFriends::Slide(bool isIn) {
  const float away = static_cast<float>(Get<Widget>()->Width());
  slide.Kill();
  // Starts at the present margin, so closing halfway through the opening turns back from there.
  slide = Tween::Number<float>(this, chatGroup->GetMargin().left, isIn ? 0 : -away, UiUtils::tweenTime,
                               [this](float left) {
                                 chatGroup->SetMargin({left, 0, -left, 0});
                               })
              .OnComplete([this] { SetActive(isOpen); })
              .Play();
}

void ChatFriends::Open() {
  if (std::exchange(isOpen, true)) return;
  SetActive(true);
  txtInput->SetText("");
  txtInput->SetPlaceholder(Language::GetLang("chat.search.friend"));
  UpdateChatFriendsList();
  Slide(true);
}

void ChatFriends::Close() {
  if (std::exchange(isOpen, false)) Slide(false);
}

// The back key hides it at once, and so does a chat that closes with it.
void ChatFriends::OnDisable() {
  isOpen = false;
  slide.Kill();
  const auto away = static_cast<float>(Get<Widget>()->Width());
  // Puts the group outside without a slide, so that the next Open starts from there.
  chatGroup->SetMargin({-away, 0, away, 0});
  // Clears its own flag as well, or showing the parent again would bring the list back without
  // Open.
  SetActive(false);
}

void ChatFriends::UpdateChatFriendsList() {
  constexpr int kTitleHeight = 60, kPlayerHeight = 90;
  if (!isOpen) return;
  rows.clear();
  const std::string& name = txtInput->Text();
  for (auto group : {ChatPlayerType::NEW_FRIEND, ChatPlayerType::MY_FRIEND, ChatPlayerType::ALLIANCE,
                     ChatPlayerType::BLACK_FRIEND}) {
    const auto& players = ChatCache::instance().GetChatPlayerListByType(group);
    FriendRow& title = rows.emplace_back();
    title.Height = kTitleHeight;
    title.group = group;
    title.title = ChatManager::GetFriendTypeTitle(group, name);
    // A search opens every group but leaves openGroups alone, so the former state returns once the
    // field is empty.
    title.isOpen = openGroups.contains(group) || !name.empty();
    // Counts the whole group, not only the names that match the search.
    title.waiting = group == ChatPlayerType::NEW_FRIEND ? static_cast<int>(players.size()) : 0;
    if (!title.isOpen) continue;
    for (const ChatPlayer& player : players) {
      // An empty search is found at position 0 of any name, so it leaves nobody out. Upper and
      // lower case count as different.
      if (player->name.find(name) == player->name.npos) continue;
      FriendRow& row = rows.emplace_back();
      row.Height = kPlayerHeight;
      row.group = group;
      row.player = player;
      row.isChosen = player->id == chosen;
    }
  }
  // The list gets the address of rows once and afterwards only a refresh, so rows has to stay the
  // same vector, cleared and filled anew.
  std::exchange(isFilled, true) ? listView->RefreshData() : listView->CreateScrollView<ChatFriendItem>(&rows);
}

void ChatFriends::Toggle(ChatPlayerType group) {
  if (openGroups.erase(group) == 0) openGroups.insert(group);
  UpdateChatFriendsList();
}

void ChatFriends::OnSearchPlayer() {
  UIManager::instance().OpenUI(UIConst::ChatSearchPanel);
}
