/*
 * Shows the player's VIP level, points and remaining time, and compares the buffs of a level he
 * leafs to with those of the next. RefreshUI runs on opening and on each update message: it draws
 * the player's own part through ShowOwn and the viewed level through ShowLevel. SecUpdate keeps
 * the countdowns and buttons in step with the clock between those messages. The HUD button and the
 * assistant's hint lead into the same panel, and the hint uses the same test for the daily chest
 * as the panel does.
 */
#include "features/shop/vip/VipPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/ShopTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/shop/QuickShopPanel.h"
#include "hud/AssistantHint.h"
#include "hud/HudEntry.h"
#include "player/UserBuff.h"
#include "proto/GeneralMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(VipPanelItem)
REGISTER_COMPONENT(VipPanel)

namespace {

constexpr int VIP_MAX_LEVEL = 15;

const pb::UserGeneralMsg& Own() {
  return UserGeneral::instance().UserGeneralMsg();
}

int SecondsTo(int time) {
  return time - TimeUtils::GetCurrentTimeSec();
}

// The chest is ready strictly after its time, as in SecUpdate and BtnPointBoxClick. The three must
// agree, or the hint would call for a chest that can't be opened.
bool HasPoints() {
  return UserGeneral::IsVipOpen() && SecondsTo(Own().vipnextpointtime()) < 0;
}

void OpenPanel() {
  UIManager::instance().OpenUI(UIConst::VipPanel);
}

AssistantRow LookAtPoints(int) {
  AssistantRow row{.name = Language::GetLang("assistant_panel_10")};
  row.state = Language::GetLang("assistant_panel_11");
  row.button = {.caption = Language::GetLang("assistant_panel_4"), .press = OpenPanel, .closesList = true};
  return row;
}

const HudEntry button{{.name = "BtnVip",
                       .place = HudPlace::Header,
                       .icon = "vip",
                       .caption = "common_vip",
                       .open = OpenPanel,
                       .changedBy = {}}};

const AssistantHint points{{
    .firstRow = 7030,
    .count = []() -> int { return HasPoints(); },
    .look = LookAtPoints,
    .bubbleRank = 4,
    .bubble = [] { return HasPoints() ? Language::GetLang("assistant_bubble_15") : ""; },
}};

}  // namespace

// A buff going from 5 to 8 shows both values, the 8 in colour. From 0 to 8 it shows "-" and the
// New mark. Equal values stay plain, as nothing changes with the next level.
void VipPanelItem::Show(const VipBuff& buff) {
  auto text = [&](int value) { return UserBuff::GetBuffContent(buff.id, value, true, true); };
  Bg->SetActive(m_index % 2 == 1);
  New->SetActive(buff.now == 0);
  LabName->SetText(text(buff.next).name);
  LabCur->SetText(buff.now == 0 ? "-" : text(buff.now).value);
  // A next value of 0 occurs at the top level, where the column stays empty.
  const std::string next = buff.next == 0 ? "" : text(buff.next).value;
  LabNext->SetText(buff.now == buff.next ? next : Concat("[53cb45]", next, "[-]"));
}

void VipPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_VIP_UPDATE, MsgDef::MSG_USERGENERAL_UPDATE}, &VipPanel::RefreshUI);
  // The grid gets the address of buffs, so ShowLevel refills that same vector and then tells the
  // grid.
  buffGrid->CreateScrollView<VipPanelItem>(&buffs);
}

void VipPanel::OnShow(const Args&) {
  SDKManager::instance().AnalyticsSendPayment(0, 0, "", "", "is_open", 1, "VipPanel");
  // The opening has been reported by then, even if the panel closes at once.
  if (!UserGeneral::IsVipOpen()) return CloseSelf();
  RefreshUI();
}

void VipPanel::RefreshUI() {
  const int level = Own().viplevel();
  // A change of the player's level, or the first draw, moves the view to his own level. Other
  // updates leave it: at level 5 and looking at 7, new points keep 7 in view, while rising to 6
  // shows 6.
  const bool isNew = level != curVipLevel || curShowLevel < 1;
  // Must come before ShowOwn, which reads it.
  curVipLevel = level;
  ShowOwn();
  ShowLevel(isNew ? level : curShowLevel);
}

