/*
 * Draws a training's stages as a scrolling road and runs a battle for one of them from click to
 * result. Show cuts the table rows into pages of two, and the items ask the panel for selection
 * and progress when they are drawn. A battle goes SetOut, March, ShowMarch, ShowResult, EndBattle,
 * with scrolling and marching as waits in between. Until it ends, playAniingPanel blocks another
 * attack, and before stands in for the progress that the manager may already have, so the outcome
 * stays hidden until the march is over.
 */
#include "features/events/training/DailyChallengeMonstersPanel.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/bundles/AssetLoader.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Layout.h"
#include "features/events/training/DailyChallengeMarchPanel.h"
#include "features/events/training/DailyChallengeMonsterDetailPanel.h"
#include "features/events/training/DailyChallengeResults.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "proto/WorldMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "world/armies/ArmyQueue.h"

REGISTER_COMPONENT(DailyChallengeMonsterItem)
REGISTER_COMPONENT(DailyChallengeMonstersGridItem)
REGISTER_COMPONENT(DailyChallengeMonstersPanel)

namespace {

constexpr const char* kGrounds[] = {"training_ground_1", "training_ground_2"};

DailyChallengeManage& Manager() {
  return DailyChallengeManage::instance();
}

// The page of a stage; the first stages follow an empty page.
int PageOf(int stage) {
  // Stages 1 and 2 give page 1, stages 3 and 4 page 2. Stage 0 gives 1 as well, because -1 / 2 is
  // cut to 0, so page 0 comes up for no stage from 0 on.
  return (stage - 1) / 2 + 1;
}

}  // namespace

// ---- a stage

void DailyChallengeMonsterItem::InitData(const DailyChallengeManage::Stage* stage) {
  mData = stage;
  SetActive(stage != nullptr);
  if (!stage) return;
  const auto& panel = *object->InParents<DailyChallengeMonstersPanel>();
  worldPointIcon->InitCastleIcon(std::max(stage->Icon, 1), 0);
  mosterIcon->SetSprite(DailyChallengeManage::PortraitOf(*stage));
  monsterName->SetText(DailyChallengeManage::NameOf(*stage));
  selected->SetActive(panel.SelID == stage->Id);
  // Asked of the panel and not of the manager, so that a stage being fought for keeps its old look
  // until the march has ended.
  const pb::DailyTrainStageInfo info = panel.InfoOf(*stage);
  const bool isPassed = info.ispass() == 1;
  success->SetActive(isPassed);
  EffectCity->SetActive(isPassed && panel.Fire(stage->Id));
  line->SetActive(!panel.IsLast(*stage));
  line->SetLocalScale({1, stage->Stage % 2 == 1 ? 1.0f : -1.0f, 1});
  line2->SetActive(!isPassed);
  box->SetSprite(info.rewardstatus() == DailyTraining::Claimed ? "chest_05" : "chest_04");
  EffectBox->SetActive(info.rewardstatus() == DailyTraining::Claimable);
}

void DailyChallengeMonsterItem::SelItem() {
  object->InParents<DailyChallengeMonstersPanel>()->Select(mData->Id);
  AudioManager::instance().PlayEffect(AudioManager::dailyChallenge_3);
}

void DailyChallengeMonsterItem::OpenBox() {
  const int reward = object->InParents<DailyChallengeMonstersPanel>()->InfoOf(*mData).rewardstatus();
  if (reward == DailyTraining::Claimable) return Manager().Daily_GetBoxReward(*mData);
  if (reward == DailyTraining::Claimed) return UIManager::Tell("dailyChallengeBoxOpen");
  UIManager::Open(RewardPreview{Rewards::GetRewardMsgToDictionary(mData->RewardFirst)});
}

void DailyChallengeMonsterItem::DetailMonster() {
  UIManager::Open(TrainingStage{mData});
}

// Attacks whatever SelID names, not mData; the two agree while this item is the selected one.
void DailyChallengeMonsterItem::AttackMonster() {
  object->InParents<DailyChallengeMonstersPanel>()->AttackMonster();
}

// ---- a stretch of the road

void DailyChallengeMonstersGridItem::OnCreate() {
  for (Image* model : scenery) model->SetSprite(ModelSprites::Of(model->Name()));
}

void DailyChallengeMonstersGridItem::Show(const StagePage& page) {
  bgTexture->SetTexture(handleUI<DailyChallengeMonstersPanel>()->Ground(m_index));
  for (size_t i = 0; i < Items.size(); ++i) Items[i]->InitData(page.stages[i]);
}

void DailyChallengeMonstersGridItem::SelItem() {
  handleUI<DailyChallengeMonstersPanel>()->Select(0);
}

