// Players who want to join the alliance. Officers take them in or refuse them.
#pragma once

#include <memory>

#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

// What the panel is opened with. The reply is shared, and ShowList copies the members out of it.
struct AllianceApplicants {
  static constexpr UIDataInfo& panel = UIConst::AllianceApplyApprovalPanel;
  std::shared_ptr<pb::ApplyMemberListResp> list;
};

class AllianceApplyApprovalPanel : public PanelWith<AllianceApplicants> {
  COMPONENT(AllianceApplyApprovalPanel, PanelWith<AllianceApplicants>, loopGrid, refuseAllButton,
            emptyTipLabel, RefuseAll)
 public:
  using List = std::shared_ptr<pb::ApplyMemberListResp>;

  void GetNewData();  // whenever there are more or fewer of them

 protected:
  void Show(const AllianceApplicants& applicants) override;
  void OnCreate() override;

 private:
  void ShowList(const List& newList);
  void RefuseAll();

  UILoopGrid* loopGrid = nullptr;
  SceneObject *refuseAllButton = nullptr, *emptyTipLabel = nullptr;
  // The panel's own copy, which the grid reads by address. It must live as long as the grid and be
  // changed in place.
  google::protobuf::RepeatedPtrField<pb::AllianceMemberInfo> players;
};

class AllianceApplyApprovalPanelItem : public LoopGridItem<pb::AllianceMemberInfo> {
  COMPONENT(AllianceApplyApprovalPanelItem, LoopGridItem<pb::AllianceMemberInfo>, arvatar, playerNameLabel,
            cityLevelLabel, powerLabel, Accept, Refuse)
 public:
  // Tells rows apart by player and not by position, as a refreshed list may have moved them.
  static int64_t KeyOf(const pb::AllianceMemberInfo& player) { return player.uid(); }

 protected:
  void Show(const pb::AllianceMemberInfo& player) override;

 private:
  // Sends one decision on the player of this row: 1 accepts, 2 refuses. Below the rank R4 he is
  // told that he may not, and nothing is sent.
  void Decide(int kind);
  void Accept() { Decide(1); }
  void Refuse() { Decide(2); }

  GeneralPhoto* arvatar = nullptr;
  Label *playerNameLabel = nullptr, *cityLevelLabel = nullptr, *powerLabel = nullptr;
};
