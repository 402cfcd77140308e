// Founding, joining and leading an alliance.
//
// Officers of other alliances look at applications every half minute, and then whoever has been invited
// decides. Somebody wants to come from time to time; into an open alliance he comes at once.
#include "standin/alliance/Alliances.h"

#include <algorithm>

#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

using Record = Alliances::Record;
using Member = Alliances::Member;

// Found gives this number to the alliance that the player founds, whatever id the request holds.
constexpr int kFoundedId = 9100;
constexpr int kHalfMinute = 30;

pb::AllianceCreateResp Told(const Record& alliance) {
  pb::AllianceCreateResp reply;
  *reply.mutable_info() = alliance;
  return reply;
}

std::string Small(std::string text) {
  // std::tolower is undefined for negative values other than EOF, so the bytes are taken as
  // unsigned: where char is signed, 0xC3 would otherwise arrive as -61.
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return text;
}

bool IsFree(Player& player, const std::string& tag, const std::string& name) {
  const int own = Alliances::OwnId(player);
  // The own alliance is left out, so that changing the tag doesn't clash with the name it keeps,
  // or the other way round. An empty tag or name clashes with nothing. Upper and lower case count
  // as different here.
  return std::ranges::none_of(Alliances::All(player), [&](const Record& other) {
    return other.allianceid() != own &&
           ((!tag.empty() && other.tag() == tag) || (!name.empty() && other.name() == name));
  });
}

void CheckTag(const std::string& tag) {
  if (tag.size() != 3) throw Refusal("a tag has three letters");
}

void CheckName(const std::string& name) {
  // In UTF-8 the bytes that continue a character begin with the bits 10, and they aren't counted.
  // "Zoë" has four bytes but three characters, so it is just long enough.
  const auto letters = std::ranges::count_if(name, [](char byte) { return (byte & 0xC0) != 0x80; });
  if (letters < 3 || letters > 18) throw Refusal("a name has 3 to 18 characters");
}

void CheckFree(Player& player, const std::string& tag, const std::string& name) {
  constexpr int16_t kTaken = 2004;
  if (!IsFree(player, tag, name)) throw Refusal("the tag or the name is taken", kTaken);
}

bool IsAllowed(const std::string& text) {
  // The text is made small once, in the capture, but the table's words are compared as they stand,
  // so they match only if they are in small letters. A word is also found in the middle of a
  // longer one.
  return std::ranges::none_of(ServerTable<ConfFilterChar>().dict, [text = Small(text)](const auto& word) {
    return text.find(word.Str_Content) != std::string::npos;
  });
}

pb::Int32Req Check(Player& player, const pb::AllianceCreateReq& request) {
  // The client gets these numbers: 0, 1 or 2. The answer reserves nothing, and Found checks again
  // whether the tag and the name are free.
  enum { Taken, Free, NotAllowed };
  pb::Int32Req verdict;
  if (!IsAllowed(request.info().tag()) || !IsAllowed(request.info().name())) {
    verdict.set_param(NotAllowed);
  } else {
    verdict.set_param(IsFree(player, request.info().tag(), request.info().name()) ? Free : Taken);
  }
  return verdict;
}

void CheckMessage(const std::string& message) {
  constexpr int kMost = 200;
  if (Text::Length(message) > kMost) throw Refusal("the announcement is too long");
}

// Such as "1000000,200": what it is paid with, and how much.
void PayFor(Player& player, std::string_view parameter) {
  // The copy makes sure that the text ends with a zero, which atoi needs. The first atoi stops at
  // the comma, so the example above gives 1000000 and 200. A parameter without a comma costs
  // nothing.
  const std::string price(Parameter(parameter));
  const size_t comma = price.find(',');
  if (comma == std::string::npos) return;
  player.Pay({{std::atoi(price.c_str()), std::atoi(price.c_str() + comma + 1)}});
}

