// Members ask each other for help with what they build and research. The player's alliance centre says how
// many helps he gets, and what each saves.
#include <algorithm>

#include "data/tables/BuildingTables.h"
#include "net/ProtoDef.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/requests/Missions.h"
#include "standin/requests/Work.h"

namespace {

constexpr int kHelps = 10;  // for the others

// The others' requests and the player's own share this one list, so whatever counts or removes
// them has to tell them apart with IsMine.
google::protobuf::RepeatedPtrField<pb::AllianceHelp>& Open(Player& player) {
  return *player.Kept<pb::AllianceHelpListResp>().mutable_alliancehelp();
}

bool IsMine(const Player& player, const pb::AllianceHelp& help) {
  return help.uid() == player.state.gameuid();
}

void Tell(Player& player, int opcode, int count) {
  pb::Int32Resp told;
  told.set_param(count);
  player.Push(opcode, told);
}

// The counts sent to the client leave out the player's own requests, since he can't help himself.
int OthersOf(Player& player) {
  return static_cast<int>(
      std::ranges::count_if(Open(player), [&](const auto& help) { return !IsMine(player, help); }));
}

// The count of helps starts at 0. The limit is 10 for the others, while the player's own requests
// pass what HelpsOf gives.
pb::AllianceHelp Ask(const Alliances::Member& member, int itemId, int helps = kHelps) {
  pb::AllianceHelp help;
  help.set_uid(member.uid());
  help.set_nickname(member.nickname());
  help.set_photo(member.photo());
  help.set_headskin(member.headskin());
  help.set_itemid(itemId);
  help.set_helpmax(helps);
  return help;
}

pb::AllianceHelpListResp List(Player& player, const pb::EmptyReq&) {
  Alliances::Own(player);
  return player.Kept<pb::AllianceHelpListResp>();
}

pb::EmptyResp HelpAll(Player& player, const pb::EmptyReq&) {
  Alliances::Own(player);
  // Counted before the requests are removed, as afterwards it would be 0. The message, the honour
  // and the mission all use it.
  const int count = OthersOf(player);
  auto& open = Open(player);
  // The player's own requests stay, for these are for the others to answer.
  open.erase(
      std::remove_if(open.begin(), open.end(), [&](const auto& help) { return !IsMine(player, help); }),
      open.end());
  Tell(player, ProtoDef::PUSH_ALLIANCE_HELP_COUNT_SUB, count);
  constexpr int kHonour = 1000010;
  // One for each request answered: five requests give 5.
  player.Give(kHonour, count);
  Missions::Count(player, Missions::HelpAllies, 0, count);
  return {};
}

// He gets a few without a centre, too.
int HelpsOf(const Player& player) {
  // A buff of 12 gives 12 helps; no buff, or one below 4, gives 4.
  constexpr int kAmount = 1050110, kFewest = 4;
  return std::max(static_cast<int>(Buffs::More(player, 0, kAmount)), kFewest);
}
int64_t SavedBy(const Player& player) {
  // The least applies in the same way as for the number of helps, so each help shortens the work
  // even without a buff.
  constexpr int kTime = 1050120, kLeast = 60;
  return std::max<int64_t>(Buffs::More(player, 0, kTime), kLeast);
}

// The player's own work, which each help shortens.
pb::UserQueueMsg AskForMine(Player& player, const pb::BuildingReqMsg& request) {
  Alliances::Own(player);
  pb::UserQueueMsg& queue = player.Queue(request.itemid());
  // The flag marks work that help has been asked for, so the same work can't be put on the list
  // twice.
  if (Work::Idle(queue) || queue.helpflag() != 0) throw Refusal("there is nothing to help with");
  queue.set_helpflag(1);
  *Open(player).Add() = Ask(Alliances::Self(player), queue.itemid(), HelpsOf(player));
  return queue;
}

// The player's work that a request is about. None once it is done.
pb::UserQueueMsg* WorkBehind(Player& player, const pb::AllianceHelp& help) {
  // A request keeps only the item's id, so the work is found by that, and it must be flagged and
  // still running. The pointer leads into the player's own state, so changes through it are kept.
  for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
    if (queue.itemid() == help.itemid() && queue.helpflag() != 0 && !Work::Idle(queue)) return &queue;
  }
  return nullptr;
}

// What is done needs no help any longer, and who has left gets none.
void ForgetDone(Player& player) {
  if (Alliances::OwnId(player) < 1 || Open(player).empty()) return;
  auto& open = Open(player);
  const Alliances::People& members = Alliances::Members(player);
  const auto done = std::remove_if(open.begin(), open.end(), [&](const auto& help) {
    // The player's own requests depend on his work, the others' on whether the asker is still a
    // member.
    if (IsMine(player, help)) return !WorkBehind(player, help);
    return std::ranges::none_of(members, [&](const auto& member) { return member.uid() == help.uid(); });
  });
  // The client hears of it only if something was dropped.
  if (done == open.end()) return;
  open.erase(done, open.end());
  Tell(player, ProtoDef::PUSH_ALLIANCE_HELP_COUNT_TOTAL, OthersOf(player));
}

