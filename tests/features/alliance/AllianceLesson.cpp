/*
 * Describes the alliance feature to the monkey tests as one Lesson: how its windows are opened,
 * which commands set up a player, and which events may happen meanwhile. Hold hands over the
 * manager's current alliance values under one label.
 */
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/market/MarketInfoPanel.h"
#include "features/alliance/science/AllianceScienceResarchPanel.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

void Hold(Held& held) {
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  held("alliance", alliance.AllianceId, alliance.MyRank, alliance.AllianceLevel, alliance.AllianceTag,
       alliance.AllianceName);
}

// The panel is a template argument, so each instantiation is a plain function without captures and
// can stand in one list with the lambdas.
template<UIDataInfo& panel>
void Open() {
  UIManager::instance().OpenUI(panel);
}

// The first number of the command is the alliance and the second the rank, so middling and rich
// differ just in rank, 10 against 60. The events repeat "alliance 9001 60", so the command also
// comes when nothing changes.
const Lesson alliance{{.open = {[] { NewAllianceManager::instance().BtnAllianceClick(); },
                                Open<UIConst::allianceCenterPanel>, Open<UIConst::AllianceSciencePanel>,
                                Open<UIConst::AllianceGiftPanel>, Open<UIConst::AllianceStorePanel>,
                                Open<UIConst::AllianceManagementPanel>, Open<UIConst::AllianceMailPanel>,
                                Open<UIConst::MarketPanel>, [] { UIManager::Open(MarketTrip()); },
                                [] { UIManager::Open(AllianceScienceDonations{1280101}); }},
                       .middling = "alliance 9001 10",
                       .rich = "alliance 9001 60",
                       .events = {"grow", "invite 9002", "alliance 9001 60", "alliance 9001 60",
                                  "alliance 9002 10", "alliance 0", "march rally 50"},
                       .held = Hold}};

}  // namespace