pb::AllianceCreateResp Found(Player& player, const pb::AllianceCreateReq& request) {
  constexpr int kFreeFrom = 6;
  if (Alliances::OwnId(player) > 0) throw Refusal("the player has an alliance");
  CheckTag(request.info().tag());
  CheckName(request.info().name());
  CheckFree(player, request.info().tag(), request.info().name());
  CheckMessage(request.info().message());
  // The tests are all above, so a refused tag, name or message costs nothing. From level 6 of the
  // building on, founding is free; below it the player pays with gold or with an item.
  if (player.BuildingLevel(1) < kFreeFrom) {
    if (request.isimmediately()) {
      player.Pay({{Player::Gold, ParameterNumber("BuildingAllianceCost")}});
    } else {
      player.PayItem(request.itemid(), false);
    }
  }
  // The player's own choices are taken over from the request, then the id, the level and the
  // honour are set, whatever it said about them.
  Record alliance = request.info();
  alliance.set_allianceid(kFoundedId);
  alliance.set_level(1);
  alliance.set_honnor(20000);
  Alliances::Enter(player, alliance, Alliances::Leader);
  return Told(Alliances::Own(player));
}

// --- Joining ---

// Those that the player has applied to.
pb::RecommendAllianceResp& Applied(Player& player) {
  return player.Kept<pb::RecommendAllianceResp>();
}

bool HasApplied(Player& player, int alliance) {
  return std::ranges::any_of(Applied(player).info(),
                             [&](const Record& other) { return other.allianceid() == alliance; });
}

pb::RecommendAllianceResp Listed(Player& player, auto&& fits) {
  pb::RecommendAllianceResp reply;
  for (Record& alliance : Alliances::All(player)) {
    if (!fits(alliance)) continue;
    // Whether the player has applied depends on who asks, so it is filled in for each reply.
    alliance.set_allready(HasApplied(player, alliance.allianceid()));
    *reply.add_info() = std::move(alliance);
  }
  return reply;
}

pb::RecommendAllianceResp Recommend(Player& player, const pb::EmptyReq&) {
  return Listed(player, [&](const Record& other) { return other.allianceid() != Alliances::OwnId(player); });
}

pb::RecommendAllianceResp Search(Player& player, const pb::StringPairMsg& request) {
  const std::string wanted = Small(request.value());
  return Listed(player, [&](const Record& other) {
    // Part of a name is enough, but a tag has to match as a whole: "wol" finds both "Grey Wolves"
    // and the tag "WOL", while "wo" finds only the name. An empty text is part of every name and
    // so lists all.
    return Small(other.name()).find(wanted) != std::string::npos || Small(other.tag()) == wanted;
  });
}

pb::AllianceApplyResp Join(Player& player, const Record& alliance) {
  Alliances::Enter(player, alliance, Alliances::R1);
  // Open applications end here; otherwise AnswerApplication would still have them to deal with.
  Applied(player).Clear();
  pb::AllianceApplyResp reply;
  *reply.mutable_info() = Alliances::Own(player);
  return reply;
}

bool IsInvitedBy(Player& player, const Record& alliance) {
  // Without an invitation the kept message reads as alliance 0, which matches no alliance with a
  // number above 0.
  return player.Kept<pb::AllianceCreateResp>().info().allianceid() == alliance.allianceid();
}

// One without a language speaks all of them.
bool SpeaksWith(const Player& player, const Record& alliance) {
  auto* language = ServerTable<ConfLanguageType>().dict.TryGetValue(alliance.language());
  return alliance.language() == 0 || (language && language->Type == player.state.profile().lang());
}

// Where anybody can join at once, rather in the player's language.
std::optional<Record> OpenTo(Player& player) {
  std::optional<Record> best;
  for (const Record& other : Alliances::All(player)) {
    const bool fits = other.members() < other.membersize() && other.condition() == 0 &&
                      other.powerlimit() < player.state.power();
    // The first that fits is kept until one comes that speaks the player's language, and that one
    // stays. If A doesn't speak it but B and C do, B is chosen. The power has to be above the
    // limit, not equal to it, just as in Apply.
    if (fits && (!best || (SpeaksWith(player, other) && !SpeaksWith(player, *best)))) best = other;
  }
  return best;
}

