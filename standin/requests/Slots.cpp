// The slot machine: the player's chips, which he plays on his own device, and the ranking of the best.
#include "net/ProtoDef.h"
#include "proto/CowboyMsg.pb.h"
#include "standin/Requests.h"
#include "standin/requests/Missions.h"

namespace {

constexpr int64_t kFirstChips = 2000;
constexpr int kRivals = 40;

// The request's own message serves as the record: newchip is the chips he has now, magnification
// the sum over his spins, which Ranking takes as his score.
pb::SlotMachineReq& Game(Player& player) {
  return player.Kept<pb::SlotMachineReq>();
}

void TellChips(Player& player) {
  pb::SlotMachineChipResp chips;
  chips.set_chip(Game(player).newchip());
  player.Push(ProtoDef::SLOT_INFO, chips);
}

const Beginning chips{"slots", [](Player& player) { Game(player).set_newchip(kFirstChips); }};
const Greeting greeting{TellChips};
const Goods goods{105,
                  {[](const Player& player, int) { return Game(const_cast<Player&>(player)).newchip(); },
                   [](Player& player, int, int64_t amount) {
                     // The amount may be negative, and the chips stop at zero: 300 with -500 gives
                     // 0.
                     Game(player).set_newchip(std::max<int64_t>(Game(player).newchip() + amount, 0));
                     TellChips(player);
                   }}};

pb::EmptyResp End(Player& player, const pb::SlotMachineReq& spin) {
  // Refused before anything is written, so a bad report leaves chips, sum and missions as they
  // were.
  if (spin.newchip() < 0 || spin.magnification() < 0) throw Refusal("no spin ends like this");
  // The chips are replaced by the reported count, while the magnification is added to the sum so
  // far.
  Game(player).set_newchip(spin.newchip());
  Game(player).set_magnification(Game(player).magnification() + spin.magnification());  // of all spins
  Missions::Count(player, Missions::Spin);
  return {};
}

pb::SlotRankInfoResp Ranking(Player& player, const pb::EmptyReq&) {
  static const char* const names[]{"Dusty Joe", "Miss Lark", "Old Pete",   "Rosa",
                                   "Kid Vega",  "Amos",      "Lucky Jane", "Hank"};
  static constexpr int faces[]{1030005, 1030002, 1030004, 1030007, 1030001, 1030006, 1030003, 1030005};
  pb::SlotRankInfoResp ranking;
  const int64_t own = Game(player).magnification();
  // A player without a score counts as listed already, which keeps him out of the ranking.
  bool isIn = own == 0;
  auto add = [&](int64_t score) -> pb::SlotRankInfoData& {
    pb::SlotRankInfoData& entry = *ranking.add_slotranklist();
    // The rank is the size of the list after adding, so entries must be added from the best score
    // down.
    entry.set_rank(ranking.slotranklist_size());
    entry.set_score(score);
    return entry;
  };
  auto addOwn = [&] {
    pb::SimpleUserProfileResp& profile = *add(own).mutable_userprofile();
    profile.set_uid(player.state.gameuid());
    profile.set_name(player.state.general().name());
    profile.set_head(player.state.general().photo());
    isIn = true;
  };
  for (int i = 0; i < kRivals; ++i) {
    // The scores fall as 90000, 45000, 30000 and so on to 2250 for the last. With 40000 of his own
    // the player comes before the third rival and gets rank 3.
    const int64_t score = 90'000 / (i + 1);
    // On equal scores the player goes first.
    if (!isIn && own >= score) addOwn();
    pb::SimpleUserProfileResp& profile = *add(score).mutable_userprofile();
    profile.set_uid(700'000 + i);
    // From the ninth rival on the names repeat with a number: i = 8 gives "Dusty Joe 2", i = 39
    // gives "Hank 5".
    profile.set_name(names[i % std::size(names)] + (i < 8 ? "" : " " + std::to_string(i / 8 + 1)));
    profile.set_head(faces[i % std::size(faces)]);
  }
  // Reached with a score above 0 but below 2250: he comes last, at rank 41.
  if (!isIn) addOwn();
  return ranking;
}

const Requests requests{{ProtoDef::SLOT_GAME_OVER, End}, {ProtoDef::SLOT_RANK_INFO, Ranking}};

}  // namespace
