// A rally of the player's alliance while it gathers: its target, when it sets out, who has joined it and who
// still can. Its leader may disband it.
#pragma once

#include "engine/widgets/ProgressBar.h"
#include "net/Granted.h"
#include "net/Packet.h"
#include "player/widgets/WorldPointIcon.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"
#include "world/panels/troops/RallyGridItem.h"

namespace pb {
class ScoutReprot;
}

// What a report says of a rally.
struct RallyState {
  // The tile is the leader's, with the rally's limits.
  RallyState(const pb::ScoutReprot& report, int64_t leaderMarchId, const GridClickInfo& tile);

  std::vector<RallyUIItem> rows;  // in the order of their coming, and a place for the player
  std::shared_ptr<const pb::WorldMarchResp> leader;  // none: the rally is over
  int64_t members = 0;                               // with those on their way
  int64_t soldiers = 0, ledByLeader = 0;             // who are there
};

struct Rally {
  static constexpr UIDataInfo& panel = UIConst::rallyDetailPanel;
  int64_t leaderMarchId = 0;
};

class RallyDetailPanel : public PanelWith<Rally> {
  COMPONENT(RallyDetailPanel, PanelWith<Rally>, title, known, icon, memberLabel, troopLabel, placeLabel, bar,
            timeLabel, btnCommon, btnJoin, grid, OnBtnCommonClick, OnBtnJoinClick, GotoTargetPos)
 protected:
  void Show(const Rally& rally) override;
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void Ask();
  void AskReport();
  void OnPoint(const pb::WorldPointMsg& point);
  void OnReport(const pb::ScoutReprot& report);
  template<class Reply>
  Granted<Reply> Answer(void (RallyDetailPanel::*take)(const Reply&));
  void OnMarch(const Message& message);
  void OnCampMarch(const Message& message);
  void OnDissolved(const Message&) { CloseSelf(); }
  void ShowTarget();

  void OnBtnCommonClick();  // disbands it
  void OnBtnJoinClick() { place.SendTroops(); }
  void GotoTargetPos();

  BaseTitle* title = nullptr;
  SceneObject* known = nullptr;  // shown once the report is there
  WorldPointIcon* icon = nullptr;
  Label *memberLabel = nullptr, *troopLabel = nullptr, *placeLabel = nullptr;
  ProgressBar* bar = nullptr;
  Label* timeLabel = nullptr;
  SceneObject *btnCommon = nullptr, *btnJoin = nullptr;
  RallyRows* grid = nullptr;

  int64_t leaderMarchId = 0;
  GridClickInfo gridInfo;  // where the leader waits
  RallyUIItem place;       // the player's, if there is one
  std::shared_ptr<const pb::WorldMarchResp> leader;
  bool isShowTips = true;  // that there is no room is told once
};