pb::AllianceApplyResp Apply(Player& player, const pb::Int32Req& request) {
  enum { Repeated = 1, TooWeak };
  constexpr int16_t kFull = 2011;
  if (Alliances::OwnId(player) > 0) throw Refusal("the player has an alliance");
  // A number below 0 asks for any open alliance. If OpenTo finds none, this is refused like an
  // unknown id.
  const std::optional<Record> wanted =
      request.param() < 0 ? OpenTo(player) : Alliances::Find(player, request.param());
  if (!wanted) throw Refusal("there is no such alliance");
  if (wanted->members() >= wanted->membersize()) throw Refusal("the alliance is full", kFull);
  // An invitation comes before the tests of power and condition, so it overrides both, but not
  // before the test for a free place.
  if (IsInvitedBy(player, *wanted)) return Join(player, *wanted);
  pb::AllianceApplyResp reply;
  // When the application is merely noted, the result keeps its default of 0, and AnswerApplication
  // deals with it later.
  if (player.state.power() <= wanted->powerlimit()) {
    reply.set_result(TooWeak);
  } else if (wanted->condition() == 0) {
    return Join(player, *wanted);
  } else if (HasApplied(player, wanted->allianceid())) {
    reply.set_result(Repeated);
  } else {
    *Applied(player).add_info() = *wanted;
  }
  return reply;
}

// Whoever invites doesn't ask for an application.
pb::AllianceApplyResp Accept(Player& player, const pb::Int32Req& request) {
  const std::optional<Record> alliance = Alliances::Find(player, request.param());
  if (!alliance || Alliances::OwnId(player) > 0) throw Refusal("there is nothing to join");
  return Join(player, *alliance);
}

pb::EmptyResp Leave(Player& player, const pb::EmptyReq&) {
  // A leader who is the last member may go; with anyone else there he has to use the hand-over in
  // Appoint first.
  if (Alliances::RankOf(player) == Alliances::Leader && Alliances::Members(player).size() > 1) {
    throw Refusal("a leader hands the alliance over first");
  }
  Alliances::Own(player);
  Alliances::Leave(player);
  return {};
}

// --- Records ---

pb::AllianceCreateResp GetRecord(Player& player, const pb::Int32Req& request) {
  std::optional<Record> alliance = Alliances::Find(player, request.param());
  if (!alliance) throw Refusal("there is no such alliance");
  alliance->set_allready(HasApplied(player, request.param()));
  return Told(*alliance);
}

pb::MemberListResp GetMembers(Player& player, const pb::Int32Req& request) {
  pb::MemberListResp reply;
  for (const Member& member : Alliances::MembersOf(player, request.param())) {
    // The leader and the three posts have room for one member each, so a second holder would
    // replace the first in the reply. Ranks that aren't listed here are shown among the lowest.
    switch (member.rank()) {
      case Alliances::Leader:
        *reply.mutable_leader() = member;
        break;
      case Alliances::R51:
        *reply.mutable_memberr51() = member;
        break;
      case Alliances::R52:
        *reply.mutable_memberr52() = member;
        break;
      case Alliances::R53:
        *reply.mutable_memberr53() = member;
        break;
      case Alliances::R4:
        *reply.add_memberr4() = member;
        break;
      case Alliances::R3:
        *reply.add_memberr3() = member;
        break;
      case Alliances::R2:
        *reply.add_memberr2() = member;
        break;
      default:
        *reply.add_memberr1() = member;
        break;
    }
  }
  const int own = Alliances::OwnId(player);
  // Without an alliance the own id is 0, which a request for 0 would match, hence the test for
  // more than 0. TakeLead relies on this flag.
  reply.set_changeleader(own > 0 && request.param() == own && Alliances::IsLeaderGone(player));
  return reply;
}

