/*
 * Runs the three pages shared by the companion panels: gifts of roses, dresses and the profile. A
 * gift goes from a button to Give, through the card game, and comes back as a message that
 * OnSendRose turns into a request; later messages play the effect and show the affection won. The
 * dress page keeps the dress worn apart from the one looked at, and RefreshItem has to set both
 * before RefreshInfo and SecUpdate read them. UseCards must come before the gift page's OnCreate,
 * which writes into the game.
 */
#include "features/companions/shared/GirlPages.h"

#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "core/time/CoroutineTool.h"
#include "data/ConfigLoader.h"
#include "features/companions/UserGirl.h"
#include "features/companions/shared/GirlMainPanel.h"
#include "features/shop/store/UserPurchase.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(GirlGiftPage)
REGISTER_COMPONENT(GirlSkinPage)
REGISTER_COMPONENT(GirlProfilePage)

namespace {

int64_t Roses() {
  return UserResource::instance().GetResourceByType(UserGirl::kRose);
}

// How a dress is won or bought, or that it was hers from the start.
std::string OriginOf(const GirlSkin& skin) {
  // DEFAULT leaves the switch for the closing return, which also catches a value outside the
  // three.
  switch (skin.Origin) {
    case GirlSkin::RECHARGE:
      return Language::GetLang("girl_panel_63");
    case GirlSkin::LOVE:
      return Text::Format(Language::GetLang("girl_panel_62"), skin.Need);
    case GirlSkin::DEFAULT:
      break;
  }
  return Language::GetLang("girl_panel_65");
}

}  // namespace

// ---- roses

void GirlGiftPage::UseCards(GirlPokerGame* game, SceneObject* area, SceneObject* arrow) {
  girlPokerGame = game;
  pokerGameobject = area;
  BtnDisplay = arrow;
}

void GirlGiftPage::OnCreate() {
  Refresher::On(this,
                {MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE, MsgDef::MSG_GIRL_SHOW_GIRL_CHANGE,
                 MsgDef::MSG_USERRESOURCE_UPDATE},
                &GirlGiftPage::RefreshUI);
  girlPokerGame->btnGirlFlow = Btn1GiveGift->object;
  girlPokerGame->btnGirl2Flow = Btn5GiveGift->object;
  girlPokerGame->btnDisplay = BtnDisplay;
  WhileShown::Listen(this, Packet(ProtoDef::GIRL_SEND_ROSE), &GirlGiftPage::PlayEffect);
  WhileShown::Listen(this, MsgDef::MSG_GIRL_SEND_FLOWR, &GirlGiftPage::OnSendRose);
  WhileShown::Listen(this, MsgDef::MSG_GIRL_SEND_ROSE, &GirlGiftPage::OnRecvSendRose);
}

void GirlGiftPage::OnDisable() {
  // The game's area lies outside this page, so it wouldn't vanish along with it.
  pokerGameobject->SetActive(false);
}

void GirlGiftPage::RefreshUI() {
  if (!IsInView()) return;
  // Compared before showGirl is overwritten. It starts at 0, so the first companion counts as
  // another one too.
  const bool isOther = showGirl != GirlMainPanel::ShownGirl();
  showGirl = GirlMainPanel::ShownGirl();
  auto* row = ConfigLoader::Row<ConfBeauty>(showGirl);
  if (!row) return;
  Love->Show(showGirl);
  ShowSkills();
  if (isOther) {
    // The new skill rows are laid out before the scroll goes back to the start. A refresh for the
    // same companion keeps the player's place.
    Widget::ArrangePending();
    ScrollView->ResetPosition();
  }

  const bool isHere = UserGirl::instance().IsHaveGirl(showGirl);
  // Switching off and on again ends a game only when the companion changed; for the same one the
  // area just stays on.
  if (isOther) pokerGameobject->SetActive(false);  // a game for another one is over
  pokerGameobject->SetActive(isHere);
  if (!isHere) return;
  // Roses are taken until affection reaches the row's maximum. With 3 roses and affection below
  // it, the button for one is usable and the button for five isn't.
  const bool wantsMore = UserGirl::instance().GetGirlLove(showGirl) < row->MaxAffection;
  Btn1GiveGift->SetUsable(wantsMore && Roses() >= 1);
  Btn5GiveGift->SetUsable(wantsMore && Roses() >= 5);
}

