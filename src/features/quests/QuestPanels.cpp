// Quests that are done on the world map and in panels.
#include "data/ConfigLoader.h"
#include "data/RewardIds.h"
#include "data/tables/WorldTables.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/help/AllianceHelpPanel.h"
#include "features/chat/ui/ChatFrame.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "features/quests/QuestTargets.h"
#include "features/tutorial/GuidePanel.h"
#include "hud/MainPanel.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMapCamera.h"
#include "world/panels/monsters/WorldMapMonsterSearchPanel.h"

namespace {

using Trip = const QuestTrip&;
using Target = QuestTargets::Target;

// ---- the world map

using enum WorldMapMonsterSearchPanel::SerarchType;

// The two panels close before the camera moves, so that neither stays over the city. Without a
// camera only the panels close.
void BackToOwnCity() {
  UIManager::instance().CloseUI(UIConst::worldMapInfoPanel);
  UIManager::instance().CloseUI(UIConst::worldMapArmyPanel);
  if (WorldMapCamera::Instance) WorldMapCamera::Instance->LocateMyCityByAnim();
}

// When ReachWorld returns false, nothing more may happen here: either the player was told that
// there is no map, or GoTo runs again after the change of scene and comes back to this point with
// true.
void Search(Trip trip, int type, int level) {
  if (!trip.ReachWorld()) return;
  BackToOwnCity();
  UIManager::Open(MonsterSearch{type, level});
}

Target SearchFor(int type, int level = 0) {
  return [=](Trip trip) { Search(trip, type, level); };
}

void SearchResource(Trip trip) {
  // Takes both the resource ids and the search types to run on from their FOOD in the same order:
  // the resource after FOOD gives 1, and so the search type FOOD + 1. Anything outside these four
  // searches for None.
  const int type = trip.parm1 - RewardIds::FOOD;
  Search(trip, type >= 0 && type < 4 ? FOOD + type : int{None}, 0);
}

// Where that level is still closed, the search leads to what opens it.
void SearchMonster(Trip trip) {
  auto* monster = ConfigLoader::Row<ConfMapMonster>(trip.parm1);
  if (!monster) return;
  Search(trip, Monster, monster->Level);
  const int64_t highest = WorldMapMonsterSearchPanel::HighestMonster();
  // If Search has only started the trip to the world map, its panel isn't there yet, and the tip
  // waits for the second run. With a highest level of 12 and a monster of level 15 the tip names
  // 12.
  const bool isThere = UIManager::instance().GetUI(UIConst::worldMapMonsterSearchPanel);
  if (isThere && monster->Level > highest) UIManager::Tell("monster_level_tip", highest);
}

void ShowOwnCity(Trip trip) {
  if (trip.ReachWorld()) BackToOwnCity();
}

// ---- panels

Target Panel(UIDataInfo& panel, const Args& args = {}) {
  // The panel is held by reference and has to outlive the target, while the arguments are copied.
  return [&panel, args](Trip trip) { trip.Open(panel, args); };
}

// Membership is checked on each trip, not when the table is built. Without an alliance the wrapped
// target doesn't run, so the list of quests stays open.
Target ForMembers(Target target) {
  return [target = std::move(target)](Trip trip) {
    if (!PlayerInfo::HasAlliance()) return UIManager::Tell("alliance_need_tips");
    target(trip);
  };
}

void ShowAllianceHelp(Trip trip) {
  trip.CloseSelf();
  NewAllianceManager& alliance = NewAllianceManager::instance();
  // The list of quests is closed by now, and the help panel opens only once the answer is here.
  alliance.GetHelpInfoListRequest(
      {&alliance, [](const auto& list) { UIManager::Open(AllianceHelpRequests{list}); }});
}

void ShowAllianceButton(Trip trip) {
  trip.CloseSelf();
  GuidePanel::ShowGuid(MainPanel::Unfold("BtnAlliance"), true);
}

Target Chat(ChatType channel) {
  return [channel](Trip trip) {
    trip.CloseSelf();
    ChatFrame::OpenUI({.type = channel});
  };
}

// Checks membership itself because its message differs from the one in ForMembers.
void ShowAllianceChat(Trip trip) {
  if (!PlayerInfo::HasAlliance()) return UIManager::Tell("general_panel_35");
  Chat(ChatType::ALLIANCE)(trip);
}

// The first of the events that runs.
Target GotoActivity(std::vector<int> events) {
  // The order of the events is their priority: a later one opens only when those before it are
  // closed. When none is open, the list stays and the player is told.
  return [events = std::move(events)](Trip trip) {
    for (int event : events) {
      if (!ActivityManager::instance().IsActivityOpen(event)) continue;
      trip.CloseSelf();
      return UIManager::Open(ActivityCenter{event});
    }
    UIManager::Tell("common.notopen");
  };
}

enum PurchaseType : int { Specials = 1, MonthCard = 3, FIRSTRECHARGE = 7 };
constexpr int kDailyTab = 1;
constexpr int kHighest = 2147483647;

// Constructing this object enters the kinds in the shared registry during static initialization. A
// kind may have one entry across all the files that register, since a second one throws before
// main could catch it.
const QuestTargets targets{
    {{6}, SearchResource},
    {{8, 9}, SearchMonster},
    {{12, 13}, SearchFor(BARBARIAN)},
    {{48}, SearchFor(FOOD)},
    {{52, 53, 67}, SearchFor(Monster, kHighest)},
    {{15, 22, 23, 39, 41, 42, 50}, ShowOwnCity},
    {{16, 17, 18}, ForMembers(ShowOwnCity)},

    {{21}, Panel(UIConst::generalRenamePanel)},
    {{27, 49}, Panel(UIConst::generalTalentPanel)},
    {{30}, Panel(UIConst::bagPanel)},
    {{31, 43}, Panel(UIConst::sevenDayRewadPanel)},
    {{33}, ForMembers(Panel(UIConst::AllianceSciencePanel))},
    {{54}, Panel(UIConst::generalSelfPanel)},
    {{56}, Panel(UIConst::PurchasePanel, {FIRSTRECHARGE})},
    {{57}, Panel(UIConst::PurchasePanel, {MonthCard})},
    {{58},
     [](Trip trip) {
       // Needs a parameter of the trip, which Panel can't pass on because its arguments are fixed
       // with the table.
       trip.Open(UIConst::RechargePanel, {Specials, trip.parm1});
     }},
    {{59}, Panel(UIConst::missionPanel, {kDailyTab})},
    {{83},
     [](Trip) {  // over the list of quests, which stays
       UIManager::instance().OpenUI(UIConst::slotMainPanel);
     }},
    {{32}, ForMembers(ShowAllianceHelp)},
    {{55}, ShowAllianceButton},
    {{51}, ShowAllianceChat},
    {{63}, Chat(ChatType::PERSONAL)},
    {{76}, GotoActivity({1400014, 1400013})},
    {{77}, GotoActivity({1400012})},
    {{29}, [](Trip trip) { trip.CloseSelf(); }},
    {{92}, [](Trip) {}},
};

}  // namespace