pb::EmptyResp Rename(Player& player, const pb::StringPairMsg& request) {
  Alliances::NeedManager(player);
  Record& own = Alliances::Own(player);
  const bool isTag = request.key() == "1";
  if (isTag) {
    if (!request.value().empty()) CheckTag(request.value());  // it may do without
  } else {
    CheckName(request.value());
  }
  // One of the two is new and the other is the alliance's present one, which can't clash with
  // itself because IsFree leaves the own alliance out. This comes before PayFor, so a name that is
  // taken costs nothing.
  CheckFree(player, isTag ? request.value() : own.tag(), isTag ? own.name() : request.value());
  PayFor(player, isTag ? "AllianceChangeAbbr" : "AllianceChangeName");
  if (isTag) {
    own.set_tag(request.value());
  } else {
    own.set_name(request.value());
  }
  Alliances::SetRank(player, player.state.gameuid(), Alliances::RankOf(player));
  player.Push(ProtoDef::PUSH_ALLIANCE_NAME_OR_TAG_CHANGE, request);
  return {};
}

pb::EmptyResp Change(Player& player, const pb::AllianceCreateReq& request) {
  Alliances::NeedManager(player);
  CheckMessage(request.info().message());
  // The fields are taken over one by one, so a request can't change the level or the honour here,
  // nor the name and the tag, which have their price in Rename.
  Record& own = Alliances::Own(player);
  own.set_condition(request.info().condition());
  own.set_flag(request.info().flag());
  own.set_language(request.info().language());
  own.set_powerlimit(request.info().powerlimit());
  own.set_message(request.info().message());
  player.Push(ProtoDef::PUSH_ALLIANCE_INFO_MODIFIED, pb::MultiInt32Resp());
  return {};
}

// --- Members ---

void TellApplicants(Player& player) {
  pb::Int32Resp count;
  count.set_param(player.Kept<pb::ApplyMemberListResp>().members_size());
  player.Push(ProtoDef::PUSH_ALLIANCE_APPROVAL_COUNT, count);
}

pb::ApplyMemberListResp Applicants(Player& player, const pb::EmptyReq&) {
  Alliances::Own(player);
  return player.Kept<pb::ApplyMemberListResp>();
}

pb::EmptyResp Decide(Player& player, const pb::LongPairMsg& request) {
  enum { TakeIn = 1, Refuse, RefuseAll };
  Alliances::NeedManager(player);
  // In the request, id says what to do and val says with whom. RefuseAll doesn't look at val, and
  // any id besides TakeIn and RefuseAll turns the one applicant down.
  Alliances::People& applicants = *player.Kept<pb::ApplyMemberListResp>().mutable_members();
  if (request.id() == RefuseAll) {
    applicants.Clear();
  } else {
    constexpr int16_t kGone = 2008;
    auto one =
        std::ranges::find(applicants, request.val(), [](const Member& member) { return member.uid(); });
    if (one == applicants.end()) throw Refusal("he doesn't want to join any more", kGone);
    // He is added before he is erased, because the iterator points to the entry that erase
    // destroys.
    if (request.id() == TakeIn) Alliances::Add(player, *one);
    applicants.erase(one);
  }
  TellApplicants(player);
  return {};
}

// The three posts are one step.
int StepOf(int rank) {
  // The division drops the last digit: 51 and 53 both give 5, and 60 gives 6.
  return rank / 10;
}

// From the third rank on members are moved up and down, from the fourth on sent away.
void NeedRank(int own, int target, bool isExpelling) {
  constexpr int kMoves = 3, kExpels = 4;
  // With rank 30 a member may move one of rank 20 but not send him away; with rank 40 he may do
  // both. The target has to be at least one step below, so nobody changes an equal, the leader or
  // himself.
  if (StepOf(own) < (isExpelling ? kExpels : kMoves)) throw Refusal("his rank doesn't allow it");
  if (StepOf(target) >= StepOf(own)) throw Refusal("only lower ranks are changed");
}

int NextRank(int rank, bool isUp) {
  // Moving up ends at R4, since the posts are given by the leader and not reached by promotion.
  // Moving down leads from a post to R4, and otherwise ten lower, though not below R1. Appoint
  // takes an unchanged rank as a refusal.
  if (isUp) return rank < Alliances::R4 ? rank + 10 : rank;
  if (rank > Alliances::R4) return Alliances::R4;
  return std::max(rank - 10, static_cast<int>(Alliances::R1));
}

