/*
 * Keeps the player's artifacts in a list inside his general's record and answers the requests to
 * list, wear and use them. What other lords own isn't stored here: it is read off the map around
 * his city at each listing. Artifacts enter the list through Take, which keeps an id from
 * appearing twice. The worn mark then decides which buffs count and whose skill can be used. The
 * objects at the end of the namespace hook these functions into requests, buffs, goods and a new
 * player's start.
 */
#include "standin/requests/Artifacts.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

#include "data/tables/EquipmentTables.h"
#include "net/ProtoDef.h"
#include "proto/ArtifactMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Work.h"
#include "standin/world/Map.h"

namespace {

using Artifact = pb::ArtifactInfo;

constexpr int kWorn = 1;
constexpr int kSpeedUp = 1051014;  // the effect of a skill that shortens a job

const ConfArtifact::Item* RowOf(int id) {
  return ServerTable<ConfArtifact>().dict.TryGetValue(id);
}

auto& OwnOf(Player& player) {
  return *player.state.mutable_general()->mutable_commonartifact()->mutable_artifactlist();
}

// The pointer leads into the player's own state, so a change made through it is kept. It is null
// when he doesn't have the artifact.
Artifact* Own(Player& player, int id) {
  auto& own = OwnOf(player);
  auto found = std::ranges::find(own, id, [](auto& artifact) { return artifact.itemid(); });
  return found == own.end() ? nullptr : &*found;
}

// Artifacts live inside the general, so the whole general is sent. Take doesn't call this; whoever
// changes the list for a running client must.
void TellLord(Player& player) {
  player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, player.state.general());
}

void BeOwned(Artifact& artifact, const pb::SimpleUserProfileResp& owner) {
  constexpr int kHeld = 1;
  artifact.set_state(kHeld);
  artifact.set_owneruid(owner.uid());
  artifact.set_ownername(owner.name());
  artifact.set_ownerx(owner.x());
  artifact.set_ownery(owner.y());
}

// ---- who has which

// The nearest lord above whose city it is seen.
std::optional<pb::SimpleUserProfileResp> OwnerOf(Player& player, int id) {
  // The search goes outward in square rings of map grids, so "nearest" is counted in grids, not
  // tiles. Ring 0 is the grid of the player's own city.
  constexpr int kReach = 12, kGrid = WorldMapRules::kGrid;
  const pb::LoginResponseMsg& own = player.state;
  for (int ring = 0; ring <= kReach; ++ring) {
    for (int x = -ring; x <= ring; ++x) {
      // Only the rim of the ring is visited, as the inside was seen before. With ring 2, the
      // columns x = -2 and 2 take all five y, and the three between take just y = -2 and 2: 16
      // grids.
      for (int y = -ring; y <= ring; y += std::abs(x) == ring ? 1 : std::max(2 * ring, 1)) {
        for (const pb::WorldPointMsg& point :
             WorldMapRules::Grid(player, own.serverid(), own.x() + x * kGrid, own.y() + y * kGrid)) {
          const auto& seen = point.expandinfo().artifactinfo().artifactlist();
          if (std::ranges::count(seen, id) > 0 && point.owner().uid() != own.gameuid()) return point.owner();
        }
      }
    }
  }
  return std::nullopt;
}

pb::ArtifactInfoList List(Player& player, const pb::EmptyReq&) {
  pb::ArtifactInfoList all;
  for (const ConfArtifact::Item& row : ServerTable<ConfArtifact>().dict) {
    // An artifact that nobody is found to own keeps only its id, so its state stays 0.
    // TakeFromCamp relies on that.
    Artifact& artifact = *all.add_artifactlist();
    artifact.set_itemid(row.Id);
    if (const Artifact* own = Own(player, row.Id)) {
      artifact = *own;
      // The owner is filled in on the copy for the reply, from where the city stands now; the
      // stored artifact isn't touched.
      BeOwned(artifact, WorldMapRules::OwnCity(player).owner());
    } else if (auto owner = OwnerOf(player, row.Id)) {
      BeOwned(artifact, *owner);
      artifact.set_equipped(kWorn);
    }
  }
  return all;
}

void Take(Player& player, int id) {
  // An unknown id or one he already has is passed over silently, so callers needn't check first.
  if (!RowOf(id) || Own(player, id)) return;
  Artifact& artifact = *OwnOf(player).Add();
  artifact.set_itemid(id);
  artifact.set_gaintime(static_cast<int32_t>(player.now));
  BeOwned(artifact, WorldMapRules::OwnCity(player).owner());
}

