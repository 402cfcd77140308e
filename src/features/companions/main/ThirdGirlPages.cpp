/*
 * Fills the five pages about the shown companion. Init of a page first sets up the shared top
 * through Base, then the page's own values, and refreshers made in OnCreate repeat parts of this
 * when the data changes. The pages find the panel above them to turn to another page or to ask
 * which one is in view. The companion comes from GirlMainPanel::ShownGirl, so she has to be chosen
 * before Init runs.
 */
#include "features/companions/main/ThirdGirlPages.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/companions/main/ThirdGirlPanel.h"
#include "player/UserResource.h"

REGISTER_COMPONENT(ThirdGirlPanelBase)
REGISTER_COMPONENT(ThirdGirlPanelPanel1)
REGISTER_COMPONENT(ThirdGirlPanelPanel2)
REGISTER_COMPONENT(ThirdGirlPanelPanel3)
REGISTER_COMPONENT(ThirdGirlPanelPanel4)
REGISTER_COMPONENT(ThirdGirlPanelPanel5)

namespace {

// The page has to lie under a ThirdGirlPanel in the scene, as the result is used without a test
// for null.
ThirdGirlPanel& PanelOf(const Component& page) {
  return *page.object->InParents<ThirdGirlPanel>();
}

bool Shows(const Component& page, ThirdGirlPanel::Page number) {
  return PanelOf(page).ShowPanel() == number;
}

// The first of what something costs.
Parameters::Price FirstOf(const sintint& cost) {
  // A level without a cost gives an empty price. Further entries are ignored: with 500 of resource
  // 1 first and 30 of resource 2 after it, the result is 1 and 500.
  if (cost.begin() == cost.end()) return {};
  return {cost.begin()->first, cost.begin()->second};
}

}  // namespace

// ---- the top

void ThirdGirlPanelBase::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE}, &ThirdGirlPanelBase::RefreshName);
}

void ThirdGirlPanelBase::Init(int newPanel) {
  panel = newPanel;
  // On the overview this button leads on to her story, on the other pages it leads back; Return
  // makes the same distinction.
  LabBtnReturn->SetText(
      Language::GetLang(panel == ThirdGirlPanel::Overview ? "hero_story" : "button_return"));
  // A companion who hasn't joined opens on this page, so there is no overview to go back to and no
  // name to change. Both buttons are therefore hidden for her.
  if (panel == ThirdGirlPanel::Profile) {
    const bool isHere = UserGirl::instance().IsHaveGirl(GirlMainPanel::ShownGirl());
    BtnChangeName->SetActive(isHere);
    BtnReturn->SetActive(isHere);
  }
  RefreshName();
}

void ThirdGirlPanelBase::RefreshName() {
  const int girl = GirlMainPanel::ShownGirl();
  // With nobody shown the id isn't above 0, and the label keeps its text.
  if (girl > 0) LabName->SetText(UserGirl::instance().GetGirlName(girl));
}

void ThirdGirlPanelBase::ChangeName() {
  GirlMainPanel::ChangeName();
}

void ThirdGirlPanelBase::Return() {
  ThirdGirlPanel& girls = PanelOf(*this);
  if (panel == ThirdGirlPanel::Overview) return girls.ShowPage(ThirdGirlPanel::Profile);
  // ShowWorn rather than ShowPage, because the model may still wear a dress that was only tried
  // on.
  girls.ShowWorn();
}

// ---- 1, an overview

void ThirdGirlPanelPanel1::OnCreate() {
  // The meetings depend on the day's counts and the rest on her data and the resources, so each
  // has its own refresher.
  Refresher::On(this, {MsgDef::MSG_DAY_COUNT_UPDATE}, &ThirdGirlPanelPanel1::RefreshMeetings);
  Refresher::On(this, {MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE},
                &ThirdGirlPanelPanel1::Refresh);
}