void VipPanel::ShowOwn() {
  const pb::UserGeneralMsg& own = Own();
  vipIcon->SetGrey(own.vipexpiretime() < 2);
  LabLevel->SetText(Concat(curVipLevel));
  LabDays->SetText(Text::Format(Language::GetLang("vip_panel_2"), own.loginstreak()));
  const bool canRise = curVipLevel < VIP_MAX_LEVEL;
  BtnPlus->SetActive(canRise);
  auto* row = ConfigLoader::Row<ConfVip>(curVipLevel);
  // The points needed stand in the row of the current level. 0 means that there is nothing to
  // reach, and the bar is then full, which also avoids a division by zero. With 30 of 120 points
  // it stands at 0.25.
  const int wanted = canRise && row ? row->Exp : 0;
  SliderPoint->SetValue(wanted > 0 ? Clamp01(static_cast<float>(own.vippoints()) / static_cast<float>(wanted))
                                   : 1);
  LabSlider->SetText(canRise ? PartOf(own.vippoints(), wanted) : Language::GetLang("vip_panel_3"));
  // Draws the countdowns now instead of a second later. On the first draw both boxes still hold
  // their default content here, and ShowLevel then gives them their own.
  SecUpdate();
}

void VipPanel::ShowLevel(int level) {
  // The clamp lets the arrows pass a level beyond either end, and shows level 1 to a player of
  // level 0. The old value is kept to tell at the end whether the view has moved.
  const int before = std::exchange(curShowLevel, std::clamp(level, 1, VIP_MAX_LEVEL));
  freeBox->Init({.level = curShowLevel, .isFree = true});
  rechargeBox->Init({.level = curShowLevel, .isFree = false});
  const bool hasNext = curShowLevel < VIP_MAX_LEVEL;
  const std::string vip = Language::GetLang("common_vip") + ' ';
  LabCurBuff->SetText(Concat(vip, curShowLevel));
  LabNextBuff->SetText(hasNext ? Concat(vip, curShowLevel + 1) : "");
  LeftArrow->SetActive(curShowLevel > 1);
  RightArrow->SetActive(hasNext);

  // What a level adds comes last in its row, and first here.
  auto* row = ConfigLoader::Row<ConfVip>(curShowLevel);
  auto* next = hasNext ? ConfigLoader::Row<ConfVip>(curShowLevel + 1) : nullptr;
  buffs.clear();
  if (row) {
    // The list follows the next level's buffs, so that those it adds are included, with 0 as their
    // present value. Level 15 has no next one: its own buffs are listed with 0 as the later value.
    // Buffs that are 0 on both sides are left out.
    for (auto [id, value] : next ? next->EffectBuff : row->EffectBuff) {
      const int now = row->EffectBuff.ValueOr(id, 0), later = next ? value : 0;
      if (now != 0 || later != 0) buffs.push_back({id, now, later});
    }
  }
  std::ranges::reverse(buffs);
  // The same level is redrawn where the player has scrolled to, another one starts from the top.
  curShowLevel == before ? buffGrid->RefreshData() : buffGrid->ResetToBegin();
}

// Ends of the daily chest's wait and of the VIP time show by themselves.
void VipPanel::SecUpdate() {
  // The two waits end differently: below 0 the chest becomes ready, but the VIP time has run out.
  // At exactly 0 the chest still waits and the VIP still counts as running.
  const int toPoints = SecondsTo(Own().vipnextpointtime()), left = SecondsTo(Own().vipexpiretime());
  PointBoxReady->SetActive(toPoints < 0);
  LabPointBox->SetActive(toPoints >= 0);
  LabPointBox->SetText(TimeUtils::GetDDHHMMSS(std::max(toPoints, 0)));
  BtnActivate->SetActive(left < 0);
  BtnRenew->SetActive(left >= 0);
  LabVipTime->SetText(left < 0 ? Language::GetLang("vip_inactive") : TimeUtils::GetDDHHMMSS(left));
  // The state of the boxes depends on the clock too, through the free box's wait and the end of
  // the VIP time.
  freeBox->Refresh();
  rechargeBox->Refresh();
}

void VipPanel::BtnPlusClick() {
  QuickShop::OpenForVip(QuickShop::VIPPOINT);
}

void VipPanel::BtnActivateOrRenewClick() {
  QuickShop::OpenForVip(QuickShop::VIPTIME);
}

void VipPanel::BtnPointBoxClick() {
  // A press during the wait is dropped, so no request goes out early.
  if (SecondsTo(Own().vipnextpointtime()) >= 0) return;
  UserGeneral::instance().VipGetPointRequest();
  // Plays at once and doesn't wait for the answer.
  Effect->Play();
}
