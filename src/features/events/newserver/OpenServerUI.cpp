/*
 * Draws the event page with its day tabs, kind tabs and task list, the chests along the points
 * bar, and the panel that opens for one chest. Progress is read from the record of
 * OpenServerManager: requests go out from here, and the messages subscribed to in OnCreate make
 * the page and the chest panel redraw from that record. It is null before the first answer and
 * after a new login, so the redrawing methods test for it. ShowDay builds the kind tabs that
 * ShowTasks then numbers, and PartsOf decides what a chest gives for the glow, the marks and the
 * claim alike.
 */
#include "features/events/newserver/OpenServerUI.h"

#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/hero/UserGeneral.h"
#include "features/hero/UserHero.h"
#include "player/widgets/ShowGoods.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(OpenSeverItem)
REGISTER_COMPONENT(OpenServerBox)
REGISTER_COMPONENT(OpenServerUI)
REGISTER_COMPONENT(OpenServerExchangeUI)

namespace {

OpenServerManager& Manager() {
  return OpenServerManager::instance();
}

const EventPage page{{.templateId = OpenServerManager::kEvent,
                      .templatepath = "OpenServerUI",
                      .introPath = "EventIntroUI",
                      .ask = [](const ActivityPointer&) { Manager().ReqOpenServerInfo(); },
                      .panels = {&UIConst::openServerExchagePanel, &UIConst::openServerExchangeList}}};

// The level alone is not enough: an inactive VIP of level 8 fails a row whose VipLimit is 3.
bool IsVipEnough(const ConfSevenDayReward::Item& row) {
  const UserGeneral& lord = UserGeneral::instance();
  return lord.IsVipActive() && lord.UserGeneralMsg().viplevel() >= row.VipLimit;
}

}  // namespace

// ---- tasks

void OpenSeverItem::Show(const OpenServerEventVO& task) {
  lblDesc->SetText(task.Desc());
  LabPoint->SetText(Concat('+', task.item->Score));
  RewardAmount::Fill(*rewards, task.item->Reward);
  // At most one of the three shows; a task in state NONE for which HasGoTo is false shows none.
  btnGet->SetActive(task.state == OpenServerEventVO::CAN);
  btnGo->SetActive(task.state == OpenServerEventVO::NONE && task.HasGoTo());
  claimed->SetActive(task.state == OpenServerEventVO::GOT);
}

void OpenSeverItem::OnClickReward() {
  if (IsIndexExit() && ActivityManager::StillRuns(OpenServerManager::kEvent))
    Manager().ReqOpenServerReward(m_datas.At<OpenServerEventVO>(m_index).item->Id);
}

void OpenSeverItem::OnClickGOTO() {
  // GoTo runs on a copy, so the list may change during the call without pulling the task from
  // under it.
  if (IsIndexExit()) OpenServerEventVO(m_datas.At<OpenServerEventVO>(m_index)).GoTo();
}

// ---- chests

void OpenServerBox::Init(const ConfSevenDayReward::Item& newRow) {
  row = &newRow;
  label->SetText(Text::Grouped(row->Score));
  // Reads the record untested, which holds because ShowUI returns before calling this when there
  // is none.
  icon->SetSprite(Manager().Record()->StateOf(row->Id) == OpenServerVO::Nothing ? "chest_04" : "chest_05");
  effect->SetActive(OpenServerExchangeUI::PartsOf(*row) != 0);
}

void OpenServerBox::OnClick() {
  if (row) UIManager::Open(OpenServerChest{row->Id});
}

// Builds a bit mask of Parts. With enough points, an untouched chest gives Free | Vip = 3 to a
// sufficient VIP and 1 to others; once the free part is taken, the VIP gets 2 and others 0. Too
// few points or no record give 0.
int OpenServerExchangeUI::PartsOf(const ConfSevenDayReward::Item& row) {
  const auto& record = Manager().Record();
  if (!record || record->info.point() < row.Score) return 0;
  const OpenServerVO::Box state = record->StateOf(row.Id);
  return (state == OpenServerVO::Nothing ? OpenServerManager::Free : 0) |
         (state != OpenServerVO::AllTaken && IsVipEnough(row) ? OpenServerManager::Vip : 0);
}

