/*
 * Fills the rows of the watch tower's lists with marches and buildings. WatchTowerPanelItemType1
 * finds its march by the row's id and shows it itself. WatchTowerPanelPanel2GridItem looks at the
 * row and the kind of its march, picks one of three views and passes the data to that view's Init.
 * The views for a march and for a rally keep just the id, which their buttons use later. The
 * building view keeps copies of its messages, because its bar is worked out again as time passes.
 */
#include "world/panels/watchtower/WatchTowerRows.h"

#include <algorithm>

#include "core/text/PartOf.h"
#include "core/time/CoroutineTool.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/AllianceTables.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "features/alliance/rally/RallyDetailPanel.h"
#include "player/PlayerInfo.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "world/marches/WorldMapMarch.h"
#include "world/watchtower/WatchTowerManager.h"

REGISTER_COMPONENT(WatchTowerPanelItemType1)
REGISTER_COMPONENT(WatchTowerPanelItemType2)
REGISTER_COMPONENT(WatchTowerPanelItemType3)
REGISTER_COMPONENT(WatchTowerPanelItemType4)
REGISTER_COMPONENT(WatchTowerPanelPanel2GridItem)

namespace {

using March = pb::WatchTowerResp;
using Item = WatchTowerManager::ItemType;
using Type = WatchTowerManager::WatchTowerType;

// Null when the model has no march with this id; both callers then leave the row as it was.
const March* Find(int64_t id) {
  return WatchTowerManager::instance().watchTowerData.TryGetValue(id);
}

// The length runs to marchendtime, while the clock ends at endtime. The first operand is widened
// so that the subtraction is done in 64 bits.
void ShowArrival(WatchTowerClock& clock, const March& march) {
  clock.Show(int64_t{march.marchendtime()} - march.starttime(), march.endtime(),
             Language::GetLang("tower_2"));
}

// Empty for the other kinds; WatchTowerPanelItemType2::Init then hides the icon instead of setting
// a sprite.
std::string_view KindIcon(Type type) {
  switch (type) {
    case Type::SCOUT:
      return "icon_2_scout";
    case Type::BATTLE:
    case Type::GO_BUILDING_SIMPLE:
    case Type::BARBARIAN:
      return "icon_2_attack";
    case Type::REINFORCE:
    case Type::RALLY_JOINING:
      return "icon_2_defense";
    default:
      return "";
  }
}

int64_t SoldiersOf(const std::vector<March>& members) {
  int64_t sum = 0;
  for (const March& member : members) sum += member.armynum();
  return sum;
}

// The first faces of a group, and the places that are still free, in a row of so many. While others may join,
// one place is kept for that.
void ShowGroup(const std::vector<WatchTowerPhoto*>& places, std::vector<March> members, const March& leader,
               bool showsFree) {
  // Signed sizes, as they are mixed with the signed limits of the leader's message. An open group
  // needs at least one place, since room - 1 becomes the length of the list.
  const auto room = std::ssize(places), count = std::ssize(members);
  // Both limits must leave space, and the soldiers are summed before the list is cut, so that
  // members without a place count too.
  const bool isOpen =
      showsFree && count < leader.rallymaxtroop() && SoldiersOf(members) < leader.rallymaxarmy();
  // With 5 places, 6 members and a limit of 10, an open group shows 4 faces and min(4, 1) = 1 free
  // place. With 2 members it shows 2 faces and min(8, 3) = 3 free places. A closed group of 6
  // shows 5 faces and none free.
  const auto shown = std::min(count, isOpen ? room - 1 : room);
  members.resize(static_cast<size_t>(shown));
  const auto free = isOpen ? std::min(leader.rallymaxtroop() - count, room - shown) : 0;
  WatchTowerPhoto::ShowGroup(places, members, static_cast<int>(free));
}

}  // namespace

// ---- at the player