pb::EmptyResp Appoint(Player& player, const pb::LongPairMsg& request) {
  enum { Promote = 1, Demote = 2, HandOver = 6, Expel = 7 };
  enum { RankLog = 3, ExpelLog = 4 };
  const int own = Alliances::RankOf(player), type = request.id();
  const std::string me = player.state.general().name();
  // This is a copy, so the name and the old rank are still there for the log after the member has
  // been removed or his rank changed.
  const Member target = Alliances::Find(player, request.val());
  NeedRank(own, target.rank(), type == Expel);
  if (type == Expel) {
    Alliances::Remove(player, target.uid());
    Alliances::Note(player, ExpelLog, me, target.nickname());
    return {};
  }
  int rank = target.rank();
  if (type == Promote || type == Demote) {
    rank = NextRank(rank, type == Promote);
    // The new rank has to stay below the own one: a member of rank 40 can't raise one of rank 30,
    // as that would make them equals.
    if (StepOf(rank) >= StepOf(own) || rank == target.rank()) throw Refusal("there is no such rank to give");
  } else if (own != Alliances::Leader) {
    throw Refusal("only the leader gives posts");
  } else if (type == HandOver) {
    rank = Alliances::Leader;
    // The old leader steps down before the new one is set below, so there are never two at once.
    Alliances::SetRank(player, player.state.gameuid(), Alliances::R4);
  } else if (type >= Alliances::R51 && type <= Alliances::R53) {
    // For the posts, the request's number is itself the rank to give. Whoever holds the post goes
    // back to R4 first, so that it has one holder.
    rank = type;
    for (const Member& holder : Alliances::MembersOf(player, Alliances::OwnId(player))) {
      if (holder.rank() == type) Alliances::SetRank(player, holder.uid(), Alliances::R4);
    }
  } else {
    throw Refusal("there is no such post");
  }
  Alliances::SetRank(player, target.uid(), rank);
  const bool isHandOver = type == HandOver;
  // For a hand-over the log gets the old leader's change, from his own rank to R4; in the other
  // cases it gets the target's change.
  Alliances::Note(player, RankLog, me, target.nickname(), isHandOver ? own : target.rank(),
                  isHandOver ? static_cast<int>(Alliances::R4) : rank);
  return {};
}

pb::EmptyResp TakeLead(Player& player, const pb::ReplaceAllianceLeaderReq& request) {
  pb::Int32Req own;
  own.set_param(Alliances::OwnId(player));
  // GetMembers sets the flag only for the own alliance, so somebody without one is refused here.
  // Its reply also keeps the old leader's uid for the change below.
  const pb::MemberListResp members = GetMembers(player, own);
  if (!members.changeleader()) throw Refusal("the leader is there");
  player.PayItem(request.itemid(), request.isimmediately());
  // As in a hand-over, the old leader steps down before the player takes his place.
  Alliances::SetRank(player, members.leader().uid(), Alliances::R4);
  Alliances::SetRank(player, player.state.gameuid(), Alliances::Leader);
  constexpr int kNewLeader = 6;
  Alliances::Note(player, kNewLeader, player.state.general().name());
  return {};
}

// --- Invitations ---

// Players whom the own alliance has invited.
pb::MemberListResp& Invited(Player& player) {
  return player.Kept<pb::MemberListResp>();
}

pb::InviteMemberListResp Suggest(Player& player, const pb::StringPairMsg& request) {
  pb::InviteMemberListResp reply;
  for (const Member& stranger : Alliances::Strangers(player)) {
    const bool isMember = std::ranges::any_of(
        Alliances::Members(player), [&](const Member& member) { return member.uid() == stranger.uid(); });
    // Strangers may have been taken in already, so members are left out. An empty search text fits
    // everyone else.
    if (isMember || Small(stranger.nickname()).find(Small(request.value())) == std::string::npos) continue;
    *reply.add_members() = stranger;
  }
  return reply;
}

