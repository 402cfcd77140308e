/*
 * Shows groups as folding rows and the selected thing on a card. Taps on icons come in through
 * Select and taps on a row's bar through Fold. The selected id is kept in the Catalogue alone, and
 * each icon compares itself with it, so an icon created by unfolding a group marks itself
 * correctly.
 */
#include "player/widgets/Catalogue.h"

REGISTER_COMPONENT(Catalogue)
REGISTER_COMPONENT(CatalogueRow)
REGISTER_COMPONENT(CatalogueIcon)

void Catalogue::Begin() {
  const auto first = std::ranges::find_if(groups, [](auto& group) { return !group.things.empty(); });
  // 0 stands for nothing selected, and the card is then hidden.
  selected = first == groups.end() ? 0 : first->things[0].id;
  LoopGrid->CreateScrollView<CatalogueRow>(&groups);
  Card->SetActive(selected > 0);
  if (selected > 0) (Card->*show)(selected);
}

void Catalogue::Select(int id) {
  selected = id;
  for (auto* icon : LoopGrid->object->AllInChildren<CatalogueIcon>()) icon->SetSelect();
  (Card->*show)(selected);
}

void Catalogue::Fold(int row) {
  CatalogueGroup& group = groups.at(static_cast<size_t>(row));
  group.Expand(!group.IsExpand);
  LoopGrid->RefreshData();
}

void CatalogueRow::Show(const CatalogueGroup& group) {
  Expand->SetActive(group.IsExpand);
  Collect->SetActive(!group.IsExpand);
  (group.IsExpand ? LabNameExpand : LabNameCollect)->SetText(group.name);
  // A row is filled again after each fold, so its former icons have to go first.
  Things->Clear();
  if (group.IsExpand) {
    for (auto& thing : group.things) Things->AddItem<CatalogueIcon>(false)->Init(thing);
    Things->Reposition();
  } else if (!group.things.empty()) {
    Icon->SetSprite(group.things[0].icon);
  }
}

void CatalogueIcon::Init(const CatalogueGroup::Thing& thing) {
  id = thing.id;
  Icon->SetSprite(thing.icon);
  LabLevel->SetText(Concat("+", thing.level));
  SetSelect();
}

void CatalogueIcon::SetSelect() {
  auto* catalogue = object->InParents<Catalogue>();
  Mark->SetActive(catalogue && catalogue->Selected() == id);
}
