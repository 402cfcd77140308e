/*
 * Keeps one march in res and shows its target, owner, state and a ring of buttons. OnShow takes
 * the march, Follow ties the camera and the panel to its line on the map, and OnMarch replaces res
 * when the server reports a change. RefreshUI asks Offered which choices fit and builds or reuses
 * a button for each. Leave undoes what OnShow and Follow began, and has to run before another
 * march is taken.
 */
#include "world/panels/ownmarches/WorldMapArmyPanel.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "engine/widgets/Button.h"
#include "features/alliance/market/MarketManager.h"
#include "features/hero/UserGeneral.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "ui/pinned/ButtonArc.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/marches/MarchItems.h"
#include "world/marches/MarchKinds.h"
#include "world/marches/WorldMapFootManager.h"

REGISTER_COMPONENT(WorldMapArmyPanel)

namespace {

using March = pb::WorldMarchResp;

bool IsMine(const March& march) {
  return march.owneruid() == PlayerInfo::Uid();
}

}  // namespace

// Each choice holds the button's object name, icon, caption key and handler. RefreshUI finds a
// made button by that name, so the names must differ from one another. The click handlers keep
// pointers to these entries, which is why they are static.
const WorldMapArmyPanel::Choice WorldMapArmyPanel::kTroops{"btnArmyDetail", "troops", "point_troops",
                                                           &WorldMapArmyPanel::OnBtnArmyDetailClick},
    WorldMapArmyPanel::kSpeedUp{"btnAccelerate", "speedup", "queueSpeedUp_1",
                                &WorldMapArmyPanel::OnBtnAccelerateClick},
    WorldMapArmyPanel::kRecall{"btnCallback", "return", "troops_callback_btn",
                               &WorldMapArmyPanel::OnBtnCallbackClick},
    WorldMapArmyPanel::kLord{"btnLoadDetail", "person", "point_lord",
                             &WorldMapArmyPanel::OnBtnLoadDetailClick},
    WorldMapArmyPanel::kTrade{"btnTradeDetail", "sack", "worldmap_btn24",
                              &WorldMapArmyPanel::OnBtnTradeDetailClick};

void WorldMapArmyPanel::OnCreate() {
  for (auto event : {MsgDef::MSG_SERVER_PUSH_MARCH, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH}) {
    Listen(event, &WorldMapArmyPanel::OnMarch);
  }
}

void WorldMapArmyPanel::OnShow(const Args& args) {
  // The panel can be shown again for another march while it holds one, so the earlier camera hold,
  // badge and sound are released first.
  Leave();
  BasePanel_3D::OnShow(args);
  auto* given = args[1].As<March>();
  if (!given) return CloseSelf();
  res = WorldMapMarch::instance().GetMarchResp(given->marchid());  // it may have changed since
  // The map may not know the march, so a copy of the given one is kept rather than a pointer into
  // the arguments.
  if (!res) res = std::make_shared<const March>(*given);
  WorldMapMarch::instance().PlayClickMarchAudio(*res, true);
  Follow();
  RefreshUI();
}

// A march that turns back walks on along another line, which comes into sight once its fight is over.
void WorldMapArmyPanel::Follow() {
  FootPrint* line = res ? WorldMapFootManager::instance().GetFootPrint(res->marchid()) : nullptr;
  // Runs every frame, so it stops early while the line is unchanged. A line that is still hidden
  // is left for a later frame, and until then the previous one stays followed.
  if (!line || line == followed || !line->object->IsActive()) return;
  followed = line;
  line->SetFollowCamera(true);
  MsgDef::MSG_OPEN_ARMY_PANEL.Send(res->marchid());  // its badge makes room
  Init(line->troop, nullptr);
}

void WorldMapArmyPanel::OnLateFrame() {
  // Comes before the base's work for the frame, so that a new line is already taken up when that
  // runs.
  Follow();
  BasePanel_3D::OnLateFrame();
}

void WorldMapArmyPanel::OnDisable() {
  BasePanel_3D::OnDisable();
  Leave();
}

void WorldMapArmyPanel::Leave() {
  // Emptying res first makes a second call do nothing, so OnShow and OnDisable can both call this
  // and the close message goes out once for each march.
  const WorldMapMarch::Record left = std::exchange(res, nullptr);
  if (!left) return;
  if (followed) followed->SetFollowCamera(false);
  followed = nullptr;
  MsgDef::MSG_CLOSE_ARMY_PANEL.Send(left->marchid());
  WorldMapMarch::instance().StopClickMarchAudio(*left);
}

void WorldMapArmyPanel::OnMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  if (!res || !march || march->marchid() != res->marchid()) return;
  // Compared before res is replaced. The new record is kept in any case, so the button handlers
  // use the latest data, but texts and buttons are rebuilt only when the state differs.
  const bool isNewState = march->marchstate() != res->marchstate();
  res = std::make_shared<const March>(*march);
  if (isNewState) RefreshUI();
}

// ---- what it tells

std::string WorldMapArmyPanel::Owner() const {
  const auto& start = res->startpoint();
  if (WorldMapTerrain* terrain = WorldMapTerrain::Instance) {
    // A march that sets out from a rally boss's tile is named after the camp and not after its
    // owner.
    const GridClickInfo from = terrain->GetGridInfo(start.x(), start.y());
    if (from.pointMsg && from.pointMsg->pointtype() == pb::WorldPointMsg::RALLY_BOSS) {
      return Language::GetLang("worldmap_info_camp_level");
    }
  }
  const bool hasTag = res->owner().aid() > 0 && !res->owner().tag().empty();
  return hasTag ? Concat("[", res->owner().tag(), "] ", res->ownername()) : res->ownername();
}