void ThirdGirlPanelPanel1::Init() {
  Base->Init(ThirdGirlPanel::Overview);
  Refresh();
  RefreshMeetings();
}

void ThirdGirlPanelPanel1::Refresh() {
  const int girl = GirlMainPanel::ShownGirl();
  ShowLevel(girl);
  LabPower->SetText(Text::Format(Language::GetLang("general_upgrade_panel_2"),
                                 NumberUtils::GetNumberFormatComma(UserGirl::instance().GetGirlPower(girl))));
  Love->Show(girl);
  const std::string next = UserGirl::instance().GetNextPhase(girl);
  // An empty text means that no phase follows, and the label says so instead of staying blank.
  LabUnlock->SetText(next.empty() ? Language::GetLang("girl_best_friends") : next);
}

void ThirdGirlPanelPanel1::ShowLevel(int girl) {
  const int level = UserGirl::instance().GetGirlLevel(girl), highest = UserGirl::GetGirlMaxLevel(girl);
  LabLevel->SetText(Text::Format(Language::GetLang("mail_detect_lv"), Concat(level, "/", highest)));
  auto* row = UserGirl::GetGirlLevelExcel(girl, level);
  if (!row) return;
  // At the highest level there is nothing left to pay for, so the bar is full and the cost isn't
  // read.
  if (level == highest) {
    LabSliderExp->SetText(Language::GetLang("hero_level_max"));
    return SliderExp->SetValue(1);
  }
  const auto [resource, cost] = FirstOf(row->ResourceCost);
  const int64_t held = UserResource::instance().GetResourceByType(resource);
  LabSliderExp->SetText(
      Concat(NumberUtils::GetNumberFormatComma(held), " / ", NumberUtils::GetNumberFormatComma(cost)));
  // Holding 300 of 1200 fills a quarter. Holding the cost or more fills the bar, and this also
  // keeps a cost of 0 out of the division: 0 isn't below 0, so the value is 1.
  SliderExp->SetValue(held < cost ? static_cast<float>(held) / static_cast<float>(cost) : 1);
}

void ThirdGirlPanelPanel1::RefreshMeetings() {
  const bool areLeft = UserGirl::GetGirlPaCount() > 0;
  BtnPaNormal->SetActive(areLeft);
  BtnPaGray->SetActive(!areLeft);
}

void ThirdGirlPanelPanel1::BtnExpPlusClick() {
  PanelOf(*this).ShowPage(ThirdGirlPanel::Level);
}
void ThirdGirlPanelPanel1::BtnLovePlusClick() {
  PanelOf(*this).ShowPage(ThirdGirlPanel::Gifts);
}
void ThirdGirlPanelPanel1::BtnSkinClick() {
  PanelOf(*this).ShowPage(ThirdGirlPanel::Skins);
}
void ThirdGirlPanelPanel1::BtnPaClick() {
  GirlMainPanel::Meet();
}

// ---- 2, who she is

void ThirdGirlPanelPanel2::Init() {
  const int girl = GirlMainPanel::ShownGirl();
  Base->Init(ThirdGirlPanel::Profile);
  ShowProfile(girl);
  // This is set on Init and not by a refresher; when she is won, OnWon turns from this page to the
  // overview.
  BtnLock->SetActive(!UserGirl::instance().IsHaveGirl(girl));
}

void ThirdGirlPanelPanel2::BtnLockClick() {
  GirlMainPanel::WinHer();
}

// ---- 3, her level

void ThirdGirlPanelPanel3::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE},
                &ThirdGirlPanelPanel3::RefreshUI);
}

void ThirdGirlPanelPanel3::Init() {
  Base->Init(ThirdGirlPanel::Level);
  RefreshUI();
}

