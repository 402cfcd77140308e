/*
 * Shows the alliances' ranking, the rewards for each rank and the player's rewards for damage on
 * three tabs. OnShow draws the ranking that the manager still holds, asks for a new one, and
 * UpdateRankList runs again when its message comes. The rank rewards come from the table and are
 * set once in OnCreate, while the damage rewards are left to a widget that works on the manager's
 * BossDamage.
 */
#include "features/events/boss/BossAllianceRankUI.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/widgets/ShowGoods.h"
#include "player/widgets/ShowRank.h"

REGISTER_COMPONENT(BossAllianceRankItem)
REGISTER_COMPONENT(BossAllianceRankRewardItem)
REGISTER_COMPONENT(BossAllianceRankUI)

void BossAllianceRankItem::Show(const pb::CallBossRankListItem& place) {
  ShowRank(*rankSprite, *rankLabel, place.index());
  allianceFlag->SetData(place.flag(), false);
  allianceName->SetText(Concat('[', place.tag(), "] ", place.name()));
  difficultLabel->SetText(Language::GetLang(Concat("boss.call.difficult_", place.hard())));
  damageTimeLabel->SetText(TimeUtils::FormatTimeWithNoDay(place.time()));
  maxDamageLabel->SetText(NumberUtils::GetNumberFormatComma(place.maxhit()));
  maxDamageName->SetText(place.maxhitplayername());
}

// Chests are parted by semicolons and their cells by commas: three texts, then two numbers. From
// "a,b,c,7,2;d,e" comes one chest with a, b, c, 7 and 2; the second entry has fewer than five
// cells and is skipped. A number that can't be parsed becomes 0.
std::vector<BossAllianceRankUI::Chest> BossAllianceRankUI::ChestsOf(
    const ConfEventBossAllianceRankReward::Item& row) {
  std::vector<Chest> chests;
  for (std::string_view entry : Text::Split(row.AllianceReward, ';')) {
    const std::vector<std::string_view> cells = Text::Split(entry, ',');
    if (cells.size() < 5) continue;
    chests.push_back({std::string(cells[0]), std::string(cells[1]), std::string(cells[2]),
                      Text::Parse<int>(cells[3]).value_or(0), Text::Parse<int>(cells[4]).value_or(0)});
  }
  return chests;
}

void BossAllianceRankRewardItem::Show(const ConfEventBossAllianceRankReward::Item& row) {
  lblRank->SetText(Text::Format(Language::GetLang("common.ranktitle"), row.Rank));
  ShowGoods(*personalGrid, row.PlayerReward);
  // The item may have shown another row before, so its old chests must go first.
  allianceGrid->Clear();
  for (const auto& chest : BossAllianceRankUI::ChestsOf(row)) {
    if (auto* icon = allianceGrid->AddItem<ItemChestCommon>()) {
      icon->InitItem(chest.reward, chest.name, chest.description, chest.icon, chest.count);
    }
  }
}

// ---- the panel

void BossAllianceRankUI::OnCreate() {
  RefreshOn({MsgDef::MSG_ACTIVITY_BOSS_ALLIANCE_RANKLIST}, &BossAllianceRankUI::UpdateRankList);
  // The grid is given the address of RankList, so later updates must change that vector in place.
  rankUIGrid->CreateScrollView<BossAllianceRankItem>(&RankList);
  const auto& rewards = ConfigLoader::Get<ConfEventBossAllianceRankReward>().dict;
  // The rewards are passed as a vector of copied rows, as they don't change while the panel lives.
  rewardUIGrid->CreateScrollView<BossAllianceRankRewardItem>(std::vector(rewards.begin(), rewards.end()));
}

void BossAllianceRankUI::OnShow(const Args&) {
  constexpr int kListed = 50;
  tabs->InitTab({{Language::GetLang("common.rankinfo")},
                 {Language::GetLang("boss_rank_rewards")},
                 {Language::GetLang("boss_damage_rewards")}},
                0, [this](int tab) {
                  // The pages must stand in the same order as the tabs, since they are matched by
                  // index alone.
                  for (int i = 0; i < std::ssize(pages); ++i) pages[i]->SetActive(i == tab);
                });
  UpdateRankList();
  // Asks for places 1 to 50; the player's own alliance comes apart from them, as myrank.
  BossActivityManager::instance().RequestRankList(1, kListed);
  damages->Show(BossActivityManager::instance().damage);
}

void BossAllianceRankUI::UpdateRankList() {
  const pb::CallBossRankListResp& ranking = BossActivityManager::instance().ranking;
  const pb::CallBossRankListItem& own = ranking.myrank();
  const bool isRanked = ranking.has_myrank();
  // Puts "~" for the value while the alliance isn't ranked. The values are still worked out before
  // each call, which does no harm: without myrank, protobuf returns a default message with zeros
  // and empty texts.
  auto show = [isRanked](Label* label, const char* key, const auto& value) {
    label->SetText(Concat(Language::GetLang(key), ' ', isRanked ? Concat(value) : "~"));
  };
  show(selfRankLabel, "common.myrank", own.index());
  show(difficultLabel, "boss.difficult.title", Language::GetLang(Concat("boss.call.difficult_", own.hard())));
  show(damageTimeLabel, "boss.damageTime.title", TimeUtils::FormatTimeWithNoDay(own.time()));
  // Fills the list before the grid is reset, so the grid draws the new places.
  RankList.assign(ranking.ranks().begin(), ranking.ranks().end());
  rankUIGrid->ResetToBegin();
  nobody->SetActive(RankList.empty());
}
