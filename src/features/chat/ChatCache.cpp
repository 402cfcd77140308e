/*
 * Keeps the conversations and contacts in memory, with the newest line at the front of each
 * conversation. Live and login lines enter through AppendChatList at the front, older ones through
 * AppendHistoryChatList at the back, and both leave out what Has finds in an index by second. That
 * index holds bare pointers to the lines, so lines and index must change together. At a
 * reconnection InitCache sets the old conversations aside in former, and AppendLoginChatList takes
 * one back if the new lines join on to it. Unread marks are kept apart, in the local settings.
 */
#include "features/chat/ChatCache.h"

#include <algorithm>

#include "core/settings/LocalDataManager.h"
#include "engine/text/Text.h"
#include "features/chat/ChatDB.h"
#include "features/hero/UserGeneral.h"
#include "player/PlayerInfo.h"
#include "proto/ChatMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UiUtils.h"

// ---- contacts

ChatPlayerVO::ChatPlayerVO(const pb::ChatPlayerInfo& info)
    : id(info.id()),
      type(static_cast<ChatPlayerType>(info.type())),
      ico(info.ico_size() > 0 ? info.ico(0) : ""),
      name(info.name()),
      serverId(info.serverid()),
      serverName(info.servername()),
      allianceTag(info.alliancetag()),
      isOnline(info.isonline()) {}

ChatPlayerVO::ChatPlayerVO(const ChatPerson& person)
    : id(person.id),
      ico(person.icon),
      name(person.name),
      allianceTag(person.allianceTag),
      skinGroupId(std::max(person.skinGroup, 0)) {}

// An icon that is no number, such as an empty one, gives photo 1.
int ChatPlayerVO::Photo() const {
  return Text::Parse<int>(ico).value_or(1);
}

std::string ChatPlayerVO::fullName() const {
  // A serverId of 0 counts as the player's own server, so no server name is put in front.
  const bool isForeign = serverId > 0 && serverId != UserGeneral::instance().UserGeneralMsg().serverid();
  const std::string server = isForeign && !serverName.empty() ? serverName + "-" : "";
  return server + UiUtils::GetUserNameWithAllianceTag(name, allianceTag);
}

void ChatCache::AppendPlayerList(const std::vector<ChatPlayer>& added) {
  for (const ChatPlayer& player : added) {
    std::vector<ChatPlayer>& list = players[player->type];
    auto known = std::ranges::find(list, player->id, [](auto& one) { return one->id; });
    if (known == list.end()) {
      list.push_back(player);
      continue;
    }
    // The entry is overwritten in place, so whoever shares the pointer sees the new data. A skin
    // group below 1 means that none was told: a known 3 stays 3 when the new data says 0.
    const int skinGroup = (*known)->skinGroupId;
    **known = *player;
    if (player->skinGroupId < 1) (*known)->skinGroupId = skinGroup;
  }
}

const std::vector<ChatPlayer>& ChatCache::GetChatPlayerListByType(ChatPlayerType type) const {
  static const std::vector<ChatPlayer> none;
  auto* list = players.TryGetValue(type);
  return list ? *list : none;
}

ChatPlayer ChatCache::GetChatPlayerById(int64_t uid) const {
  for (auto& [type, list] : players) {
    for (const ChatPlayer& player : list) {
      if (player->id == uid) return player;
    }
  }
  return nullptr;
}

bool ChatCache::IsFriendRelation(int64_t uid, ChatPlayerType type) const {
  return std::ranges::any_of(GetChatPlayerListByType(type), [&](auto& player) { return player->id == uid; });
}

void ChatCache::RemovePlayerByType(int64_t uid, ChatPlayerType type) {
  std::erase_if(players[type], [&](auto& player) { return player->id == uid; });
}

// ---- lines

// The server may leave out a line's number; then who wrote it, and when, has to do.
bool ChatCache::Conversation::Has(const ChatVO& line) const {
  auto [first, last] = bySecond.equal_range(line.send_time);
  return std::any_of(first, last, [&](auto& entry) {
    const ChatVO& known = *entry.second;
    // Numbers decide only if both lines have one: 56 and 57 are different lines even from one
    // writer in one second, but 0 and 57 are then taken for the same.
    if (known.msgId != 0 && line.msgId != 0) return known.msgId == line.msgId;
    return known.from.id == line.from.id && known.from.allianceId == line.from.allianceId;
  });
}

void ChatCache::Conversation::Keep(const std::vector<ChatLine>& added) {
  // The index doesn't own the lines. The caller has to put the same ones into the conversation's
  // list, which keeps them alive.
  for (const ChatLine& line : added) bySecond.emplace(line->send_time, line.get());
}

