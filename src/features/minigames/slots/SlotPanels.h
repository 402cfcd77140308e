// What stands beside the slot machine: the ranking, the pay lines, what symbols pay, and a tester's
// simulation.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/minigames/slots/SlotUtils.h"
#include "player/widgets/GeneralPhoto.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"
#include "ui/widgets/UINumInput.h"

namespace pb {
class SlotRankInfoData;
}

// A place in a ranking: a medal for the first three.
class SlotPlace : public Component {
  COMPONENT(SlotPlace, Component, rankSprite, rankNum)
 public:
  // Places count from 1. A last of 0 stands for a single place, another value makes a range.
  void Show(int64_t first, int64_t last = 0);

 private:
  Image* rankSprite = nullptr;
  Label* rankNum = nullptr;
};

// One row of the players' ranking. The entry is shared with SlotData and can only be read here.
class SlotPlayerRankItem : public LoopGridItem<std::shared_ptr<const pb::SlotRankInfoData>> {
  COMPONENT(SlotPlayerRankItem, LoopGridItem<std::shared_ptr<const pb::SlotRankInfoData>>, place, photo,
            playerName, chip)
 protected:
  void Show(const std::shared_ptr<const pb::SlotRankInfoData>& entry) override;

 private:
  SlotPlace* place = nullptr;
  GeneralPhoto* photo = nullptr;
  Label *playerName = nullptr, *chip = nullptr;
};

// One tier of the ranking's rewards, made from a row of ConfSlotRankReward when the panel is
// created.
struct SlotRewardRankItemData {
  int rankRangeS, rankRangeE;  // the last one is 0 for a single place
  int reward;                  // row of ConfReward
};
class SlotRewardRankItem : public LoopGridItem<SlotRewardRankItemData> {
  COMPONENT(SlotRewardRankItem, LoopGridItem<SlotRewardRankItemData>, place, rewards)
 protected:
  void Show(const SlotRewardRankItemData& tier) override;

 private:
  SlotPlace* place = nullptr;
  UIGrid_SLG* rewards = nullptr;
};

// Two pages under tabs, the players' ranking and the reward tiers. The tiers are read once at
// creation; the ranking is redrawn at each opening and at each MSG_SLOT_RANK_INFO_UPDATE.
class SlotRankPanel : public BasePanel {
  COMPONENT(SlotRankPanel, BasePanel, tab, pages, players, tiers, own, selfRanking, selfChip, labNo)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();

  BaseSimpleTab* tab = nullptr;
  // In the order of the tabs: page i is active while tab i is chosen.
  std::vector<SceneObject*> pages;
  UILoopGrid *players = nullptr, *tiers = nullptr;
  Label *selfRanking = nullptr, *selfChip = nullptr;
  // The player's own row, hidden if he has no rank, and the note that shows only while the ranking
  // is empty.
  SceneObject *own = nullptr, *labNo = nullptr;
  // The tiers view gets the address of this vector, so it has to live as long as the view uses it.
  std::vector<SlotRewardRankItemData> rewards;
};

// A pay line as the fifteen places that it may pass.
class SlotLineTableItem : public LoopGridItem<int> {
  COMPONENT(SlotLineTableItem, LoopGridItem<int>, number, masks)
 protected:
  void Show(const int& payLine) override;

 private:
  Label* number = nullptr;
  std::vector<Image*> masks;  // five a row, the top one first
};

// Lists the pay lines from 0 to kPayLines - 1; the item adds 1 for the number shown.
class SlotLineTablePanel : public BasePanel {
  COMPONENT(SlotLineTablePanel, BasePanel, loopGrid)
 public:
  void OnShow(const Args& args) override;

 private:
  UILoopGrid* loopGrid = nullptr;
  std::vector<int> lines;
};

// One place in the table of payments: {3, 4, 20} is a run of four of symbol 3, shown as x20.
struct SlotWinListItemData {
  int patternID, patternNum, magNum;  // a run of none leaves its place free
};
class SlotWinListItem : public LoopGridItem<SlotWinListItemData> {
  COMPONENT(SlotWinListItem, LoopGridItem<SlotWinListItemData>, card, patternList, magNum)
 protected:
  void Show(const SlotWinListItemData& win) override;

 private:
  SceneObject* card = nullptr;
  // The first patternNum of these are shown, the others hidden.
  std::vector<Image*> patternList;
  Label* magNum = nullptr;
};

// Makes four entries for each symbol, for runs of 2 to 5, so the grid has to be four wide to keep
// a symbol on one line.
class SlotWinListPanel : public BasePanel {
  COMPONENT(SlotWinListPanel, BasePanel, loopGrid)
 public:
  void OnShow(const Args& args) override;

 private:
  UILoopGrid* loopGrid = nullptr;
  std::vector<SlotWinListItemData> wins;
};

// One pay line's sums from a simulation.
class SlotSimulatorItem : public LoopGridItem<SlotSimulatorItemData> {
  COMPONENT(SlotSimulatorItem, LoopGridItem<SlotSimulatorItemData>, lineIDLabel, winNumLabel, winChipLabel)
 protected:
  void Show(const SlotSimulatorItemData& line) override;

 private:
  Label *lineIDLabel = nullptr, *winNumLabel = nullptr, *winChipLabel = nullptr;
};

// One symbol at one run length, with its count from a simulation.
class SlotSimulatorPatternItem : public LoopGridItem<SlotSimulatorPatternItemData> {
  COMPONENT(SlotSimulatorPatternItem, LoopGridItem<SlotSimulatorPatternItemData>, pattern, patternNumLabel,
            winNumLabel)
 protected:
  void Show(const SlotSimulatorPatternItemData& run) override;

 private:
  Image* pattern = nullptr;
  Label *patternNumLabel = nullptr, *winNumLabel = nullptr;
};

// Tries out a roller with numbers typed in. The chips to start with come from an input, not from
// SlotData.
class SlotSimulatorPanel : public BasePanel {
  COMPONENT(SlotSimulatorPanel, BasePanel, idInput, initChipInput, lineInput, runNumInput, totalChipLabel,
            executeNumLabel, chipInfoLoopGrid, patternInfoLoopGrid, OnClickConfirm)
 public:
  void OnShow(const Args& args) override;

 private:
  void OnClickConfirm();

  UINumInput *idInput = nullptr, *initChipInput = nullptr, *lineInput = nullptr, *runNumInput = nullptr;
  Label *totalChipLabel = nullptr, *executeNumLabel = nullptr;
  UILoopGrid *chipInfoLoopGrid = nullptr, *patternInfoLoopGrid = nullptr;
  // Both lists are empty until the first OnClickConfirm, and each further one replaces what they
  // hold.
  std::vector<SlotSimulatorItemData> winLinesScrollData;
  std::vector<SlotSimulatorPatternItemData> winPatternsScrollData;
};
