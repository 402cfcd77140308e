/*
 * Fills the tabbed pages, leaning on the shared bases for roses, dresses and the profile, while
 * the star page is done wholly here. Init and the messages heard both lead to RefreshUI, which
 * asks GirlMainPanel anew who is on display. Clicks change nothing on the page themselves: they
 * send a request or hand over to the panel.
 */
#include "features/companions/tabbed/NewGirlPages.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/widgets/Opacity.h"
#include "features/companions/UserGirl.h"
#include "features/companions/tabbed/NewGirlPanel.h"
#include "player/UserBuff.h"

REGISTER_COMPONENT(NewGirlPanelPanel1)
REGISTER_COMPONENT(NewGirlPanelPanel2Item)
REGISTER_COMPONENT(NewGirlPanelPanel2)
REGISTER_COMPONENT(NewGirlPanelPanel3)
REGISTER_COMPONENT(NewGirlPanelPanel4)

// ---- stars

void NewGirlPanelPanel2Item::Init(int girlId, int skillId, const GirlSkill& girlSkill) {
  auto* row = ConfigLoader::Row<ConfBeautySkill>(skillId);
  if (!row) return;
  const bool isActive = UserGirl::instance().IsSkillActive(girlId, skillId);
  for (Label* label : {LabName, LabValue}) label->SetColor(Color::Rgb(isActive ? 0xFCE1AC : 0xCCCCCC));
  SetOpacity(object, isActive ? 1 : 0.6f);
  // Only the first buff of a skill is shown; a skill without one leaves the texts alone.
  if (row->EffectBuff.begin() == row->EffectBuff.end()) return;
  const auto& [buff, value] = *row->EffectBuff.begin();
  const UserBuff::Content content = UserBuff::GetBuffContent(buff, value, true, true);
  // Formatted twice: the stars needed go into the inner text, which then joins the buff's name in
  // the caption.
  LabName->SetText(Text::Format(Language::GetLang("common_caption"),
                                Text::Format(Language::GetLang("hero_star_tip"), girlSkill.Need),
                                content.name));
  LabValue->SetText(content.value);
}

void NewGirlPanelPanel2::OnCreate() {
  Refresher::On(this,
                {MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE, MsgDef::MSG_GIRL_SHOW_GIRL_CHANGE,
                 MsgDef::MSG_GIRL_USERGIRLEQUIP_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE},
                &NewGirlPanelPanel2::RefreshUI);
}

void NewGirlPanelPanel2::RefreshUI() {
  const UserGirl& girls = UserGirl::instance();
  showGirl = GirlMainPanel::ShownGirl();
  const int star = girls.GetGirlStar(showGirl);
  // With 3 stars, indices 0, 1 and 2 are lit. The grid is laid out afterwards, for the lit ones.
  for (size_t i = 0; i < Stars.size(); ++i) Stars[i]->SetActive(static_cast<int>(i) < star);
  GridStar->Reposition();
  Grid->Clear();
  for (const auto& [id, skill] : girls.GetGirlStarSkill(showGirl))
    Grid->AddItem<NewGirlPanelPanel2Item>(false)->Init(showGirl, id, skill);
  Grid->Reposition();
  HaveGirl->SetActive(girls.IsHaveGirl(showGirl));
  if (!girls.IsHaveGirl(showGirl)) return;
  const bool isHighest = star >= UserGirl::MAX_STAR;
  Max->SetActive(isHighest);
  NoMax->SetActive(!isHighest);
  LabBtnStar->SetText(Language::GetLang(isHighest ? "girl_panel_14" : "girl_panel_13"));
  // At the highest star ShowCost must not run, since its index would lie past the last price.
  if (isHighest) {
    BtnStar->SetUsable(false);
  } else {
    ShowCost(star);
  }
}

// StarCost lists one price for each star, separated by commas, and the present star is the index
// of the next price: at 2 stars the third is taken. A list of any other length is ignored, and a
// price that can't be read counts as 0.
void NewGirlPanelPanel2::ShowCost(int star) {
  auto* row = ConfigLoader::Row<ConfBeauty>(showGirl);
  const auto costs = row ? Text::Split(row->StarCost, ',') : std::vector<std::string_view>();
  if (costs.size() != UserGirl::MAX_STAR) return;
  BtnStar->SetUsable(CostResItemMore->Init(UserGirl::kStarCoin, Text::Parse<int>(costs[star]).value_or(0)));
}

void NewGirlPanelPanel2::BtnStarClick() {
  UserGirl::instance().GirlUpStarRequest(showGirl);
}

// ---- dresses

void NewGirlPanelPanel3::GoToGifts() {
  // Needs a NewGirlPanel among the parents.
  object->InParents<NewGirlPanel>()->ShowPanel1();
}

// ---- who she is

void NewGirlPanelPanel4::OnCreate() {
  // The day count is heard because the meetings left decide which button shows.
  Refresher::On(this,
                {MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE, MsgDef::MSG_GIRL_SHOW_GIRL_CHANGE,
                 MsgDef::MSG_DAY_COUNT_UPDATE},
                &NewGirlPanelPanel4::RefreshUI);
}

void NewGirlPanelPanel4::RefreshUI() {
  showGirl = GirlMainPanel::ShownGirl();
  if (!ConfigLoader::Row<ConfBeauty>(showGirl)) return;
  ShowProfile(showGirl);
  const bool isHere = UserGirl::instance().IsHaveGirl(showGirl), areLeft = UserGirl::GetGirlPaCount() > 0;
  // At most one of the two shows, and neither for a companion the player doesn't have.
  BtnPaNormal->SetActive(isHere && areLeft);
  BtnPaGray->SetActive(isHere && !areLeft);
}

void NewGirlPanelPanel4::BtnPaClick() {
  GirlMainPanel::Meet();
}
