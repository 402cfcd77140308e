// What the player may do with another member, beside the row that was tapped: only what his rank allows.
//
//   popup->SetAlliance(members);   // a list of members or a ranking
//   popup->Init({.uid = ..., .rank = ...}, *row);
#pragma once

#include <array>
#include <string>

#include "engine/widgets/Image.h"
#include "features/alliance/AllianceRank.h"
#include "proto/AllianceMsg.pb.h"

struct AllianceMemberTarget {
  int64_t uid = 0;
  std::string name;
  int x = 0, y = 0;  // of his city; below 0: none
  AllianceRank rank = AllianceRank::NONE;
};

class AllianceMemberOperatePanel : public Component {
  COMPONENT(AllianceMemberOperatePanel, Component, background, arrowTip, children, HideClick,
            OnMessageButtonClick, OnVisitButtonClick, OnHandOverButtonClick, OnPromoteButtonClick,
            OnDemoteButtonClick, OnKickOutButtonClick, OnReplaceButtonClick)
 public:
  enum Operation { Message, Visit, HandOver, Promote, Demote, KickOut, Replace };
  static bool Allows(AllianceRank own, AllianceRank target, Operation operation);

  // Who holds the three posts, and whether the leader may be replaced. Closes the popup.
  template<class List>
  void SetAlliance(const List& list) {
    posts = {list.memberr51(), list.memberr52(), list.memberr53()};
    canChangeLeader = list.changeleader();
    HideClick();
  }
  void Init(AllianceMemberTarget newTarget, const SceneObject& row);
  void HideClick() { object->SetActive(false); }

  using Posts = std::array<pb::AllianceMemberInfo, 3>;

 private:
  bool IsOffered(Operation operation) const;
  void PlaceBeside(const SceneObject& row, int buttons);
  void SetRank(int type, AllianceRank newRank);

  void OnMessageButtonClick();
  void OnVisitButtonClick();
  void OnHandOverButtonClick();
  void OnPromoteButtonClick();
  void OnDemoteButtonClick();
  void OnKickOutButtonClick();
  void OnReplaceButtonClick();

  Image *background = nullptr, *arrowTip = nullptr;
  std::vector<SceneObject*> children;  // a button for each operation
  AllianceMemberTarget target;
  Posts posts;
  bool canChangeLeader = false;
};
