/*
 * Shows one march as a row: state, target sign, clock and a single button for the most useful
 * action. It holds two records, selfMarch for the player's own march and shown for the one
 * displayed, which is the rally leader's while the player waits with him. UpdateCurState sets both
 * and redraws everything; SecUpdate then only moves the clock. The button and its press both rely
 * on BestAction, and a tap on the row goes to the troops or to their target.
 */
#include "world/panels/ownmarches/WorldMapMarchTimeItem.h"

#include "core/AudioManager.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/rally/RallyDetailPanel.h"
#include "player/PlayerInfo.h"
#include "player/SwitchServerData.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMapCamera.h"
#include "world/marches/MarchClock.h"
#include "world/marches/MarchItems.h"
#include "world/marches/MarchKinds.h"
#include "world/marches/WorldMapFootManager.h"

REGISTER_COMPONENT(WorldMapMarchTimeItem)

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

bool IsOnItsWay(const March& march) {
  return march.marchstate() == March::MARCHING || march.marchstate() == March::RETURNING;
}
bool IsAssembling(const March& march) {
  return march.marchstate() == March::RALLY_ASSEMBLING || march.marchstate() == March::RALLY_ASSEMBLED;
}
// What it is out for, in a word.
const char* Errand(const March& march) {
  // Coming home outweighs the type, so a returning scout is shown as going home.
  if (march.marchstate() == March::RETURNING) return "march_errand_home";
  constexpr struct {
    int type;
    const char* word;
  } kErrands[] = {{March::SCOUT, "march_errand_scout"},
                  {March::BATTLE, "march_errand_attack"},
                  {March::GATHER_RESOURCE, "march_errand_gather"},
                  {March::ENCAMPMENT, "march_errand_camp"},
                  {March::ATTACK_MONSTER, "march_errand_hunt"},
                  {March::ALLIANCE_REINFORCE, "march_errand_reinforce"},
                  {March::ALLIANCE_TRADE, "march_errand_trade"},
                  {March::ALLIANCE_BUILDING, "march_errand_build"},
                  {March::ALLIANCE_MARKETER, "march_errand_trade"},
                  {March::WAREHOUSE_STORE, "march_errand_trade"},
                  {March::WAREHOUSE_FETCH, "march_errand_trade"},
                  {March::NPC_VISIT, "march_errand_visit"}};
  for (auto& errand : kErrands) {
    if (errand.type == march.type()) return errand.word;
  }
  // Types missing from the table count as rallies, so a new kind of march needs its own entry to
  // read otherwise.
  return "march_errand_rally";
}
bool IsOurs(const Point& point) {
  // An id of 0 means no alliance, and must not match a point that has none.
  const int64_t alliance = PlayerInfo::AllianceId();
  return alliance > 0 && point.allianceid() == alliance;
}

}  // namespace

void WorldMapMarchTimeItem::UpdateCurState(Record own, Record followed) {
  // Needs the old record, so it is worked out before selfMarch is replaced. The id is compared
  // because the row may have shown another march before; only a real change to returning plays the
  // sound.
  const bool turnsBack = selfMarch && selfMarch->marchid() == own->marchid() &&
                         selfMarch->marchstate() != March::RETURNING && own->marchstate() == March::RETURNING;
  if (turnsBack && own->type() == March::NPC_VISIT) AudioManager::instance().PlayEffect("U_092");
  selfMarch = std::move(own);
  // When both arguments are the same record, shown and selfMarch stay the same pointer. Later
  // tests of shown against selfMarch rely on that to tell whether a leader is displayed.
  shown = std::move(followed);
  ShowState();
  targetIcon->SetSprite(std::string(TargetSign()));
  // Indexed by Action, so the order must follow that enum.
  static constexpr const char* kSigns[] = {"", "return", "speedup", "troops", "rally"};
  const Action action = BestAction();
  btnCommon->SetActive(action != None);
  btnCommon->object->Child("icon")->Get<Image>()->SetSprite(kSigns[action]);
  // Fills the clock at once instead of leaving the old one until the next second.
  SecUpdate();
}

// ---- what it does

std::string WorldMapMarchTimeItem::Place() const {
  return Text::Format(Language::GetLang("info_panel_x_y"), shown->targetpoint().x(),
                      shown->targetpoint().y());
}