// ---- wearing and using them

Artifact Wear(Player& player, const pb::PutonArtifactReqMsg& request) {
  Artifact* wanted = Own(player, request.itemid());
  if (!wanted) throw Refusal("the artifact isn't the player's");
  // At most one artifact is worn: putting one on takes off the others, while taking one off leaves
  // the others as they are.
  for (Artifact& artifact : OwnOf(player)) {
    if (&artifact == wanted) {
      artifact.set_equipped(request.isputon() ? kWorn : 0);
    } else if (request.isputon()) {
      artifact.set_equipped(0);
    }
  }
  TellLord(player);
  return *wanted;
}

pb::ArtifactSkillRsp UseSkill(Player& player, const pb::ArtifactSkillReqMsg& request) {
  Artifact* artifact = Own(player, request.artifactid());
  auto* row = RowOf(request.artifactid());
  if (!artifact || !row || artifact->equipped() != kWorn) throw Refusal("the artifact isn't worn");
  if (player.now <= artifact->skillfinishtime()) throw Refusal("the artifact's skill recovers");
  const std::vector<int> skill = NumberList(row->Skill);
  // The skill is a list of numbers: the effect first, then the amount that is handed to
  // Work::Shorten.
  if (skill.size() < 2 || skill[0] != kSpeedUp) throw Refusal("the artifact speeds nothing up");
  pb::UserQueueMsg& queue = player.Queue(request.queueid());
  if (Work::Idle(queue)) throw Refusal("the queue is idle");
  // The cooldown starts only after the checks above, so a request they refuse doesn't use up the
  // skill.
  artifact->set_skillfinishtime(static_cast<int32_t>(player.now + row->Cooldown));
  Work::Shorten(player, queue, skill[1]);
  TellLord(player);
  pb::ArtifactSkillRsp used;
  *used.mutable_atifact() = *artifact;
  *used.mutable_queue() = queue;
  return used;
}

Amounts OfWorn(const Player& player) {
  Amounts buffs;
  for (const Artifact& artifact : player.state.general().commonartifact().artifactlist()) {
    auto* row = artifact.equipped() == kWorn ? RowOf(artifact.itemid()) : nullptr;
    for (const std::vector<int>& effect : NumberLists(row ? row->EffectBuff : "")) {
      if (effect.size() > 1) buffs.emplace_back(effect[0], effect[1]);
    }
  }
  return buffs;
}

// ---- as goods

int64_t Count(const Player& player, int id) {
  // This is 0 or 1, since Take never adds a second.
  return std::ranges::count(player.state.general().commonartifact().artifactlist(), id, &Artifact::itemid);
}

void Give(Player& player, int id, int64_t amount) {
  // Any amount from 1 up gives a single artifact.
  if (amount < 1) return;
  Take(player, id);
  TellLord(player);
}

constexpr int kOrigin = 17;
const Buffs::Source worn{kOrigin, OfWorn};
const Goods goods{153, {Count, Give}};
const Beginning beginning{"artifacts", [](Player& player) {
                            for (int id : {1530200, 1530500}) Take(player, id);
                          }};
const Requests requests{
    {ProtoDef::GET_ARTIFACT_LIST, List},
    {ProtoDef::PUTON_ARTIFACT_INFO, Wear},
    {ProtoDef::ARTIFACT_SKILL_INFO, UseSkill},
};

}  // namespace

bool Artifacts::Wears(const Player& player, int id) {
  const auto& own = player.state.general().commonartifact().artifactlist();
  return std::ranges::any_of(
      own, [=](const Artifact& artifact) { return artifact.itemid() == id && artifact.equipped() == kWorn; });
}

void Artifacts::TakeFromCamp(Player& player, int level) {
  const pb::ArtifactInfoList all = List(player, {});
  for (const Artifact& artifact : all.artifactlist()) {
    const std::vector<int> drop = NumberList(RowOf(artifact.itemid())->DropType1);
    // The second number of the drop is the lowest camp level that leaves it: with 5 there, level 4
    // leaves nothing and level 5 does. The first match in table order ends the search, so one
    // fight yields one artifact at most.
    const bool isThere = artifact.state() == 0 && drop.size() > 1 && level >= drop[1];
    if (isThere) return Give(player, artifact.itemid(), 1);
  }
}

void Artifacts::TakeFromCity(Player& player, const pb::WorldPointMsg& city) {
  for (int id : city.expandinfo().artifactinfo().artifactlist()) Give(player, id, 1);
}
