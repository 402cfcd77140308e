/*
 * Fills the window of quests, its three pages and the numbers on its tabs. Each page collects its
 * quests from UserMission into its own list, sorts them and refreshes the grid, which was given a
 * pointer to that list when the page was created. Claims go out as requests, and the messages that
 * follow make the pages and the numbers read UserMission anew. The page of the day also runs a
 * countdown and asks for the next day when it has passed.
 */
#include "features/quests/panels/MissionPanel.h"

#include "city/CityManager.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/PlayerTables.h"
#include "player/GoldPrices.h"
#include "player/PlayerInfo.h"
#include "player/Rewards.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(MissionPage)
REGISTER_COMPONENT(MainMissionPanel)
REGISTER_COMPONENT(DailyMissionChest)
REGISTER_COMPONENT(DailyMissionPanel)
REGISTER_COMPONENT(AchieveMissionItem)
REGISTER_COMPONENT(AchievementMissionPanel)
REGISTER_COMPONENT(MissionPanel)

namespace {

UserMission& Missions() {
  return UserMission::instance();
}

constexpr int kPointsOfADay = 100;  // that fill the bar

}  // namespace

void MissionPage::OnEnable() {
  QuestUpdateHandler();
  grid->ResetToBegin();
}

// ---- the main lines and side quests

void MainMissionPanel::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_MAINQUEST_UPDATE, MsgDef::MSG_SIDEQUEST_UPDATE},
                &MainMissionPanel::QuestUpdateHandler);
  grid->CreateScrollView<MissionCell>(&quests);
}

void MainMissionPanel::QuestUpdateHandler() {
  const UserMission::Quest shown = Missions().GetMainDisplayMission();
  // There may be no quest to show. Init would then leave the last one's texts in place, so the row
  // is hidden.
  main_Miss->SetActive(shown != nullptr);
  main_Miss->Init(shown);
  GetMainDatas();
  grid->RefreshData();
}

// All that can be claimed, and a handful to do next.
void MainMissionPanel::GetMainDatas() {
  constexpr int kUnderWay = 5;
  quests.clear();
  for (auto& [group, quest] : Missions().SideGroupMissions) {
    if (quest->resutl != QuestInfo::Claimed && quest->IsUnlocked()) quests.push_back(quest);
  }
  UserMission::Sort(quests);
  const auto ready = std::ranges::count_if(quests, [](auto& quest) { return quest->IsReady(); });
  // Cutting from the end keeps all that can be claimed, because Sort puts those first. With 3
  // ready and 9 others the list of 12 is cut to 3 + 5 = 8.
  if (std::ssize(quests) > ready + kUnderWay) quests.resize(ready + kUnderWay);
}

// ---- the day

void DailyMissionChest::Init(int newIndex, int threshold) {
  index = newIndex;
  points->SetText(Concat(threshold));
  // Chests count from 0 here but from 1 in DailyAwardInfo, hence the + 1.
  const bool isClaimed = Missions().IsChestClaimed(index + 1);
  // Two sprites for each chest, the even number unclaimed and the odd one claimed: index 2 gives
  // "chest_04", then "chest_05".
  icon->SetSprite(Concat("chest_0", 2 * index + (isClaimed ? 1 : 0)));
  effect->SetActive(!isClaimed && Missions().TotalDailyPoint >= threshold);
}

void DailyMissionChest::Tap() {
  DailyMissionPanel::GetReward(index);
}

void DailyMissionPanel::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_DAILYQUEST_UPDATE}, &DailyMissionPanel::QuestUpdateHandler);
  grid->CreateScrollView<MissionCell>(&quests);
}

void DailyMissionPanel::OnEnable() {
  MissionPage::OnEnable();
  Repeat(&DailyMissionPanel::ShowTime, 0, 1);
}

void DailyMissionPanel::GetDailyDatas() {
  quests.clear();
  // Goes through the table and not through DailyMissions, so quests the server hasn't told of are
  // listed too; GetDataByTypeID makes them.
  for (const ConfMissionDaily::Item& row : ConfigLoader::Get<ConfMissionDaily>().dict) {
    UserMission::Quest quest = Missions().GetDataByTypeID(QuestInfo::Daily, row.Id);
    if (quest->IsUnlocked()) quests.push_back(std::move(quest));
  }
  UserMission::Sort(quests);
}

void DailyMissionPanel::QuestUpdateHandler() {
  GetDailyDatas();
  grid->RefreshData();
  const std::vector<int> thresholds = Parameters::Ints("DailyReward");
  const auto length = static_cast<float>(darly_process->Get<Widget>()->Width());
  for (size_t i = 0; i < rewardBoxs.size(); ++i) {
    rewardBoxs[i]->SetActive(i < thresholds.size());
    if (i >= thresholds.size()) continue;
    const float part = static_cast<float>(thresholds[i]) / kPointsOfADay;
    Vector3 place = rewardBoxs[i]->object->LocalPosition();
    // Places are measured from the middle of the bar. On a bar 500 wide a threshold of 20 gives
    // 500 * (0.2 - 0.5) = -150, and one of 50 stands at 0.
    place.x = length * (part - 0.5f);
    rewardBoxs[i]->object->SetLocalPosition(place);
    rewardBoxs[i]->Init(static_cast<int>(i), thresholds[i]);
  }
  curPoint->SetText(Concat(Missions().TotalDailyPoint));
  // Points can go beyond a full bar; the label shows them all, the bar stops at 1.
  darly_process->SetValue(std::min(1.0f, static_cast<float>(Missions().TotalDailyPoint) / kPointsOfADay));
}

