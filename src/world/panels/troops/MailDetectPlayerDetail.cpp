/*
 * Shows one player's record from a report and sends the requests behind its buttons. SetData must
 * come first, since the click handlers read the records that it keeps. HeightOf works out the same
 * height that SetData gives the widget, from the same helpers, so that a list can reserve the room
 * before it fills a cell. LevelsOf groups the armies for both.
 */
#include "world/panels/troops/MailDetectPlayerDetail.h"

#include <algorithm>
#include <set>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/mail/battle/MailContrastPanel.h"
#include "features/throne/KingBattleManager.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/MarchItems.h"
#include "world/marches/MarchKinds.h"
#include "world/panels/troops/ArmyItem.h"
#include "world/panels/troops/TroopButtons.h"

REGISTER_COMPONENT(MailDetectPlayerDetail)

namespace {

const ConfArmy::Item* RowOf(const pb::ArmyMsg* army) {
  return ConfigLoader::Row<ConfArmy>(army->armyid());
}

// As the layout has them.
constexpr int kHead = 72, kHeroLine = 168, kGap = 6, kHeroWidth = 128, kMargin = 32;

int HeroesPerLine(int width) {
  // At least 1, since HeroLines divides by it; a width of 880 gives (880 - 32) / 128 = 6.
  return std::max((width - kMargin) / kHeroWidth, 1);
}
int HeroLines(const pb::ScoutReprotPlayerInfo& player, int width) {
  // Rounds up, and gives 0 without heroes: 7 heroes at 6 per line take (7 + 5) / 6 = 2 lines.
  return (player.heroinfos_size() + HeroesPerLine(width) - 1) / HeroesPerLine(width);
}

}  // namespace

// The lists hold pointers into the player's message, so the result may be used only while that
// message lives unchanged.
MailDetectPlayerDetail::Levels MailDetectPlayerDetail::LevelsOf(const pb::ScoutReprotPlayerInfo& player) {
  Levels levels;
  for (const pb::ArmyMsg& army : player.armyinfo().armymsgs()) {
    // Armies whose id has no row are dropped here, so the sort below can read ArmyType without a
    // check.
    if (auto* row = RowOf(&army)) levels[row->Level].push_back(&army);
  }
  for (auto& [level, armies] : levels) {
    std::ranges::stable_sort(armies, {}, [](auto* army) { return RowOf(army)->ArmyType; });
  }
  return levels;
}

int MailDetectPlayerDetail::HeightOf(const pb::ScoutReprotPlayerInfo& player, int width) {
  int height = kHead + HeroLines(player, width) * kHeroLine;
  for (auto& [level, armies] : LevelsOf(player)) {
    std::set<int> kinds;
    // Distinct ids count, not entries, because ArmyItem adds up entries of one id in a single
    // cell.
    for (auto* army : armies) kinds.insert(army->armyid());
    // At 880 wide a level gets 848, room for 4 kinds in a line, so 3 kinds add 34 + 74 + 6 = 114.
    // With 7 heroes the whole is 72 + 2 * 168 + 114 = 522.
    height += ArmyItem::HeightOf(kinds.size(), width - kMargin) + kGap;
  }
  return height;
}

void MailDetectPlayerDetail::SetData(Record newPlayer, Record self, bool isMail) {
  playerInfo = std::move(newPlayer);
  selfPlayerInfo = std::move(self);
  const pb::ScoutReprotPlayerInfo& player = *playerInfo;
  const int width = Get<Widget>()->Width();
  Get<Widget>()->SetHeight(HeightOf(player, width));
  uiPlayerName->SetText(player.userprofile().name());
  const pb::ArmyInfo& troops = player.armyinfo();
  uiTroop->SetText(
      player.has_armyinfo()
          ? Text::Format(
                Language::GetLang("common_caption"), Language::GetLang("mail_pvp_total_num"),
                Concat(NumberUtils::GetNumberFormatComma(troops.totalnum()), troops.belike() ? "+" : ""))
          : "");
  const TroopButtons shown = TroopButtons::Of(player, isMail);
  // OnClickContrast dereferences selfPlayerInfo, so the button stays hidden without that record.
  uiContrastGO->SetActive(shown.contrast && selfPlayerInfo);
  uiDetailBtn->SetActive(shown.details);
  uiRecallBtn->SetActive(shown.recall);
  uiCallbackBtn->SetActive(shown.callback);
  uiSetLeaderBtn->SetActive(shown.setLeader);
  heroContainer->SetActive(player.heroinfos_size() > 0);
  heroContainer->Get<Widget>()->SetHeight(HeroLines(player, width) * kHeroLine);
  heroContainer->maxPerLine = HeroesPerLine(width);
  // RallyGridItem fills the same component again for other rows, so the heroes of the player
  // before have to go first.
  heroContainer->Clear();
  for (const pb::HeroMsg& hero : player.heroinfos()) {
    heroContainer->AddItem<WorldMapHeroItem>(false)->InitHero(hero);
  }
  heroContainer->Reposition();
  armyContainer->Clear();
  for (auto& [level, armies] : LevelsOf(player)) {
    // The same reduced width as in HeightOf; with another one the cells could wrap differently and
    // no longer fit the height set above.
    armyContainer->AddItem<ArmyItem>(false)->Init(level, armies, width - kMargin);
  }
  armyContainer->Reposition();
}

void MailDetectPlayerDetail::OnClickContrast() {
  UIManager::Open(BuffContrast{*selfPlayerInfo, *playerInfo});
}

void MailDetectPlayerDetail::OnClickPlayerDetail() {
  UserGeneral::instance().GeneralOtherViewRequest(playerInfo->userprofile().uid());
}

void MailDetectPlayerDetail::OnClickPlayerRecall() {
  using March = pb::WorldMarchResp;
  const March& march = playerInfo->march();
  // The type of the march decides which request is sent, and each takes different arguments. For a
  // type that fits none of the branches nothing is sent.
  if (march.type() == March::ALLIANCE_REINFORCE) {
    pb::MultiInt64Req request;
    request.add_params(march.marchid());
    WorldMap::instance().SendAllianceCallBack(request);
  } else if (march.type() == March::ALLIANCE_BUILDING) {
    WorldMap::instance().SendAllianceFortRecall(march.marchid());
  } else if (MarchKinds::IsOfRally(march.type())) {
    WorldMap::instance().SendRallyCallBack(march.marchid(), march.owneruid());
  }
}

// Whoever stays somewhere comes at once; a march or a rally that is under way is asked about first.
void MailDetectPlayerDetail::OnClickPlayerCallback() {
  using March = pb::WorldMarchResp;
  const March& march = playerInfo->march();
  const bool stays = MarchKinds::IsOneOf(march.marchstate(), {March::ENCAMPING, March::RALLY_ASSEMBLING});
  stays ? MarchItems::CallBack(march.marchid()) : MarchItems::AskToCallBack(march);
}

void MailDetectPlayerDetail::OnClickSetLeader() {
  const pb::WorldMarchResp& march = playerInfo->march();
  pb::PointMsg target;
  target.set_x(static_cast<int>(march.targetpoint().x()));
  target.set_y(static_cast<int>(march.targetpoint().y()));
  // The leader to be is the owner of the march shown here, not the player who clicks.
  KingBattleManager::instance().SendSetLeader(target, march.owneruid(), march.marchid());
}