void WorldMapMarchTimeItem::ShowState() {
  // Cleared for every state, as only a stay at a building site sets it; a leftover site would feed
  // the wrong clock.
  site = nullptr;
  auto say = [this](const char* key) { desLabel->SetText(Language::GetLang(key)); };
  const bool isSuper = shown->rallytype() == 1;
  switch (shown->marchstate()) {
    case March::GATHERING:
      return say("time_item_state1");
    case March::RALLY_ASSEMBLING:
      return say(isSuper ? "time_item_state7" : "time_item_state4");
    case March::RALLY_ASSEMBLED:
      return say(isSuper ? "rally_super_panel_btn1" : "time_item_state5");
    case March::ENCAMPING:
      return ShowStay();
    default:
      // If the leader already marches while the player's own record still waits, the text stays
      // that of a gathering rally.
      say(shown != selfMarch && shown->marchstate() == March::MARCHING ? "time_item_state4" : Errand(*shown));
  }
}

void WorldMapMarchTimeItem::ShowStay() {
  const char* key = "time_item_state3";
  if (shown->type() == March::ALLIANCE_REINFORCE) key = "time_item_state2";
  if (MarchKinds::IsOneOf(shown->type(), {March::RALLY_KING_WAR, March::KING_CITY_LEADER_MARCH})) {
    key = "time_item_state6";
  }
  if (shown->type() == March::ALLIANCE_BUILDING) {
    const auto& place = shown->targetpoint();
    // The map's tile is preferred as it may be newer; the point carried by the march serves when
    // the map has none.
    if (WorldMapTerrain::Instance)
      site = WorldMapTerrain::Instance->GetGridInfo(place.x(), place.y()).pointMsg;
    if (!site) site = std::make_shared<const Point>(shown->targetpointinfo());
    // Our site at level 0 is being built and from level 1 is garrisoned; anyone else's is being
    // dismantled.
    const bool isBuilt = IsOurs(*site) && site->level() > 0;
    key = isBuilt         ? "alliance_build_state_garrisoned"
          : IsOurs(*site) ? "alliance_build_state_building"
                          : "alliance_build_state_dismantling";
    // A finished building has no work to time, so the clock goes by the march alone.
    if (isBuilt) site = nullptr;
  }
  desLabel->SetText(Language::GetLang(key));
}

void WorldMapMarchTimeItem::SecUpdate() {
  // The panel ticks its rows, and one may not have been given a march yet.
  if (!shown) return;
  const MarchClock clock = MarchClock::Of(*shown, site.get());
  marchSlider->SetValue(clock.progress);
  // When no time is running, the target's coordinates take the place of the countdown.
  commonLabel->SetText(clock.runs ? TimeUtils::GetDDHHMMSS(clock.left) : Place());
}

std::string_view WorldMapMarchTimeItem::TargetSign() const {
  const Point& target = shown->targetpointinfo();
  if (shown->type() == March::ALLIANCE_BUILDING && !IsOnItsWay(*shown)) {
    if (!IsOurs(target)) return "attack";
    // Relies on the resource fields lying side by side in the enum, from food to ore.
    const bool isField = target.pointtype() >= Point::ALLIANCE_RESOURCE_FOOD &&
                         target.pointtype() <= Point::ALLIANCE_RESOURCE_ORE;
    return isField ? "gather" : "build";
  }
  if (shown->marchstate() == March::RETURNING) return "home";
  // Must come before the rally test, or a rally camped at these places would show the rally sign.
  if (shown->marchstate() == March::ENCAMPING &&
      (target.pointtype() == Point::THRONE || target.pointtype() == Point::DARKNESS)) {
    return "camp";
  }
  if (MarchKinds::IsOfRally(shown->type())) return "rally";
  if (shown->marchstate() == March::GATHERING) return "gather";
  return shown->marchstate() == March::ENCAMPING ? "camp" : "march";
}

// ---- what can be done with it

