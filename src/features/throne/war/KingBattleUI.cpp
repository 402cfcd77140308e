/*
 * Draws the event page of the war for the throne from two sources: the phase held by
 * KingBattleManager and the buildings' states, which come by message. Show sets what depends on
 * the phase and then sends for the buildings; OnRecvKingBattleOpenUI hands each to the throne's
 * item or to the next tower's item. The items keep their building, so that SecUpdate can rewrite
 * the running times without asking again.
 */
#include "features/throne/war/KingBattleUI.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/theme/ThemeIcons.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityContent.h"
#include "features/throne/KingBattleManager.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(KingBattleUIItem)
REGISTER_COMPONENT(KingBattleUI)

namespace {

KingBattleManager& War() {
  return KingBattleManager::instance();
}

// The phase is read inside the lambdas, thus when they are called and not when this constant is
// built at start-up.
const EventPage page{{.templateId = KingBattleManager::activityEventID,
                      .templatepath = "KingBattleUI",
                      .introPath = "KingBattleIntroUI",
                      .isIntro = [] { return War().IsKing(); },
                      .ask =
                          [](const ActivityPointer&) {
                            if (War().IsLittleWar()) WorldMap::instance().SendLittleThroneTowerOpenUI();
                          }}};

const ThemeIcons::Sign kSigns[] = {{"kingBattle", "", [](SignBrush& b) { b.Sign("throne", {}, 1); }}};
const bool kIsAdded = ThemeIcons::Add(kSigns);

// Points in these messages are compared with the throne's position as the server gives it.
bool IsThroneAt(const pb::PointMsg& point) {
  return Vector2Int{point.x(), point.y()} == WorldMapDef::WorldThronePosByServer;
}

std::string TwoLines(const char* key, int64_t seconds) {
  // Negative spans are shown as 0, for instance when a start time lies 3 seconds ahead of the
  // local clock.
  return Concat(Language::GetLang(key), '\n',
                TimeUtils::GetDDHHMMSS(static_cast<int>(std::max<int64_t>(seconds, 0))));
}

}  // namespace

// ---- a building

bool KingBattleUIItem::IsThrone() const {
  return IsThroneAt(res.point());
}

void KingBattleUIItem::Init(const pb::KingBuildStateInfo& building) {
  // Kept as a copy, since StateText and Go need it long after the message has been handled.
  res = building;
  const int x = res.point().x(), y = res.point().y();
  IsThrone() ? icon->InitKingBattle() : icon->InitWorldBuildingIcon(x, y);
  nameLabel->SetText(WorldMapMarch::GetWorldPointName_WorldBuilding(x, y));
  const pb::KingCityAllianceInfo& holder = res.allianceid();
  // A holder without an allianceiconid is shown by name alone; with "ABC" the text becomes "[ABC]"
  // followed by the name.
  occupyLbale->SetText(!res.has_allianceid() ? "-"
                       : holder.allianceiconid().empty()
                           ? holder.alliancename()
                           : Text::Format("[{0}]{1}", holder.allianceiconid(), holder.alliancename()));
  SecUpdate();
}

std::string KingBattleUIItem::StateText() const {
  const pb::KingCityAllianceInfo& holder = res.allianceid();
  // This phase comes first because only the throne has something to say in it; the towers go
  // blank.
  if (War().IsKingSetting()) return IsThrone() ? Language::GetLang("kingbattle_des9") : "";
  const bool isFought = War().IsKingBattle() || War().IsLittleWar();
  // An x of 0 is what an item has before Init, so SecUpdate can run on it and leaves it blank.
  if (!isFought || res.point().x() == 0) return "";
  if (IsThrone()) {
    if (holder.allianceid() < 1) return Language::GetLang("kingbattle_des8");
    // Counts up from the moment of taking: held since 1000, at 1090 it shows 90 seconds.
    return TwoLines("kingbattle_des10", TimeUtils::GetCurrentTimeSec() - holder.occuptiontime());
  }
  // How soon it fires.
  if (War().IsLittleWar() || holder.allianceid() < 1 || holder.occuptiontime() < 1) return "-";
  // For a tower the same field is the start from which TimeInterval works out the wait, so a start
  // below 1 has been turned away above.
  return TwoLines("kingbattle_des11", War().TimeInterval(holder.occuptiontime()));
}

void KingBattleUIItem::SecUpdate() {
  stateLabel->SetText(StateText());
  stateLabel->SetActive(!War().IsLittleWar());  // towers don't fire yet
}

