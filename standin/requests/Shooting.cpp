// The shooting game's monsters, which stand beside the city.
#include "data/tables/MiniGameTables.h"
#include "net/ProtoDef.h"
#include "proto/CowboyMsg.pb.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

void Add(Player& player, int monster, int x, int y) {
  auto& state = player.Kept<pb::CowboyInfoResp>();
  pb::CowboyMonsterInfo& added = *state.add_monsterlist();
  added.set_monsterid(monster);
  added.set_x(x);
  added.set_y(y);
  const std::vector<int> wait = NumberList(Parameter("CowBoyShootRefresh"));
  state.set_nextupdatetime(static_cast<int32_t>(player.now + (wait.empty() ? 0 : wait[0])));
}

void Tell(Player& player) {
  player.Push(ProtoDef::WIDE_SHOOTING_INFO, player.Kept<pb::CowboyInfoResp>());
}

// Where is the client's choice among the places that the table has.
pb::EmptyResp Send(Player& player, const pb::CowboyMonsterInfo& wanted) {
  const auto& state = player.Kept<pb::CowboyInfoResp>();
  if (state.nextupdatetime() > player.now) throw Refusal("no monster is due");
  if (!ServerTable<ConfCowboyShoot>().dict.contains(wanted.monsterid())) throw Refusal("no such monster");
  const std::vector<std::vector<int>> places = NumberLists(Parameter("CowBoyShootPos"));
  if (std::ranges::count(places, std::vector{wanted.x(), wanted.y()}) == 0) throw Refusal("no such place");
  for (const pb::CowboyMonsterInfo& other : state.monsterlist()) {
    if (other.x() == wanted.x() && other.y() == wanted.y()) throw Refusal("the place is taken");
  }
  Add(player, wanted.monsterid(), wanted.x(), wanted.y());
  Tell(player);
  return {};
}

void Begin(Player& player) {
  const std::vector<std::vector<int>> places = NumberLists(Parameter("CowBoyShootPos"));
  size_t next = 0;
  for (const ConfCowboyShoot::Item& row : ServerTable<ConfCowboyShoot>().dict) {
    if (next < 2 && next < places.size() && places[next].size() == 2) {
      Add(player, row.Id, places[next][0], places[next][1]);
      ++next;
    }
  }
}

const Beginning beginning{"shooting", Begin};
const Greeting greeting{Tell};
const Requests requests{{ProtoDef::WIDE_SHOOTING_REFRESH_MONSTER, Send}};

}  // namespace
