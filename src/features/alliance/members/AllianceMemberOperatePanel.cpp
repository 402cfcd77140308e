/*
 * Offers what one member may do with another and carries it out. Init stores the target, shows the
 * buttons that Allows permits for the two ranks and sets the menu beside the tapped row. A button
 * first hides the menu, then acts on the stored target. SetAlliance has to come before Init, since
 * the officers and the permission to replace the leader come from the list.
 */
#include "features/alliance/members/AllianceMemberOperatePanel.h"

#include <algorithm>

#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/members/AllianceAppointOfficerPanel.h"
#include "features/chat/ChatManager.h"
#include "features/hero/UserGeneral.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/dialogs/ConfirmPanelPropCommon.h"
#include "world/Travel.h"

REGISTER_COMPONENT(AllianceMemberOperatePanel)

namespace {

constexpr int kReplaceItem = 1040016;

std::string T(const char* key) {
  return Language::GetLang(key);
}

// The three posts are one step.
int StepOf(AllianceRank rank) {
  // 51, 52 and 53 all give 5, and 60 gives 6, so the rules below compare steps from 1 to 6.
  return static_cast<int>(rank) / 10;
}

}  // namespace

bool AllianceMemberOperatePanel::Allows(AllianceRank own, AllianceRank target, Operation operation) {
  constexpr int kLeader = 6;
  const int mine = StepOf(own), his = StepOf(target);
  // A step of 0 means no rank, and between two leaders nothing is offered; this also keeps Replace
  // from a leader.
  if (mine < 1 || his < 1 || (mine == kLeader && his == kLeader)) return false;
  switch (operation) {
    case Message:
    case Visit:
      return true;
    case HandOver:
      return mine == kLeader;
    case Promote:
      // The target must still stand below the player once promoted: step 4 may raise step 2 to 3,
      // but not step 3 to 4.
      return mine >= 3 && his <= mine - 2;
    case Demote:
      return mine >= 3 && his >= 2 && his < mine;
    case KickOut:
      return mine >= 4 && his < mine;
    case Replace:
      return his == kLeader;
  }
  return false;
}

bool AllianceMemberOperatePanel::IsOffered(Operation operation) const {
  if (operation == Replace && !canChangeLeader) return false;
  return Allows(NewAllianceManager::instance().MyRank, target.rank, operation);
}

void AllianceMemberOperatePanel::Init(AllianceMemberTarget newTarget, const SceneObject& row) {
  target = std::move(newTarget);
  int buttons = 0;
  // The place of a button in children is its Operation, so the two orders must agree; otherwise a
  // button would show by the rule of another.
  for (size_t i = 0; i < children.size(); ++i) {
    const bool isOffered = IsOffered(static_cast<Operation>(i));
    children[i]->SetActive(isOffered);
    buttons += isOffered;
  }
  object->SetActive(buttons > 0);
  if (buttons > 0) PlaceBeside(row, buttons);
}

// On the right if there is room. The arrow points at the row from the first button for a row high up, from
// the last for one far down, and from the middle otherwise.
void AllianceMemberOperatePanel::PlaceBeside(const SceneObject& row, int buttons) {
  constexpr int kButton = 58, kRim = 15;
  constexpr float kHigh = 0.6f, kLow = 0.4f;
  // The height follows the buttons shown: three give 3 * 58 + 2 * 15 = 204.
  background->SetHeight(buttons * kButton + 2 * kRim);
  Widget::ArrangePending();
  const Rect area = Get<Widget>()->LocalRect();
  const Vector3 place = object->ToLocal(row.Position());
  constexpr float kPastName = 100, kPastPhoto = 165;  // both stay in sight
  const auto arrowWidth = static_cast<float>(arrowTip->Width()),
             width = static_cast<float>(background->Width());
  const bool isRight = place.x + kPastName + arrowWidth + width < area.Right();
  const float side = isRight ? 1 : -1;
  const float arrow = (isRight ? kPastName : kPastPhoto) + arrowWidth / 2;
  // The centres are set so that the edges touch. With an arrow 20 wide and a background 200 wide
  // on the right, the arrow's centre lies 110 from the row and the background's 110 + 110 = 220,
  // so they meet at 120.
  const float aside = arrow + (arrowWidth + width) / 2;
  const float height = (place.y - area.y) / std::max(area.height, 1.0f);
  const float reach = static_cast<float>((buttons - 1) * kButton) / 2;
  // With three buttons reach is 58, the way from the middle button to the first or last. A high
  // row moves the background down by it, a low one up.
  const float arrowY = height > kHigh ? reach : height < kLow ? -reach : 0;
  background->object->SetLocalPosition({place.x + side * aside, place.y - arrowY, 0});
  arrowTip->SetFlipped(!isRight);
  arrowTip->object->SetLocalPosition({place.x + side * arrow, place.y, 0});
}