// One after another, until the request has all its helps.
void OthersHelp(Player& player) {
  constexpr int kEvery = 6;
  static Pace pace(kEvery);
  if (!pace.IsDue(player)) return;
  auto& open = Open(player);
  // Only the first of his requests gets help; the next one has its turn when that is full or its
  // work is done.
  auto mine = std::ranges::find_if(open, [&](const auto& help) { return IsMine(player, help); });
  pb::UserQueueMsg* queue = mine == open.end() ? nullptr : WorkBehind(player, *mine);
  const auto others = Alliances::Others(player);
  if (!queue || others.empty()) return;
  pb::AllianceHelpPush told;
  told.set_queueid(queue->qid());
  // The helper changes with each turn: with 4 others, second 120 gives 20 % 4 = 0, and second 126
  // gives 1.
  told.set_nickname(others[static_cast<size_t>(player.now / kEvery) % others.size()].nickname());
  mine->set_helpcount(mine->helpcount() + 1);
  // A full request leaves the list. After this `mine` may no longer be used, which is why the
  // message was filled from the queue and not from the request.
  if (mine->helpcount() >= mine->helpmax()) open.erase(mine);
  player.Push(ProtoDef::PUSH_ALLIANCE_HELP_BEHELP, told);
  // This may complete the work, so the queue is looked at again before it is sent, and it is sent
  // only while it still runs.
  Work::Shorten(player, *queue, SavedBy(player));
  if (!Work::Idle(*queue)) player.Push(ProtoDef::PUSH_QUEUE_MSG, *queue);
}

// What a member builds: his castle's next level, or one of the other buildings up to the castle's.
int WorkOf(const Alliances::Member& member) {
  constexpr int kCastle = 1;
  std::vector<int> next;
  for (const ConfBuilding::Item& row : ServerTable<ConfBuilding>().dict) {
    // For a member with a castle of level 7, the castle's row of level 8 fits, and of the other
    // buildings the rows of level 7.
    const int level = member.maincitylevel() + (row.BuildingType == kCastle ? 1 : 0);
    // Rows of level 1 are left out, so a request is always for an upgrade.
    if (row.Level > 1 && row.Level == level) next.push_back(row.Id);
  }
  // The member's uid picks the row, so he asks for the same building until his castle's level
  // changes. With no fitting row the id is 0.
  return next.empty() ? 0 : next[static_cast<size_t>(member.uid()) % next.size()];
}

void OthersAsk(Player& player) {
  constexpr int kEvery = 40, kMost = 8;
  static Pace pace(kEvery);
  if (!pace.IsDue(player)) return;
  const auto others = Alliances::Others(player);
  if (others.empty()) return;
  const Alliances::Member& one = others[static_cast<size_t>(player.now / kEvery) % others.size()];
  // Each of the others has at most one request open. If the one whose turn it is has asked
  // already, nobody else takes his place this time.
  const bool hasAsked =
      std::ranges::any_of(Open(player), [&](const auto& help) { return help.uid() == one.uid(); });
  // The limit of 8 counts the player's own requests too.
  if (hasAsked || Open(player).size() >= kMost) return;
  *Open(player).Add() = Ask(one, WorkOf(one));
  Tell(player, ProtoDef::PUSH_ALLIANCE_HELP_COUNT_ADD, 1);
}

void Begin(Player& player) {
  Open(player).Clear();
  for (const Alliances::Member& member : Alliances::Others(player)) {
    // Five at most, which leaves room below the limit in OthersAsk for later ones.
    if (Open(player).size() >= 5) break;
    *Open(player).Add() = Ask(member, WorkOf(member));
    // Some helps have already been given, 4 for a uid of 1234. The remainder is below 10, the
    // limit that Ask sets here, so no request starts out full.
    Open(player).rbegin()->set_helpcount(static_cast<int>(member.uid() % kHelps));
  }
  Tell(player, ProtoDef::PUSH_ALLIANCE_HELP_COUNT_TOTAL, OthersOf(player));
}

void Greet(Player& player) {
  if (Alliances::OwnId(player) > 0) Tell(player, ProtoDef::PUSH_ALLIANCE_HELP_COUNT_TOTAL, OthersOf(player));
}

const AllianceBeginning beginning{Begin};
const Greeting greeting{Greet};
const Due done{ForgetDone}, help{OthersHelp}, asked{OthersAsk};
const Requests requests{
    {ProtoDef::ALLIANCE_OBTAION_HELP_INFO_LIST, List},
    {ProtoDef::ALLIANCE_HELP_ALL, HelpAll},
    {ProtoDef::QUEUE_ALLIANCE_HELP_REQUEST, AskForMine},
};

}  // namespace