Record Invite(Player& player, const pb::LongPairMsg& request) {
  for (const Member& stranger : Alliances::Strangers(player)) {
    // This only notes the guest in the list that AnswerInvitation empties later. A uid that isn't
    // among the strangers adds nothing, and the reply is the same.
    if (stranger.uid() == request.val()) *Invited(player).add_memberr1() = stranger;
  }
  return Alliances::Own(player);
}

// --- What others do ---

void AnswerApplication(Player& player) {
  // This comes true at full half minutes, not thirty seconds after the application: one made at
  // 1000 is answered at 1020.
  if (Applied(player).info().empty() || player.now % kHalfMinute != 0) return;
  const std::optional<Record> alliance = Alliances::Find(player, Applied(player).info(0).allianceid());
  // The first application is the one that is answered, and the rest go with it. The list is
  // cleared before the test below, so applications are dropped even if the player has found an
  // alliance by now.
  Applied(player).Clear();
  if (!alliance || Alliances::OwnId(player) > 0) return;
  Alliances::Enter(player, *alliance, Alliances::R1);
  player.Push(ProtoDef::PUSH_ALLIANCE_APPLY_ACCEPTED, Told(Alliances::Own(player)));
}

void AnswerInvitation(Player& player) {
  if (Invited(player).memberr1().empty() || player.now % kHalfMinute != 0) return;
  // The list is copied because it is cleared before the guests are gone through. If the player has
  // left his alliance by then, the invitations are simply gone.
  const pb::MemberListResp invited = Invited(player);
  Invited(player).Clear();
  if (Alliances::OwnId(player) < 1) return;
  for (Member guest : invited.memberr1()) {
    guest.set_lastoutline(static_cast<int32_t>(player.now));
    // The room is looked at anew for each guest, since the one before may have taken the last
    // place.
    if (Alliances::Own(player).members() < Alliances::Own(player).membersize()) Alliances::Add(player, guest);
  }
}

// Whoever has settled in without an alliance is asked by one, once, while his troops are at home.
void InvitePlayer(Player& player) {
  constexpr int kEvery = 300, kCastle = 1, kSettled = 3;
  if (player.now % kEvery != 0 || player.Kept<pb::AllianceCreateResp>().has_info()) return;
  if (player.BuildingLevel(kCastle) < kSettled || !player.state.marchs().marchs().empty()) return;
  // If no alliance is open to him, nothing is noted here, and the next try comes 300 seconds
  // later.
  if (auto friendly = OpenTo(player)) Alliances::Invite(player, friendly->allianceid());
}

void WantToJoin(Player& player) {
  constexpr int kApply = 45, kCome = 300, kMost = 4;
  if (Alliances::OwnId(player) < 1) return;
  const Record& own = Alliances::Own(player);
  const bool isOpen = own.condition() == 0;
  const int every = isOpen ? kCome : kApply;
  // An open alliance that is full gets nobody. One that asks for applications goes on collecting
  // them, up to kMost.
  if (player.now % every != 0 || (isOpen && own.members() >= own.membersize())) return;
  auto& applicants = *player.Kept<pb::ApplyMemberListResp>().mutable_members();
  const std::vector<Member> strangers = Alliances::Strangers(player);
  if ((!isOpen && applicants.size() >= kMost) || strangers.empty()) return;
  // The turn number picks the stranger, so each turn moves on by one: at 900 with 45 seconds a
  // turn it is turn 20, and of six strangers the one at index 2 comes. If he has applied or is a
  // member already, the turn passes without anybody.
  Member next = strangers[static_cast<size_t>(player.now / every) % strangers.size()];
  auto isHe = [&](const Member& other) { return other.uid() == next.uid(); };
  if (std::ranges::any_of(applicants, isHe) || std::ranges::any_of(Alliances::Members(player), isHe)) return;
  next.set_lastoutline(static_cast<int32_t>(player.now));  // he has just been here to ask
  if (isOpen) return Alliances::Add(player, next);
  *applicants.Add() = next;
  TellApplicants(player);
}

