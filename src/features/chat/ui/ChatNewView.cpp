/*
 * Shows the head of the cache's list through its own copy: row i is chatList[i], and one row after
 * the last either loads more or is blank. SetData decides whether to go to the newest line or hold
 * the reader's place, wanted says how many lines to show, and TakeLines copies them and reloads
 * the list. The list asks back through the functions set in OnCreate, so these must be there
 * before the first reload.
 */
#include "features/chat/ui/ChatNewView.h"

#include <algorithm>

#include "features/chat/ChatDB.h"
#include "features/chat/ChatManager.h"
#include "features/chat/TranslatorManager.h"

REGISTER_COMPONENT(ChatNewView)

namespace {

constexpr size_t kPage = 30;
constexpr float kMoreHeight = 50, kBlankHeight = 30;
constexpr float kNearNewest = 60;
constexpr float kAskAgainAfter = 3;  // seconds

// A line without an id is known by its time and sender: time 1 and sender 5 give 16777216 ^ 5 =
// 16777221. The time is widened first, as the shift could overflow 32 bits.
int64_t KeyOf(const ChatVO& line) {
  return line.msgId != 0 ? line.msgId : (int64_t{line.send_time} << 24) ^ line.from.id;
}

}  // namespace

void ChatNewView::OnCreate() {
  listView->numOfRows = [this](KListView*) { return static_cast<int>(chatList.size()) + 1; };
  listView->heightForRowAtIndexPath = [this](KListView*, int row) {
    if (row >= static_cast<int>(chatList.size())) return HasOlder() ? kMoreHeight : kBlankHeight;
    ChatVO& line = *chatList[row];
    return (line.IsSelf() ? selfItemTemplate : otherItemTemplate)->GetItemHeight(line);
  };
  listView->keyForRowAtIndexPath = [this](KListView*, int row) {
    return row < static_cast<int>(chatList.size()) ? KeyOf(*chatList[row]) : -2;
  };
  listView->itemForRowAtIndexPath = [this](KListView*, int row) { return Row(row); };
  listView->onListViewDragFinished = [this] { OnScrolled(); };
}

ViewListItem* ChatNewView::Row(int index) {
  if (index < static_cast<int>(chatList.size())) {
    const ChatLine& line = chatList[index];
    auto* item = listView->Take(line->IsSelf() ? selfItemTemplate : otherItemTemplate);
    item->Show(line);
    return item;
  }
  if (!HasOlder()) return listView->Take(blankItemTemplate);
  auto* more =
      listView->Take<KListViewItemMoreLoading>(itemMoreTemplate, [this](KListViewItemMoreLoading* item) {
        item->panel = &listView->dragPanel->View();
        item->clickItemHandler = [this] { LoadOlder(); };
      });
  more->SetState(KListViewItemMoreLoading::State::Normal);
  return more;
}

// ---- which lines

void ChatNewView::SetData(int64_t newTypeId) {
  tooltip->Hide();
  const ChatCache::Lines& lines = ChatCache::instance().GetChatListByType(newTypeId);
  const bool isSame = std::exchange(typeId, newTypeId) == newTypeId;
  // The flag is tested first so that it is cleared whatever the other conditions say. Past this
  // point chatList isn't empty, which front() below needs.
  if (std::exchange(hasLeft, false) || !isSame || chatList.empty()) {
    bottomView->SetChannel(newTypeId);
    return ShowNewest();
  }
  // Where the newest one of before stands now.
  const auto before =
      std::ranges::find(lines, KeyOf(*chatList.front()), [](auto& line) { return KeyOf(*line); });
  // With the newest first, the old newest line's index is the number of new ones: found at 2, two
  // were added.
  const int added = before == lines.end() ? 0 : static_cast<int>(before - lines.begin());
  const bool hasSpoken = added > 0 && lines.front()->IsSelf();
  // A line that is no longer found leaves no place to hold, so the view starts over.
  if (hasSpoken || before == lines.end() || IsAtNewest()) return ShowNewest();
  // Growing by what was added keeps the same oldest line in reach: 30 lines and 2 new ones make
  // 32.
  wanted += added;
  unseen += added;
  TakeLines();
  btnTip->SetActive(unseen > 0);
  lblTip->SetText(std::to_string(unseen));
}

void ChatNewView::ShowNewest() {
  wanted = kPage;
  unseen = 0;
  btnTip->SetActive(false);
  listView->ResetPosition();
  TakeLines();
}

void ChatNewView::TakeLines() {
  const ChatCache::Lines& lines = ChatCache::instance().GetChatListByType(typeId);
  chatList.assign(lines.begin(), lines.begin() + static_cast<std::ptrdiff_t>(std::min(wanted, lines.size())));
  listView->ReloadData();
}

bool ChatNewView::IsAtNewest() const {
  return listView->Offset() < kNearNewest;
}

void ChatNewView::OnScrolled() {
  if (!IsAtNewest()) return;
  unseen = 0;
  btnTip->SetActive(false);
}

bool ChatNewView::HasOlder() const {
  const ChatCache& cache = ChatCache::instance();
  // The count can exceed the lines in memory: with 30 shown, 30 in memory and a count of 45, there
  // are older ones.
  const size_t known = std::max<size_t>(cache.GetChatListByType(typeId).size(), cache.GetCountByType(typeId));
  return chatList.size() < known && typeId != IdOf(ChatType::ALLIANCE_INVITE);
}

void ChatNewView::LoadOlder() {
  // Counted from what is shown and not from wanted, so repeated presses before an answer still ask
  // for one page more. Lines already in memory are shown first, even if they don't fill the page.
  wanted = chatList.size() + kPage;
  if (chatList.size() < ChatCache::instance().GetChatListByType(typeId).size())
    return listView->RefreshLater(), TakeLines();
  ChatManager::instance().ReqChatListByType(
      typeId, {this, [this, asked = typeId](bool isThere) {
                 // An answer for a conversation left meanwhile must not touch the one now shown.
                 if (typeId != asked) return;
                 isThere ? TakeLines() : Repeat(&ChatNewView::TakeLines, kAskAgainAfter, 0);
               }});
}

// ---- translations

void ChatNewView::Translate(const ChatLine& line) {
  // Cleared on success and on failure alike; if it stayed set, ChatNewItem would refuse further
  // presses on this line.
  line->IsTranslating = true;
  TranslatorManager::Translate(
      {line->src_msg, TranslatorManager::ConvertISOToLangType(line->language), line->Key()},
      {this,
       [this, line](const std::string& text) {
         line->IsTranslating = false;
         line->trans_msg = text;
         line->isShowTranslation = true;
         ChatDB::instance().UpdateChatById(*line);
         Reload();
       },
       [line](int) { line->IsTranslating = false; }});
}
