#include "world/panels/troops/MailDetectPlayerDetail.h"

#include <algorithm>
#include <set>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "proto/Report.pb.h"
#include "world/WorldMap.h"
#include "world/marches/MarchItems.h"
#include "world/marches/MarchKinds.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/troops/ArmyItem.h"

REGISTER_COMPONENT(MailDetectPlayerDetail)

namespace {

const ConfArmy::Item* RowOf(const pb::ArmyMsg* army) {
  return ConfigLoader::Row<ConfArmy>(army->armyid());
}

bool CanLeaveRally(const pb::WorldMarchResp& march) {
  using March = pb::WorldMarchResp;
  if (march.teamid() < 1 || !MarchKinds::FollowsLeader(march.type())) return false;
  const WorldMapMarch& marches = WorldMapMarch::instance();
  const auto leader = marches.GetMarchResp(march.teamid());
  const bool hasSetOut =
      leader && MarchKinds::IsOneOf(leader->marchstate(), {March::MARCHING, March::RETURNING});
  if (hasSetOut) return false;
  const bool isOwn = march.owneruid() == PlayerInfo::Uid();
  return marches.IsRallyCaptain(march.teamid()) || (isOwn && march.marchstate() == March::RALLY_ASSEMBLING);
}

// As the layout has them.
constexpr int kHead = 72, kHeroLine = 168, kGap = 6, kHeroesPerLine = 6;

int HeroLines(const pb::ScoutReprotPlayerInfo& player) {
  return (player.heroinfos_size() + kHeroesPerLine - 1) / kHeroesPerLine;
}

}  // namespace

MailDetectPlayerDetail::Levels MailDetectPlayerDetail::LevelsOf(const pb::ScoutReprotPlayerInfo& player) {
  Levels levels;
  for (const pb::ArmyMsg& army : player.armyinfo().armymsgs()) {
    if (auto* row = RowOf(&army)) levels[row->Level].push_back(&army);
  }
  for (auto& [level, armies] : levels) {
    std::ranges::stable_sort(armies, {}, [](auto* army) { return RowOf(army)->ArmyType; });
  }
  return levels;
}

int MailDetectPlayerDetail::HeightOf(const pb::ScoutReprotPlayerInfo& player) {
  int height = kHead + HeroLines(player) * kHeroLine;
  for (auto& [level, armies] : LevelsOf(player)) {
    std::set<int> kinds;
    for (auto* army : armies) kinds.insert(army->armyid());
    height += ArmyItem::HeightOf(kinds.size()) + kGap;
  }
  return height;
}

void MailDetectPlayerDetail::SetData(const pb::ScoutReprotPlayerInfo& player) {
  Get<Widget>()->SetHeight(HeightOf(player));
  uiPlayerName->SetText(player.userprofile().name());
  const pb::ArmyInfo& troops = player.armyinfo();
  uiTroop->SetText(player.has_armyinfo() ? Concat(Language::GetLang("mail_pvp_total_num"), ": ",
                                                  NumberUtils::GetNumberFormatComma(troops.totalnum()),
                                                  troops.belike() ? "+" : "")
                                         : "");
  marchId = player.march().marchid();
  ownerUid = player.march().owneruid();
  btnRecall->SetActive(CanLeaveRally(player.march()));
  heroContainer->SetActive(player.heroinfos_size() > 0);
  heroContainer->Get<Widget>()->SetHeight(HeroLines(player) * kHeroLine);
  heroContainer->Clear();
  for (const pb::HeroMsg& hero : player.heroinfos()) {
    heroContainer->AddItem<WorldMapHeroItem>(false)->InitHero(hero);
  }
  heroContainer->Reposition();
  armyContainer->Clear();
  for (auto& [level, armies] : LevelsOf(player)) armyContainer->AddItem<ArmyItem>(false)->Init(level, armies);
  armyContainer->Reposition();
}

void MailDetectPlayerDetail::Recall() {
  if (ownerUid == PlayerInfo::Uid()) return MarchItems::CallBack(marchId);
  WorldMap::instance().SendRallyCallBack(marchId, ownerUid);
}
