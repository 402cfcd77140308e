/*
 * Starts with two full bars, waits, and then empties the loser's and leaves the winner a random
 * rest; the fight that is passed in says who wins.
 */
#include "features/tutorial/GuildeFightPanel.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/BuildingTables.h"
#include "engine/values/Random.h"
#include "features/hero/UserGeneral.h"
#include "proto/GeneralMsg.pb.h"

REGISTER_COMPONENT(GuildeFightPanel)

void GuildeFightPanel::Show(const GuidedFight& fight) {
  selfName->SetText(UserGeneral::instance().UserGeneralMsg().name());
  if (auto* enemy = ConfigLoader::Row<ConfBuildingMonster>(fight.id))
    enemyName->SetText(Language::GetLang(enemy->Name));
  selfBar->SetValue(1);
  enemyBar->SetValue(1);
  BtnOk->SetActive(false);
  // A Play still waiting from an earlier Show would otherwise set the bars of this fight.
  StopRoutines();
  StartRoutine(Play(fight.isSuccess));
}

Routine GuildeFightPanel::Play(bool isSuccess) {
  co_await Seconds(Parameters::Float("citywarBeginTime", 3));
  // Percent becomes a share: by default the winner keeps 0.2 to 0.6.
  const float left =
      Random::Shared().Float(Parameters::Float("citywarMin", 20), Parameters::Float("citywarMax", 60)) / 100;
  selfBar->SetValue(isSuccess ? left : 0);
  enemyBar->SetValue(isSuccess ? 0 : left);
  BtnOk->SetActive(true);
}
