/*
 * Offers a command and a lesson about the equipment of the lord and his ranger. The command writes
 * a ranger's level into the player's kept login message. The lesson names five ways to open a
 * panel and one function that reports what is held, reading it from UserEquipment and
 * RangerManager.
 */
#include "features/equipment/UserEquipment.h"
#include "features/ranger/RangerManager.h"
#include "proto/LoginMsg.pb.h"
#include "proto/RangerMsg.pb.h"
#include "standin/Commands.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// If no number follows, the level is 0 and the answer is still ok.
std::string Raise(Player& player, std::istringstream& words) {
  int level = 0;
  words >> level;
  player.Kept<pb::LoginPushMsg>().mutable_rangerbaseinfo()->set_levelmodelid(level);
  return "ok";
}
const Command ranger{"ranger", "ranger 60: the ranger's level, from the next login on", Raise};

void Hold(Held& held) {
  const UserEquipment& things = UserEquipment::instance();
  for (const auto& [id, piece] : things.UserEquipments) {
    held(Concat("piece ", id), piece->itemId, piece->state, piece->gems[0], piece->gems[1], piece->gems[2]);
  }
  for (const auto& [id, count] : things.UserGems) {
    // Gems that are used up can stay in the map with a count of 0; they aren't reported.
    if (count) held(Concat("gem ", id), count);
  }
  for (const auto& [group, parts] : RangerManager::instance().GetRangerEquips()) {
    for (const auto& [part, place] : parts) {
      for (const RangerPiece& piece : place.equipInfos) {
        held(Concat("ranger's piece ", piece->equipid()), piece->ShortDebugString());
      }
    }
  }
}

// The panel is opened only in the callback of the request, when the ranger's data has been asked
// for.
template<UIDataInfo& panel>
void OpenRanger() {
  RangerManager& ranger = RangerManager::instance();
  ranger.RangerMainInfoRequest({&ranger, [] { UIManager::instance().OpenUI(panel); }});
}

const Lesson equipment{
    {.open = {[] { UIManager::instance().OpenUI(UIConst::equipmentPanel); },
              [] { UIManager::instance().OpenUI(UIConst::GemPanel); }, OpenRanger<UIConst::RangerMainPanel>,
              OpenRanger<UIConst::rangerSkillPanel>, OpenRanger<UIConst::rangerEquipPanel>},
     .held = Hold}};

}  // namespace