void OpenServerExchangeUI::OnCreate() {
  RefreshOn({MsgDef::MSG_ACTIVITY_LOAD_OPEN_SERVER, MsgDef::MSG_USERGENERAL_UPDATE},
            &OpenServerExchangeUI::ShowState);
}

void OpenServerExchangeUI::Show(const OpenServerChest& chest) {
  row = ConfigLoader::Row<ConfSevenDayReward>(chest.id);
  if (!row) return CloseSelf();
  title->SetText(Text::Format(Language::GetLang("open_server_chest"), row->Score));
  vipTitle->SetText(Text::Format(Language::GetLang("open_server_vip"), row->VipLimit));
  ShowGoods(*free, row->FreeReward);
  ShowGoods(*vip, row->Reward);
  ShowState();
}

void OpenServerExchangeUI::ShowState() {
  if (!row) return;
  const int parts = PartsOf(*row);
  const auto& record = Manager().Record();
  const auto state = record ? record->StateOf(row->Id) : OpenServerVO::Nothing;
  auto mark = [&](Image& image, OpenServerManager::Parts part, bool isTaken) {
    // A part that can be taken now carries no mark. After FreeTaken with a sufficient VIP, parts
    // is 2: the free side gets the check and the VIP side stays bare.
    image.SetActive(isTaken || !(parts & part));
    image.SetSprite(isTaken ? "check" : "lock");
  };
  mark(*freeMark, OpenServerManager::Free, state != OpenServerVO::Nothing);
  mark(*vipMark, OpenServerManager::Vip, state == OpenServerVO::AllTaken);
  vipNote->SetActive(state != OpenServerVO::AllTaken && !UserGeneral::instance().IsVipActive());
  btnTake->SetUsable(parts != 0);
}

void OpenServerExchangeUI::BtnCanClick() {
  // The parts are worked out anew at the click, so the request follows the state of that moment,
  // not of the last drawing.
  if (row && ActivityManager::StillRuns(OpenServerManager::kEvent))
    Manager().OpenBoxRequest(row->Id, PartsOf(*row));
}

void OpenServerExchangeUI::BtnCanNotClick() {
  UIManager::instance().OpenUI(UIConst::VipPanel);
}

// ---- the page

void OpenServerUI::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_USERHERO_UPDATE}, &OpenServerUI::RefreshHero);
  Refresher::On(this, {MsgDef::MSG_ACTIVITY_LOAD_OPEN_SERVER, MsgDef::MSG_USERGENERAL_UPDATE},
                &OpenServerUI::ShowUI);
  // The list gets the address of tasks, so ShowTasks must refill this same vector and then call
  // RefreshData.
  listView->CreateScrollView<OpenSeverItem>(&tasks);
}

void OpenServerUI::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  Manager().ReqOpenServerInfo();
  RefreshHero();
}

// The newest day is chosen first, in each round.
void OpenServerUI::ShowUI() {
  const auto& record = Manager().Record();
  if (!record) return;
  const auto& rows = ConfigLoader::Get<ConfSevenDayReward>().dict;
  int most = 1;
  size_t place = 0;
  for (const auto& row : rows) most = std::max(most, row.Score);
  for (const auto& row : rows) {
    if (place >= boxes.size()) break;
    // Each stands where the bar reaches its points.
    const float part = static_cast<float>(row.Score) / static_cast<float>(most) - 0.5f;
    // With most at 1000 and a bar 800 wide, a Score of 250 gives part -0.25 and x -200, and the
    // highest Score lands at +400.
    boxes[place]->object->SetLocalPosition({part * static_cast<float>(progress->Width()), 0, 0});
    boxes[place++]->Init(row);
  }
  lblPoint->SetText(PartOf(record->info.point(), most));
  progress->SetPart(record->info.point(), most);
  // The exchange stores the new start while comparing the old one, so the tabs are built once per
  // round and later refreshes keep the day the player chose.
  if (std::exchange(round, record->startTime) != record->startTime) {
    day = record->unlockIndex();
    std::vector<BaseSimpleTabItemData> days;
    for (int i = 1; i <= OpenServerManager::kDays; ++i) {
      days.push_back({Text::Format(Language::GetLang("open_server_day"), i)});
    }
    openTab->InitTab(days, day, [this](int index) { ShowDay(index); });
  }
  // Comes after InitTab, since it looks the tabs up by index. Here days count from 0, while
  // HaveReward counts from 1.
  for (int i = 0; i < OpenServerManager::kDays; ++i) {
    const bool isUnlocked = i <= record->unlockIndex();
    openTab->ShowNumber(i, isUnlocked && record->HaveReward(i + 1));
    openTab->GetTabByIndex(i)->Get<Widget>()->SetAlpha(isUnlocked ? 1 : 0.5f);
  }
  ShowTasks();
  ShowVip();
  SecUpdate();
}

