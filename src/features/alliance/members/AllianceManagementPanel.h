// The home of a player who belongs to an alliance: the alliance itself with the ways to all that it does, its
// members, and how it is managed.
#pragma once

#include <memory>

#include "features/alliance/members/AllianceCard.h"
#include "features/alliance/members/AllianceMemberOperatePanel.h"
#include "features/alliance/members/AllianceMembers.h"
#include "ui/PanelWith.h"
#include "ui/widgets/TabBars.h"

struct OwnAlliance {
  static constexpr UIDataInfo& panel = UIConst::AllianceManagementPanel;
  std::shared_ptr<pb::AllianceBasicInfo> alliance;
};

class AllianceManagementPanel : public PanelWith<OwnAlliance> {
  COMPONENT(AllianceManagementPanel, PanelWith<OwnAlliance>, baseTab, pages, card, members, popup)
 public:
  static void Leave();  // once the player is sure

 protected:
  void Show(const OwnAlliance& own) override;
  void OnCreate() override;

 private:
  enum Page { Alliance, Members, Management };
  void TabClick(int index);
  void ShowPage(int index);
  void RefreshCard();
  void RefreshMembers();
  void OnMemberCount(const Message& message);

  BaseTabNew* baseTab = nullptr;
  std::vector<SceneObject*> pages;
  AllianceCard* card = nullptr;
  AllianceMembers* members = nullptr;
  AllianceMemberOperatePanel* popup = nullptr;
  std::shared_ptr<pb::AllianceBasicInfo> opened;  // until its page has shown it
  int memberCount = 0;
};