void WatchTowerPanelItemType1::Show(const WatchTowerPanelGridData& row) {
  const March* march = Find(row.marchId);
  if (!march) return;
  // Set before ShowSource can end the method, so that BtnArrowClick asks for this row's march in
  // either case.
  id = row.marchId;
  SprBg->SetSprite(std::string(WatchTowerManager::GetPanel1BgSprite(*march)));
  if (!Source->ShowSource(*march)) return;
  LabMarchType->SetText(WatchTowerManager::GetPanel1MarchTypeName(*march));
  To->Show(march->targetplayer().x(), march->targetplayer().y());
  ShowArrival(*Clock, *march);
  Clock->SetSprite(WatchTowerManager::GetMarchSliderSprite(*march));
  BtnArrow->SetActive(WatchTowerManager::GetWatchTowerType(*march) != Type::SCOUT &&
                      WatchTowerTexts::CanShowArmyInfo());
}

void WatchTowerPanelItemType1::BtnArrowClick() {
  WatchTowerTexts::OpenArmyInfo(id);
}

// ---- one march

void WatchTowerPanelItemType2::Init(const March& march) {
  id = march.marchid();
  // The right side isn't touched when the left one fails, and either failure leaves icon and clock
  // as they were.
  if (!Left->ShowSource(march) || !Right->ShowTarget(march)) return;
  const std::string_view icon = KindIcon(WatchTowerManager::GetWatchTowerType(march));
  Icon->SetActive(!icon.empty());
  if (!icon.empty()) Icon->SetSprite(std::string(icon));
  ShowArrival(*Clock, march);
  Clock->SetSprite(WatchTowerManager::GetMarchSliderSprite(march));
}

void WatchTowerPanelItemType2::BtnLeftClick() {
  WorldMapMarch::instance().GotoMarchArmy(id);
}

void WatchTowerPanelItemType2::BtnRightClick() {
  Right->GoThere();
}

// ---- a rally

void WatchTowerPanelItemType3::Init(const March& leader) {
  // The id and isMeOrFriend come first: ShowAttackers, ShowDefenders and BtnArrowClick read them.
  id = leader.marchid();
  isMeOrFriend = WatchTowerTexts::IsMeOrFriend(leader.srcplayer());
  SprBg->SetSprite(isMeOrFriend ? "bg_2_blue" : "bg_2_red");
  LabAttackName->SetText(WatchTowerTexts::PlayerName(leader.srcplayer()));
  if (!Target->ShowTargetOfRally(leader)) return;
  AttackMainPhoto->Show(leader.srcplayer());
  DefendMainPhoto->ShowTarget(leader);
  ShowAttackers(leader);
  ShowDefenders(leader);
  // Unlike in ShowArrival, length and end both come from endtime here: the clock counts the wait
  // of the rally, not a way.
  Clock->Show(int64_t{leader.endtime()} - leader.starttime(), leader.endtime(),
              Language::GetLang("tower_13"));
  Clock->SetSprite(WatchTowerManager::GetMarchSliderSprite(leader));
  // For the player's own side the arrow opens the rally itself, so it needs no permission; for
  // strangers it opens the army info, which CanShowArmyInfo may forbid.
  BtnArrow->SetActive(isMeOrFriend || WatchTowerTexts::CanShowArmyInfo());
  TraRallyType->SetActive(leader.rallytype() == 1);
}

void WatchTowerPanelItemType3::ShowAttackers(const March& leader) {
  std::vector<March> members = WatchTowerManager::instance().GetRallyWaitingMember(id);
  // One more for the leader, who has AttackMainPhoto and no place in the grid. The size is read
  // before the list is moved away.
  upNum->SetText(std::to_string(members.size() + 1));
  ShowGroup(AttackGrid, std::move(members), leader, isMeOrFriend);
}