void ChatCache::Conversation::Forget(const ChatVO& line) {
  auto [first, last] = bySecond.equal_range(line.send_time);
  // Looks for the very object, so another line of the same second stays. The line must be in the
  // index, as the result of the search is erased untested.
  bySecond.erase(std::find_if(first, last, [&](auto& entry) { return entry.second == &line; }));
}

ChatCache& ChatCache::instance() {
  static auto* cache = new ChatCache;
  return *cache;
}

void ChatCache::InitCache() {
  const int64_t player = PlayerInfo::Uid();
  former = std::exchange(conversations, {});
  // Lines of another player must not carry over into this one's conversations.
  if (std::exchange(owner, player) != player) former.clear();
  // The server knows nothing of talks that nobody has begun yet, and the open one goes on.
  for (auto& [typeId, conversation] : former) {
    const bool isTalk = conversation.type == ChatType::PERSONAL;
    if (isTalk && (conversation.lines.empty() || typeId == openTypeId)) {
      // Only the partner is carried over here; the lines stay in former until the login list shows
      // whether they still fit.
      Open(typeId).partner = conversation.partner;
    }
  }
  players.clear();
  for (auto type : {ChatPlayerType::NEW_FRIEND, ChatPlayerType::MY_FRIEND, ChatPlayerType::ALLIANCE,
                    ChatPlayerType::BLACK_FRIEND}) {
    players[type];
  }
  Open(IdOf(ChatType::WORLD));
  Open(IdOf(ChatType::ALLIANCE));
}

ChatCache::Conversation& ChatCache::Open(int64_t typeId) {
  Conversation& conversation = conversations[typeId];
  conversation.typeId = typeId;
  // A private conversation has the partner's uid as its id, the others the number of their
  // ChatType. Both fields are set at every call, which also restores them after
  // AppendLoginChatList has put in a blank conversation.
  conversation.type = IsPrivate(typeId) ? ChatType::PERSONAL : static_cast<ChatType>(typeId);
  return conversation;
}

const ChatCache::Lines& ChatCache::GetChatListByType(int64_t typeId) const {
  static const Lines none;
  auto* conversation = conversations.TryGetValue(typeId);
  return conversation ? conversation->lines : none;
}

std::vector<const ChatTypeVO*> ChatCache::GetPrivateChatTypeList() const {
  std::vector<const ChatTypeVO*> list;
  for (auto& [typeId, conversation] : conversations) {
    if (conversation.type == ChatType::PERSONAL) list.push_back(&conversation);
  }
  std::ranges::stable_sort(list, [](auto* one, auto* other) {
    // Two conversations without lines count as equal, which the sort needs for a consistent order;
    // being stable, it leaves them as they were.
    if (!one->lastChat() || !other->lastChat()) return !one->lastChat() && other->lastChat();
    return one->lastChat()->send_time > other->lastChat()->send_time;
  });
  return list;
}

const ChatVO* ChatCache::GetChatVOByUid(int64_t uid) const {
  for (auto& [typeId, conversation] : conversations) {
    for (const ChatLine& line : conversation.lines) {
      if (line->from.id == uid) return line.get();
    }
  }
  return nullptr;
}

// A time stands above the first of these lines, and wherever nobody spoke for a quarter of an hour. The lines
// come with the newest first.
int ChatCache::MarkTimes(const std::vector<ChatLine>& lines, int headerTime) {
  constexpr int kQuarter = 900;
  for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
    // The quarter is measured from the last line that got a time, not from the line before. With
    // lines at 1000, 1500 and 1950, the first and the third get one, since 1950 is 950 after 1000.
    // A headerTime of 0 means that there is none yet.
    if (headerTime != 0 && int64_t{(*line)->send_time} - headerTime < kQuarter) continue;
    (*line)->displayTime = true;
    headerTime = (*line)->send_time;
  }
  return headerTime;
}

void ChatCache::AppendLoginChatList(int64_t typeId, std::vector<ChatLine> lines) {
  if (lines.empty()) return;
  const ChatVO& oldest = **std::ranges::min_element(lines, {}, [](auto& line) { return line->send_time; });
  Conversation* before = former.TryGetValue(typeId);
  // If the oldest login line is already known, nothing is missing in between: lines kept up to
  // second 500 join a list that starts with the known one of 480. If the list starts with an
  // unknown one of 520, there may be a gap, and the conversation begins anew.
  conversations[typeId] = before && before->Has(oldest) ? std::move(*before) : Conversation();
  former.erase(typeId);
  Conversation& conversation = Open(typeId);
  // Raises a count that had been lowered, so that older lines are asked for again.
  conversation.count = std::max(conversation.count, kMany);
  AppendChatList(typeId, std::move(lines));
}