DailyChallengeMonsterItem* DailyChallengeMonstersGridItem::Find(int stage) const {
  for (DailyChallengeMonsterItem* item : Items) {
    if (item->Stage() && item->Stage()->Stage == stage) return item;
  }
  return nullptr;
}

// ---- the map

void DailyChallengeMonstersPanel::OnCreate() {
  LoopGrid->CreateScrollView<DailyChallengeMonstersGridItem>(&Items);
  RefreshOn({MsgDef::DAILY_TRAIN_DETAIL_INFO_UPDATE, MsgDef::DAILY_TRAIN_INFO_UPDATE},
            &DailyChallengeMonstersPanel::ShowStages);
  Listen(MsgDef::DAILY_TRAIN_STARTBATTLE, &DailyChallengeMonstersPanel::OnStartBattle);
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &DailyChallengeMonstersPanel::OnGreeted);
  for (size_t i = 0; i < grounds.size(); ++i) {
    AssetLoader::LoadAsset<Texture>(
        kGrounds[i],
        [self = Ref<DailyChallengeMonstersPanel>(this), i](std::shared_ptr<Texture> texture) {
          // Too late for a panel that is gone: OnDestroy releases just the slots that were filled,
          // so this load is given back here.
          if (!self) return AssetLoader::UnloadAsset(kGrounds[i]);
          self->grounds[i] = std::move(texture);
          self->RefreshSoon();
        },
        true);
  }
}

void DailyChallengeMonstersPanel::OnDestroy() {
  // Made without a parent in ShowMarch, so it doesn't go down with the panel's own objects.
  if (queue) queue->object->Destroy();
  for (size_t i = 0; i < grounds.size(); ++i) {
    if (grounds[i]) AssetLoader::UnloadAsset(kGrounds[i]);
  }
}

void DailyChallengeMonstersPanel::Show(const TrainingStages& shown) {
  mItem = shown.training;
  fire.clear();
  baseTitle->SetTitle(Language::GetLang(mItem->Name));
  ListPages();
  LoopGrid->RefreshData();
  if (auto progress = Manager().Progress(mItem->Type)) LoopGrid->MoveToIndex(PageOf(*progress), 80);
  Manager().Daily_Detail_GetInfo(mItem->Type);
  AudioManager::instance().PlayEffect(AudioManager::dailyChallenge_2);
  AudioManager::instance().PlayBG("music_world");
}

// A new login has cleared what was known of the stages.
void DailyChallengeMonstersPanel::OnGreeted(const Message&) {
  if (mItem) Manager().Daily_Detail_GetInfo(mItem->Type);
}

void DailyChallengeMonstersPanel::ListPages() {
  Items.assign(1, {});
  MaxStage = 0;
  for (const StageRow* stage :
       ConfigLoader::Get<ConfDailyTrainStage>().dict.Where<&StageRow::Type>(mItem->Type)) {
    if (stage->Stage < 1) continue;
    const auto page = static_cast<size_t>(PageOf(stage->Stage));
    if (Items.size() <= page) Items.resize(page + 1);
    // Stage 5 goes to page 3, slot 0, and stage 6 to slot 1. Pages grow as needed, so the rows may
    // come in any order, and a missing stage leaves a null that InitData hides.
    Items[page].stages[(stage->Stage - 1) % 2] = stage;
    MaxStage = std::max(MaxStage, stage->Stage);
  }
}

pb::DailyTrainStageInfo DailyChallengeMonstersPanel::InfoOf(const StageRow& stage) const {
  // SetOut gives before the id of the fought stage and EndBattle clears it, so this matches during
  // a battle alone.
  if (before.id() == stage.Id) return before;
  const DailyTraining* training = Manager().Find(stage.Type);
  const auto* told = training ? training->AllInfo.TryGetValue(stage.Id) : nullptr;
  return told ? *told : pb::DailyTrainStageInfo();
}

void DailyChallengeMonstersPanel::ShowStages() {
  LoopGrid->RefreshData();
}

void DailyChallengeMonstersPanel::Select(int id) {
  SelID = id;
  LoopGrid->RefreshData();
}

void DailyChallengeMonstersPanel::OpenBattleRecord() {
  UIManager::instance().OpenUI(UIConst::dailyChallengeTotalResultPanel);
}

// ---- a battle

void DailyChallengeMonstersPanel::OnStartBattle(const Message& message) {
  // Comes first, since AttackMonster reads SelID.
  Select(MsgDef::DAILY_TRAIN_STARTBATTLE.In(message));
  AttackMonster();
}

