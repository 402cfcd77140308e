// An office of the kingdom as a card: who holds it, or its sign while it is vacant.
#pragma once

#include "data/tables/EventWarTables.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"

namespace pb {
class KingdomOfficial;
class SimpleUserProfileResp;
}  // namespace pb

class KingBattleOfficialInfo : public Component {
  COMPONENT(KingBattleOfficialInfo, Component, Bg, LabOfficial, Have, No, photo, LabName, Icon)
 public:
  using Office = ConfEventKingBattleOfficial::Item;
  void Init(const Office& office, const pb::SimpleUserProfileResp* holder);

  // The office as it stands in a kingdom; vacant for one that nobody has told of.
  static const pb::KingdomOfficial& RecordOf(const Office& office, int server);
  static const pb::SimpleUserProfileResp* HolderOf(const Office& office, int server);

  // Gives the office to a player once the king has confirmed it. Says so when that can't be.
  static void Appoint(const Office& office, const pb::SimpleUserProfileResp& player);
  // Says so when the office has changed a moment ago.
  static bool IsLocked(const Office& office);

 private:
  Image *Bg = nullptr, *Icon = nullptr;
  Label *LabOfficial = nullptr, *LabName = nullptr;
  SceneObject *Have = nullptr, *No = nullptr;
  GeneralPhoto* photo = nullptr;
};
