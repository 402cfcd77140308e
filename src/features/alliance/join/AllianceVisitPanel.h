// An alliance as any player may see it: its card, with the way to join it, and its members.
#pragma once

#include <memory>

#include "engine/widgets/Button.h"
#include "features/alliance/members/AllianceCard.h"
#include "features/alliance/members/AllianceMembers.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/widgets/TabBars.h"

struct AllianceVisit {
  static constexpr UIDataInfo& panel = UIConst::AllianceVisitPanel;
  std::shared_ptr<pb::AllianceBasicInfo> alliance;
};

class AllianceVisitPanel : public PanelWith<AllianceVisit> {
  COMPONENT(AllianceVisitPanel, PanelWith<AllianceVisit>, baseTab, cardPage, card, members,
            powerRequiredLabel, applyStatusLabel, applyButton, applyButtonLabel, contactButton,
            OnApplyButtonClick, OnContactLeaderButtonClick)
 public:
  using Record = std::shared_ptr<pb::AllianceBasicInfo>;

 protected:
  void Show(const AllianceVisit& visit) override;
  void OnCreate() override;

 private:
  enum Tab { Card, Members };
  void TabClick(int tab);
  void AskAgain();
  void ShowPage(int tab);
  void ShowCard(const Record& alliance);
  void ShowApplyButton();
  void OnApplied(int code);
  void OnApplyButtonClick();
  void OnContactLeaderButtonClick();

  BaseTabNew* baseTab = nullptr;
  SceneObject* cardPage = nullptr;
  AllianceCard* card = nullptr;
  AllianceMembers* members = nullptr;
  Label *powerRequiredLabel = nullptr, *applyStatusLabel = nullptr, *applyButtonLabel = nullptr;
  Button *applyButton = nullptr, *contactButton = nullptr;

  Record info;
  bool isOnShow = false;  // the first card shows what the panel was opened with
};