void DailyChallengeMonstersPanel::AttackMonster() {
  auto* stage = ConfigLoader::Row<ConfDailyTrainStage>(SelID);
  // The cover doubles as the sign of a running battle, so a second attack is dropped while it is
  // up.
  if (!stage || playAniingPanel->IsActiveSelf()) return;
  if (const DailyTraining* training = Manager().Find(stage->Type)) {
    if (!training->IsOpen()) return UIManager::Tell("common.activity.unstart");
    if (training->IsLocked(stage->Stage)) return UIManager::Tell("dailyChallengeMonsterArmyInfo2");
  }
  auto* troop = ConfigLoader::Row<ConfTroop>(stage->Troop);
  if (!troop) return;
  // The march panel gets SetOut as a callback. This panel may be gone by the time it is called,
  // hence the Ref.
  UIManager::Open(TrainingMarch{troop, [self = Ref<DailyChallengeMonstersPanel>(this), stage] {
                                  if (self) self->SetOut(*stage);
                                }});
}

void DailyChallengeMonstersPanel::SetOut(const StageRow& stage) {
  playAniingPanel->SetActive(true);
  // Must come before StartBattle, whose answer may change what InfoOf finds.
  before = InfoOf(stage);
  // A stage that the manager knows nothing about comes back as an empty message without an id.
  // InfoOf compares ids, so it must be set here, or the new result would show too early.
  before.set_id(stage.Id);
  Select(0);
  AudioManager::instance().PlayEffect(AudioManager::dailyChallenge_4);
  auto fought = [this, &stage](const pb::DailyTrainChallengeRsp& result) { March(stage, result); };
  // A result leads on to March; the other callback ends the battle at once, so the cover doesn't
  // stay up.
  Manager().StartBattle(stage, {this, fought, [this](int) { EndBattle(); }});
}

// The stage before it comes into sight too, since that is where they come from.
void DailyChallengeMonstersPanel::March(const StageRow& stage, const pb::DailyTrainChallengeRsp& result) {
  // For stage 3 on page 2 this scrolls to page 1, where stage 2 is. The result is copied into the
  // callback because it is used after this call has returned.
  LoopGrid->MoveToIndex(PageOf(stage.Stage) - 1, 8,
                        [self = Ref<DailyChallengeMonstersPanel>(this), &stage, result] {
                          if (self) self->ShowMarch(stage, result);
                        });
}

DailyChallengeMonsterItem* DailyChallengeMonstersPanel::ItemOf(int stage) const {
  SceneObject* page = stage > 0 ? LoopGrid->GetIndexTr(PageOf(stage)) : nullptr;
  return page ? page->Get<DailyChallengeMonstersGridItem>()->Find(stage) : nullptr;
}

void DailyChallengeMonstersPanel::ShowMarch(const StageRow& stage, const pb::DailyTrainChallengeRsp& result) {
  constexpr float kWithoutCastle = 300;  // so far they come when there is no stage before it
  const DailyChallengeMonsterItem *target = ItemOf(stage.Stage), *source = ItemOf(stage.Stage - 1);
  auto* troop = ConfigLoader::Row<ConfTroop>(stage.Troop);
  // Without a target in sight or a troop row there is nothing to march to or with; the result is
  // shown directly, which also ends the battle.
  if (!target || !troop) return ShowResult(result);
  AudioManager::instance().PlayEffect(AudioManager::dailyChallenge_5);
  TroopColumn::Troops column;
  for (auto [army, count] : TrainingMarch::ArmiesOf(*troop)) {
    pb::WorldMarchThumbnail& line = *column.Add();
    line.set_type(army->ArmyType);
    line.set_num(count);
  }
  auto screen = [](const DailyChallengeMonsterItem& item) {
    return Vector2(UIManager::instance().Camera_2D().WorldToScreen(item.object->Position()));
  };
  const Vector2 to = screen(*target);
  // With no castle before it, the column starts level with the target and 300 units to its left,
  // turned into pixels by PixelsPerUnit.
  const Vector2 from = source ? screen(*source) : to - Vector2(kWithoutCastle * UiRoot::PixelsPerUnit(), 0);
  if (!queue) queue = Layout::Create("ArmyQueue", nullptr)->Get<ArmyQueue>();
  queue->SetActive(true);
  queue->Show(from, to, column, [self = Ref<DailyChallengeMonstersPanel>(this), result] {
    if (self) self->ShowResult(result);
  });
}

void DailyChallengeMonstersPanel::ShowResult(const pb::DailyTrainChallengeRsp& result) {
  // Done before EndBattle, whose refresh draws the fire: Fire must already know the id by then.
  if (result.stageinfo().ispass() == 1) fire.insert(result.stageinfo().id());
  EndBattle();
  UIManager::Open(TrainingResult{result.fightresult()});
}

void DailyChallengeMonstersPanel::EndBattle() {
  if (queue) queue->SetActive(false);
  playAniingPanel->SetActive(false);
  // Cleared before ShowStages, so that InfoOf gives the manager's progress again.
  before.Clear();
  ShowStages();
}