WorldMapMarchTimeItem::Action WorldMapMarchTimeItem::BestAction() const {
  constexpr int kShowsTroops = 3;  // a switch
  // Judged by shown: once the leader has set out, a waiting player gets past this line and is
  // offered the troops below.
  if (IsAssembling(*shown)) return LookAtRally;
  // Judged by the player's own march, since that is the one to be recalled.
  if (selfMarch->marchstate() == March::GATHERING || selfMarch->marchstate() == March::ENCAMPING)
    return Recall;
  if (!IsOnItsWay(*shown)) return None;
  const bool isBackFromFight = shown->marchstate() == March::RETURNING && shown->strokes() == 1;
  // Another's march cannot be sped up from here. A rally's leader can do so only on the way home
  // with strokes at 1.
  if (shown != selfMarch || (MarchKinds::LeadsRally(shown->type()) && !isBackFromFight)) return LookAtTroops;
  const bool joins =
      shown->marchstate() == March::MARCHING && shown->type() == March::ALLIANCE_RALLY_ASSEMBLY;
  return joins && SwitchServerData::instance().GetSwitchBool(kShowsTroops) ? LookAtTroops : SpeedUp;
}

void WorldMapMarchTimeItem::OnBtnCommonClick() {
  UIManager& panels = UIManager::instance();
  // Worked out anew at the press from the records held now. Looking at a rally, or having no
  // action, returns at once; the other actions go on to close the info panel.
  switch (BestAction()) {
    case LookAtRally:
      // A record without a team id stands for its own rally, so its march id is used.
      return UIManager::Open(Rally{shown->teamid() != 0 ? shown->teamid() : shown->marchid()});
    case Recall:
      MarchItems::CallBack(selfMarch->marchid());
      break;
    case LookAtTroops:
      UIManager::Open(UIConst::worldMapTroopsDetailsPanel, {.marchId = shown->marchid()});
      break;
    case SpeedUp:
      // Speed-up is chosen only when shown and selfMarch are the same record, so this is also the
      // march on display.
      UIManager::Open(UIConst::worldMapMarchingAcceleratePanel, *selfMarch);
      break;
    case None:
      return;
  }
  if (panels.Opening(UIConst::worldMapInfoPanel)) panels.CloseUI(UIConst::worldMapInfoPanel);
}

// To the troops if they can be seen, else to where they go.
void WorldMapMarchTimeItem::OnBtnResetPosClick() {
  UIManager& panels = UIManager::instance();
  // Closed first, so that its hold on the camera ends before the camera is sent elsewhere.
  panels.CloseUI(UIConst::worldMapArmyPanel);
  WorldMapCamera* camera = WorldMapCamera::Instance;
  if (!shown || !camera || !WorldMapTerrain::Instance) return;
  if (const FootPrint* line = WorldMapFootManager::instance().GetFootPrint(shown->marchid())) {
    // The army panel takes the troops' object first and the march second.
    return panels.OpenUI(UIConst::worldMapArmyPanel, {line->troop, *shown});
  }
  const int x = shown->targetpoint().x(), y = shown->targetpoint().y();
  GridClickInfo tile = WorldMapTerrain::Instance->GetGridInfo(x, y);
  const Point& target = shown->targetpointinfo();
  // What stood there when it set out, unless the map knows better.
  const bool isTarget = target.pointtype() != Point::NONE && shown->marchstate() != March::RETURNING;
  if (!tile.pointMsg && isTarget) tile.pointMsg = std::make_shared<const Point>(target);
  const bool isThrone = tile.pointMsg && tile.pointMsg->pointtype() == Point::THRONE;
  // The throne is centred on a fixed tile, whichever of its tiles the march aims at; the info
  // panel still gets the real one.
  const Vector2Int middle = isThrone ? Vector2Int{599, 600} : Vector2Int{x, y};
  camera->LocatePosByAnim(static_cast<float>(middle.x), static_cast<float>(middle.y), PlayerInfo::Kingdom());
  if (!tile.pointMsg) return;
  panels.OpenUI(UIConst::worldMapInfoPanel, {tile});
  // The marker is fitted to the point's width in tiles; widths other than 4, 2 and 1 leave it
  // alone.
  if (tile.pointMsg->width() == 4) camera->ChangeTargetPosPrefabPosByFour(x, y);
  if (tile.pointMsg->width() == 2) camera->ChangeTargetPosPrefabPosByTwo(x, y);
  if (tile.pointMsg->width() == 1) camera->ChangeTargetPosPrefabPos(x, y);
}
