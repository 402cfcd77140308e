/*
 * Lists the alliance's battles, newest first, each as one coloured sentence. The table kTellings
 * serves twice through Find: Show uses it to leave out battles of a kind that has no wording, and
 * each row uses it again to pick its text and colour. A new kind of battle therefore appears only
 * once it has an entry there.
 */
#include "world/panels/watchtower/WatchTowerHistoryPanel.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(WatchTowerHistoryPanel)
REGISTER_COMPONENT(WatchTowerHistoryPanelItem)

namespace {

using Battle = pb::AllianceCampHistory;

// How a battle is told, by its kind and by who won it.
struct Telling {
  int type;
  const char *lost, *won;
  // Red for a loss and green for a win, unless an entry gives its own colours as REINFORCE does,
  // which reads the same either way.
  Color lostColor = Color::Rgb(0xE63333), wonColor = Color::Rgb(0x76EB42);
};
constexpr Telling kTellings[] = {
    {WatchTowerHistoryPanel::ATTACK, "tower_history_3", "tower_history_2"},
    {WatchTowerHistoryPanel::DEFEND, "tower_history_5", "tower_history_4"},
    {WatchTowerHistoryPanel::RALLY, "tower_history_7", "tower_history_6"},
    {WatchTowerHistoryPanel::BE_RALLY, "tower_history_5", "tower_history_4"},
    {WatchTowerHistoryPanel::REINFORCE, "tower_history_8", "tower_history_8", Color::Rgb(0xE0AE4C),
     Color::Rgb(0xE0AE4C)},
};
// Null for an unknown kind. The pointer also serves as a yes or no when Show filters with this
// function.
const Telling* Find(const Battle& battle) {
  auto found = std::ranges::find(kTellings, battle.type(), &Telling::type);
  return found == std::end(kTellings) ? nullptr : &*found;
}

}  // namespace

WatchTowerHistoryPanel::WatchTowerHistoryPanel() = default;
WatchTowerHistoryPanel::~WatchTowerHistoryPanel() = default;

void WatchTowerHistoryPanel::Show(const pb::AllianceCampHistoriesResp& answer) {
  loopData.clear();
  std::ranges::copy_if(answer.histories(), std::back_inserter(loopData), Find);
  // Battles of the same second keep the order they had in the answer, because the sort is stable.
  std::ranges::stable_sort(loopData, std::greater(), &Battle::time);
  LabNo->SetActive(loopData.empty());
  // Takes the address of the member, which outlives this call, and not of the answer.
  LoopGrid->CreateScrollView<WatchTowerHistoryPanelItem>(&loopData);
}

void WatchTowerHistoryPanelItem::Show(const Battle& battle) {
  const Telling* telling = Find(battle);
  if (!telling) return;
  Bg->SetActive(m_index % 2 == 1);
  // Only 1 is a loss; any other result is told as a win.
  const bool isLost = battle.result() == 1;
  // If the battle's time is ahead of the current time, it counts as 0 seconds ago and not as a
  // negative time.
  const int64_t passed = std::max<int64_t>(TimeUtils::GetCurrentTimeSec() - battle.time(), 0);
  const std::string owner =
      UiUtils::GetUserNameWithAllianceTag(battle.ownername(), NewAllianceManager::instance().AllianceTag);
  LabContent->SetColor(isLost ? telling->lostColor : telling->wonColor);
  // The texts get their values in this order: time passed, own player, opponent.
  LabContent->SetText(
      Text::Format(Language::GetLang(isLost ? telling->lost : telling->won),
                   TimeUtils::GetTimeDesc(static_cast<int>(passed)), owner,
                   UiUtils::GetUserNameWithAllianceTag(battle.targetname(), battle.targettag())));
}
