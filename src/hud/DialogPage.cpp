/*
 * Turns a table of names and functions into a grid of buttons when the page is first shown. A tap
 * leads to Open, which looks the name up in the same table and calls its function, and most of
 * these hand sample data straight to one dialog or toast. Where a dialog wants an action for its
 * confirmation, it gets Answered, whose toast shows that the callback came. A new sample needs no
 * more than a new row in the table.
 */
#include "hud/DialogPage.h"

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/files/Preferences.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "player/Rewards.h"
#include "player/UserQueue.h"
#include "player/dialogs/ConfirmBuyVipShopPanel.h"
#include "player/dialogs/ConfirmPanelProp.h"
#include "player/dialogs/ConfirmUseItemToResPanel.h"
#include "player/dialogs/ResourceLackPanel.h"
#include "player/rewards/DestroyMonsterBuildingResult.h"
#include "player/rewards/GetRewardOnlyOnePanel.h"
#include "player/rewards/ResFly.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "startup/AlertPanel.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/dialogs/ConfirmPanelPropCommon.h"
#include "ui/dialogs/ConfirmPanelTwoBtn.h"
#include "ui/dialogs/NetConfirmPanel.h"
#include "ui/toasts/UILogPanel.h"
#include "ui/waiting/Indicator.h"

REGISTER_COMPONENT(DialogPage)

