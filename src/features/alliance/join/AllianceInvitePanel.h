// Players without an alliance, suggested or searched by name, to be invited.
#pragma once

#include <memory>
#include <set>

#include "engine/widgets/Button.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

class TextInput;

// Whom the server suggests.
struct AllianceInvitees {
  static constexpr UIDataInfo& panel = UIConst::AllianceInvitePanel;
  // Shared with the panel, which keeps it alive while the grid shows it.
  std::shared_ptr<pb::InviteMemberListResp> list;
};

class AllianceInvitePanel : public PanelWith<AllianceInvitees> {
  COMPONENT(AllianceInvitePanel, PanelWith<AllianceInvitees>, input, loopGrid, emptyTip, Search)
 public:
  using List = std::shared_ptr<pb::InviteMemberListResp>;

  // Knows only of invitations sent from this panel. One sent by another officer doesn't show here.
  bool IsInvited(int64_t uid) const { return inviteList.contains(uid); }
  // Called by the rows. The uid is noted only after the request succeeds, so a failed one can be
  // tried again.
  void Invite(const pb::AllianceMemberInfo& player);

 protected:
  void Show(const AllianceInvitees& suggested) override;

 private:
  void ShowList(const List& newList);
  void Search();

  TextInput* input = nullptr;
  UILoopGrid* loopGrid = nullptr;
  SceneObject* emptyTip = nullptr;
  // Owns the members that the grid points to. Replace it only through ShowList, which binds the
  // grid again.
  List list;
  // Holds uids and not positions, so a player stays marked when a new search brings him up in
  // another row.
  std::set<int64_t> inviteList;  // since the panel was opened
};

class AllianceInviteInfoListItem : public LoopGridItem<pb::AllianceMemberInfo> {
  COMPONENT(AllianceInviteInfoListItem, LoopGridItem<pb::AllianceMemberInfo>, avatar, nameLabel, powerLabel,
            languageLabel, inviteButton, inviteButtonLabel, Invite, View)
 protected:
  void Show(const pb::AllianceMemberInfo& player) override;

 private:
  // Looked up by index at each call. Use the reference at once, and copy what a later callback
  // needs.
  const pb::AllianceMemberInfo& Player() const { return m_datas.At<pb::AllianceMemberInfo>(m_index); }
  void Invite();
  void View();

  GeneralPhoto* avatar = nullptr;
  Label *nameLabel = nullptr, *powerLabel = nullptr, *languageLabel = nullptr, *inviteButtonLabel = nullptr;
  Button* inviteButton = nullptr;
};
