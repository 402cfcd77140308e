/*
 * Two panels about equipment, both drawn from the counts in UserGirl. The first turns a slot
 * number into the piece that a companion wears there, and offers to put it on, to use its
 * substitute, to get a pack or to combine it. The second lists the parts of a recipe; a tap on a
 * missing part opens that part's recipe with a longer trail, and closing walks the trail back.
 * Both redraw when the equipment changes, and the server's reply to a request closes the panel or
 * takes it one step back.
 */
#include "features/companions/popups/GirlEquipPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/companions/UserGirl.h"
#include "features/companions/shared/GirlMainPanel.h"
#include "features/shop/store/UserPurchase.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "ui/PlayerText.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(GirlEquipPanel)
REGISTER_COMPONENT(GirlEquipSynthesizePanel)
REGISTER_COMPONENT(GirlEquipSynthesizePanelItem)

namespace {

void Describe(int equipId, Label& name, Label& description) {
  auto* row = ConfigLoader::Row<ConfBeautyEquipment>(equipId);
  name.SetText(row ? Language::GetLang(row->Name) : "");
  description.SetText(row ? Language::GetLang(row->Desc) : "");
}

// Looks the pack up by the piece's own row, so a piece without a row offers nothing.
void OfferPack(int equipId) {
  if (auto* row = ConfigLoader::Row<ConfBeautyEquipment>(equipId)) {
    UserPurchase::instance().GetItemByPurchase({row->BundleType});
  }
}

}  // namespace

// ---- a piece

void GirlEquipPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_GIRL_USERGIRLEQUIP_UPDATE}, &GirlEquipPanel::RefreshUI);
  WhileShown::Listen(this, Packet(ProtoDef::GIRL_UP_EQUIP), &GirlEquipPanel::OnWorn);
}

void GirlEquipPanel::Show(const GirlPart& part) {
  const UserGirl& girls = UserGirl::instance();
  index = part.index;
  girlId = GirlMainPanel::ShownGirl();
  // With nobody on display the first companion owned stands in, or failing that the first one not
  // owned. Once girlId is set, the second pass changes nothing.
  for (const std::vector<int>& others : {girls.GetHaveGirl(), girls.GetNoGirl()}) {
    if (girlId == 0 && !others.empty()) girlId = others[0];
  }
  const std::vector<int> pieces = girls.GetGirlDefaultEquip(girlId);
  // Has to come before the cast below, which would turn -1 into a huge position. An empty list
  // refuses every index.
  if (index < 0 || index >= std::ssize(pieces)) {
    Log::Error("no companion wears a part ", index);
    return CloseSelf();
  }
  equipId = pieces[static_cast<size_t>(index)];
  RefreshUI();
}

void GirlEquipPanel::RefreshUI() {
  const UserGirl& girls = UserGirl::instance();
  const int count = girls.GetGirlEquipCount(equipId);
  EquipItemCommon->InitItem(equipId, count);
  Describe(equipId, *LabName, *LabDes);
  const int other = UserGirl::GetGirlEquipSuccedaneum(equipId);
  const bool hasOther = girls.GetGirlEquipCount(other) > 0;
  BtnEquipSuccedaneum->SetActive(hasOther);
  BtnGetMore->SetActive(!hasOther);
  SuccedaneumItemCommon->InitItem(other, -1);
  // With none held, a piece that can be combined shows BtnSynthesize, and one that can't shows a
  // disabled BtnEquipNormal. With one or more held, BtnEquipNormal shows and can be used.
  const bool mustCombine = count < 1 && UserGirl::IsGirlEquipCanCompose(equipId);
  BtnSynthesize->SetActive(mustCombine);
  BtnEquipNormal->SetActive(!mustCombine);
  BtnEquipNormal->SetUsable(count > 0);
}

void GirlEquipPanel::BtnEquipSuccedaneumClick() {
  UserGirl::instance().GirlUpEquipRequest(girlId, index, true);
}