void GirlGiftPage::ShowSkills() {
  const UserGirl::Skills skills = UserGirl::instance().GetGirlLoveSkill(showGirl);
  Grid->Clear();
  size_t place = 0;
  for (auto& [id, skill] : skills) {
    // The last argument marks the final skill: of three, place runs 1, 2, 3 and only the third
    // gets true.
    Grid->AddItem<NewGirlPanelPanel1Item>(false)->Init(showGirl, id, skill, ++place == skills.size());
  }
  Grid->Reposition();
}

// The game decides how much they please her. They are given once it is over.
void GirlGiftPage::Give(int roses) {
  if (!UserGirl::instance().IsHaveGirl(showGirl)) return UIManager::Tell("girl_panel_50");
  if (Roses() < roses) return GoldPrices::BuyResource(UserGirl::kRose);
  // Fixed when the game starts, because showGirl follows the display while the request is sent
  // only at the end.
  cardGirl = showGirl;
  cardBeiShu = roses;
  girlPokerGame->StartAni();
  // NewGirlPanel::OnShow reads this to open on the same companion next time.
  LocalDataManager::SetInt(GirlMainPanel::kLastGirl, showGirl);
}

void GirlGiftPage::OnSendRose(const Message& message) {
  if (!IsInView()) return;
  // The message carries the game's result; the companion and the number of roses are those Give
  // put aside.
  UserGirl::instance().GirlSendRoseRequest(cardGirl, MsgDef::MSG_GIRL_SEND_FLOWR.In(message), cardBeiShu);
}

void GirlGiftPage::PlayEffect(const Message&) {
  if (!IsInView()) return;
  // Off first, so that the effect starts over even if the last one is still on.
  EffectGas->SetActive(false);
  EffectGas->SetActive(true);
}

void GirlGiftPage::OnRecvSendRose(const Message& message) {
  if (!IsInView()) return;
  LabEffect->SetText(
      Text::Format(Language::GetLang("girl_panel_64"), MsgDef::MSG_GIRL_SEND_ROSE.In(message)));
  LabEffect->SetActive(true);
  // An earlier rise moves the same label and would hide it at its end, in the middle of the new
  // one.
  curSeq.Kill();
  // It rises from the bar, wherever the screen's shape has put that.
  constexpr float kAbove = 20, kWay = 73;
  // The bar's position is turned into the space of the label's parent, where the label is placed.
  // If the bar is at 100 there, the label rises from 120 to 193.
  const float from = LabEffect->object->Parent()->ToLocal(Love->object->Position()).y + kAbove;
  LabEffect->object->SetLocalPosition({0, from, 0});
  curSeq = Tween::MoveLocalAxis(LabEffect->object, Tween::Y, from + kWay, 1)
               .OnComplete([label = Ref<Label>(LabEffect)] { label->SetActive(false); })
               .Play();
}

// ---- dresses

void GirlSkinPage::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_GIRL_USERGIRL_CURSKIN_UPDATE, &GirlSkinPage::OnChanged);
  WhileShown::Listen(this, MsgDef::MSG_GIRL_SHOW_GIRL_CHANGE, &GirlSkinPage::OnChanged);
}

void GirlSkinPage::Init() {
  RefreshAll();
  // Fills in the waiting time at once instead of leaving it to the first repeated call.
  SecUpdate();
  CoroutineTool::SecDoAction(object, [this] { SecUpdate(); });
}

void GirlSkinPage::RefreshAll() {
  if (!IsInView()) return;
  RefreshItem();
  RefreshInfo();
}

void GirlSkinPage::RefreshItem() {
  showGirl = GirlMainPanel::ShownGirl();
  // Each rebuild goes back to the dress she wears, so a dress that was only looked at is dropped.
  curSkin = showSkin = UserGirl::instance().GetGirlCurSkin(showGirl);
  Grid->Clear();
  for (auto [skin, have] : UserGirl::instance().GetGirlSkinIdAndHave(showGirl)) {
    auto* cell = Grid->AddItem<NewGirlPanelPanel3Item>(false);
    cell->Init(skin, have, curSkin, [this](int chosen) { ItemClickCallBack(chosen); });
    cell->Toggle->SetValue(skin == curSkin);
  }
  Grid->Reposition();
  ScrollView->ResetPosition();
}