std::string WorldMapArmyPanel::State() const {
  // Later lines override earlier ones, so a scout on its way home still reads as a scout.
  const char* key = res->marchstate() == March::RETURNING ? "march_errand_home" : "army_march";
  if (res->type() == March::SCOUT) key = "tower_3";
  if (res->type() == March::ALLIANCE_MARKETER) key = "army_trader";
  if (res->type() == March::RALLY_BOSS_ATTACK) key = "barbarian_tittle";
  return Language::GetLang(key);
}

void WorldMapArmyPanel::RefreshUI() {
  labelXY->SetText("[u]" + Text::Format(Language::GetLang("march_time_item_lab1"), res->targetpoint().x(),
                                        res->targetpoint().y()));
  labelPlayerName->SetText(Owner());
  currentState->SetText(State());
  // Buttons made for an earlier state are hidden, not destroyed; those offered now are switched on
  // again below.
  for (SceneObject* button : BtnNode->Children()) button->SetActive(false);
  std::vector<SceneObject*> offered;
  for (const Choice* one : Offered()) {
    SceneObject* button = BtnNode->Child(one->name);
    if (!button) {
      button = Layout::Create("RingButton", BtnNode);
      if (!button) return;
      button->SetName(std::string(one->name));
      // Added only when the button is made. Doing it on each refresh would run the handler several
      // times for one click.
      button->Get<Button>()->onClick.Add(this, [this, one] { (this->*one->press)(); });
      button->Child("Sprite")->Get<Image>()->SetSprite(std::string(one->icon));
      button->Child("caption")->Get<Label>()->SetText(Language::GetLang(std::string(one->caption)));
    }
    button->SetActive(true);
    offered.push_back(button);
  }
  blackBg->SetActive(ButtonArc::DropIn(offered));
}

// ---- what can be done

std::vector<const WorldMapArmyPanel::Choice*> WorldMapArmyPanel::Offered() const {
  // Cases go from special to general, and each return shuts out those after it. Marches of others
  // are done with before the player's own are sorted by type and state.
  const int type = res->type();
  const bool returns = res->marchstate() == March::RETURNING;
  if (type == March::RALLY_BOSS_ATTACK) return {};
  if (type == March::ALLIANCE_MARKETER) {
    return IsMine(*res) ? std::vector{&kTrade} : std::vector<const Choice*>();
  }
  if (!IsMine(*res)) {
    constexpr int kTowerSeesTroops = 5;  // level
    const int64_t alliance = PlayerInfo::AllianceId();
    if (type == March::SCOUT) return {};
    // Without the test for an alliance, two players who both have none would match with id 0 and
    // count as allies.
    if (alliance > 0 && res->allianceid() == alliance) {
      return type == March::ALLIANCE_TRADE ? std::vector{&kLord} : std::vector{&kTroops, &kLord};
    }
    const int tower = CityManager::instance().GetBuildingLevel(BuildingType::WATCH_TOWER);
    // At level 4 a stranger's march offers nothing; at level 5 it offers its lord and its troops.
    return tower < kTowerSeesTroops ? std::vector<const Choice*>() : std::vector{&kLord, &kTroops};
  }
  if (type == March::SCOUT || MarchKinds::IsWithoutTroops(type)) {
    return returns ? std::vector{&kSpeedUp} : std::vector{&kSpeedUp, &kRecall};
  }
  if (returns) {
    // Already on its way home, so recall is not offered. These rally kinds cannot be sped up here
    // either.
    const bool staysTogether =
        MarchKinds::IsOneOf(type, {March::ALLIANCE_RALLY_BATTLE, March::RALLY_BOSS, March::RALLY_KING_WAR});
    return staysTogether ? std::vector{&kTroops} : std::vector{&kTroops, &kSpeedUp};
  }
  // Whoever leads a rally gets no speed-up on the way out, unlike other marches with troops.
  if (!MarchKinds::LeadsRally(type)) return {&kTroops, &kSpeedUp, &kRecall};
  // Nobody turns a super rally back.
  return res->rallytype() == 1 ? std::vector{&kTroops} : std::vector{&kTroops, &kRecall};
}

void WorldMapArmyPanel::OnBtnArmyDetailClick() {
  UIManager::Open(UIConst::worldMapTroopsDetailsPanel, {.marchId = res->marchid()});
  CloseSelf();
}

void WorldMapArmyPanel::OnBtnAccelerateClick() {
  UIManager::Open(UIConst::worldMapMarchingAcceleratePanel, *res);
}

void WorldMapArmyPanel::OnBtnCallbackClick() {
  MarchItems::AskToCallBack(*res, {this, [this] { CloseSelf(); }});
}

void WorldMapArmyPanel::OnBtnLoadDetailClick() {
  UserGeneral::instance().GeneralOtherViewRequest(res->owneruid());
}

void WorldMapArmyPanel::OnBtnTradeDetailClick() {
  MarketManager::instance().GetInfoRequest();
}

void WorldMapArmyPanel::OnBtnGotoClick() {
  // Copied before closing, because Leave empties res.
  const auto x = static_cast<float>(res->targetpoint().x()), y = static_cast<float>(res->targetpoint().y());
  CloseSelf();  // the camera no longer follows
  if (WorldMapCamera* camera = WorldMapCamera::Instance) camera->QuickLocatePoint(x, y, 0);
}