void GirlEquipPanel::BtnEquipNormalClick() {
  const std::string question =
      Text::Format(Language::GetLang("girl_panel_41"), AsWritten(UserGirl::instance().GetGirlName(girlId)),
                   LabName->Text());
  // The companion and the slot are copied into the answer, so it still concerns the piece in the
  // question if this panel's fields change meanwhile.
  ConfirmPanel::OpenConfirmPanel(
      [girl = girlId, part = index] { UserGirl::instance().GirlUpEquipRequest(girl, part, false); },
      Language::GetLang("girl_panel_40"), question);
}

void GirlEquipPanel::BtnGetMoreClick() {
  // The pack is the one for the substitute, since this button shows only while none of those is
  // held.
  OfferPack(UserGirl::GetGirlEquipSuccedaneum(equipId));
}

void GirlEquipPanel::BtnSynthesizeClick() {
  // The empty trail makes this the first recipe, so closing it closes the panel.
  UIManager::Open(GirlRecipe{equipId, {}});
}

// ---- what it is made of

void GirlEquipSynthesizePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_GIRL_USERGIRLEQUIP_UPDATE}, &GirlEquipSynthesizePanel::RefreshUI);
  // Combining ends like a tap on close: the player is back at the recipe that wanted this part.
  WhileShown::Listen(this, Packet(ProtoDef::GIRL_COMPOSE_EQUIP), &GirlEquipSynthesizePanel::OnCombined);
}

void GirlEquipSynthesizePanel::Show(const GirlRecipe& newRecipe) {
  recipe = newRecipe;
  Popup->InitPopup(Language::GetLang("girl_panel_43"), [this] { BtnCloseClick(); });
  ItemCommon->InitItem(recipe.equipId, -1);
  Describe(recipe.equipId, *LabName, *LabDes);
  RefreshUI();
}

void GirlEquipSynthesizePanel::RefreshUI() {
  const std::vector<int> parts = UserGirl::GetGirlEquipCompose(recipe.equipId);
  // Runs parallel to parts: counts[i] belongs to parts[i].
  const std::vector<int> counts = UserGirl::instance().GetGirlEquipCount(parts);
  Grid->Clear();
  for (size_t i = 0; i < parts.size(); ++i) {
    Grid->AddItem<GirlEquipSynthesizePanelItem>(false)->Init(recipe, parts[i], counts[i]);
  }
  Grid->Reposition();
  // More than 0 is the same test as the rows' NEED_COUNT of 1, so the two must change together.
  BtnSynthesize->SetUsable(std::ranges::all_of(counts, [](int count) { return count > 0; }));
}

void GirlEquipSynthesizePanel::BtnCloseClick() {
  if (recipe.preList.empty()) return CloseSelf();
  // For piece 30 with the trail {10, 20} this opens 20 with the trail {10}. The next close opens
  // 10 with an empty trail, and the one after that closes the panel.
  GirlRecipe above{recipe.preList.back(), recipe.preList};
  above.preList.pop_back();
  UIManager::Open(above);
}

void GirlEquipSynthesizePanel::BtnGetMoreClick() {
  OfferPack(recipe.equipId);
}

void GirlEquipSynthesizePanel::BtnSynthesizeClick() {
  UserGirl::instance().GirlComposeEquipRequest(recipe.equipId);
}

void GirlEquipSynthesizePanelItem::Init(const GirlRecipe& recipe, int newEquipId, int haveCount) {
  const bool isThere = haveCount >= NEED_COUNT;
  ItemCommon->InitItem(newEquipId, -1);
  LabCount->SetText(Concat(haveCount, "/", NEED_COUNT));
  LabCount->SetColor(Color::Rgb(isThere ? 0xAEE75C : 0xFF3030));
  // Emptied first, so that a part which is held, or can't be combined, ignores taps even if this
  // row held a recipe before.
  itsOwn = {};
  if (isThere || !UserGirl::IsGirlEquipCanCompose(newEquipId)) return;
  itsOwn = {newEquipId, recipe.preList};
  // Under recipe 20 with the trail {10}, a missing part 30 gets the trail {10, 20}.
  itsOwn.preList.push_back(recipe.equipId);
}

void GirlEquipSynthesizePanelItem::ItemClick() {
  if (itsOwn.equipId != 0) UIManager::Open(itsOwn);
}
