// The world map: what stands on it.
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/world/Guests.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Sites.h"
#include "standin/world/Travellers.h"

namespace {

Vector2 Home(const Player& player) {
  return {static_cast<float>(player.state.x()), static_cast<float>(player.state.y())};
}

// All that are near, since the client forgets the others.
void PushMarches(Player& player, const pb::PointMsg& at) {
  constexpr float kNear = 40;
  const Vector2 place(static_cast<float>(at.x()), static_cast<float>(at.y()));
  pb::WorldMarchLoadResp marches;
  *marches.mutable_reqpoint() = at;
  // His own marches, guests and sites are shown on his own server's map only. Travellers are asked
  // for on whichever server he looks at.
  if (at.k() == player.state.serverid()) {
    for (const pb::WorldMarchResp& march : player.state.marchs().marchs()) {
      if (DistanceTo(march, place) < kNear) *marches.add_marchs() = march;
    }
  }
  for (pb::WorldMarchResp& march : Travellers::Near(player, at.k(), at.x(), at.y())) {
    *marches.add_marchs() = std::move(march);
  }
  // The guests camp at his city, so the distance of the city decides for all of them. Those not
  // encamped are left out.
  if (at.k() == player.state.serverid() && (Home(player) - place).Length() < kNear) {
    for (const pb::WorldMarchResp& guest : Guests::Of(player)) {
      if (guest.marchstate() == pb::WorldMarchResp::ENCAMPING) *marches.add_marchs() = guest;
    }
  }
  if (at.k() == player.state.serverid()) {
    for (pb::WorldMarchResp& march : Sites::Near(player, at.x(), at.y()))
      *marches.add_marchs() = std::move(march);
    // No distance is tested here for these marches, unlike for his own above.
    for (pb::WorldMarchResp& march : Lookout::OnTheirWay(player)) *marches.add_marchs() = std::move(march);
  }
  Travellers::Watch(player, at.k(), at.x(), at.y());
  player.Push(ProtoDef::PUSH_MAP_LOAD_WORLDMARCHES, marches);
}

// The reply is empty: what the client asked for comes by push. The two flags are independent, so
// it can load the points, the marches, both or neither.
pb::EmptyResp Load(Player& player, const pb::WorldPointLoadReq& request) {
  const pb::PointMsg& at = request.point();
  if (request.pushpoint()) WorldMapRules::Show(player, at);
  if (request.pushmarch()) PushMarches(player, at);
  return {};
}

pb::WorldScoutStateListResp Scouted(Player& player, const pb::EmptyReq&) {
  return player.Kept<pb::WorldScoutStateListResp>();
}

const Requests requests{{ProtoDef::WORLDMAP_LOADPOINT, Load}, {ProtoDef::SCOUT_LIST, Scouted}};
// Sends at the greeting the same kept list that Scouted returns on request.
const Greeting greeting([](Player& player) {
  player.Push(ProtoDef::PUSH_SCOUT_LIST, player.Kept<pb::WorldScoutStateListResp>());
});

}  // namespace