// A day that is over is asked about, again and again but not at once, until the next one has come.
void DailyMissionPanel::ShowTime() {
  constexpr int kPatience = 10;
  const int now = TimeUtils::GetCurrentTimeSec();
  const int left = Missions().DailyTimeRefresh - now;
  time_refresh->SetText(TimeUtils::GetTimeTwoDesc(std::max(left, 0)));
  // askedAt begins at 0, so the first request goes out as soon as the time is past. With a refresh
  // at 1000 it asks at 1001 and, if no new time has come, again at 1011.
  if (left >= 0 || now - askedAt < kPatience) return;
  askedAt = now;
  Missions().Mission_Daily_GetInfo();
}

void DailyMissionPanel::GetReward(int chest) {
  const std::vector<int> thresholds = Parameters::Ints("DailyReward");
  // A tap on a claimed chest does nothing, not even a preview.
  if (chest >= std::ssize(thresholds) || Missions().IsChestClaimed(chest + 1)) return;
  if (Missions().TotalDailyPoint >= thresholds[chest]) {
    AudioManager::instance().PlayEffect(AudioManager::recieveReward);
    return Missions().Mission_Daily_GetReward(chest + 1);
  }
  // Not enough points yet, so the tap only shows the contents, which depend on the lord's level.
  // Without a row for that level, or with too few entries in it, nothing opens.
  auto* lord = ConfigLoader::Row<ConfPlayerLevel>(PlayerInfo::LordLevel());
  const std::vector<int> rewards = lord ? NumberList(lord->MissionDailyReward) : std::vector<int>();
  if (chest >= std::ssize(rewards)) return;
  RewardPreview preview;
  for (auto [id, count] : Rewards::GetRewardMsgToDictionary(rewards[chest])) {
    const bool isResource = RewardIds::GetRewardTypeByID(id) == RewardIds::RewardType::RESOURCE;
    // Resources that GoldPrices doesn't show are left out of the preview; other kinds of reward
    // are always listed.
    if (!isResource || GoldPrices::IsShowResByType(id)) preview.rewards[id] = count;
  }
  UIManager::Open(preview);
}

// ---- achievements

void AchieveMissionItem::Show(const UserMission::Quest& quest) {
  MissionCell::Show(quest);
  processLabel->SetText(quest->GetProcessStr());
  process->SetValue(std::min(1.0f, quest->GetProcessValue()));
  auto* row = ConfigLoader::Row<ConfMissionAchievement>(quest->id);
  if (!row) return;
  const auto& levels =
      ConfigLoader::Get<ConfMissionAchievement>().dict.Where<&ConfMissionAchievement::Item::Group>(
          row->Group);
  // The level of the present quest counts only once it is claimed: at level 3 of 5 there are 2
  // full stars before the claim and 3 after it.
  const int reached = quest->resutl == QuestInfo::Claimed ? row->Level : row->Level - 1;
  starTable->Clear();
  for (int level = 1; level <= std::ssize(levels); ++level) {
    if (auto* star = starTable->AddItem<Image>()) star->SetSprite(level <= reached ? "star" : "star1");
  }
}

void AchievementMissionPanel::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_ACHIEVEMENTQUEST_UPDATE}, &AchievementMissionPanel::QuestUpdateHandler);
  grid->CreateScrollView<AchieveMissionItem>(&quests);
}

void AchievementMissionPanel::QuestUpdateHandler() {
  quests.clear();
  // One row for each group, its latest quest. Claimed ones stay in the list, unlike side quests.
  for (auto& [group, quest] : Missions().AchievementGroupMissions) quests.push_back(quest);
  UserMission::Sort(quests);
  grid->RefreshData();
}

// ---- the window

void MissionPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_MAINQUEST_UPDATE, MsgDef::MSG_SIDEQUEST_UPDATE, MsgDef::MSG_DAILYQUEST_UPDATE,
             MsgDef::MSG_ACHIEVEMENTQUEST_UPDATE},
            &MissionPanel::ShowNumbers);
}

void MissionPanel::Show(const MissionsToShow& wanted) {
  auto showPage = [this](int tab) {
    for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(static_cast<int>(i) == tab);
  };
  baseTab->InitTab("icon_title_general", Language::GetLang("main_btn_1"),
                   {{Language::GetLang("mission_main")},
                    {Language::GetLang("mission_daily")},
                    {Language::GetLang("mission_achieve")}},
                   static_cast<int>(wanted.tab), showPage, [this] { CloseSelf(); });
  ShowNumbers();
}

void MissionPanel::ShowNumbers() {
  int tab = 0;
  // The order has to match the tabs given to InitTab, the pages and MissionTab, since the tab is
  // found by counting alone.
  for (int type : {QuestInfo::Main, QuestInfo::Daily, QuestInfo::Achieve}) {
    baseTab->ShowNumber(tab++, Missions().GetRewardCount(type));
  }
}
