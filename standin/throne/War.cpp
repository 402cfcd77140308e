// The phases of the war, one after another, and who becomes king.
#include <algorithm>
#include <array>

#include "data/tables/Cells.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/mail/Mails.h"
#include "standin/rules/ItemRules.h"
#include "standin/throne/Throne.h"
#include "standin/world/Lands.h"

namespace {

constexpr int kLittle = 1, kGreat = 2;  // as the table of rewards calls the battles

// In their order, from the beginning of the great battle on.
struct Part {
  Throne::Phase phase;
  int seconds;
};
// The phases begin at 0, 900, 1200, 2700 and 3420 seconds of a round of 3600. The great battle
// must stay first, as LastBattle takes the first part for it and each round begins with it.
constexpr std::array<Part, 5> kParts{{{Throne::BigBattle, 900},
                                      {Throne::KingSetting, 300},
                                      {Throne::King, 1500},
                                      {Throne::SmallBattle, 720},
                                      {Throne::OnBigBattle, 180}}};
// The sum of the first parts is also the moment at which the part with that index begins:
// SecondsOf(2) is 1200, the beginning of the reign. At most the number of parts may be asked for.
constexpr int32_t SecondsOf(size_t parts) {
  int32_t sum = 0;
  for (size_t i = 0; i < parts; ++i) sum += kParts[i].seconds;
  return sum;
}
constexpr int32_t kRound = SecondsOf(kParts.size());

// The place in the round, which isn't the value of the phase itself. The phase must be one of
// those in kParts; another would give an index past the end.
size_t PartOf(Throne::Phase phase) {
  return static_cast<size_t>(std::ranges::find(kParts, phase, &Part::phase) - kParts.begin());
}

// The next great battle is all that is kept of the time.
pb::LoginKingActInfo& State(Player& player) {
  return *player.state.mutable_loginkingactinfo();
}
// The same kept message takes the battle log from the towers, the winner of the throne, the king
// and the former kings. It outlives the rounds, so what belongs to one round has to be cleared by
// hand.
pb::KingCityStateInfoResp& Page(Player& player) {
  return player.Kept<pb::KingCityStateInfoResp>();
}

// ---- the king

void NameKing(Player& player, const Throne::Person& person) {
  pb::KingInfo& king = *Page(player).mutable_currkinginfo();
  *king.mutable_kinginfo() = person.profile;
  king.set_allianceflag(person.flag);
  king.set_timestamp(static_cast<int32_t>(player.now));
}

bool IsLeader(Player& player, int alliance) {
  return alliance == Alliances::OwnId(player) && Alliances::RankOf(player) == Alliances::Leader;
}

// The leader takes the throne himself, unless the player has fought for it.
void LetLeaderChoose(Player& player) {
  const std::vector<Throne::Person> members = Throne::MembersOf(player, Page(player).currallianceid());
  if (members.empty()) return;
  auto own = std::ranges::find(members, player.state.gameuid(), [](auto& one) { return one.profile.uid(); });
  const bool hasFought = own != members.end() && Throne::PointsOf(player, player.state.gameuid()) > 0;
  NameKing(player, hasFought ? *own : members.front());
}

// ---- what points and places bring

pb::KingCityRankResp Rank(Player& player, const pb::EmptyReq&);

// Each goal that the player has reached, and after the great battle his place among all.
void Pay(Player& player, int battle) {
  const int64_t points = Throne::PointsOf(player, player.state.gameuid());
  if (points == 0) return;
  Amounts rewards;
  auto add = [&](int reward) {
    for (const auto& one : RewardOf(reward)) rewards.push_back(one);
  };
  for (const auto& row : ServerTable<ConfEventKingBattleScoreReward>().dict) {
    // Goals add up: with 3000 points, rows for 1000 and 2500 both pay.
    if (row.Type == battle && points >= row.Score) add(row.Reward);
  }
  // After the little battle the rank stays 0, which lies below a range that begins at 1.
  const int rank = battle == kGreat ? Rank(player, {}).ownerinteger().rank() : 0;
  for (const auto& row : ServerTable<ConfEventKingBattleRankReward>().dict) {
    const std::vector<int> ranks = NumberList(row.Rank);
    // First and last number are the bounds, both included: with 4 and 10, rank 7 is paid. A single
    // number is a range of its own, but a row needs at least one.
    if (rank >= ranks.front() && rank <= ranks.back()) add(row.Reward);
  }
  if (!rewards.empty()) Mails::SendGift(player, rewards, Mails::WarReward);
}

// ---- the phases

void Enter(Player& player, Throne::Phase phase) {
  pb::KingCityStateInfoResp& page = Page(player);
  switch (phase) {
    case Throne::BigBattle:
      Throne::Kingdom(player);  // so that the last king is known
      // The old king goes into the list before he is cleared. He must be cleared, or the next
      // naming would find a king already there and choose nobody.
      if (page.has_currkinginfo()) *page.add_kinglist() = page.currkinginfo();
      page.clear_currkinginfo();
      Throne::BeginBattle(player);
      Throne::All(player)[0].clear_allianceid();  // what the last winner has held counts no more
      // The number rises by one with each round of 3600 seconds, so the throne starts with the
      // next rival each time. Its holder was cleared above, because Conquer would otherwise add
      // his old time to the new battle through Free.
      Throne::Conquer(player, 0, Throne::Rival(player, player.now / kRound));
      break;
    case Throne::KingSetting:
      Throne::EndBattle(player);
      Pay(player, kGreat);
      // EndBattle has freed the towers but not the throne, so its holder is still there to be read
      // as the winner. Who may name the king is judged by this field.
      page.set_currallianceid(Throne::HolderOf(player, 0));
      break;
    case Throne::King:
      // A king named during the phase before stays. If nobody has been named, it is made up for
      // here, and if there still is no king, nobody is crowned.
      if (!page.has_currkinginfo()) LetLeaderChoose(player);
      if (page.has_currkinginfo()) Throne::Crown(player, page.currkinginfo());
      break;
    case Throne::SmallBattle:
      Throne::BeginBattle(player);
      Throne::CloseChests(player);
      break;
    case Throne::OnBigBattle:
      Throne::EndBattle(player);
      Pay(player, kLittle);
      break;
  }
  // Set last: while a phase is being entered, Throne::Now still tells the one before it.
  State(player).set_actstate(phase);
}

// Brings the state up to the present time. First the next great battle is moved into the future,
// round by round, then the phase is worked out from it and the phases in between are entered. A
// time of 0 means that no war has been set up.
void Follow(Player& player) {
  pb::LoginKingActInfo& state = State(player);
  if (state.nextactopentime() == 0) return;
  while (state.nextactopentime() <= player.now) state.set_nextactopentime(state.nextactopentime() + kRound);
  // With 1300 seconds left, 2300 have passed, which lies between 1200 and 2700: the reign. The
  // loop stops within the table, because less than a whole round can have passed.
  const auto passed = kRound - (state.nextactopentime() - player.now);
  size_t part = 0;
  while (passed >= SecondsOf(part + 1)) ++part;
  if (kParts[part].phase != state.actstate()) {
    // Goes through the phases that were missed instead of jumping, so that rewards, winner and
    // king aren't left out. From the reign to the naming it enters little battle, pause, great
    // battle and naming, all of them at the present moment.
    for (size_t at = PartOf(Throne::Now(player)); at != part;) {
      at = (at + 1) % kParts.size();
      Enter(player, kParts[at].phase);
    }
    player.Push(ProtoDef::PUSH_KINGINFO, state);
    TimedEvent::Announce(player);
    // Shields and holders follow the phase, so the places are told anew after the change.
    for (int place = 0; place < Throne::All(player).size(); ++place) Throne::TellMap(player, place);
  }
  // Others don't think long about whom to name.
  constexpr int kThinks = 60;
  const bool isOpen = state.actstate() == Throne::KingSetting && !Page(player).has_currkinginfo();
  // For the others the naming ends 960 seconds into the round, a minute after it began. A player
  // who leads the winning alliance has the whole phase, and if he lets it pass, Enter names a
  // king.
  if (isOpen && !IsLeader(player, Page(player).currallianceid()) && passed >= SecondsOf(part) + kThinks) {
    LetLeaderChoose(player);
    player.Push(ProtoDef::PUSH_KINGINFO, state);
  }
  // After the change of phase, so that the towers are fought for by the rules of the phase that
  // holds now.
  Throne::Skirmish(player);
}
const Due follow{Follow};

// Sets the clock so that the phase begins now: for the reign the next great battle is put 3600 -
// 1200 = 2400 seconds ahead. The phase itself isn't touched; Follow enters it when it sees the
// difference.
void BeginWith(Player& player, Throne::Phase phase) {
  const int64_t next = player.now + kRound - SecondsOf(PartOf(phase));
  State(player).set_nextactopentime(static_cast<int32_t>(next));
}

// Clock and phase are set together, so Follow finds them in agreement and doesn't enter the reign,
// which would choose and crown a king.
const Beginning beginning{"throne", [](Player& player) {
                            BeginWith(player, Throne::King);
                            State(player).set_actstate(Throne::King);
                          }};

// Its window is that of the phase; in the pause that of the great battle, which it announces.
TimedEvent::Window Window(const Player& player) {
  const int64_t end = Throne::End(player);
  const bool isPause = Throne::Now(player) == Throne::OnBigBattle;
  return isPause ? TimedEvent::Window{end, end + kParts[0].seconds}
                 : TimedEvent::Window{Throne::Begin(player), end};
}
// 3 stands for the great battle and also for the naming and the reign after it.
int Round(Player& player) {
  const Throne::Phase phase = Throne::Now(player);
  return phase == Throne::SmallBattle ? 1 : phase == Throne::OnBigBattle ? 2 : 3;
}
const TimedEvent event{
    {.id = Throne::kEvent, .waiting = Throne::WaitingChests, .round = Round, .window = Window}};

// ---- requests

pb::KingCityActInfoResp Info(Player& player, const pb::EmptyReq&) {
  pb::KingCityActInfoResp info;
  for (const Alliances::Record& alliance : Alliances::All(player)) {
    const int id = alliance.allianceid();
    pb::KingCityAllianceInfo told;
    told.set_allianceid(id);
    told.set_alliancename(alliance.name());
    told.set_allianceiconid(alliance.tag());
    told.set_allianceflag(alliance.flag());
    // In this message the field holds a sum of seconds, while in the buildings it is the moment of
    // the conquest.
    told.set_occuptiontime(static_cast<int32_t>(Throne::HeldFor(player, 0, id)));
    if (id == Throne::HolderOf(player, 0)) *info.mutable_currkingcityallianceinfo() = told;
    if (id == Alliances::OwnId(player)) *info.mutable_ownerkingcityallianceinfo() = told;
    // An unset alliance reads as 0, so one that never held the throne can't become the longest.
    // With equal times the first one found stays.
    if (told.occuptiontime() > info.maxtimekingcityallianceinfo().occuptiontime()) {
      *info.mutable_maxtimekingcityallianceinfo() = told;
    }
  }
  info.set_onwerintegral(Throne::PointsOf(player, player.state.gameuid()));
  return info;
}

// Works on a copy: the time for naming the king is told but not kept, since it is right in that
// phase alone.
pb::KingCityStateInfoResp BasePage(Player& player, const pb::EmptyReq&) {
  Throne::Kingdom(player);
  pb::KingCityStateInfoResp page = Page(player);
  if (Throne::Now(player) == Throne::KingSetting) {
    page.set_appointmenttime(static_cast<int32_t>(Throne::End(player)));
  }
  return page;
}

// People without points are dropped before the ranks are given. Pay uses this too, for the
// player's own rank.
pb::KingCityRankResp Rank(Player& player, const pb::EmptyReq&) {
  constexpr int kMost = 100;
  std::vector<Throne::Person> people = Throne::Everybody(player);
  std::erase_if(people, [&](auto& one) { return Throne::PointsOf(player, one.profile.uid()) == 0; });
  pb::KingCityRankResp ranking;
  *ranking.mutable_ownerinteger() = player.Kept<pb::KingCityIntegral>();
  const pb::KingCityGetAllyInfoResp ranked = Throne::ToChoose(player, people);
  for (const pb::RankData& place : ranked.list()) {
    // Looked for before the cut at 100, so a player in place 140 still learns his rank though he
    // isn't in the list.
    if (place.info().uid() == player.state.gameuid()) ranking.mutable_ownerinteger()->set_rank(place.rank());
    if (place.rank() <= kMost) *ranking.add_infos() = place;
  }
  return ranking;
}

// He can change his mind until the reign begins.
void NeedToChoose(Player& player) {
  if (Throne::Now(player) != Throne::KingSetting || !IsLeader(player, Page(player).currallianceid()))
    throw Refusal("he can't name the king");
}

pb::KingCityGetAllyInfoResp Candidates(Player& player, const pb::EmptyReq&) {
  NeedToChoose(player);
  return Throne::ToChoose(player, Throne::MembersOf(player, Alliances::OwnId(player)));
}

pb::KingCityStateInfoResp SetKing(Player& player, const pb::Int64Req& request) {
  NeedToChoose(player);
  // His own alliance is the winner here: NeedToChoose has let through nobody but its leader.
  const auto members = Throne::MembersOf(player, Alliances::OwnId(player));
  auto chosen = std::ranges::find(members, request.param(), [](auto& one) { return one.profile.uid(); });
  if (chosen == members.end()) throw Refusal("he is no member");
  NameKing(player, *chosen);
  return BasePage(player, {});
}

// Of the player's alliance, by its oldest tower.
pb::KingCityTowerRatioResp TowerBuffs(Player& player, const pb::Int32Req&) {
  constexpr int kForALevel = 250;
  pb::KingCityTowerRatioResp told;
  for (int place = 0; place < Throne::All(player).size(); ++place) {
    if (Throne::HolderOf(player, place) != Alliances::OwnId(player)) continue;
    told.set_bufflevel(std::max<int>(told.bufflevel(), Throne::BuffLevel(player, place)));
  }
  for (int buff : NumberList(Parameter("DailyTrainBuffList"))) {
    pb::BuffMsg& one = *told.add_buffratio();
    one.set_buffid(buff);
    one.set_val(told.bufflevel() > 1 ? told.bufflevel() * kForALevel : 0);
  }
  return told;
}

// Each tower strengthens the alliance that holds it, and the longer it does in battle, the more.
Amounts OfTowers(Player& player) {
  Amounts buffs;
  // Holding the throne alone isn't enough, as TowersOf counts from place 1 on. Once a tower is
  // held as well, the loop below takes in the throne too.
  if (Alliances::OwnId(player) < 1 || Throne::TowersOf(player, Alliances::OwnId(player)) < 1) return buffs;
  const pb::KingCityTowerRatioResp inBattle = TowerBuffs(player, {});
  for (const pb::BuffMsg& buff : inBattle.buffratio()) {
    buffs.emplace_back(buff.buffid(), buff.val());
  }
  for (const pb::KingBuildStateInfo& tower : Throne::All(player)) {
    if (tower.allianceid().allianceid() != Alliances::OwnId(player)) continue;
    // The key in the table of buildings is the tile the client knows, written as in "604,604", so
    // it depends on the tiles in Towers.cpp.
    const std::string place = std::to_string(tower.point().x()) + "," + std::to_string(tower.point().y());
    auto* row = ServerTable<ConfWorldBuilding>().dict.First<&ConfWorldBuilding::Item::Position>(
        std::string_view(place));
    for (const std::vector<int>& buff : NumberLists(row ? row->Buff : ""))
      buffs.emplace_back(buff[0], buff[1]);
  }
  return buffs;
}
constexpr int kKingdom = 12;
const Buffs::Source towers{kKingdom, OfTowers};

pb::KingCityNewActInfoResp OpenPage(Player& player, const pb::EmptyReq&) {
  pb::KingCityNewActInfoResp page;
  *page.mutable_infos() = Throne::All(player);
  return page;
}

const Requests requests{
    {ProtoDef::KING_BATTLE_ACTIVITY_INFO, Info},    {ProtoDef::KING_BATTLE_BASEPAGE_INFO, BasePage},
    {ProtoDef::KING_BATTLE_RANK_PRESON_INFO, Rank}, {ProtoDef::KING_BATTLE_GET_PRESON_INFO, Candidates},
    {ProtoDef::KING_BATTLE_SET_KING_INFO, SetKing}, {ProtoDef::KING_BATTLE_OPEN_BUFF_PANEL, TowerBuffs},
    {ProtoDef::KING_BATTLE_OPEN_UI, OpenPage}};

// ---- the tester's command

std::string Steer(Player& player, std::istringstream& words) {
  // The index of a name is cast to Throne::Phase below, so these must follow the values of that
  // enum and not the order of kParts.
  constexpr std::array<std::string_view, 5> kNames{"towers", "pause", "battle", "naming", "reign"};
  std::string word;
  words >> word;
  if (word == "take") {
    int place = 0;
    words >> place;
    // A missing number gives 0, the throne; a number too high gives the last tower, so 9 becomes
    // 4.
    place = std::clamp(place, 0, Throne::All(player).size() - 1);
    Throne::Conquer(player, place, Alliances::Own(player).allianceid());
    Throne::TellMap(player, place);
    return "ok";
  }
  if (word == "crown") {
    for (const Throne::Person& one : Throne::Everybody(player)) {
      if (one.profile.uid() == player.state.gameuid()) NameKing(player, one);
    }
    // BeginWith then sets the clock to the reign, and Follow has exactly one step to go, from
    // naming to reign. As a king is named already, Enter keeps him and crowns him.
    State(player).set_actstate(Throne::KingSetting);  // so that the reign begins anew
    word = "reign";
  }
  auto phase = std::ranges::find(kNames, word);
  if (phase == kNames.end()) return "throne towers|pause|battle|naming|reign|take|crown";
  // Phases that lie between are entered on the way, with their rewards. If the phase is the
  // present one, just its clock starts again.
  BeginWith(player, static_cast<Throne::Phase>(phase - kNames.begin()));
  Follow(player);
  return "ok";
}

const Command throne{"throne",
                     "throne battle: towers, pause, battle, naming or reign begins; throne take 1: the "
                     "player's alliance has this tower, or the throne (0); throne crown: he is king",
                     Steer};
}  // namespace

Throne::Phase Throne::Now(const Player& player) {
  return static_cast<Phase>(player.state.loginkingactinfo().actstate());
}

// Counted from the beginning of the present round. If the next great battle is at 10000, the round
// began at 6400, and a reign ends at 6400 + 2700 = 9100.
int64_t Throne::End(const Player& player) {
  return player.state.loginkingactinfo().nextactopentime() - kRound + SecondsOf(PartOf(Now(player)) + 1);
}

// The end of the great battle in this round, 2700 seconds before the next one begins. During that
// battle it still lies ahead, so HeldFor then counts until now.
int64_t Throne::LastBattle(const Player& player) {
  return player.state.loginkingactinfo().nextactopentime() - kRound + SecondsOf(1);
}

int64_t Throne::Begin(const Player& player) {
  return End(player) - kParts[PartOf(Now(player))].seconds;
}
