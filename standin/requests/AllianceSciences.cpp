// The alliance's sciences. Members give to them too: first to the one that the officers recommend.
#include <algorithm>
#include <functional>

#include "data/tables/AllianceTables.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/requests/Missions.h"

namespace {

using Row = ConfAllianceResearch::Item;
using Science = pb::AllianceScience;
// A level goes from Collecting through Researching to Researched, so the numbers don't follow its
// course. Give begins a level, Research sets its clock and FinishResearch ends it.
enum Status { Collecting = 1, Researched, Researching };
// A row's CostResource holds the progress that its level needs under kProgress. Give and Research
// both read it there, so they agree on when a level is full.
constexpr int kProgress = 1000012, kHonour = 1000010;

const TableRows<Row>& Rows() {
  return ServerTable<ConfAllianceResearch>().dict;
}

pb::GetAllianceSciencesResp& Kept(Player& player) {
  return player.Kept<pb::GetAllianceSciencesResp>();
}

// Give and Recommend keep to one entry for each Type: they add one only after this has returned
// null. The entry's scienceid then moves up with the level.
Science* Find(Player& player, int type) {
  for (Science& science : *Kept(player).mutable_sciencs()) {
    if (Rows().at(science.scienceid()).Type == type) return &science;
  }
  return nullptr;
}

// An entry names the level being worked on, which counts only once it is researched: with a row of
// Level 4 this gives 3 while Researching and 4 when Researched.
int Level(Player& player, int type) {
  const Science* science = Find(player, type);
  if (!science) return 0;
  const int level = Rows().at(science->scienceid()).Level;
  return science->sciencestatus() == Researched ? level : level - 1;
}

// The level that a line collects for now; none when it has all.
const Row* Next(Player& player, int type) {
  for (const Row& row : Rows()) {
    // Level leaves out a level that is still being collected, so the same row is found again until
    // it is researched. A row with a Level below 0 fits at any level; the first fit in the table's
    // order wins.
    if (row.Type == type && (row.Level == Level(player, type) + 1 || row.Level < 0)) return &row;
  }
  return nullptr;
}

bool IsUnlocked(Player& player, const Row& row) {
  // An empty Limit is met, and an id that the table doesn't have is passed over.
  return std::ranges::all_of(NumberList(row.Limit), [&](int id) {
    const Row* needed = Rows().TryGetValue(id);
    return !needed || Level(player, needed->Type) >= needed->Level;
  });
}

// To the line's present level. What it costs is paid only for what is taken.
void Give(Player& player, int type, int progress, const std::function<void()>& pay = nullptr) {
  const Row* row = Next(player, type);
  if (!row || !IsUnlocked(player, *row)) throw Refusal("nothing is collected for this science");
  Science* science = Find(player, type);
  const bool isBegun = science && science->scienceid() == row->Id;
  const int needed = row->CostResource.ValueOr(kProgress, 0);
  if (isBegun && (science->sciencestatus() != Collecting || science->exp() >= needed)) {
    throw Refusal("there is enough for this level");
  }
  // The refusals above come before the payment and the entry changes after it, so if pay throws,
  // the science is as it was.
  if (pay) pay();
  if (!science) science = Kept(player).add_sciencs();
  // The entry is reused for the next level, so the recommendation stays with the line.
  if (!isBegun) {
    science->set_scienceid(row->Id);
    science->set_exp(0);
    science->set_sciencestatus(Collecting);
  }
  // What goes beyond the need is lost: at 980 of 1000, a gift of 50 leads to 1000.
  science->set_exp(std::min(science->exp() + progress, needed));
  player.Push(ProtoDef::PUSH_ALLIANCE_SCIENCE_UPDATE, *science);
}

// --- The player's donations ---

pb::AllianceScienceDonateData& Donations(Player& player) {
  pb::AllianceScienceDonateData& data = *Kept(player).mutable_donatedata();
  const int every = ParameterNumber("AllianceDonateRecover"), most = ParameterNumber("AllianceDonateMax");
  constexpr int kDay = 86400;
  const std::vector<int> prices = NumberList(Parameter("AllianceDonateGold"));
  // A new day brings back the first price. This compares with the old update time, so it has to
  // come before the lines that move it.
  if (data.moneycost() == 0 || data.donateupdatetime() / kDay != player.now / kDay) {
    data.set_moneycost(prices.empty() ? 10 : prices.front());
  }
  const auto back = static_cast<int>((player.now - data.donateupdatetime()) / every);
  // On first use, or once the number is full, the clock starts anew, so time spent with all
  // donations in hand doesn't count towards later ones.
  if (data.donateupdatetime() == 0 || data.donatenum() + back >= most) {
    data.set_donatenum(most);
    data.set_donateupdatetime(static_cast<int>(player.now));
  } else if (back > 0) {
    data.set_donatenum(data.donatenum() + back);
    // The time moves by whole steps, not to now, so that a begun step isn't lost: with 1200
    // seconds a step and 3000 gone by, two donations come back and 600 seconds stay on the clock.
    data.set_donateupdatetime(data.donateupdatetime() + back * every);
  }
  return data;
}

pb::GetAllianceSciencesResp List(Player& player, const pb::GetAllianceSciencesReq&) {
  Alliances::Own(player);
  Donations(player);
  return Kept(player);
}

// The id may name any level of the line: its Type is what counts, and Give picks the level that is
// due.
pb::DonateSciencesResp Donate(Player& player, int id, int type, int times) {
  enum { Resources = 1, Gold };
  Alliances::Own(player);
  const Row* named = Rows().TryGetValue(id);
  if (!named) throw Refusal("there is no such science");
  pb::AllianceScienceDonateData& data = Donations(player);
  const Row* row = Next(player, named->Type);
  if (!row) throw Refusal("the science is complete");
  const int progress = ParameterNumber("AllianceResearch") * times;
  // Give calls this once it has accepted the gift, so a refused one neither raises the price nor
  // uses up a donation.
  Give(player, named->Type, progress, [&] {
    if (type == Gold) {
      player.Pay({{Player::Gold, data.moneycost()}});
      // The present price is paid first, then the first higher one in the list becomes the next.
      // With 10, 20, 50 and a price of 20, the next is 50, and there it stays.
      for (int price : NumberList(Parameter("AllianceDonateGold"))) {
        if (price <= data.moneycost()) continue;
        data.set_moneycost(price);
        break;
      }
    } else if (data.donatenum() > 0) {
      player.Pay(ToAmounts(row->DonateCost));
      data.set_donatenum(data.donatenum() - 1);
    } else {
      throw Refusal("there is no donation left");
    }
  });
  Alliances::CountDonation(player, progress);
  Missions::Count(player, Missions::Donate);
  // A critical strike multiplies the progress but not the honour or the experience, which are the
  // same for any number of times.
  player.Give(kHonour, ParameterNumber("AlliancePlayerHonour"));
  Alliances::Own(player).set_honnor(Alliances::Own(player).honnor() + ParameterNumber("AllianceExp"));
  Alliances::GiveExp(player, ParameterNumber("AllianceExp"));
  pb::DonateSciencesResp reply;
  *reply.mutable_donatedata() = data;
  reply.set_criticalstrike(times);
  return reply;
}

pb::DonateSciencesResp DonatePlain(Player& player, const pb::DonateSciencesReq& request) {
  return Donate(player, request.scienceid(), request.type(), 1);
}

// One in four counts twice, one in sixteen five times.
pb::DonateSciencesResp DonateCritical(Player& player, const pb::DonateSciencesReq& request) {
  const int number = Donations(player).donatenum();
  // The donations left before this one decide, not chance: 16 gives five times, 12 twice, 7 once.
  // Sixteen is tested first because its multiples are multiples of 4 too.
  const int times = number % 16 == 0 ? 5 : number % 4 == 0 ? 2 : 1;
  return Donate(player, request.scienceid(), request.type(), times);
}

// --- What officers do ---

pb::SetRecommandSciencesResp Recommend(Player& player, const pb::SetRecommandSciencesReq& request) {
  Alliances::NeedManager(player);
  const Row* row = Rows().TryGetValue(request.scienceid());
  // A line that hasn't begun has no entry to carry the mark, so it gets one here.
  if (row && !Find(player, row->Type)) {
    Science& science = *Kept(player).add_sciencs();
    science.set_scienceid(row->Id);
    science.set_sciencestatus(Collecting);
  }
  for (Science& science : *Kept(player).mutable_sciencs()) {
    // At most one line keeps the mark. An id that isn't in the table makes this false for all of
    // them, which takes the recommendation away.
    const bool isIt = row && Rows().at(science.scienceid()).Type == row->Type;
    if (science.recommend() == isIt) continue;
    science.set_recommend(isIt);
    player.Push(ProtoDef::PUSH_ALLIANCE_SCIENCE_UPDATE, science);
  }
  pb::SetRecommandSciencesResp reply;
  reply.set_scienceid(request.scienceid());
  return reply;
}

pb::AllianceEventLog Event(int type, const std::string& who, int science) {
  pb::AllianceEventLog event;
  event.set_type(type);
  event.set_whoname(who);
  event.set_scienceid(science);
  return event;
}

pb::UpdateSciencesResp Research(Player& player, const pb::UpdateSciencesReq& request) {
  Alliances::NeedManager(player);
  const Row* row = Rows().TryGetValue(request.scienceid());
  Science* science = row ? Find(player, row->Type) : nullptr;
  // The request has to name the very level being collected. An entry was looked for only with a
  // row, so row isn't null after the first test.
  if (!science || science->scienceid() != row->Id || science->sciencestatus() != Collecting ||
      science->exp() < row->CostResource.ValueOr(kProgress, 0)) {
    throw Refusal("it can't be researched yet");
  }
  if (Alliances::Own(player).level() < row->Unlock) throw Refusal("the alliance's level is too low");
  for (const Science& other : Kept(player).sciencs()) {
    if (other.sciencestatus() == Researching) throw Refusal("something else is being researched");
  }
  science->set_sciencestatus(Researching);
  science->set_time(player.now + row->Time);
  player.Push(ProtoDef::PUSH_ALLIANCE_SCIENCE_UPDATE, *science);
  constexpr int kBegun = 1;
  Alliances::Note(player, Event(kBegun, player.state.general().name(), row->Id));
  pb::UpdateSciencesResp reply;
  reply.set_scienceid(request.scienceid());
  return reply;
}

// --- As time passes ---

void FinishResearch(Player& player) {
  if (Alliances::OwnId(player) < 1) return;
  for (Science& science : *Kept(player).mutable_sciencs()) {
    // The time is when the research ends, as Research set it: begun at 5000 with a Time of 600, it
    // is done from 5600 on.
    if (science.sciencestatus() != Researching || science.time() > player.now) continue;
    science.set_sciencestatus(Researched);
    player.Push(ProtoDef::PUSH_ALLIANCE_SCIENCE_UPDATE, science);
    constexpr int kDone = 2;
    Alliances::Note(player, Event(kDone, "", science.scienceid()));
  }
}

void OthersGive(Player& player) {
  static Pace pace(20);
  if (!pace.IsDue(player)) return;
  if (Alliances::Others(player).empty()) return;
  int type = 1;
  for (const Science& science : Kept(player).sciencs()) {
    if (science.recommend()) type = Rows().at(science.scienceid()).Type;
  }
  // No payment is passed, so this gift is free of charge. A locked, full or running level refuses
  // it, and it is dropped rather than given to another line.
  try {
    Give(player, type, ParameterNumber("AllianceResearch"));
  } catch (const Refusal&) {
    // It has enough.
  }
}

// An alliance has come as far as its level.
void Begin(Player& player) {
  // This clears the donation data too, so the next call of Donations starts with the full number
  // and the first price.
  Kept(player).Clear();
  const int level = Alliances::Own(player).level();
  for (const Row& row : Rows()) {
    // An alliance of level 1 starts with the rows of Level 0, level 2 with Level 1, and level 3 or
    // higher with Level 2, leaving out rows that need others.
    if (row.Level != std::min(level - 1, 2) || !NumberList(row.Limit).empty()) continue;
    Science& science = *Kept(player).add_sciencs();
    science.set_scienceid(row.Id);
    science.set_sciencestatus(Researched);
  }
}

Amounts OfSciences(const Player& player) {
  Amounts buffs;
  if (player.Kept<pb::LoginPushMsg>().allianceinfo().allianceid() < 1) return buffs;
  for (const Science& science : player.Kept<pb::GetAllianceSciencesResp>().sciencs()) {
    const Row& row = Rows().at(science.scienceid());
    // Until a level is researched, the one before it counts, which is taken to have the id just
    // below. For a line's first level that id may belong to another line, hence the test of the
    // Type.
    const Row* reached = science.sciencestatus() == Researched ? &row : Rows().TryGetValue(row.Id - 1);
    if (!reached || reached->Type != row.Type) continue;
    for (const auto& buff : ToAmounts(reached->EffectBuff)) buffs.push_back(buff);
  }
  return buffs;
}

constexpr int kAllianceScience = 9;
const Buffs::Source sciences{kAllianceScience, OfSciences};
const AllianceBeginning beginning{Begin};
const Due research{FinishResearch}, gifts{OthersGive};
const Requests requests{
    {ProtoDef::ALLIANCE_OBTAIN_SCIENCE_LIST, List},
    {ProtoDef::ALLIANCE_SCIENCE_DONATE, DonatePlain},
    {ProtoDef::ALLIANCE_SCIENCE_DONATE_CRITICAL, DonateCritical},
    {ProtoDef::ALLIANCE_SCIENCE_RECOMMENGD, Recommend},
    {ProtoDef::ALLIANCE_SCIENCE_RESEARCH, Research},
};

}  // namespace