void KingBattleUIItem::Go() {
  if (res.point().x() == 0) return;
  const bool isThrone = IsThrone();
  // The throne's position from the server isn't the tile to go to: (500, 500) leads to (501, 502).
  // Towers are visited at their own point.
  const int x = res.point().x() + (isThrone ? 1 : 0), y = res.point().y() + (isThrone ? 2 : 0);
  UIManager::instance().CloseUI(UIConst::KingBattleIntroUIPanel);
  UIManager::instance().CloseUI(UIConst::activityMainPanel);
  Travel::ToTile(x, y);
}

// ---- the page

void KingBattleUI::OnCreate() {
  Listen(MsgDef::MSG_KING_BATTLE_OPEN_UI, &KingBattleUI::OnRecvKingBattleOpenUI);
  Refresher::On(this, {MsgDef::MSG_KINGACTINFO_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST},
                &KingBattleUI::OnPhase);
}

void KingBattleUI::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  const bool isLittle = War().IsLittleWar(), isBattle = War().IsKingBattle();
  throneGo->SetActive(!isLittle);
  rewardBtn->SetActive(!isLittle);
  // The chests are a view of the surrounding ActivityContent, so the button needs one to be there,
  // as ShowChests does.
  chestBtn->SetActive(isLittle && Content());
  titleLabel->SetText(Language::GetLang(isLittle ? "kingbattle_des1" : "kingbattle_des2"));
  kingBtn->SetActive(false);  // until it is known who holds the throne
  desLabel->SetText(Language::GetLang(isLittle   ? "kingbattle_des3"
                                      : isBattle ? "kingbattle_des4"
                                                 : "kingbattleinfo_window"));
  stateLabel->SetText(Language::GetLang(isLittle || isBattle ? "kingbattle_des8" : "kingbattle_des13"));
  // In OnBigBattle the great battle is still ahead, so the clock runs to the event's start; in the
  // other phases it runs to the end.
  const bool isAhead = War().CurState() == KingBattleManager::KingBattleState::OnBigBattle;
  activityTimeCommon->InitEndTime(isAhead ? event->startTime : event->endTime, "");
  // Sent last, because the answer may show kingBtn, which was hidden above.
  War().SendKingBattleOpenUI();
}

void KingBattleUI::OnPhase() {
  const auto event = ActivityManager::instance().GetActivityByEventID(War().activityEventID);
  if (event && Content()) Show(event);  // a panel around it does so itself
}

// The throne stands anywhere in the list.
void KingBattleUI::OnRecvKingBattleOpenUI(const Message& message) {
  auto* buildings = MsgDef::MSG_KING_BATTLE_OPEN_UI.In(message);
  if (!buildings) return;
  size_t tower = 0;
  for (const pb::KingBuildStateInfo& building : buildings->infos()) {
    if (IsThroneAt(building.point())) {
      throne->Init(building);
      // Asking for an alliance first keeps an unheld throne, whose id is 0, from matching a player
      // who has none.
      const bool isOurs =
          PlayerInfo::HasAlliance() && building.allianceid().allianceid() == PlayerInfo::AllianceId();
      // The button needs all three: the phase for naming a king, a throne held by the player's
      // alliance, and IsR6 for the player.
      kingBtn->SetActive(War().IsKingSetting() && isOurs && NewAllianceManager::instance().IsR6());
    } else if (tower < itemList.size()) {
      // Towers fill the items in the order of the message. With four items a fifth tower is passed
      // over, and with three towers the last item keeps what it had.
      itemList[tower++]->Init(building);
    }
  }
}

void KingBattleUI::SecUpdate() {
  throne->SecUpdate();
  for (KingBattleUIItem* tower : itemList) tower->SecUpdate();
}

void KingBattleUI::ShowRank() {
  // Outside these three phases a tap does nothing.
  if (War().IsKingBattle() || War().IsKingSetting() || War().IsLittleWar()) {
    UIManager::instance().OpenUI(UIConst::KingBattleRankUI);
  }
}

void KingBattleUI::ShowReward() {
  UIManager::instance().OpenUI(UIConst::KingBattleRewardReviewUI);
}

void KingBattleUI::NameKing() {
  UIManager::instance().OpenUI(UIConst::KingBattleWaitingPanel);
}

void KingBattleUI::ShowChests() {
  if (ActivityContent* content = Content()) content->ShowView("LittleWarUI");
}
