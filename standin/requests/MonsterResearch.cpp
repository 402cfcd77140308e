// The monster research: a day's monsters to kill, one for each gift.
#include "data/tables/BuildingTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "proto/CriminalMsg.pb.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Missions.h"
#include "standin/world/Hunting.h"
#include "standin/world/Search.h"

namespace {

using Board = pb::CriminalQuestListResp;
constexpr int kToKill = 0, kKilled = 1, kMonster = 1, kDay = 24 * 60 * 60;

Board Today(Player& player, const pb::EmptyReq&) {
  Board& board = player.Kept<Board>();
  // The board holds for the day; a later one is made when this one has run out.
  if (board.finishtime() > player.now) return board;
  // Clears just the tasks: the levels and experience in the same board last beyond the day.
  board.clear_criminalquests();
  for (const auto& mission : ServerTable<ConfBuildingPoliceMission>().dict)
    board.add_criminalquests()->set_questid(mission.Id);
  // Fixed when the board is made, so the level to hunt doesn't rise in the middle of the day.
  board.set_maxlevel(Hunting::HighestMonster(player));
  board.set_finishtime(static_cast<int32_t>((player.now / kDay + 1) * kDay));
  pb::CriminalResp& progress = *board.mutable_criminalresp();
  // A first board has level 0, for which the levels are raised to 1; later ones keep theirs.
  progress.set_tokenlevel(std::max(progress.tokenlevel(), 1));
  progress.set_medallevel(std::max(progress.medallevel(), 1));
  return board;
}

// What is left over counts towards the next level: if a level takes 50, the third kill makes 60,
// and the new level begins with 10. At a level without a row the experience just piles up.
void Learn(pb::CriminalResp& progress) {
  constexpr int kExp = 20;
  progress.set_currexp(progress.currexp() + kExp);
  for (const auto& level : ServerTable<ConfBuildingPolice>().dict) {
    if (level.Level != progress.tokenlevel() || progress.currexp() < level.Exp) continue;
    progress.set_currexp(progress.currexp() - level.Exp);
    progress.set_tokenlevel(level.Level + 1);
  }
}

const Missions::Listener hunts{[](Player& player, Missions::Goal goal, int what, int64_t) {
  if (goal != Missions::Hunt) return;
  Board& board = player.Kept<Board>();
  auto* monster = ServerTable<ConfMapMonster>().dict.TryGetValue(what);
  // The monster has to be of exactly the board's level, stronger ones don't count. The board isn't
  // renewed here, so kills after it has run out are lost until Today is asked again.
  if (!monster || monster->Level != board.maxlevel() || board.finishtime() <= player.now) return;
  auto& tasks = *board.mutable_criminalquests();
  // One call finishes one task, however many monsters it reports. With no task left, there's no
  // experience either.
  auto next = std::ranges::find(tasks, kToKill, &pb::CriminalQuestResp::schedule);
  if (next == tasks.end()) return;
  next->set_schedule(kKilled);
  Learn(*board.mutable_criminalresp());
}};

pb::CriminalMonsterResp NextMonster(Player& player, const pb::EmptyReq& request) {
  pb::WorldSearchReq wanted;
  wanted.set_type(kMonster);
  // Asks through Today, so that an outdated board is renewed before its level is used.
  wanted.set_level(Today(player, request).maxlevel());
  const pb::WorldSearchResp found = SearchMap(player, wanted);
  if (found.result() != 1) throw Refusal("no such monster near the city");
  pb::CriminalMonsterResp monster;
  monster.set_monsterid(found.monsterid());
  monster.set_x(found.x());
  monster.set_y(found.y());
  return monster;
}

const Requests requests{{ProtoDef::MONSTER_RESEARCH, Today}, {ProtoDef::MONSTER_RESEARCH_GO_TO, NextMonster}};

}  // namespace
