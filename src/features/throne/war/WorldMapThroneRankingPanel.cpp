/*
 * Shows who holds the throne or a tower, for how long, and how the alliances rank by time held.
 * Show stores the tile and its tower, which the other methods read, clears the old holder and
 * sends a request. OnRecvRankList stores the answer's times, and SecUpdate adds the present
 * holder's running stay and sorts again, so that the holder can climb without a new answer.
 */
#include "features/throne/war/WorldMapThroneRankingPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "engine/theme/signs/SignShapes.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/war/ThroneTower.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/widgets/ShowRank.h"
#include "proto/AllianceMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(WorldMapThroneRankingPanel)
REGISTER_COMPONENT(WorldMapThroneRankingItem)

namespace {

constexpr Color kOurs = Color::Rgb(0x598BC9), kTheirs = Color::Rgb(0xE63333);

// Whose the place is: a pennant in the colour of friends or of enemies.
void Pennant(SignBrush& b, const SignColor& color) {
  b.Piece(sign::Area({{-13, 18}, {13, 18}, {13, -18}, {0, -8}, {-13, -18}}), color);
}
const ThemeIcons::Sign kSigns[] = {{"blue_corner", "", [](SignBrush& b) { Pennant(b, sign::kBlue); }},
                                   {"red_corner", "", [](SignBrush& b) { Pennant(b, sign::kRed); }}};
const bool kAreAdded = ThemeIcons::Add(kSigns);

// The value of the tower's first buff, in percent.
double BonusOf(int building) {
  auto* row = ConfigLoader::Row<ConfWorldBuilding>(building);
  // The second part of the comma-separated text holds hundredths: "7,250" gives 2.5. An unknown
  // building, a missing part or one that isn't a number gives 0.
  const auto parts = Text::Split(row ? row->Buff : std::string_view(), ',');
  return parts.size() > 1 ? Text::Parse<int>(parts[1]).value_or(0) / 100.0 : 0;
}

int LongestOccupation() {
  return Parameters::Int("KingWarOccupyTime", 0);
}

std::string TimeText(int64_t seconds) {
  return TimeUtils::GetDDHHMMSS(static_cast<int>(std::max<int64_t>(seconds, 0)));
}

}  // namespace

void WorldMapThroneRankingPanel::OnCreate() {
  Listen(MsgDef::MSG_KING_BATTLE_OPEN_RANK_UI, &WorldMapThroneRankingPanel::OnRecvRankList);
  Listen(Packet(ProtoDef::PUSH_WAR_TOWER_BUFF), &WorldMapThroneRankingPanel::OnRecvWarTowerBuff);
  // The grid works on the member list itself, so that list is emptied and refilled in place.
  loopGrid->CreateScrollView<WorldMapThroneRankingItem>(&troopsItemList);
}

bool WorldMapThroneRankingPanel::IsThrone() const {
  const pb::PointMsg* point = gridInfo.pointMsg ? &gridInfo.pointMsg->point() : nullptr;
  // False as well for a tile without a message, which OnClickRule then treats like a tower.
  return !tower && point && Vector2Int{point->x(), point->y()} == WorldMapDef::WorldThronePosByServer;
}

void WorldMapThroneRankingPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  // Must be set before ShowBonus, which chooses its text by it and ignores the number when there
  // is no tower.
  tower = ThroneTower::At(gridInfo);
  const std::string name = tower ? Language::GetLang(tower->name) : Language::GetLang("king_hall_panel_1");
  title->SetTitle(name);
  towerName->SetText(name);
  ruleTitleLabel->SetText(tower ? Language::GetLang("little_war_lab2") : "");
  ShowBonus(tower ? BonusOf(tower->building) : 0);
  picture->SetSprite(ModelSprites::Of(tower ? "tower_5" : "throne_1"));  // as on the map
  KingBattleManager& war = KingBattleManager::instance();
  building->SetSprite(war.IsKingBattle() ? "governor_banner" : "tower_banner");
  // An empty answer takes away the holder of the place shown before, until the real one arrives.
  ShowOccupier({});
  if (!gridInfo.pointMsg) return;
  const pb::PointMsg& point = gridInfo.pointMsg->point();
  if (war.IsLittleWar()) {
    // Both requests name the message's own point and not the tapped tile; OnRecvRankList compares
    // the answer with that same point.
    WorldMap::instance().SendThroneOccupyTimeReq(point.x(), point.y());
  } else {
    war.SendKingBattleOpenRankUI(point.x(), point.y());
  }
}

void WorldMapThroneRankingPanel::ShowBonus(double percent) {
  if (tower) {
    ruleLabel->SetText(Text::Format("{0}{1}%", Language::GetLang(tower->bonus), percent));
  } else {
    ruleLabel->SetText(Language::GetLang("kingbattle_des18"));
  }
}

// In hundredths of a percent.
void WorldMapThroneRankingPanel::OnRecvWarTowerBuff(const Message& message) {
  // Replaces the configured bonus that Show has put up: 250 becomes 2.5%. The cast keeps the
  // fraction.
  ShowBonus(static_cast<double>(GameBase::Packet::Read<pb::Int64Resp>(message).param()) / 100);
}

// ---- the ranking