void WatchTowerPanelItemType3::ShowDefenders(const March& leader) {
  std::vector<March> members =
      WatchTowerManager::instance().GetRallyDefenseMember(leader.targetplayer().uid());
  downNum->SetText(std::to_string(members.size() + 1));
  // Help may still come to somebody whom strangers threaten.
  const bool isOpen = !isMeOrFriend && SoldiersOf(members) < leader.reinforcemaxarmy();
  // An open defence leaves one place without a face: of 5 places, 4 are filled even if 7 defend.
  // The size is unsigned, so the grid must not be empty.
  const size_t room = DefendGrid.size() - (isOpen ? 1 : 0);
  members.resize(std::min(members.size(), room));
  WatchTowerPhoto::ShowGroup(DefendGrid, members, 0);
}

void WatchTowerPanelItemType3::BtnArrowClick() {
  if (!isMeOrFriend) return WatchTowerTexts::OpenArmyInfo(id);
  UIManager::Open(Rally{id});
}

// ---- a building

WatchTowerPanelItemType4::WatchTowerPanelItemType4() = default;
// Constructor and destructor are defined here because the header only declares
// pb::WatchTowerBuild, and unique_ptr needs the whole type to delete it.
WatchTowerPanelItemType4::~WatchTowerPanelItemType4() = default;

void WatchTowerPanelItemType4::Init(const pb::WatchTowerBuild& building) {
  build = std::make_unique<pb::WatchTowerBuild>(building);
  isHealthKnown = true;
  isSpecial = false;
  const March* leader = WatchTowerManager::instance().GetAllianceBuildingLeader(building.x(), building.y());
  crew = leader ? std::make_unique<March>(*leader) : nullptr;
  // From here on allianceid names the alliance of the crew, as in the other Init. SecUpdate
  // compares it with the player's to tell building from dismantling.
  if (crew) build->set_allianceid(crew->srcplayer().allianceid());
  RefreshUI();
}

void WatchTowerPanelItemType4::Init(const March& leader, bool isAllOut) {
  const pb::WatchTowerPlayer& target = leader.targetplayer();
  build = std::make_unique<pb::WatchTowerBuild>();
  build->set_x(target.x());
  build->set_y(target.y());
  // For such a march the target's uid holds the id of the building, which RefreshUI looks up in
  // the config.
  build->set_buildid(static_cast<int32_t>(target.uid()));
  build->set_allianceid(leader.srcplayer().allianceid());
  // No message tells the hit points here, so buildhp stays unset and SecUpdate must assume a start
  // value.
  isHealthKnown = false;
  isSpecial = isAllOut;
  crew = std::make_unique<March>(leader);
  RefreshUI();
}

void WatchTowerPanelItemType4::RefreshUI() {
  auto* row = ConfigLoader::Row<ConfAllianceBuilding>(build->buildid());
  if (!row) return;
  maxHp = row->MaxHp;
  LabAttackName->SetText(Language::GetLang(row->Name));
  IconWorldPoint->InitAllianceBuildingIcon(row->Id);
  LabTargetPos->Show(build->x(), build->y());
  // The first place belongs to the crew's leader, the others to the members, so AttackGrid needs
  // at least one entry.
  const std::vector<WatchTowerPhoto*> others(AttackGrid.begin() + 1, AttackGrid.end());
  if (crew) {
    AttackGrid.front()->Show(crew->srcplayer());
    ShowGroup(others, WatchTowerManager::instance().GetAllianceBuildingMember(crew->marchid()), *crew, true);
  } else {
    AttackGrid.front()->ShowFree();
    WatchTowerPhoto::ShowGroup(others, {}, 0);
  }
  // Fills the bar at once; the same method then goes to SecDoAction for the updates.
  SecUpdate();
  CoroutineTool::SecDoAction(object, [this] { SecUpdate(); });
}

