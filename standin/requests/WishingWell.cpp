// Wishes at the well, counted by the day: some free, the others for gold.
#include "data/tables/Cells.h"
#include "standin/DayCounts.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Missions.h"

namespace {

constexpr int kWells = 5, kFreeWishes = 1050050, kFirstBuff = 1051064;
constexpr int kResources[kWells] = {1000001, 1000002, 1000003, 1000004, 1000008};

// Each well has two counters side by side: well 1 has types 6 and 7, well 5 has 14 and 15. The
// steps of two keep the wells from sharing one.
pb::DayCountMsg& Free(Player& player, int well) {
  return DayCounts::Of(player, 2 * well + 4);
}
pb::DayCountMsg& Paid(Player& player, int well) {
  return DayCounts::Of(player, 2 * well + 5);
}

int64_t BuffOf(const Player& player, int effect) {
  int64_t sum = 0;
  for (const pb::BuffMsg& buff : player.state.bufflist().bufflist()) {
    if (buff.buffid() == effect) sum += buff.val();
  }
  return sum;
}

pb::Int32Resp Wish(Player& player, const pb::Int32Req& request) {
  const int well = request.param();
  if (well < 1 || well > kWells) throw Refusal("there is no such well");
  int64_t free = BuffOf(player, kFreeWishes);
  // The free wishes are shared by all wells. With 3 a day, two at well 1 and one at well 4 leave
  // none for the others.
  for (int other = 1; other <= kWells; ++other) free -= Free(player, other).value();
  int64_t amount = BuffOf(player, kFirstBuff + well - 1);
  for (const std::vector<int>& entry : NumberLists(Parameter("WishReward"))) {
    if (entry.size() < 3 || entry[0] != kFirstBuff + well - 1) continue;
    const int64_t wishes = Free(player, well).value() + Paid(player, well).value();
    // Earlier wishes at this well today raise the amount up to a limit: with an entry of 10 and
    // 50, three wishes add 30 and seven add 50.
    amount += std::min<int64_t>(entry[1] * wishes, entry[2]);
  }
  if (free <= 0) {
    const int most = ParameterNumber("WishGoldMax");
    // The price follows the paid wishes at this well alone: 2, 4, 6 and so on, up to WishGoldMax.
    player.Pay({{1000000, std::min<int64_t>(most, 2 * Paid(player, well).value() + 2)}});
  }
  const pb::DayCountMsg& count = free > 0 ? Free(player, well) : Paid(player, well);
  DayCounts::Set(player, count.type(), count.value() + 1);
  Missions::Count(player, Missions::Wish);
  // Every fifth wish of a day is heard twice.
  const int times = (Free(player, well).value() + Paid(player, well).value()) % 5 == 0 ? 2 : 1;
  // The wish just made is counted already, free and paid together, so the fifth and the tenth at
  // this well are doubled.
  player.Give(kResources[well - 1], amount * times);
  pb::Int32Resp reply;
  reply.set_param(times);
  return reply;
}
const Beginning counts{"wishes", [](Player& player) {
                         for (int well = 1; well <= kWells; ++well) Free(player, well), Paid(player, well);
                       }};
const Requests requests{{ProtoDef::WISHING_WELL, Wish}};

}  // namespace