namespace {

std::string T(std::string_view key) {
  return Language::GetLang(key);
}

void Answered() {
  UIManager::ShowLog("OK");
}

void SwitchLanguage() {
  // Chinese turns into English, and whatever else is set turns into Chinese. The choice is stored
  // as the enum's number in decimal text.
  bool isChinese = Language::instance().Type() == LanguageType::CN;
  Preferences::SetString("LanguageType",
                         std::to_string(static_cast<int>(isChinese ? LanguageType::EN : LanguageType::CN)));
  Language::instance().RefreshMyDict();
}

void OpenPage(const char* name) {
  // Static, so that a page's descriptor outlives this call. A map doesn't move its elements, and
  // emplace leaves an existing one alone, so a page that is opened twice gets the same descriptor
  // both times.
  static std::map<std::string, UIDataInfo> pages;
  UIDataInfo& page = pages.emplace(name, UIDataInfo(name, true)).first->second;
  page.backPNGName = "uibg_common";
  UIManager::instance().OpenUI(page);
}

pb::RewardMsg SomeRewards() {
  pb::RewardMsg rewards;
  for (int id : {1000000, 1000001, 1020101, 1040005, 1131011, 1040007, 1530100}) {
    pb::ItemSpecMsg& item = *rewards.add_itemlist();
    item.set_itemid(id);
    // The last two digits of the id make the counts differ: 1000001 gives 1 * 150 + 1 = 151, and
    // 1040007 gives 1051. The added 1 keeps an id that ends in 00 from having a count of zero.
    item.set_itemcount(id % 100 * 150 + 1);
  }
  return rewards;
}

// A builder's work of an hour and a half, and some items to shorten it.
void ShowSpeedUp() {
  pb::UserQueueMsg work;
  work.set_qid(1);
  work.set_type(UserQueue::BUILDING);
  // It began half an hour ago and ends in an hour and a half: 1800 + 5400 = 7200 seconds in all, a
  // quarter of them over.
  work.set_starttime(TimeUtils::GetCurrentTimeSec() - 1800);
  work.set_finishtime(TimeUtils::GetCurrentTimeSec() + 5400);
  work.set_endtime(work.finishtime());
  // The panel gets the work as UserQueue holds it, so it is put in there first and then fetched by
  // the same id, 1.
  UserQueue::instance().QueueUpdate(work);
  UIManager::Open(QueueToSpeedUp{UserQueue::instance().GetQueueById(1), Answered});
}

// The notice of the start-up, which is no panel of the manager's.
void ShowNotice() {
  SceneObject* shown = Layout::Create("AlertPanel", UIManager::instance()._2DParent());
  AlertVO notice;
  notice.title = T("corfirm_1");
  notice.content = T("corfirm_5") + '\n' + T("wall_destory_tip");
  notice.confirm = T("button_confirm");
  notice.cancel = T("button_cancel");
  notice.displayCancel = true;
  notice.time = 3600;
  shown->Get<AlertPanel>()->Show(notice);
}

// By a descriptor of its own, since the connection closes its waiting panels whenever it waits for nothing.
void ShowForAWhile(const UIDataInfo& panel) {
  // Keyed by the address of the shared descriptor, so each has one copy here, made at the first
  // call. The copy has to stay alive after the return, for the close that comes later.
  static std::map<const UIDataInfo*, UIDataInfo> shown;
  UIDataInfo& own = shown.emplace(&panel, panel).first->second;
  UIManager::instance().OpenUI(own);
  UIManager::instance().CloseUI(own, 3);
}

// The name is the object's name, the caption and the key for Open at once, so it should be unique:
// Open calls every row that matches. The functions are plain pointers, so a lambda here can't
// capture anything.
constexpr struct {
  const char* name;
  void (*open)();
} kSamples[] = {
    {"Language", SwitchLanguage},
    {"Confirm", [] { ConfirmPanel::OpenConfirmPanel(Answered, T("corfirm_1"), T("wall_destory_tip")); }},
    {"Cost",
     [] {
       ConfirmPanel::OpenConfirmPanel(Answered, T("corfirm_1"), Text::Format(T("queueSpeedUp_5"), 12),
                                      T("queueSpeedUp_1"), 1250, "icon_res_gold");
     }},
    {"Info", [] { ConfirmPanel::OpenConfirmInfoPanel(T("corfirm_1"), T("corfirm_5")); }},
    {"TwoButtons",
     [] {
       ConfirmPanelTwoBtn::OpenConfirmPanelTwoBtn(Answered, {}, T("corfirm_4"), T("corfirm_5"),
                                                  T("corfirm_6"), T("button_cancel"));
     }},
    {"GoldPrice",
     [] { ConfirmPanelPropCommon::OpenConfirmPanelProp(Answered, T("corfirm_1"), T("corfirm_5"), 12000); }},
    {"Network", [] { NetConfirmPanel::OpenConfirmPanel(Answered, T("neterror"), T("check.network")); }},
    {"Quit", [] { UIManager::instance().OpenUI(UIConst::BackButtonConfirmPanel); }},
    {"Toast", [] { UIManager::ShowLog(T("push_equip_tip")); }},
    {"LongToast",
     [] { UIManager::ShowLog(T("corfirm_5") + ' ' + T("wall_destory_tip") + ' ' + T("push_equip_tip")); }},
    {"Power", [] { UILogPanel::ShowPowerChange(12345); }},
    {"Experience", [] { UILogPanel::ShowExpChange(250); }},
    {"Well", [] { UILogPanel::ShowWellItemAni(1000001, 5000, 3); }},
    {"Icons", [] { OpenPage("IconPage"); }},
    {"Recall",
     [] {
       UIManager::Open(
           MarchItemToSpend{Answered, T("march_accelerate_title"), T("confirm_buy_item"), 1, 1040005});
     }},
    {"SpendGold",
     [] {
       UIManager::instance().OpenUI(UIConst::spendGoldPanel, {Answered, int64_t{12000}, Action()});
     }},
    {"Buy",
     [] {
       // The first goods of the shop's configuration will do; if it has none, the button does
       // nothing.
       auto& goods = ConfigLoader::Get<ConfShop>().dict;
       if (!goods.empty())
         ConfirmBuyVipShopPanel::OpenConfirmPanelByShop([](int) { Answered(); }, *goods.begin(), 99);
     }},
    {"UseItems",
     [] {
       // The callback is handed a number, which Answered has no use for, so a lambda drops it.
       UIManager::Open(ItemsToUse{[](int) { Answered(); }, T("mainCity_buyanduse"), 1040006, 50, 3});
     }},
    {"Lack",
     [] {
       UIManager::Open(LackForAction{Answered, {{1000001, 52000}, {1000004, 1250}}, {{1040006, 3}}, 340});
     }},
    {"Preview", [] { UIManager::Open(RewardPreview{Rewards::GetRewardMsgToDictionary(SomeRewards())}); }},
    {"Rewards", [] { Rewards::ShowRewardWindow(SomeRewards()); }},
    {"OneReward", [] { UIManager::Open(OneReward{SomeRewards()}); }},
    {"Destroyed",
     [] {
       pb::MultiInt32Resp reply;
       reply.add_params(1);
       *reply.mutable_itemlist() = SomeRewards().itemlist();
       UIManager::Open(MonsterBuildingResult{reply});
     }},
    {"SpeedUp", ShowSpeedUp},
    {"Notice", ShowNotice},
    {"Connecting", [] { ShowForAWhile(UIConst::waitingPanel); }},
    {"Waiting", [] { ShowForAWhile(UIConst::UIRecieveWaitPanel); }},
};

}  // namespace

void DialogPage::OnShow(const Args&) {
  // The page may be shown again with its buttons still there. More than one child means that the
  // grid has been filled, and a second pass would double every button.
  if (grid->object->ChildCount() > 1) return;
  for (auto& sample : kSamples) {
    SceneObject* shown = button->Copy(grid->object);
    shown->SetName(sample.name);
    shown->SetActive(true);
    shown->InChildren<Label>()->SetText(sample.name);
    // The reference to the sample stays valid for as long as the button lives, since the table is
    // static.
    shown->Get<Button>()->onClick.Add(this, [this, &sample] { Open(sample.name); });
  }
  grid->Reposition();
  // Like the buttons, this is done at the first show only, because of the early return above.
  for (int type : {ResFly::Item, ResFly::Power}) ResFly::InTargetPool(type, bag);
}

void DialogPage::Open(const std::string& name) {
  // Compares the whole text, case included. A name that isn't in the table opens nothing and
  // reports nothing.
  for (auto& sample : kSamples) {
    if (name == sample.name) sample.open();
  }
}