// Looks up the companion first and then the dress; null if either is missing, so callers have to
// check.
const GirlSkin* GirlSkinPage::ShownSkin() const {
  const auto& all = UserGirl::instance().GetGirlSkin();
  auto skins = all.find(showGirl);
  return skins == all.end() ? nullptr : skins->second.TryGetValue(showSkin);
}

void GirlSkinPage::RefreshInfo() {
  auto* row = ConfigLoader::Row<ConfBeautySkin>(showSkin);
  if (!row) return;
  const UserGirl& girls = UserGirl::instance();
  HaveGirl->SetActive(girls.IsHaveGirl(showGirl));
  LabName->SetText(Language::GetLang(row->Name));
  const bool have = girls.IsGirlHaveSkin(showGirl, showSkin);
  // True for a dress she has but doesn't wear. If she wears 3 and has 5, looking at 5 lets the
  // wait decide about the button, and looking at 3 keeps it off.
  needSecUpdate = have && curSkin != showSkin;
  BtnChangeSkin->SetActive(have);
  BtnGetSkin->SetActive(!have);
  if (have) {
    // Off by default; SecUpdate, called below, turns it on only if needSecUpdate is set and the
    // wait is over.
    BtnChangeSkin->SetUsable(false);
    LabBtnChangeSkin->SetText(Language::GetLang(needSecUpdate ? "girl_panel_20" : "girl_panel_44"));
    SecUpdate();
    LabDes->SetText(Concat("[DED3C0]", Language::GetLang("girl_panel_65")));
  } else if (const GirlSkin* skin = ShownSkin()) {
    LabDes->SetText(Concat("[DED3C0]", OriginOf(*skin)));
  }
}

void GirlSkinPage::SecUpdate() {
  const std::string time = UserGirl::instance().GetStringGirlChangeSkinTime(showGirl);
  // An empty time skips WaitText, so that a page which adds words to it shows nothing when there
  // is no wait.
  LabTime->SetText(time.empty() ? time : WaitText(time));
  if (needSecUpdate) {
    BtnChangeSkin->SetUsable(UserGirl::instance().GetIntGirlChangeSkinTime(showGirl) < 1);
  }
}

void GirlSkinPage::ItemClickCallBack(int skinId) {
  showSkin = skinId;
  MsgDef::MSG_GIRL_SHOW_SKIN.Send(skinId);
  // Only the details are redrawn. RefreshAll would set showSkin back to the dress she wears and
  // lose the choice.
  RefreshInfo();
}

void GirlSkinPage::BtnChangeSkinClick() {
  UserGirl::instance().GirlDressRequest(showGirl, showSkin, true);
}

void GirlSkinPage::BtnGetSkinClick() {
  const GirlSkin* skin = ShownSkin();
  if (!skin) return;
  // A dress won by affection leads to the gifts, a bought one to its bundle, and any other does
  // nothing.
  if (skin->Origin == GirlSkin::LOVE) return GoToGifts();
  auto* row = ConfigLoader::Row<ConfBeautySkin>(showSkin);
  if (skin->Origin == GirlSkin::RECHARGE && row)
    UserPurchase::instance().GetItemByPurchase({row->BundleType});
}

// ---- who she is

void GirlProfilePage::ShowProfile(int girl) {
  auto* row = ConfigLoader::Row<ConfBeauty>(girl);
  if (!row) return;
  // The row holds language keys, not the texts themselves.
  LabAge->SetText(Language::GetLang(row->Age));
  LabBirthday->SetText(Language::GetLang(row->Birthday));
  LabJob->SetText(Language::GetLang(row->Job));
  LabHeight->SetText(Language::GetLang(row->Height));
  LabLike->SetText(Language::GetLang(row->Like));
  LabPast->SetText(Language::GetLang(row->Past));
  ScrollView->ResetPosition();
}