// Of a large alliance the last to come goes on.
void MoveOn(Player& player) {
  constexpr int kLeft = 2;
  constexpr size_t kLarge = 10;
  static Pace pace(600);
  if (!pace.IsDue(player)) return;
  const std::vector<Member> others = Alliances::Others(player);
  // Only somebody of the lowest rank goes. If the last in the list has risen, nobody leaves this
  // time, rather than the one before him.
  if (others.size() < kLarge || others.back().rank() != Alliances::R1) return;
  Alliances::Note(player, kLeft, others.back().nickname());
  Alliances::Remove(player, others.back().uid());
}

const Due answers{AnswerApplication}, decisions{AnswerInvitation}, wishes{WantToJoin},
    invitations{InvitePlayer}, farewells{MoveOn};

// TellApplicants otherwise runs when the list changes, so the number that is already waiting is
// sent from here.
const Greeting waiting{[](Player& player) {
  if (Alliances::OwnId(player) > 0) TellApplicants(player);
}};

const Requests requests{
    {ProtoDef::ALLIANCE_CREATION, Found},
    {ProtoDef::ALLIANCE_VERIFY_NAME_TAG, Check},
    {ProtoDef::ALLIANCE_OBTAIN_MEMBER_INFOS, GetMembers},
    {ProtoDef::ALLIANCE_OBTAIN_BASIC_INFOS, GetRecord},
    {ProtoDef::ALLIANCE_APPLY_TO_JOIN, Apply},
    {ProtoDef::ALLIANCE_LEAVE, Leave},
    {ProtoDef::ALLIANCE_OBTAIN_RECOMMENDED_LIST, Recommend},
    {ProtoDef::ALLIANCE_SEARCH_ALLIANCE, Search},
    {ProtoDef::ALLIANCE_OBTAIN_APPLY_LIST, Applicants},
    {ProtoDef::ALLIANCE_APPROVAL, Decide},
    {ProtoDef::ALLIANCE_APPOINT_POSITION, Appoint},
    {ProtoDef::ALLIANCE_REPLACE_LAEDER, TakeLead},
    {ProtoDef::ALLIANCE_OBTAION_INVITE_PLAYER_LIST, Suggest},
    {ProtoDef::ALLIANCE_INVITE_PLAYER, Invite},
    {ProtoDef::ALLIANCE_MODIFY_NAME, Rename},
    {ProtoDef::ALLIANCE_MODIFY_INFO, Change},
    {ProtoDef::ALLIANCE_ACCEPT_INVITE, Accept},
};

}  // namespace

// ---- the tester's commands

namespace {

// Into this alliance, with a rank.
std::string Alliance(Player& player, std::istringstream& words) {
  int id = 0, rank = 0;
  // A number that is missing or can't be read comes out as 0. Rank 0 then means R1, and an id that
  // no alliance has, 0 or otherwise, takes the player out of his alliance.
  words >> id >> rank;
  if (rank == 0) rank = Alliances::R1;
  const std::optional<pb::AllianceBasicInfo> alliance = Alliances::Find(player, id);
  if (alliance) {
    Alliances::Enter(player, *alliance, rank);
    // The client gets the messages that joining would bring: the acceptance with the alliance's
    // record, then the rank.
    pb::AllianceCreateResp accepted;
    *accepted.mutable_info() = *alliance;
    player.Push(ProtoDef::PUSH_ALLIANCE_APPLY_ACCEPTED, accepted);
    pb::Int32Resp told;
    told.set_param(rank);
    player.Push(ProtoDef::PUSH_ALLIANCE_MY_RANK_CHANGE, told);
  } else {
    Alliances::Leave(player);
    player.Push(ProtoDef::PUSH_ALLIANCE_BE_KICKED, pb::EmptyResp());
  }
  return "ok";
}

// An alliance asks the player to join.
std::string InviteHim(Player& player, std::istringstream& words) {
  int id = 0;
  words >> id;
  return Alliances::Invite(player, id) ? "ok" : "no such alliance";
}

const Command allianceCommand{
    "alliance", "alliance ID RANK: puts him into 9001 to 9004, or 0 for none; rank 60 leads", Alliance};
const Command inviteCommand{"invite", "invite ID: an alliance asks him to join", InviteHim};

}  // namespace
