/*
 * Shows the alliance's points on one page and its boxes on the other, each filled from a server
 * reply. TabClick notes the tab and Request asks for its page; the callbacks compare the tab
 * again, so a late reply for a page that was left changes nothing. The reply that the panel was
 * opened with serves the points page once, after which it is asked for anew. Rows and panel share
 * the box records: Open changes a record and sends a message, on which ShowBoxes filters, sorts
 * and counts again without a request.
 */
#include "features/alliance/gifts/AllianceGiftPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/gifts/AllianceGiftWindows.h"
#include "features/quests/panels/MissionPanel.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceGiftPanelPanel1)
REGISTER_COMPONENT(AllianceGiftPanelPanel3Item)
REGISTER_COMPONENT(AllianceGiftPanel)

namespace {

constexpr int kAllianceBox = 1;  // among the types of boxes; the others are a member's

NewAllianceManager& Alliance() {
  return NewAllianceManager::instance();
}

// A moment that has passed gives zero and not a negative time.
std::string Left(int until) {
  return TimeUtils::GetDDHHMMSS(std::max(until - TimeUtils::GetCurrentTimeSec(), 0));
}

}  // namespace

// ---- the points

void AllianceGiftPanelPanel1::Show(std::shared_ptr<pb::GetAllianceMainBoxResp> reply) {
  // Kept beyond this call because SecUpdate reads the refresh time from it every second.
  getAllianceMainBoxResp = std::move(reply);
  enum { FirstDay = 1, HaveGift, NoGift };
  const pb::GetAllianceMainBoxResp& box = *getAllianceMainBoxResp;
  LabelAlliancePoint->SetText(NumberUtils::GetNumberFormatComma(box.alliancepoint()));
  LabMyPoint->SetText(NumberUtils::GetNumberFormatComma(box.selfpoin()));
  LabLeftCount->SetText(Concat("x", box.boxnum()));
  TypeFirstDay->SetActive(box.statusbox() == FirstDay);
  TypeHaveGift->SetActive(box.statusbox() == HaveGift);
  TypeNoGift->SetActive(box.statusbox() == NoGift);
  BtnSend->SetUsable(box.boxnum() > 0);
  ShowLevels();
  SecUpdate();
}

// The line leads from the first level to the last, the same way between any two.
void AllianceGiftPanelPanel1::ShowLevels() {
  // A sorted copy: the stretches below are measured between neighbours, so the points must ascend,
  // and the reply itself stays as it came.
  std::vector<pb::AllianceBoxInfo> steps(getAllianceMainBoxResp->boxinfos().begin(),
                                         getAllianceMainBoxResp->boxinfos().end());
  std::ranges::sort(steps, {}, &pb::AllianceBoxInfo::point);
  const auto points = static_cast<float>(getAllianceMainBoxResp->alliancepoint());
  // Three levels have two stretches between them, so each is 1/2 of the line. The lower bound of 1
  // avoids a division by zero with a single level.
  const float part = 1 / std::max(static_cast<float>(steps.size()) - 1, 1.0f);
  float progress = 0;
  int earned = 0;
  for (size_t i = 0; i < steps.size(); ++i) {
    const auto needed = static_cast<float>(steps[i].point());
    if (i > 0) {
      const auto before = static_cast<float>(steps[i - 1].point());
      // With levels at 100, 200 and 400 and 300 points, the first stretch is full and adds 0.5,
      // the second is half done and adds 0.25, which makes 0.75. The clamp keeps a stretch not yet
      // reached from taking anything away.
      progress += part * std::clamp((points - before) / std::max(needed - before, 1.0f), 0.0f, 1.0f);
    }
    // The points ascend, so the last level reached wins; its number replaces the earlier one and
    // isn't added to it.
    if (points >= needed) earned = steps[i].boxnum();
    // Child 0 is the template, so level i uses child i + 1. A copy is made only when there are too
    // few marks; later replies use the same ones again.
    SceneObject* mark = i + 1 < levels->object->Children().size()
                            ? levels->object->Children()[i + 1]
                            : levels->object->Children()[0]->Copy(levels->object);
    mark->SetActive(true);
    // Measured from the middle: three levels on a width of 400 stand at -200, 0 and 200.
    mark->SetLocalPosition(
        {(part * static_cast<float>(i) - 0.5f) * static_cast<float>(levels->Width()), 0, 0});
    mark->Child("LabelPoint")->Get<Label>()->SetText(NumberUtils::GetNumberFormatComma(steps[i].point()));
    mark->Child("LabelCount")->Get<Label>()->SetText(Concat("x", steps[i].boxnum()));
  }
  // Marks left over from a longer list are hidden and kept for later. Starting at size + 1 skips
  // the template and the marks in use.
  for (size_t i = steps.size() + 1; i < levels->object->Children().size(); ++i) {
    levels->object->Children()[i]->SetActive(false);
  }
  TopSlider->SetValue(progress);
  LabRightCount->SetText(Concat("x", earned));
}

