// The stages of a training, on a road from castle to castle. The player chooses one, and his troops march
// there and fight.
//
// The server decides a battle at once, and its result counts from then on. It is shown when the troops have
// fought.
#pragma once

#include <set>

#include "engine/widgets/Label.h"
#include "features/events/training/DailyChallengeManage.h"
#include "player/widgets/WorldPointIcon.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

class ArmyQueue;

struct TrainingStages {
  static constexpr UIDataInfo& panel = UIConst::dailyChallengeMonstersPanel;
  const ConfDailyTrain::Item* training = nullptr;
};

// A stretch of the road with up to two stages; the first has none.
struct StagePage {
  std::array<const DailyChallengeManage::Stage*, 2> stages{};
};

class DailyChallengeMonsterItem : public Component {
  COMPONENT(DailyChallengeMonsterItem, Component, mosterIcon, worldPointIcon, monsterName, success, box,
            EffectBox, EffectCity, line, line2, selected, SelItem, OpenBox, DetailMonster, AttackMonster)
 public:
  void InitData(const DailyChallengeManage::Stage* stage);  // none: hidden
  const DailyChallengeManage::Stage* Stage() const { return mData; }

 private:
  void SelItem();
  void OpenBox();
  void DetailMonster();
  void AttackMonster();

  Image* mosterIcon = nullptr;
  WorldPointIcon* worldPointIcon = nullptr;
  Label* monsterName = nullptr;
  Image* box = nullptr;
  SceneObject *success = nullptr, *EffectBox = nullptr;
  SceneObject* EffectCity = nullptr;              // on castles that have just fallen
  SceneObject *line = nullptr, *line2 = nullptr;  // the way on, and the same while it is closed
  SceneObject* selected = nullptr;                // with the buttons
  const DailyChallengeManage::Stage* mData = nullptr;
};

class DailyChallengeMonstersGridItem : public LoopGridItem<StagePage> {
  COMPONENT(DailyChallengeMonstersGridItem, LoopGridItem<StagePage>, bgTexture, scenery, Items, SelItem)
 public:
  DailyChallengeMonsterItem* Find(int stage) const;

 protected:
  void OnCreate() override;
  void Show(const StagePage& page) override;

 private:
  void SelItem();  // none any more
  Picture* bgTexture = nullptr;
  std::vector<Image*> scenery;  // named after their models
  std::vector<DailyChallengeMonsterItem*> Items;
};

class DailyChallengeMonstersPanel : public PanelWith<TrainingStages> {
  COMPONENT(DailyChallengeMonstersPanel, PanelWith<TrainingStages>, baseTitle, LoopGrid, playAniingPanel,
            OpenBattleRecord)
 public:
  using StageRow = DailyChallengeManage::Stage;

  int SelID = 0;  // the row of the selected stage
  void Select(int id);
  void AttackMonster();  // the selected one
  bool Fire(int id) const { return fire.contains(id); }
  // As it is shown: of a stage that is being fought for, what was known before.
  pb::DailyTrainStageInfo InfoOf(const StageRow& stage) const;
  bool IsLast(const StageRow& stage) const { return stage.Stage >= MaxStage; }
  std::shared_ptr<Texture> Ground(int page) const { return grounds[page % 2]; }

 protected:
  void OnCreate() override;
  void OnDestroy() override;
  void Show(const TrainingStages& shown) override;

 private:
  void ListPages();
  void ShowStages();
  void OnGreeted(const Message&);
  void OnStartBattle(const Message& message);
  void OpenBattleRecord();

  // A battle, step by step.
  void SetOut(const StageRow& stage);
  void March(const StageRow& stage, const pb::DailyTrainChallengeRsp& result);
  void ShowMarch(const StageRow& stage, const pb::DailyTrainChallengeRsp& result);
  void ShowResult(const pb::DailyTrainChallengeRsp& result);
  void EndBattle();
  DailyChallengeMonsterItem* ItemOf(int stage) const;  // none while it is out of sight

  BaseTitle* baseTitle = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  SceneObject* playAniingPanel = nullptr;  // covers the map while a battle runs
  const ConfDailyTrain::Item* mItem = nullptr;
  std::vector<StagePage> Items;
  int MaxStage = 0;
  std::set<int> fire;              // stages passed since the panel was opened
  pb::DailyTrainStageInfo before;  // of the stage that is being fought for
  Ref<ArmyQueue> queue;
  std::array<std::shared_ptr<Texture>, 2> grounds;
};
