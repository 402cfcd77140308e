// What a scout has seen: the place, what is stored there, and the players with their troops.
#pragma once

#include "engine/widgets/ProgressBar.h"
#include "features/mail/views/MailInfoBase.h"
#include "features/mail/views/MailPosition.h"
#include "player/widgets/GeneralPhoto.h"
#include "player/widgets/WorldPointIcon.h"
#include "ui/lists/PooledLayouts.h"

namespace pb {
class ScoutReprot;
class ScoutReprotOtherMessage;
}  // namespace pb

class MailDetectMain : public Component {
  COMPONENT(MailDetectMain, Component, photo, otherIcon, uiPlayerName, uiPoint, uiDefendGO, uiDefendSlider,
            uiDefendValue, uiBurningGO, uiBurningspeed, uiBurningtime)
 public:
  void SetData(const pb::ScoutReprot& report);

 private:
  void ShowPlace(const pb::ScoutReprot& report);

  GeneralPhoto* photo = nullptr;
  WorldPointIcon* otherIcon = nullptr;  // of what isn't a player's
  Label* uiPlayerName = nullptr;
  MailPosition* uiPoint = nullptr;
  SceneObject *uiDefendGO = nullptr, *uiBurningGO = nullptr;
  ProgressBar* uiDefendSlider = nullptr;
  Label *uiDefendValue = nullptr, *uiBurningspeed = nullptr, *uiBurningtime = nullptr;
};

class MailDetectPanel : public MailInfoBase {
  COMPONENT(MailDetectPanel, MailInfoBase, main, resources, emptyTroops, bottom, uiTotalForce, players,
            OnClickPlayerDetail)
 public:
  void Show() override;

 private:
  void ShowStores(const pb::ScoutReprotOtherMessage& seen);
  void ShowPlayers(const pb::ScoutReprot& report);
  void OnClickPlayerDetail();

  MailDetectMain* main = nullptr;
  UIGrid_SLG* resources = nullptr;
  SceneObject* emptyTroops = nullptr;  // nobody is there
  SceneObject* bottom = nullptr;       // the scout has learnt nothing of the one who is
  Label* uiTotalForce = nullptr;
  SceneObject* players = nullptr;
};