void AllianceGiftPanelPanel1::SecUpdate() {
  // The panel ticks every second, also before the first reply has arrived.
  if (getAllianceMainBoxResp) LabTime->SetText(Left(getAllianceMainBoxResp->nextrefashtime()));
}

void AllianceGiftPanelPanel1::BtnSendClick() {
  if (!Alliance().IsAtLeastR4()) return UIManager::Tell("alliance_common_permission_denied");
  Alliance().SendAllianceGiftRequest();
}

// To the daily missions, which bring points.
void AllianceGiftPanelPanel1::BtnJumpClick() {
  UIManager::instance().ClearPopUI();
  UIManager::Open(MissionsToShow{MissionTab::Daily});
}

// ---- a box

AllianceGiftPanelPanel3ItemData::State AllianceGiftPanelPanel3ItemData::GetAllianceBoxListInfoType(
    const pb::AllianceBoxListInfo& box, bool isNewMember) {
  // A member's box with 5 of 5 taken is empty, whereas the alliance's box has no such limit. Both
  // reasons for OnlyView are tested before isNewMember, so a new member can still look into a box
  // that is used up.
  const bool isEmpty = box.tpye() != kAllianceBox && box.totalnum() <= box.allreadygetnum();
  if (isEmpty || box.selfget()) return OnlyView;
  return isNewMember ? TooNew : CanGet;
}

void AllianceGiftPanelPanel3Item::Show(const AllianceGiftPanelPanel3ItemData& data) {
  allianceBoxListInfo = data.box;
  const pb::AllianceBoxListInfo& box = *data.box;
  const bool isAlliances = box.tpye() == kAllianceBox;
  LabTitle->SetText(Language::GetLang(isAlliances ? "alliance_gift_1" : "alliance_gift_2"));
  // The alliance's box shows just how many have opened it, such as 3; a member's box also shows
  // its total, as in 3/10.
  LabCount->SetText(
      Text::Format(Language::GetLang("alliance_gift_16"),
                   Concat(box.allreadygetnum(), isAlliances ? "" : Concat("/", box.totalnum()))));
  BtnGetNormal->SetActive(data.state == data.CanGet);
  BtnGetGray->SetActive(data.state == data.TooNew);
  BtnView->SetActive(data.state == data.OnlyView);
  // No current time equals 0, so the next frame writes the time of the new box at once, even if
  // the row has just shown another one in the same second.
  shownTime = 0;
}

void AllianceGiftPanelPanel3Item::OnFrame() {
  const int now = TimeUtils::GetCurrentTimeSec();
  // The exchange notes the current second while comparing it, so the rest runs at most once a
  // second although this is called each frame.
  if (!allianceBoxListInfo || std::exchange(shownTime, now) == now) return;
  LabTime->SetText(Left(allianceBoxListInfo->timeout()));
  // ShowBoxes drops boxes by the same comparison, so the message takes this row's box off the
  // list.
  if (allianceBoxListInfo->timeout() <= now) Dispatcher::Send(MsgDef::MSG_ALLIANCE_GIFT_TIME_OUT);
}

void AllianceGiftPanelPanel3Item::BtnGetGrayClick() {
  UIManager::Tell("alliance_gift_21");
}

// The box is the list's own record, whatever the list shows by the time of the reply.
void AllianceGiftPanelPanel3Item::Open(int type) {
  const auto box = allianceBoxListInfo;
  auto opened = [box](const auto& reply) {
    constexpr int kGet = 1;
    // Holds for looking as well as for getting, since both replies list the openers. The new count
    // can turn a member's box into an empty one.
    box->set_allreadygetnum(reply->boxopeninfos_size());
    UIManager::Open(AllianceGiftOpeners{reply});
    // The reply's selfget is an amount of gold, the box's is only a flag. With less than 1 the
    // flag stays unset, so the box isn't marked as taken.
    if (reply->type() == kGet && reply->selfget() < 1) {
      UIManager::Tell("alliance_gift_20");
    } else if (reply->type() == kGet) {
      box->set_selfget(true);
      UIManager::Tell("mail_rescollect_1", RewardIds::GetResourceNameByType(RewardIds::GOLD),
                      Text::Grouped(reply->selfget()));
      pb::RewardMsg reward;
      pb::ItemSpecMsg& gold = *reward.add_itemlist();
      gold.set_itemid(RewardIds::GOLD);
      gold.set_itemcount(reply->selfget());
      Rewards::ShowRewardMsg(reward);
    }
    // Sent last, because ShowBoxes works out the state from the count and the flag that were set
    // above.
    Dispatcher::Send(MsgDef::MSG_ALLIANCE_GIFT_PANEL3_COUNT_COVER);
  };
  // The request is tied to the manager and the callback holds nothing but the box, so it doesn't
  // touch the row, which may be showing something else by then.
  Alliance().AllianceGiftGetOrViewRequest(box->id(), type, {&Alliance(), opened});
}

// ---- the panel