void WatchTowerPanelItemType4::SecUpdate() {
  // At least 1, to avoid a division by zero; a double, so that the shares below aren't cut to
  // whole numbers.
  const double full = std::max(maxHp, 1);
  if (!crew) {
    return ShowWork(build->buildhp() / full, PartOf(build->buildhp(), maxHp));
  }
  const int64_t now = TimeUtils::GetCurrentTimeSec();
  // Once superendtime has passed, the ordinary work below is shown instead. With a length of 600
  // and 150 seconds left the bar stands at 1 - 0.25 = 0.75.
  if (isSpecial && now < crew->superendtime()) {
    const int64_t length = Parameters::Int("SuperGarrisonTime", 0);
    const int64_t left = crew->superendtime() - now;
    return ShowWork(
        length > 0 ? 1 - static_cast<double>(left) / static_cast<double>(length) : 0,
        Text::Format(Language::GetLang("active_super_garrison_desc4"), TimeUtils::GetDDHHMMSS(left)));
  }
  // After the end, left stays 0 and done is 1. A length of 0 or less also counts as done, which
  // avoids dividing by it.
  const int64_t length = int64_t{crew->endtime()} - crew->starttime(),
                left = std::max<int64_t>(crew->endtime() - now, 0);
  const double done = length > 0 ? 1 - static_cast<double>(left) / static_cast<double>(length) : 1;
  const int own = PlayerInfo::AllianceId();
  // Without the check for own > 0, a player with the id 0 would match a building whose allianceid
  // was never set.
  if (own > 0 && own == build->allianceid()) {
    // The bar climbs from the present health to full: at 40 % health and half the time it shows
    // 0.4 + 0.6 * 0.5 = 0.7. Unknown health starts at 0.
    const double begun = isHealthKnown ? build->buildhp() / full : 0;
    return ShowWork(begun + (1 - begun) * done, Concat(Language::GetLang("alliance_build_state_building"),
                                                       ' ', TimeUtils::GetDDHHMMSS(left)));
  }
  // Here it falls from the present health to nothing: 0.4 * (1 - 0.5) = 0.2. Unknown health starts
  // at full.
  const double begun = isHealthKnown ? build->buildhp() / full : 1;
  ShowWork(begun * (1 - done),
           Concat(Language::GetLang("alliance_build_state_dismantling"), ' ', TimeUtils::GetDDHHMMSS(left)));
}

void WatchTowerPanelItemType4::ShowWork(double part, std::string text) {
  SliderTime->SetValue(static_cast<float>(part));
  LabTime->SetText(text);
}

void WatchTowerPanelItemType4::BtnArrowClick() {
  LabTargetPos->GoThere();
}

// ---- rows of several kinds

template<class View>
View& WatchTowerPanelPanel2GridItem::Use(Ref<View>& view) {
  // The layout is found by the name of the view's class, so the two names must stay the same.
  if (!view) view = Layout::Create(View::StaticClass().name, object)->template Get<View>();
  // Views that were never needed are still null and are skipped.
  for (Component* one : std::initializer_list<Component*>{Type2Cache, Type3Cache, Type4Cache}) {
    if (one) one->SetActive(one == view);
  }
  return *view;
}

void WatchTowerPanelPanel2GridItem::Show(const WatchTowerPanelGridData& row) {
  // A BUILDING row must carry its watchTowerBuild, as it is used without a check.
  if (row.type == WatchTowerPanelGridData::BUILDING) return Use(Type4Cache).Init(*row.watchTowerBuild);
  const March* march = Find(row.marchId);
  if (!march) return;
  switch (WatchTowerManager::instance().GetItemType(*march, true)) {
    case Item::WITHOUT_MY_INFO:
    case Item::BARBARIAN:
      return Use(Type2Cache).Init(*march);
    case Item::RALLY_WAITING_LEADER:
      return Use(Type3Cache).Init(*march);
    case Item::ALLIANCE_BUILDING_LEADER:
      return Use(Type4Cache).Init(*march, false);
    case Item::ALLIANCE_BUILDING_SUPER_ENCAMP:
      return Use(Type4Cache).Init(*march, true);
    default:
      return;
  }
}
