// The alliance's gifts: members earn points by their daily missions, an officer hands out the boxes that the
// points of the day before are worth, and each member takes his share of a box.
#include <algorithm>

#include "data/tables/AllianceTables.h"
#include "net/ProtoDef.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"

namespace {

// Days are counted in seconds from the epoch, so they change at midnight UTC and not at the
// player's own.
constexpr int kDay = 86400;
// The kind decides who is named as the giver, and whether the shares are limited: a box of the
// alliance has no limit, the other two have totalnum shares.
enum Kind { OfAlliance = 1, OfMember = 2, OfPlayer = 3 };
enum Status { HaveGift = 2, NoGift = 3 };
constexpr int kShares = 20;  // of a member's box

// This is the kept state behind the first panel: alliancepoint is what the others have collected,
// selfpoin the player's own part, boxnum the boxes still to be handed out, and nextrefashtime the
// end of the day last counted.
pb::GetAllianceMainBoxResp& Points(Player& player) {
  return player.Kept<pb::GetAllianceMainBoxResp>();
}

// The list is part of the very message that GetBoxes sends. Add appends to it, so the newest box
// is last.
google::protobuf::RepeatedPtrField<pb::AllianceBoxListInfo>& Boxes(Player& player) {
  return *player.Kept<pb::GetAllianceBoxListResp>().mutable_boxinfolists();
}

void Tell(Player& player, int opcode, int count) {
  pb::Int32Resp told;
  told.set_param(count);
  player.Push(opcode, told);
}

void TellOpen(Player& player) {
  const auto open = std::ranges::count(Boxes(player), false, &pb::AllianceBoxListInfo::selfget);
  Tell(player, ProtoDef::PUSH_ALLIANCE_GIFT_PANEL3_COUNT, static_cast<int>(open));
}

// Counted afresh from the missions each time, with nothing added up: three finished ones give 30.
int OwnPoints(const Player& player) {
  constexpr int kForMission = 10, kDone = 2;
  int points = 0;
  for (const pb::QuestInfo& quest : player.state.questlist().dailyquestlist().quests()) {
    if (quest.resutl() >= kDone) points += kForMission;
  }
  return points;
}

pb::GetAllianceMainBoxResp List(Player& player, const pb::GetAllianceMainBoxReq&) {
  Alliances::Own(player);
  // A copy, because the next line adds the player's points to the alliance's. Done on the kept
  // message, each look at the panel would add them once more. With 330 from the others and 30 of
  // his own, the panel shows 360.
  pb::GetAllianceMainBoxResp reply = Points(player);
  reply.set_alliancepoint(reply.alliancepoint() + reply.selfpoin());
  // The coming midnight: at second 100000 the day is 1, so this gives 2 * 86400 = 172800.
  reply.set_nextrefashtime(static_cast<int32_t>((player.now / kDay + 1) * kDay));
  reply.set_statusbox(reply.boxnum() > 0 ? HaveGift : NoGift);
  for (const ConfAllianceGift::Item& row : ServerTable<ConfAllianceGift>().dict) {
    pb::AllianceBoxInfo& step = *reply.add_boxinfos();
    step.set_point(row.Condition);
    step.set_boxnum(row.Num);
  }
  return reply;
}

void Add(Player& player, int kind, int shares) {
  pb::AllianceBoxListInfo& box = *Boxes(player).Add();
  // The new box is already in the list, so the one before it is second to last. Its id plus one is
  // the new id; in an empty list that is 1.
  const int before = Boxes(player).size() > 1 ? Boxes(player)[Boxes(player).size() - 2].id() : 0;
  box.set_id(before + 1);
  box.set_tpye(kind);
  box.set_totalnum(shares);
  // Some shares are gone from the start, between 0 and 3: after a box with id 6, the new one has 2
  // taken.
  box.set_allreadygetnum(before % 4);
  box.set_timeout(static_cast<int32_t>(player.now + kDay));
}

void HandOut(Player& player) {
  // The count is read before boxnum is set to 0, since the message at the end still needs it.
  // Setting it to 0 keeps the same boxes from being handed out twice.
  const int count = Points(player).boxnum();
  for (int i = 0; i < count; ++i) Add(player, OfAlliance, 0);
  Points(player).set_boxnum(0);
  Tell(player, ProtoDef::PUSH_ALLIANCE_GIFT_PANEL3_COUNT_ADD, count);
}

pb::EmptyResp Send(Player& player, const pb::SendAllianceBoxReq&) {
  // Both checks come before any change, so a refused request leaves the boxes as they were.
  Alliances::NeedManager(player);
  if (Points(player).boxnum() < 1) throw Refusal("there is no gift to hand out");
  HandOut(player);
  return {};
}

// What a day's points have earned can be handed out on the next. By then the player's missions are new ones.
void CountDay(Player& player) {
  if (Alliances::OwnId(player) < 1) return;
  pb::GetAllianceMainBoxResp& points = Points(player);
  // This must be read before selfpoin is renewed. On the first call after midnight, selfpoin still
  // holds the points of the day before, while the missions may already be new.
  const int64_t collected = points.alliancepoint() + points.selfpoin();
  points.set_selfpoin(OwnPoints(player));
  const auto end = static_cast<int32_t>((player.now / kDay + 1) * kDay);
  const int32_t before = points.nextrefashtime();
  // On later calls of the same day only selfpoin is renewed; the boxes are counted once a day.
  if (before == end) return;
  points.set_nextrefashtime(end);
  // Begin clears the message, so 0 means that no day has been counted yet, and the boxes that
  // Begin has set stay.
  if (before == 0) return;  // he has come today
  int earned = 0;
  // The best step reached counts, whatever the order of the rows, and steps don't add up: if 100
  // points are worth 1 box and 300 are worth 2, then 250 points earn 1.
  for (const ConfAllianceGift::Item& row : ServerTable<ConfAllianceGift>().dict) {
    if (collected >= row.Condition) earned = std::max(earned, row.Num);
  }
  // This replaces the number, so boxes that weren't handed out in time are lost.
  points.set_boxnum(earned);
  Tell(player, ProtoDef::PUSH_ALLIANCE_GIFT_PANEL1_COUNT, earned);
}

// Where the player isn't an officer, another one does it.
void OthersHandOut(Player& player) {
  constexpr int kEvery = 120;
  if (Alliances::OwnId(player) < 1 || player.now % kEvery != 0 || Points(player).boxnum() < 1) return;
  // From R4 up the player hands them out himself, through Send.
  if (Alliances::RankOf(player) < Alliances::R4) HandOut(player);
}

pb::GetAllianceBoxListResp GetBoxes(Player& player, const pb::GetAllianceBoxListReq&) {
  Alliances::Own(player);
  auto& boxes = Boxes(player);
  // A box is gone in the very second of its timeout; Open uses the same comparison, so both agree.
  boxes.erase(std::remove_if(boxes.begin(), boxes.end(),
                             [&](const auto& box) { return box.timeout() <= player.now; }),
              boxes.end());
  return player.Kept<pb::GetAllianceBoxListResp>();
}

// Between 1 and 10 gold, the same for the same box and member.
int Share(int box, int64_t member) {
  // For box 3 and member 25 that is 1 + (21 + 25) % 10 = 7. As nothing is stored, Open can work
  // out the shares again for each look.
  return 1 + static_cast<int>((box * 7 + member) % 10);
}

// One request serves for looking and for taking: the gold is given only with type 1, and the list
// of who has opened the box comes back either way.
pb::GetAllianceBoxOpenInfoResp Open(Player& player, const pb::GetAllianceBoxOpenInfoReq& request) {
  constexpr int kGet = 1;
  const auto members = Alliances::MembersOf(player, Alliances::OwnId(player));
  auto& boxes = Boxes(player);
  auto box = std::ranges::find_if(boxes, [&](const auto& known) { return known.id() == request.boxid(); });
  if (box == boxes.end() || box->timeout() <= player.now) throw Refusal("the box is gone");
  pb::GetAllianceBoxOpenInfoResp reply;
  reply.set_boxid(request.boxid());
  reply.set_type(request.type());
  reply.set_boxtype(box->tpye());
  if (box->tpye() == OfMember) {
    reply.set_name(members[static_cast<size_t>(box->id()) % members.size()].nickname());
  } else if (box->tpye() == OfPlayer) {
    reply.set_name(player.state.general().name());
  }
  // A box of the alliance has totalnum 0, so it must be let through before the shares are
  // compared.
  const bool hasShare = box->tpye() == OfAlliance || box->allreadygetnum() < box->totalnum();
  const int64_t me = player.state.gameuid();
  // selfget is set along with the gift, so asking again shows the box but gives no second share.
  if (request.type() == kGet && !box->selfget() && hasShare) {
    box->set_selfget(true);
    box->set_allreadygetnum(box->allreadygetnum() + 1);
    player.Give(Player::Gold, Share(box->id(), me));
    pb::AllianceBoxOpenInfoHistory& entry =
        *player.Kept<pb::GetAllianceBoxOpenInfoListResp>().add_boxopeninfohistorys();
    // The reply has no name for a box of the alliance, so the history takes the alliance's own
    // name.
    entry.set_name(box->tpye() == OfAlliance ? Alliances::Own(player).name() : reply.name());
    entry.set_point(Share(box->id(), me));
    entry.set_boxtype(box->tpye());
  }
  // Only the number of openers is kept, and the names are made up from the members in order,
  // starting over when there are more openers than members. The player is last, as no share is
  // taken after his.
  for (int i = 0; i < box->allreadygetnum(); ++i) {
    const bool isMe = box->selfget() && i + 1 == box->allreadygetnum();
    const Alliances::Member& other = members[static_cast<size_t>(i) % members.size()];
    pb::AllianceBoxOpenInfo& opener = *reply.add_boxopeninfos();
    opener.set_name(isMe ? player.state.general().name() : other.nickname());
    opener.set_point(Share(box->id(), isMe ? me : other.uid()));
  }
  // Also set when he looks again later; until he has taken his share, the field stays unset.
  if (box->selfget()) reply.set_selfget(Share(box->id(), me));
  return reply;
}

pb::GetAllianceBoxOpenInfoListResp History(Player& player, const pb::GetAllianceBoxOpenInfoListReq&) {
  return player.Kept<pb::GetAllianceBoxOpenInfoListResp>();
}

void Greet(Player& player) {
  if (Alliances::OwnId(player) < 1) return;
  Tell(player, ProtoDef::PUSH_ALLIANCE_GIFT_PANEL1_COUNT, Points(player).boxnum());
  TellOpen(player);
}

// An alliance has collected something before the player came, and has boxes to hand out.
void Begin(Player& player) {
  // What was kept from an earlier alliance goes first, so the ids of the boxes start at 1 again.
  Points(player).Clear();
  Boxes(player).Clear();
  // Eleven points for each member: an alliance of 30 starts with 330.
  Points(player).set_alliancepoint(int64_t{11} * Alliances::Own(player).members());
  Points(player).set_boxnum(Alliances::Own(player).members() > 1 ? 3 : 0);
  if (Alliances::Own(player).members() > 1) {
    // The first box gets id 1 with no share taken, the second id 2 with one taken.
    Add(player, OfMember, kShares);
    Add(player, OfAlliance, 0);
  }
  Greet(player);
}

const AllianceBeginning beginning{Begin};
const Greeting greeting{Greet};
const Due day{CountDay}, handedOut{OthersHandOut};
const Requests requests{
    {ProtoDef::ALLIANCE_GIFT_PANEL1_INFO, List},       {ProtoDef::ALLIANCE_GIFT_PANEL1_SNED, Send},
    {ProtoDef::ALLIANCE_GIFT_PANEL3_INFO, GetBoxes},   {ProtoDef::ALLIANCE_GIFT_PANEL3_GET, Open},
    {ProtoDef::ALLIANCE_GIFT_PANEL3_HISTORY, History},
};

}  // namespace

// The one function here that other files can call. The box bears the player's name and has 20
// shares; without an alliance nothing happens.
void GiveToAlliance(Player& player) {
  if (Alliances::OwnId(player) < 1) return;
  Add(player, OfPlayer, kShares);
  TellOpen(player);
}