void ThirdGirlPanelPanel3::RefreshUI() {
  // The refresher can call while the page lies aside. Nothing is lost by leaving then, since
  // ShowPage calls Init whenever it turns to this page.
  if (!Shows(*this, ThirdGirlPanel::Level)) return;
  girlId = GirlMainPanel::ShownGirl();
  const int level = UserGirl::instance().GetGirlLevel(girlId);
  auto* row = UserGirl::GetGirlLevelExcel(girlId, level);
  if (!row) return;
  const bool isHighest = level == UserGirl::GetGirlMaxLevel(girlId);
  TypeMax->SetActive(isHighest);
  TypeNoMax->SetActive(!isHighest);
  // The rows are made anew on each refresh, so the old ones have to go first or they would pile
  // up. Reposition comes last, when all rows are there.
  GridBuff->Clear();
  if (isHighest) {
    ShowHighest(*row);
  } else {
    ShowNext(*row);
  }
  GridBuff->Reposition();
}

void ThirdGirlPanelPanel3::ShowHighest(const ConfBeautyLevel::Item& level) {
  for (auto& [buff, value] : level.EffectBuff) GridBuff->AddItem<BuffCommon>(false)->Init(buff, value);
  LabDes->SetText(Language::GetLang("ranger_mail_panel_18"));
  BtnUpgrade->SetUsable(false);
  LabBtnUpgrade->SetText(Language::GetLang("hero_level_max"));
}

void ThirdGirlPanelPanel3::ShowNext(const ConfBeautyLevel::Item& level) {
  if (auto* next = UserGirl::GetGirlLevelExcel(girlId, level.Level + 1)) {
    for (auto& [buff, value] : next->EffectBuff) {
      // Each buff of the next level is paired with the same buff of this one, and a new buff
      // counts from 0. If this level gives buff 7 at 5 and the next gives 7 at 8 and 9 at 2, the
      // rows go from 5 to 8 and from 0 to 2.
      const auto now = std::ranges::find(level.EffectBuff, buff, [](auto& entry) { return entry.first; });
      GridBuff->AddItem<BuffCommon>(false)->Init(buff, now == level.EffectBuff.end() ? 0 : now->second, value,
                                                 "DED3C0", "76EB42");
    }
  }
  LabDes->SetText(Text::Format(Language::GetLang("ranger_mail_panel_17"), level.Level + 1));
  const auto [resource, cost] = FirstOf(level.ResourceCost);
  // Cost->Init fills in the price, and its result decides whether the button can be used. A change
  // of the resources runs this again through the refresher.
  BtnUpgrade->SetUsable(Cost->Init(resource, static_cast<int>(cost)));
  LabBtnUpgrade->SetText(Language::GetLang("ranger_mail_panel_11"));
}

void ThirdGirlPanelPanel3::BtnClick() {
  // Nothing on the page changes here; the new level shows when the update message reaches
  // RefreshUI.
  UserGirl::instance().GirlUpLevelRequest(girlId);
}

// ---- 4, gifts

void ThirdGirlPanelPanel4::Init() {
  Base->Init(ThirdGirlPanel::Gifts);
  // The base class has to be named, as a plain Init() would call this method again without end.
  GirlGiftPage::Init();
}

bool ThirdGirlPanelPanel4::IsInView() const {
  // Pages out of view stay active at the side, so the panel's page number is what tells whether
  // this one is seen.
  return Shows(*this, ThirdGirlPanel::Gifts);
}

// ---- 5, dresses

void ThirdGirlPanelPanel5::Init() {
  Base->Init(ThirdGirlPanel::Skins);
  GirlSkinPage::Init();
}

bool ThirdGirlPanelPanel5::IsInView() const {
  return Shows(*this, ThirdGirlPanel::Skins);
}

std::string ThirdGirlPanelPanel5::WaitText(const std::string& time) const {
  return Text::Format(Language::GetLang("girl_panel_73"), time);
}

void ThirdGirlPanelPanel5::GoToGifts() {
  // This lands on the overview and puts the worn dress back on the model; the gifts are one tap
  // further.
  PanelOf(*this).ShowWorn();
}
