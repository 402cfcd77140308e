// How alliances fare against the called bosses, what the best of them get, and the player's own rewards.
#pragma once

#include "features/alliance/AllianceFlag.h"
#include "features/events/boss/BossActivityManager.h"
#include "features/events/boss/BossDamageRewardUI.h"
#include "player/widgets/ItemChestCommon.h"
#include "ui/widgets/TabBars.h"

// Declares the views for the alliance side of the boss event: a row for a ranked alliance, filled
// from a server message, a row for a line of the reward table, and the panel that holds both
// lists. Which chests a table line yields is worked out by a static function of the panel, so the
// allocation panel can use the same rule to find a chest's name.
class BossAllianceRankItem : public LoopGridItem<pb::CallBossRankListItem> {
  COMPONENT(BossAllianceRankItem, LoopGridItem<pb::CallBossRankListItem>, rankSprite, rankLabel,
            difficultLabel, allianceName, damageTimeLabel, maxDamageLabel, maxDamageName, allianceFlag)
 protected:
  void Show(const pb::CallBossRankListItem& place) override;

 private:
  Image* rankSprite = nullptr;
  AllianceFlag* allianceFlag = nullptr;
  Label *rankLabel = nullptr, *difficultLabel = nullptr, *allianceName = nullptr, *damageTimeLabel = nullptr,
        *maxDamageLabel = nullptr, *maxDamageName = nullptr;
};

class BossAllianceRankRewardItem : public LoopGridItem<ConfEventBossAllianceRankReward::Item> {
  COMPONENT(BossAllianceRankRewardItem, LoopGridItem<ConfEventBossAllianceRankReward::Item>, lblRank,
            personalGrid, allianceGrid)
 protected:
  void Show(const ConfEventBossAllianceRankReward::Item& row) override;

 private:
  Label* lblRank = nullptr;
  UIGrid_SLG *personalGrid = nullptr, *allianceGrid = nullptr;
};

class BossAllianceRankUI : public BasePanel {
  COMPONENT(BossAllianceRankUI, BasePanel, tabs, pages, rankUIGrid, nobody, rewardUIGrid, damages,
            selfRankLabel, difficultLabel, damageTimeLabel)
 public:
  void OnShow(const Args& args) override;

  // The chests that a place brings to an alliance.
  struct Chest {
    std::string name, description, icon;  // the first two are keys of texts
    // The allocation panel compares this reward with the rewardid that the server sends, to find
    // the chest's name.
    int reward, count;
  };
  // Static, since it is also called where no such panel is at hand, once for each table row that
  // is searched.
  static std::vector<Chest> ChestsOf(const ConfEventBossAllianceRankReward::Item& row);

 protected:
  void OnCreate() override;

 private:
  void UpdateRankList();

  BaseSimpleTab* tabs = nullptr;
  std::vector<SceneObject*> pages;
  UILoopGrid *rankUIGrid = nullptr, *rewardUIGrid = nullptr;
  SceneObject* nobody = nullptr;  // says that no alliance is ranked
  // Needs a Show with a BossDamage before it can repaint or claim, as its pointer to one starts
  // null.
  BossDamageBoard* damages = nullptr;
  Label *selfRankLabel = nullptr, *difficultLabel = nullptr, *damageTimeLabel = nullptr;
  std::vector<pb::CallBossRankListItem> RankList;
};