int ChatCache::AppendChatList(int64_t typeId, std::vector<ChatLine> lines, bool isFilter) {
  Conversation& conversation = Open(typeId);
  if (isFilter) std::erase_if(lines, [&](const ChatLine& line) { return conversation.Has(*line); });
  if (lines.empty()) return 0;
  // Only the added lines are sorted, and they go to the front as a block. They should therefore be
  // no older than those already there. MarkTimes below relies on this order too.
  std::ranges::stable_sort(lines, std::greater(), [](auto& line) { return line->send_time; });
  conversation.headerTime = MarkTimes(lines, conversation.headerTime);
  conversation.Keep(lines);
  conversation.lines.insert(conversation.lines.begin(), lines.begin(), lines.end());
  // These lines are new on the server as well, so its count grows with them. History lines were
  // counted before and leave it alone.
  conversation.count += static_cast<int>(lines.size());
  // His own lines tell best how he looks now.
  const ChatVO& newest = *lines.front();
  if (newest.from.id == typeId) {
    conversation.partner = newest.from;
  } else if (conversation.partner.id != typeId) {
    // The newest line is the player's own, so the partner is its receiver. This is used only while
    // no partner is known, as it may be less fresh than what his own lines said.
    conversation.partner = newest.to;
  }
  return static_cast<int>(lines.size());
}

void ChatCache::AppendHistoryChatList(int64_t typeId, std::vector<ChatLine> lines) {
  Conversation& conversation = Open(typeId);
  std::erase_if(lines, [&](const ChatLine& line) { return conversation.Has(*line); });
  std::ranges::stable_sort(lines, std::greater(), [](auto& line) { return line->send_time; });
  // Older lines get times of their own, starting from none. The result is dropped because
  // headerTime belongs to the newest end.
  MarkTimes(lines, 0);
  conversation.Keep(lines);
  conversation.lines.insert(conversation.lines.end(), lines.begin(), lines.end());
}

bool ChatCache::AppendTempChatType(const ChatPlayerVO& partner) {
  // An existing conversation keeps its lines and its partner.
  if (conversations.contains(partner.id)) return false;
  Open(partner.id).partner = {.id = partner.id,
                              .name = partner.name,
                              .icon = partner.ico.empty() ? "0" : partner.ico,
                              .allianceTag = partner.allianceTag,
                              .skinGroup = partner.skinGroupId};
  return true;
}

void ChatCache::ClearChatById(int64_t typeId) {
  if (!conversations.contains(typeId)) return;
  conversations.erase(typeId);
  // The world and the alliance have to exist even when empty, so they are opened again at once,
  // with the count back at kMany. A private conversation disappears.
  if (!IsPrivate(typeId)) Open(typeId);
}

void ChatCache::TakeLanguage() {
  for (auto& [typeId, conversation] : conversations) {
    for (const ChatLine& line : conversation.lines) line->TakeLanguage();
  }
}

void ChatCache::RemoveLines(int64_t typeId, const std::function<bool(const ChatVO&)>& isGone) {
  Conversation& conversation = Open(typeId);
  std::erase_if(conversation.lines, [&](const ChatLine& line) {
    if (!isGone(*line)) return false;
    // Has to come before the line is let go, or the index would keep a pointer to a line that may
    // be destroyed.
    conversation.Forget(*line);
    return true;
  });
}

int ChatCache::GetCountByType(int64_t typeId) const {
  auto* conversation = conversations.TryGetValue(typeId);
  return conversation ? conversation->count : 0;
}

void ChatCache::SetCountByType(int64_t typeId, int count) {
  Open(typeId).count = count;
}

// ---- unread marks

std::string ChatCache::MarkOf(int64_t typeId) {
  return Concat("chat_redpoint_", typeId);
}

bool ChatCache::HaveNewChatByTypeId(int64_t typeId) const {
  // A stored 0 means unread and 1 means read.
  return LocalDataManager::GetInt(MarkOf(typeId)) == 0;
}

bool ChatCache::HasNewPrivateChat() const {
  return std::ranges::any_of(conversations, [&](auto& entry) {
    auto& [typeId, conversation] = entry;
    // A conversation that was opened but has no line yet doesn't count as unread.
    return conversation.type == ChatType::PERSONAL && conversation.lastChat() && HaveNewChatByTypeId(typeId);
  });
}

bool ChatCache::ReadChatType(int64_t typeId) {
  // Stops here when it was read already, so neither the settings nor the ChatDB are written again.
  if (!HaveNewChatByTypeId(typeId)) return false;
  LocalDataManager::SetInt(MarkOf(typeId), 1);
  ChatDB::instance().ReadChatType(typeId);
  return true;
}

void ChatCache::MarkUnread(int64_t typeId) {
  // New lines in the conversation that the player is looking at count as read at once.
  LocalDataManager::SetInt(MarkOf(typeId), typeId == openTypeId ? 1 : 0);
}
