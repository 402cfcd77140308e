/*
 * Shows the outcome of a duel and leads on from it. From turns loose arguments into a DuelResult,
 * and Show picks the parts, sound, text and reward that fit it. From there GoToMainScene returns
 * to the city and may start a tutorial group, while ReStartClcik begins the duel again. CloseSelf
 * is overridden to go home, so both ways out call the base version to do the actual closing.
 */
#include "features/minigames/shooting/WildShootingConfirmPanel.h"

#include "core/AudioManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/MiniGameTables.h"
#include "features/minigames/shooting/WildShootingMainPanel.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/widgets/ShowGoods.h"
#include "proto/CowboyMsg.pb.h"
#include "startup/SideScene.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(WildShootingConfirmPanel)

namespace {

// The last state that the server has told doesn't count this duel yet.
bool IsRewarded(const ConfCowboyShoot::Item& monster) {
  const pb::CowboyInfoResp& today = WildShootingManager::instance().Info();
  if (monster.type == 0) return true;
  // Strictly less: with a limit of 3, a count of 2 still pays and a count of 3 doesn't. A missing
  // parameter reads as 0, so nothing is paid.
  if (monster.type == 1) return today.todayrewardtime() < Parameters::Int("CowBoyShootRewardTimes", 0);
  return today.todaybossrewardtime() < Parameters::Int("CowBoyShootBossRewardTimes", 0);
}

}  // namespace

DuelResult DuelResult::From(const Args& args) {
  const Value& id = args[0];
  if (!id.Is<int32_t>() && !id.Is<int64_t>()) {
    Log::Error("WildShootingConfirmPanel type error:", id.IsNone()            ? "none"
                                                       : id.Is<std::string>() ? "string"
                                                                              : "object");
    // Row 0 stands in for the unreadable id, and the outcome is still shown.
    return {0, args[1].ToBool()};
  }
  return {static_cast<int>(id.ToInt()), args[1].ToBool()};
}

void WildShootingConfirmPanel::Show(const DuelResult& result) {
  auto* monster = ConfigLoader::Row<ConfCowboyShoot>(result.monster);
  // An unknown monster leads to no tutorial and, further down, to no reward.
  nextNovice = monster ? monster->nextNovice : 0;
  for (SceneObject* part : {successOb, successBtn, effect->object}) part->SetActive(result.isWon);
  for (SceneObject* part : {failOb, restartBtn, returnBtn}) part->SetActive(!result.isWon);
  if (result.isWon) effect->Play();
  AudioManager::instance().PlayEffect(result.isWon ? AudioManager::wildShootingAudio7
                                                   : AudioManager::wildShootingAudio8);
  detail->SetText(Language::GetLang(result.isWon ? "wild_shooting_tips_11" : "wild_shooting_tips_10"));

  // The order matters: the row is tested before it is dereferenced, here and again through
  // isRewarded below.
  const bool isRewarded = result.isWon && monster && IsRewarded(*monster);
  rewards->SetActive(isRewarded);
  ShowGoods(*grid, isRewarded ? monster->Reward : 0);
}

void WildShootingConfirmPanel::GoToMainScene() {
  PanelWith::CloseSelf();
  WildShootingManager::BackToCity();
  // The number is copied into the callback, which then doesn't depend on this panel. It is played
  // after a defeat too.
  if (nextNovice != 0) SideScene::Leave([next = nextNovice] { NoviceGuid::instance().Play(next); });
}

void WildShootingConfirmPanel::ReStartClcik() {
  // The base version, since this class's own CloseSelf would go back to the city.
  PanelWith::CloseSelf();
  Duel::Restart();
}
