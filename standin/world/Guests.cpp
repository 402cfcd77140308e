#include "standin/world/Guests.h"

#include "standin/world/Lands.h"
#include "standin/world/Legs.h"
#include "standin/world/Map.h"

std::vector<pb::WorldMarchResp> Guests::Of(Player& player) {
  using March = pb::WorldMarchResp;
  std::vector<March> guests;
  const int alliance = Lands::Own(player);
  auto known = std::ranges::find(Lands::Alliances(), alliance, &Lands::Alliance::id);
  if (alliance == 0 || known == Lands::Alliances().end()) return guests;
  const pb::WorldPointMsg city = WorldMapRules::OwnCity(player);
  struct Guest {
    const char* name;
    int level, soldiers;
  };
  constexpr Guest kGuests[] = {{"Marshal Abe", 12, 1800}, {"Nellie", 9, 950}};
  for (const Guest& guest : kGuests) {
    March& march = guests.emplace_back();
    const auto number = static_cast<int>(guests.size());
    march.set_marchid(number);
    march.set_type(March::ALLIANCE_REINFORCE);
    march.set_marchstate(March::ENCAMPING);
    pb::SimpleUserProfileResp& owner = *march.mutable_owner();
    owner.set_uid(100 + number);
    owner.set_name(guest.name);
    owner.set_level(guest.level);
    owner.set_buildlevel(guest.level);
    owner.set_aid(alliance);
    owner.set_tag(known->tag);
    owner.set_k(player.state.serverid());
    owner.set_head(1030000 + number);
    march.set_owneruid(owner.uid());
    march.set_ownername(owner.name());
    march.set_allianceid(alliance);
    march.add_heroes(owner.head());
    *march.mutable_startpoint() = PlaceOf(city);
    *march.mutable_targetpoint() = PlaceOf(city);
    *march.mutable_targetpointinfo() = city;
    for (int kind = 1; kind <= 3; ++kind) {
      pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
      troop.set_type(kind);
      troop.set_num(guest.soldiers / 3);
      march.set_totalarmy(march.totalarmy() + troop.num());
    }
  }
  return guests;
}