void OpenServerUI::RefreshHero() {
  const int heroId = Parameters::Int("EventSevenDayHero", 0);
  auto* row = ConfigLoader::Row<ConfHero>(heroId);
  const HeroRecord hero = row ? UserHero::instance().GetData(heroId) : nullptr;
  HeroModelNode->SetActive(row != nullptr);
  HeroHave->SetActive(hero && hero->IsOwned());
  HeroNo->SetActive(hero && !hero->IsOwned());
  heroName->SetText(row ? Language::GetLang(row->Name) : "");
  if (!hero) return;
  HeroModelNode->Init(heroId, object->InParents<Panel>()->Depth() + 1);
  LabHeroCount->SetText(hero->GetDebrisStr());
}

void OpenServerUI::ShowVip() {
  const UserGeneral& lord = UserGeneral::instance();
  const int level = lord.IsVipActive() ? lord.UserGeneralMsg().viplevel() : 0;
  vipLabelB->SetActive(level >= 10);
  // Level 12 gives vip_1 here and vip_2 in the second image; level 7 gives vip_7 alone, and an
  // inactive VIP vip_0.
  vipLabelA->SetSprite(Concat("vip_", level >= 10 ? level / 10 : level));
  if (level >= 10) vipLabelB->SetSprite(Concat("vip_", level % 10));
}

void OpenServerUI::OpenVipPanel() {
  UIManager::instance().OpenUI(UIConst::VipPanel);
}
void OpenServerUI::OpenHero() {
  UIManager::instance().OpenUI(UIConst::heroPanel);
}
void OpenServerUI::OpenExchange() {
  UIManager::instance().OpenUI(UIConst::openServerExchangeList);
}

void OpenServerUI::ShowDay(int index) {
  const auto& record = Manager().Record();
  if (!record) return;
  // day still holds the earlier choice, as it is assigned only after this test, so the tab can be
  // set back to it if that day is unlocked.
  if (index > record->unlockIndex()) {
    UIManager::Tell("common.activity.unstart");
    if (day <= record->unlockIndex()) openTab->SetTab(day);
    return;
  }
  day = index;
  std::vector<BaseSimpleTabItemData> kinds;
  for (const OpenServerEventVO& task : record->eventList) {
    // A task adds a tab only when its Tab is the next number. Tabs in the order 1, 1, 2, 1, 3 give
    // three kinds; a 3 that comes before the first 2 is passed over.
    if (task.item->Day != day + 1 || task.item->Tab != std::ssize(kinds) + 1) continue;
    kinds.push_back({Language::GetLang(task.item->TabName)});
  }
  tab = 0;
  subTab->InitTab(kinds, 0, [this](int kind) {
    tab = kind;
    ShowTasks();
  });
  ShowTasks();  // of the first kind, which may have been chosen before
}

void OpenServerUI::ShowTasks() {
  if (!Manager().Record()) return Manager().ReqOpenServerInfo();  // a new login has cleared it
  for (int kind = 0; subTab->GetTabByIndex(kind); ++kind) {
    subTab->ShowNumber(kind, Manager().Record()->HaveReward(day + 1, kind + 1));
  }
  tasks = Manager().Record()->TasksOf(day + 1, tab + 1);
  listView->RefreshData();
}

void OpenServerUI::SecUpdate() {
  if (Manager().Record()) lblDuration->SetText(TimeUtils::GetDDHHMMSS(Manager().Record()->leftTime()));
}
