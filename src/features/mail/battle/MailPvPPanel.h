// A battle between players: both sides, who won, what it cost and brought, and the figures of both next to
// each other. The player's own side stands on the left; in others' battles it is the attacker's.
//
// The chat shows it too, for battles that somebody shares.
#pragma once

#include "features/mail/views/MailInfoBase.h"
#include "features/mail/views/MailPosition.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/lists/PooledLayouts.h"

namespace pb {
class DBReportFight;
class DBReportJoiner;
class DBReportMarch;
}  // namespace pb

class MailPvPRoleItem : public Component {
  COMPONENT(MailPvPRoleItem, Component, photo, playerName, position, powerValue, victory, defeat)
 public:
  void SetData(const pb::DBReportJoiner& joiner, bool hasWon);

 private:
  GeneralPhoto* photo = nullptr;
  Label *playerName = nullptr, *powerValue = nullptr;
  MailPosition* position = nullptr;
  SceneObject *victory = nullptr, *defeat = nullptr;
};

class MailPvPResourceItem : public Component {
  COMPONENT(MailPvPResourceItem, Component, icon, count)
 public:
  void Init(int id, const std::string& number);

 private:
  Image* icon = nullptr;
  Label* count = nullptr;
};

class MailPvPPanel : public MailInfoBase {
  COMPONENT(MailPvPPanel, MailInfoBase, roleItemLeft, roleItemRight, resources, scoreGa, rangerExpGa, buffGa,
            troopDetail, killDetail, compare, OnClickDetails)
 public:
  void Show() override;

 private:
  void ShowGain(const pb::DBReportJoiner& player, bool hasWon);
  void ShowFigures(const pb::DBReportJoiner& left, const pb::DBReportJoiner& right);
  void OnClickDetails();

  MailPvPRoleItem *roleItemLeft = nullptr, *roleItemRight = nullptr;
  UIGrid_SLG* resources = nullptr;
  Label *scoreGa = nullptr, *rangerExpGa = nullptr;
  SceneObject* buffGa = nullptr;  // the defender had one
  SceneObject *troopDetail = nullptr, *killDetail = nullptr, *compare = nullptr;
};
