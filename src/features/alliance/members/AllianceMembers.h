// The members of an alliance by rank: the leader, his officers, and a group for each lower rank, which opens
// and closes at a tap.
//
//   members->Init(list);
//
// A tap on a member offers what can be done with him, or shows his profile where there is no popup.
#pragma once

#include <array>
#include <memory>
#include <set>

#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/lists/UILoopGrid.h"

namespace pb {
class AllianceMemberInfo;
class MemberListResp;
}  // namespace pb
class AllianceMemberOperatePanel;

struct AllianceSeat {
  int rank = 0;  // 0: there is no seat
  const pb::AllianceMemberInfo* member = nullptr;
};

// A group's title, or seats beside each other.
struct AllianceMemberLine : ILoopGridItem {
  int titleOf = 0;  // a rank
  int count = 0;    // of the group's members
  std::array<AllianceSeat, 3> seats{};
};

class AllianceMemberInfoItem : public Component {
  COMPONENT(AllianceMemberInfoItem, Component, Bg, post, RankIcon, LabRank, photo, nameLabel, LabPower,
            NoPlayer, OnLine, OffLine, OnItemClick)
 public:
  void Init(const AllianceSeat& newSeat);
  void OnItemClick();

 private:
  void ShowMember(const pb::AllianceMemberInfo& member);

  Image* Bg = nullptr;
  SceneObject* post = nullptr;  // only posts are named; lower ranks are told by the group's title
  Image* RankIcon = nullptr;
  Label* LabRank = nullptr;
  GeneralPhoto* photo = nullptr;
  Label *nameLabel = nullptr, *LabPower = nullptr;
  SceneObject *NoPlayer = nullptr, *OnLine = nullptr;
  Label* OffLine = nullptr;  // for how long
  AllianceSeat seat;
};

class AllianceMemberInfoTitle : public LoopGridItem<AllianceMemberLine> {
  COMPONENT(AllianceMemberInfoTitle, LoopGridItem<AllianceMemberLine>, title, IconRank, LabName, LabMember,
            arrow, seats, ItemClick)
 public:
  void ItemClick();

 protected:
  void Show(const AllianceMemberLine& line) override;

 private:
  SceneObject* title = nullptr;
  Image* IconRank = nullptr;
  Label *LabName = nullptr, *LabMember = nullptr;
  SceneObject* arrow = nullptr;
  std::vector<AllianceMemberInfoItem*> seats;
};

class AllianceMembers : public Component {
  COMPONENT(AllianceMembers, Component, grid)
 public:
  AllianceMembers();
  ~AllianceMembers() override;

  void SetPopup(AllianceMemberOperatePanel* value) { popup = value; }
  void Init(std::shared_ptr<const pb::MemberListResp> newList);
  void Toggle(int rank);
  bool IsOpen(int rank) const { return open.contains(rank); }
  void OnMember(const pb::AllianceMemberInfo& member, const SceneObject& row);

 protected:
  void OnCreate() override;

 private:
  void Refresh();

  UILoopGrid* grid = nullptr;
  AllianceMemberOperatePanel* popup = nullptr;
  std::shared_ptr<const pb::MemberListResp> list;
  std::set<int> open;  // ranks
  std::vector<AllianceMemberLine> lines;
};