// ---- operations

void AllianceMemberOperatePanel::OnMessageButtonClick() {
  HideClick();
  // The uid is copied, since target may hold another member by the time the answer comes.
  auto write = [uid = target.uid](const pb::GeneralViewMsg& view) {
    UIManager::instance().ClearPopUI();
    ChatManager::SendMessageToUser(uid, view.general().name(), std::to_string(view.general().photo()));
  };
  UserGeneral& lord = UserGeneral::instance();  // the menu has closed by the time of the answer
  lord.GetOtherGeneralInfoRequest(target.uid, {&lord, write});
}

void AllianceMemberOperatePanel::OnVisitButtonClick() {
  HideClick();
  if (target.x < 0 || target.y < 0) return UIManager::Tell("alliance_panel_29");
  const AllianceMemberTarget city = target;
  UIManager::instance().ClearPopUI();
  Travel::ToTile(city.x, city.y, 0, true);
}

void AllianceMemberOperatePanel::SetRank(int type, AllianceRank newRank) {
  NewAllianceManager::instance().ChangeMemberRankRequest(type, target.uid, target.name, newRank);
}

void AllianceMemberOperatePanel::OnHandOverButtonClick() {
  HideClick();
  constexpr int kHandOver = 6;
  // Uid and name are copied, so the answer applies to the member asked about even if target has
  // changed meanwhile.
  ConfirmPanel::OpenConfirmPanel(
      [uid = target.uid, name = target.name] {
        NewAllianceManager::instance().ChangeMemberRankRequest(kHandOver, uid, name, AllianceRank::R6);
      },
      T("alliance_btn_hand_over"), T("alliance_panel_21"));
}

void AllianceMemberOperatePanel::OnPromoteButtonClick() {
  HideClick();
  constexpr int kPromote = 1;
  switch (target.rank) {
    case AllianceRank::R1:
      return SetRank(kPromote, AllianceRank::R2);
    case AllianceRank::R2:
      return SetRank(kPromote, AllianceRank::R3);
    case AllianceRank::R3:
      return SetRank(kPromote, AllianceRank::R4);
    case AllianceRank::R4:
      // Above R4 come three posts, so the player picks one in another panel, and no rank is sent
      // from here.
      return UIManager::Open(AllianceAppointment{target.uid, target.name, posts});
    default:
      break;
  }
}

void AllianceMemberOperatePanel::OnDemoteButtonClick() {
  HideClick();
  constexpr int kDemote = 2;
  switch (target.rank) {
    case AllianceRank::R2:
      return SetRank(kDemote, AllianceRank::R1);
    case AllianceRank::R3:
      return SetRank(kDemote, AllianceRank::R2);
    case AllianceRank::R4:
      return SetRank(kDemote, AllianceRank::R3);
    case AllianceRank::R51:
    case AllianceRank::R52:
    case AllianceRank::R53:
      return SetRank(kDemote, AllianceRank::R4);
    default:
      break;
  }
}

void AllianceMemberOperatePanel::OnKickOutButtonClick() {
  HideClick();
  constexpr int kKickOut = 7;
  SetRank(kKickOut, AllianceRank::NONE);
}

// Takes the lead himself: for an item, or for gold.
void AllianceMemberOperatePanel::OnReplaceButtonClick() {
  HideClick();
  auto replace = [name = target.name](bool useGold) {
    NewAllianceManager::instance().ReplaceLeaderRequest(kReplaceItem, useGold, name);
  };
  // With the item in hand the request goes out at once, without a question. Otherwise the price
  // comes from the item's row, and without a row nothing happens.
  if (UserResource::instance().GetItemAmout(kReplaceItem) > 0) return replace(false);
  const ConfItem::Item* item = UserResource::GetItemData(kReplaceItem);
  if (!item) return;
  ConfirmPanelPropCommon::OpenConfirmPanelProp(
      [replace, price = item->Price] { GoldPrices::SpendGold([replace] { replace(true); }, price); },
      T("alliance_btn_replace"), T("alliance_panel_30"), item->Price);
}
