/*
 * Runs three panels in which the lord changes his name, his motto and his portrait. Each fills
 * itself from his current message in OnShow and sends its change through UserGeneral. They learn
 * of the result in different ways: the name panel follows each update of the lord, the motto panel
 * closes from its request's callback, and the portrait panel closes when an update brings another
 * portrait.
 */
#include "features/hero/GeneralChangePanels.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/HeroTables.h"
#include "data/tables/ShopTables.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "features/hero/UserGeneral.h"
#include "features/hero/UserHero.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GeneralRenamePanel)
REGISTER_COMPONENT(GeneralChangeCatchPanel)
REGISTER_COMPONENT(GeneralChangeImagePanel)
REGISTER_COMPONENT(GeneralChangeImagePanelItem)

namespace {

const pb::UserGeneralMsg& Lord() {
  return UserGeneral::instance().UserGeneralMsg();
}

bool HasSlash(const std::string& text) {
  return text.find_first_of("/\\") != std::string::npos;
}

// A photo that has no hero row counts as the default portrait. myHero and the later check both go
// through here, so they compare like with like.
int ShownHero() {
  return ConfigLoader::Row<ConfHero>(Lord().photo()) ? Lord().photo() : Looks::playerDefaultPhoto;
}

bool MayShow(int heroId) {
  return heroId == Looks::playerDefaultPhoto || UserHero::instance().ContainHeroID(heroId);
}

}  // namespace

// ---- his name

void GeneralRenamePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERGENERAL_UPDATE}, &GeneralRenamePanel::OnRecvUserGeneralUpdate);
}

void GeneralRenamePanel::OnRecvUserGeneralUpdate() {
  Follow(Lord().name());
}

void GeneralRenamePanel::OnShow(const Args&) {
  Photo->Init(Lord());
  Begin(ITEM_ID, Lord().name(), Lord().name());
}

void GeneralRenamePanel::Rename(const std::string& name, bool isForGold) {
  UserGeneral::instance().GeneralChangeNameRequest(name, ITEM_ID, isForGold);
}

// ---- his motto

void GeneralChangeCatchPanel::OnShow(const Args&) {
  Input->SetText(Lord().signature());
}

void GeneralChangeCatchPanel::BtnClick() {
  constexpr int kLongest = 128;
  const std::string& motto = Input->Text();
  // A motto of exactly 128 still passes; 129 is refused and the panel stays open with the text in
  // it.
  if (Text::Length(motto) > kLongest) return UIManager::Tell("general_panel_25");
  if (HasSlash(motto)) return UIManager::Tell("general_panel_27");
  UserGeneral::instance().GeneralChangeCatchRequest(motto, {this, [this] { CloseSelf(); }});
}

// ---- his portrait

void GeneralChangeImagePanel::OnCreate() {
  Listen(MsgDef::MSG_USERGENERAL_UPDATE, &GeneralChangeImagePanel::OnRecvUserGeneralUpdate);
}

void GeneralChangeImagePanel::OnShow(const Args&) {
  // Kept as the portrait at opening, against which later updates are compared.
  myHero = ShownHero();
  GeneralPhoto->Init(Lord());
  LabName->SetText(Lord().name());

  // Those that he may choose come first.
  std::vector<int> choices{Looks::playerDefaultPhoto}, others;
  // With heroes 1, 2 and 3 in the table, of whom he has only 2, the grid shows the default
  // portrait, then 2, 1, 3.
  for (const ConfHero::Item& hero : ConfigLoader::Get<ConfHero>().dict) {
    (MayShow(hero.Id) ? choices : others).push_back(hero.Id);
  }
  choices.insert(choices.end(), others.begin(), others.end());
  Grid->Clear();
  for (int id : choices) {
    Grid->AddItem<GeneralChangeImagePanelItem>(false)->Init(id, id == myHero,
                                                            [this](int heroId) { Preview(heroId); });
  }
  Grid->Reposition();
  Grid->object->InParents<ScrollView>()->ResetPosition();
  Preview(myHero);
}

// Much changes a lord; only his new portrait ends the choice.
void GeneralChangeImagePanel::OnRecvUserGeneralUpdate(const Message&) {
  if (ShownHero() != myHero) CloseSelf();
}

void GeneralChangeImagePanel::Preview(int heroId) {
  showHero = heroId;
  CenterImage->Init(showHero, BaseDepth() + 3);
  // A hero he lacks hides the button and shows the notice instead. His present portrait leaves the
  // button in view but unusable, so no request is sent that would change nothing.
  Button->SetActive(MayShow(showHero));
  Button->SetUsable(showHero != myHero);
  LabNoHero->SetActive(!MayShow(showHero));
}

void GeneralChangeImagePanel::BtnClick() {
  // The panel is not closed here; the update that brings the new portrait does that.
  UserGeneral::instance().GeneralChangePhotoRequest(showHero);
}

void GeneralChangeImagePanelItem::Init(int newHeroId, bool isSelected,
                                       std::function<void(int heroId)> newAction) {
  heroId = newHeroId;
  action = std::move(newAction);
  GeneralPhoto->Init(heroId, "", 0);
  constexpr float kGrey = 0.45f;
  GeneralPhoto->SetTint(MayShow(heroId) ? Color() : Color{kGrey, kGrey, kGrey, 1});
  auto* hero = ConfigLoader::Row<ConfHero>(heroId);
  // An id without a hero row takes the name of the default portrait.
  LabName->SetText(hero ? Language::GetLang(hero->Name) : Language::GetLang("player_icon_default"));
  Toggle->SetValue(isSelected);
}