void AllianceGiftPanel::OnCreate() {
  // These pushes mean that the server's data has changed, so the current page is asked for again.
  // The messages below only need the boxes at hand to be arranged anew.
  RefreshOn(
      {Packet(ProtoDef::PUSH_ALLIANCE_GIFT_PANEL1_COUNT), Packet(ProtoDef::PUSH_ALLIANCE_GIFT_PANEL3_COUNT),
       Packet(ProtoDef::PUSH_ALLIANCE_GIFT_PANEL3_COUNT_ADD), Packet(ProtoDef::PUSH_LOGIN_PUSH)},
      &AllianceGiftPanel::Request);
  RefreshOn({MsgDef::MSG_ALLIANCE_GIFT_TIME_OUT, MsgDef::MSG_ALLIANCE_GIFT_PANEL3_COUNT_COVER},
            &AllianceGiftPanel::ShowBoxes);
  RefreshOn({MsgDef::MSG_ALLIANCE_GIFT_PANEL1_COUNT_UPDATE, MsgDef::MSG_ALLIANCE_GIFT_PANEL3_COUNT_UPDATE,
             MsgDef::MSG_ALLIANCE_MY_RANK_UPDATE, Packet(ProtoDef::PUSH_LOGIN_PUSH)},
            &AllianceGiftPanel::ShowTips);
  // The grid is given the vector's address, so ShowBoxes refills loopData in place and then calls
  // RefreshData.
  LoopGrid->CreateScrollView<AllianceGiftPanelPanel3Item>(&loopData);
}

void AllianceGiftPanel::Show(const AllianceGiftPoints& points) {
  onShowPanel1Data = points.reply;
  // Both pages stay hidden until there is data for one of them, so nothing from an earlier showing
  // appears.
  Panel1->object->SetActive(false);
  Panel3->SetActive(false);
  baseTab->InitTab(
      "", Language::GetLang("alliance_btn_gift"),
      {{Language::GetLang("alliance_gift_1")}, {Language::GetLang("alliance_gift_3")}}, 0,
      [this](int index) { TabClick(index); }, [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
  ShowTips();
}

void AllianceGiftPanel::TabClick(int index) {
  tab = index;
  if (index != 0 || !onShowPanel1Data) return Request();
  Panel1->object->SetActive(true);
  Panel3->SetActive(false);
  Panel1->Show(std::exchange(onShowPanel1Data, nullptr));
}

// The page follows its reply.
void AllianceGiftPanel::Request() {
  auto turnTo = [this](int page) {
    Panel1->object->SetActive(page == 0);
    Panel3->SetActive(page == 1);
  };
  auto showPoints = [this, turnTo](const auto& reply) {
    if (tab != 0) return;
    turnTo(0);
    Panel1->Show(reply);
  };
  auto showBoxes = [this, turnTo](const auto& reply) {
    if (tab != 1) return;
    turnTo(1);
    isNewMember = reply->isnewmember();
    boxes.clear();
    // Each box gets a record of its own on the heap. A row that still waits for a reply keeps its
    // old record alive after boxes is cleared.
    for (const pb::AllianceBoxListInfo& box : reply->boxinfolists()) {
      boxes.push_back(std::make_shared<pb::AllianceBoxListInfo>(box));
    }
    ShowBoxes();
  };
  tab == 0 ? Alliance().GetAllianceGiftPanel1InfoRequest({this, showPoints})
           : Alliance().GetAllianceGiftPanel3InfoRequest({this, showBoxes});
}

// Those that can be opened come first, then those that are gone the soonest.
void AllianceGiftPanel::ShowBoxes() {
  if (tab != 1) return;
  using Data = AllianceGiftPanelPanel3ItemData;
  loopData.clear();
  for (const auto& box : boxes) {
    // A box that has run out stays in boxes until the next reply but is no longer listed or
    // counted.
    if (box->timeout() <= TimeUtils::GetCurrentTimeSec()) continue;
    loopData.push_back({box, Data::GetAllianceBoxListInfoType(*box, isNewMember)});
  }
  // False sorts before true, so CanGet leads even if another box ends sooner; within each group
  // the smaller timeout comes first, and equal ones keep the server's order.
  std::ranges::stable_sort(loopData, {}, [](const Data& data) {
    return std::pair(data.state != Data::CanGet, data.box->timeout());
  });
  LoopGrid->RefreshData();
  Have->SetActive(!loopData.empty());
  No->SetActive(loopData.empty());
  // Boxes that the player is too new for are listed but not counted here.
  Alliance().SetAllianceGiftPanel3Count(
      static_cast<int>(std::ranges::count(loopData, Data::CanGet, &Data::state)));
}

void AllianceGiftPanel::ShowTips() {
  // Only officers can hand out boxes, so others see no number on the first tab.
  baseTab->ShowNumber(0, Alliance().IsAtLeastR4() ? Alliance().AllianceGiftPanel1Count : 0);
  baseTab->ShowNumber(1, Alliance().AllianceGiftPanel3Count);
}

void AllianceGiftPanel::BtnHistoryClick() {
  Alliance().GetAllianceGiftHistoryRequest(
      {this, [](const auto& reply) { UIManager::Open(AllianceGiftHistory{reply}); }});
}
