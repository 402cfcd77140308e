/*
 * The player picks the gifts for the table kind by kind, and the finished choice goes to
 * UranaiManager::SetGiftRequest. The picked ids lie in selectGift: a tap on a gift reaches Choose,
 * a tap on a kind reaches ChooseKind, and what they change is drawn again by Refresh from
 * selectGift and curType. The entries keep no mark of their own but ask the panel what is chosen.
 * UranaiManager::GiftCount has to be set before this panel is shown, which UranaiPanel::OnShow
 * does.
 */
#include "features/minigames/oracle/UranaiGiftPanel.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(UranaiGiftPanelLeftItem)
REGISTER_COMPONENT(UranaiGiftPanelMiddleItem)
REGISTER_COMPONENT(UranaiGiftPanel)

namespace {

const auto& Kinds() {
  return ConfigLoader::Get<ConfPurchaseFreeDraw>().dict;
}

// Shows the first entry of ItemID only; a row without items leaves the icon as it was.
void ShowGift(ItemCommon& icon, const ConfPurchaseFreeDrawShop::Item& gift) {
  if (!gift.ItemID.empty()) icon.InitItem(gift.ItemID.begin()->first, gift.ItemID.begin()->second);
}

}  // namespace

void UranaiGiftPanelLeftItem::Init(const ConfPurchaseFreeDraw::Item& newKind) {
  kind = &newKind;
  LabTitle->SetText(Language::GetLang(kind->Name));
  Refresh();
}

void UranaiGiftPanelLeftItem::Refresh() {
  const auto* panel = object->InParents<UranaiGiftPanel>();
  Select->SetActive(panel->CurType() == kind->Id);
  LabCount->SetText(Text::Format(Language::GetLang("uranai_9"), panel->CountOf(kind->Id), kind->Num));
}

void UranaiGiftPanelLeftItem::ItemClick() {
  // ChooseKind clears GridLeft, where this entry itself lies, so nothing of the entry may be used
  // after the call.
  object->InParents<UranaiGiftPanel>()->ChooseKind(kind->Id);
}

void UranaiGiftPanelMiddleItem::Show(const UranaiManager::Gift& row) {
  gift = row;
  ShowGift(*icon, *gift);
  Select->SetActive(handleUI<UranaiGiftPanel>()->IsChosen(gift->Id));
}

void UranaiGiftPanelMiddleItem::ItemClick() {
  constexpr float kJump = 10, kSeconds = 0.1f;
  // Kept apart from the member, since Choose can move the panel to another kind and this cell then
  // gets another gift.
  const UranaiManager::Gift chosen = gift;
  handleUI<UranaiGiftPanel>()->Choose(chosen);
  if (gift != chosen) return;  // the last of its kind: others lie here now
  Sequence()
      .Append(Tween::MoveLocalAxis(icon->object, Tween::Y, kJump, kSeconds))
      .Append(Tween::MoveLocalAxis(icon->object, Tween::Y, 0, kSeconds))
      .Play();
}

// ---- the panel

void UranaiGiftPanel::OnCreate() {
  GridMiddle->CreateScrollView<UranaiGiftPanelMiddleItem>(&gifts);
  Listen(UranaiManager::MSG_URANAI_TABLE_UPDATE, &UranaiGiftPanel::OnTable);
}

// His choice has been heard, though its answer was lost.
void UranaiGiftPanel::OnTable(const Message&) {
  if (UranaiManager::instance().IsSetGift()) CloseSelf();
}

void UranaiGiftPanel::OnShow(const Args&) {
  // Has to come before ChooseKind, whose Refresh already counts and draws the chosen gifts.
  selectGift.clear();
  ChooseKind(Kinds().begin() == Kinds().end() ? 0 : Kinds().begin()->Id);
}

int UranaiGiftPanel::CountOf(int kind) const {
  return static_cast<int>(std::ranges::count_if(selectGift, [kind](int id) {
    auto* gift = ConfigLoader::Row<ConfPurchaseFreeDrawShop>(id);
    return gift && gift->Type == kind;
  }));
}

void UranaiGiftPanel::ChooseKind(int kind) {
  curType = kind;
  gifts.clear();
  for (const auto& gift : ConfigLoader::Get<ConfPurchaseFreeDrawShop>().dict) {
    if (gift.Type == kind) gifts.push_back(&gift);
  }
  Refresh();
}

// With the last one of a kind the player goes on to the next that still has room.
void UranaiGiftPanel::Choose(UranaiManager::Gift gift) {
  if (std::erase(selectGift, gift->Id) > 0) return Refresh();
  auto* kind = ConfigLoader::Row<ConfPurchaseFreeDraw>(gift->Type);
  // A full kind takes no more until one of its gifts is given back: with Num 2 and two chosen, a
  // tap on a third changes nothing.
  if (!kind || CountOf(kind->Id) >= kind->Num) return;
  selectGift.push_back(gift->Id);
  if (CountOf(kind->Id) < kind->Num) return Refresh();
  // The search starts at the head of the table, not at the current kind. If the first kind has 1
  // of 3 and the second has just got its 2 of 2, the player is led back to the first.
  for (const auto& other : Kinds()) {
    if (CountOf(other.Id) < other.Num) return ChooseKind(other.Id);
  }
  Refresh();
}

void UranaiGiftPanel::Refresh() {
  GridLeft->Clear();
  for (const auto& kind : Kinds()) {
    if (auto* entry = GridLeft->AddItem<UranaiGiftPanelLeftItem>()) entry->Init(kind);
  }
  GridMiddle->RefreshData();
  GridRight->Clear();
  for (int id : selectGift) {
    if (auto* icon = GridRight->AddItem<ItemCommon>())
      ShowGift(*icon, *ConfigLoader::Row<ConfPurchaseFreeDrawShop>(id));
  }
  const int count = UranaiManager::instance().GiftCount;
  LabChosen->SetText(Text::Format(Language::GetLang("uranai_chosen"), selectGift.size(), count));
  // The count must match exactly: for 8 slots, 7 chosen gifts keep the button locked.
  BtnConfirm->SetUsable(std::ssize(selectGift) == count);
}

void UranaiGiftPanel::Confirm() {
  ConfirmPanel::OpenConfirmPanel(
      [self = Ref<UranaiGiftPanel>(this)] {
        // The panel may be gone by the time the question is answered.
        if (!self) return;
        UranaiManager::instance().SetGiftRequest(self->selectGift,
                                                 {self.Get(), [self] { self->CloseSelf(); }});
      },
      Language::GetLang("corfirm_1"), Language::GetLang("uranai_11"), Language::GetLang("button_confirm"));
}