void WorldMapThroneRankingPanel::OnRecvRankList(const Message& message) {
  const auto& ranking = *MsgDef::MSG_KING_BATTLE_OPEN_RANK_UI.In(message);
  // An answer without a point can't be compared and is accepted, as is one that comes while the
  // tile has no message.
  if (ranking.has_point() && gridInfo.pointMsg &&
      (ranking.point().x() != gridInfo.pointMsg->point().x() ||
       ranking.point().y() != gridInfo.pointMsg->point().y())) {
    return;  // of another place, asked for before
  }
  ShowOccupier(ranking);
  troopsItemList.clear();
  for (const pb::KingWarRankListItem& item : ranking.ranklist()) {
    // Each row gets its own copy of the alliance, so it doesn't depend on the message. The
    // reported time goes into occupied, which stays unchanged as the base for Sort.
    troopsItemList.push_back({.allianceInfo = std::make_shared<const pb::AllianceBasicInfo>(item.alliance()),
                              .occupied = item.occupytime()});
  }
  // Works out times, order and places at once, before the grid is refreshed.
  SecUpdate();
}

void WorldMapThroneRankingPanel::ShowOccupier(const pb::KingWarRankListResp& ranking) {
  const pb::AllianceBasicInfo& occupier = ranking.curroccuoy().alliance();
  const bool isHeld = occupier.allianceid() > 0;
  // 0 marks a place without a holder and stops the running time in SecUpdate.
  occupiedSince = isHeld ? ranking.curroccuoy().occupytime() : 0;
  emptyGo->SetActive(!isHeld);
  occupyGo->SetActive(isHeld);
  // The labels below keep their old texts, which don't show because occupyGo has just been
  // switched off.
  if (!isHeld) return;
  const bool isOurs = occupier.allianceid() == NewAllianceManager::instance().AllianceId;
  curAllianceNameLabel->SetText(UiUtils::NameOf(occupier));
  if (!occupier.flag().empty()) curOccupyFlag->SetData(occupier.flag());
  occupyCorner->SetSprite(isOurs ? "blue_corner" : "red_corner");
  for (Label* label : {curAllianceNameLabel, curOccupyTimeLabel}) label->SetColor(isOurs ? kOurs : kTheirs);
}

void WorldMapThroneRankingPanel::SecUpdate() {
  const int now = TimeUtils::GetCurrentTimeSec();
  if (occupiedSince > 0) {
    // The time stops at the configured limit: with a limit of 28800 a stay of 30000 seconds is
    // shown as 8 hours.
    curOccupyTimeLabel->SetText(TimeText(std::min(now - occupiedSince, LongestOccupation())));
  }
  Sort();
  noRanking->SetActive(troopsItemList.empty());
  loopGrid->RefreshData();
}

void WorldMapThroneRankingPanel::Sort() {
  // The march standing on the place tells who holds it and since when. If it isn't known, the
  // times stay as reported.
  const WorldMapMarch::Record holder =
      gridInfo.pointMsg ? WorldMapMarch::instance().GetMarchResp(gridInfo.pointMsg->marchid()) : nullptr;
  const int64_t now = TimeUtils::GetCurrentTimeSec();
  for (ThroneRankVO& row : troopsItemList) {
    const bool isThere = holder && holder->allianceid() == row.allianceInfo->allianceid();
    // Always counted from occupied and not from the last result, or each call would add the stay
    // again. With 600 reported, arrival at 1000 and now 1090 the row shows 690; an arrival still
    // ahead adds 0.
    row.occupy_time = row.occupied + (isThere ? std::max<int64_t>(now - holder->arrivaltime(), 0) : 0);
  }
  // The sort is stable, so alliances with equal times don't change places from one call to the
  // next.
  std::ranges::stable_sort(troopsItemList, std::ranges::greater(), &ThroneRankVO::occupy_time);
  // Equal times still get different places: 690, 500 and 500 become 1, 2 and 3.
  for (int i = 0; i < std::ssize(troopsItemList); ++i) troopsItemList[static_cast<size_t>(i)].rank = i + 1;
}

void WorldMapThroneRankingPanel::OnClickRule() {
  const bool isThrone = IsThrone();
  auto text = [](const char* key) { return Language::GetLang(key); };
  ConfirmPanel::OpenConfirmInfoPanel(
      text(isThrone ? "kingbattle_des23" : "kingbattle_des22"),
      Concat(text(isThrone ? "kingbattle_des25" : "kingbattle_des24"), "\n\n\n", text("throne_rank_label8"),
             "\n\n", text(isThrone ? "kingbattle_des20" : "kingbattle_des19")));
}

void WorldMapThroneRankingItem::Show(const ThroneRankVO& row) {
  ShowRank(*RankIcon, *lbRank, row.rank);
  const pb::AllianceBasicInfo& alliance = *row.allianceInfo;
  lbAllianceName->SetText(UiUtils::NameOf(alliance));
  lbOccupyTime->SetText(TimeText(row.occupy_time));
  // Switched both ways, since an item can be shown again with another row, whose alliance may have
  // no flag.
  flag->SetActive(!alliance.flag().empty());
  if (!alliance.flag().empty()) flag->SetData(alliance.flag());
  const NewAllianceManager& own = NewAllianceManager::instance();
  // The id is tested first, so that a player without an alliance doesn't match a row whose tag is
  // empty too.
  const bool isOurs = own.AllianceId > 0 && own.AllianceTag == alliance.tag();
  lbAllianceName->SetColor(isOurs ? Color::Rgb(0xFFA63E) : Theme::kText);
  lbOccupyTime->SetColor(isOurs ? Color::Rgb(0xD2C4AB) : Theme::kText);
}
