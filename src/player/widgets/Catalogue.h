// A catalogue of gems or statues: groups that unfold, and beside them the chosen thing.
//
//   <Catalogue field="Panel3" dock="fill"/>
//
//   Panel3->Init<ConfGemGroup, ConfGem>(&ItemCard::InitGem);
#pragma once

#include <algorithm>

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "player/widgets/ItemCard.h"
#include "ui/lists/UILoopGrid.h"

// One row of the list. Height belongs to the folded state, so change IsExpand through Expand to
// keep the two in step.
struct CatalogueGroup : ILoopGridItem {
  struct Thing {
    int id;
    std::string icon;
    int level;
  };

  void Expand(bool value) {
    IsExpand = value;
    Height = value ? 190 : 91;
  }
  std::string name;
  std::vector<Thing> things;
  bool IsExpand = false;
};

class Catalogue : public Component {
  COMPONENT(Catalogue, Component, Card, LoopGrid)
 public:
  // All groups of a table, the first one open and its first thing chosen.
  template<class Groups, class Things>
  void Init(void (ItemCard::*showCard)(int id)) {
    // Pointers into the loaded table, so that sorting doesn't copy rows.
    std::vector<const typename Groups::Item*> rows;
    for (const auto& row : ConfigLoader::Get<Groups>().dict) rows.push_back(&row);
    // The id decides between rows of equal Order, which keeps the sequence the same each time.
    std::ranges::sort(rows, {}, [](auto* row) { return std::pair(row->Order, row->Id); });
    groups.clear();
    for (auto* row : rows) {
      CatalogueGroup& group = groups.emplace_back();
      group.name = Language::GetLang(row->Name);
      for (int id : NumberList(row->Show)) {
        auto* thing = ConfigLoader::Row<Things>(id);
        // Ids without a row in the table are skipped, so a group can end up empty; Begin and
        // CatalogueRow::Show allow for that.
        if (thing) group.things.push_back({id, std::string(thing->Icon), thing->Level});
      }
      // The size is 1 only while the first group is being added, so that one opens and the others
      // stay folded.
      group.Expand(groups.size() == 1);
    }
    // Has to be set before Begin, which calls it for the first thing.
    show = showCard;
    Begin();
  }

  void Select(int id);
  int Selected() const { return selected; }
  void Fold(int row);  // or unfold

 private:
  void Begin();

  ItemCard* Card = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  // The list is given the address of this vector, so a change to a group shows after RefreshData.
  std::vector<CatalogueGroup> groups;
  // The method of the card that shows an id. It lets one catalogue serve different tables.
  void (ItemCard::*show)(int id) = nullptr;
  int selected = 0;
};

class CatalogueRow : public LoopGridItem<CatalogueGroup> {
  COMPONENT(CatalogueRow, LoopGridItem<CatalogueGroup>, Expand, Collect, LabNameExpand, LabNameCollect, Icon,
            Things, BarClick)
 protected:
  void Show(const CatalogueGroup& group) override;

 private:
  // The row's index is also the index of its group in the Catalogue.
  void BarClick() { handleUI<Catalogue>()->Fold(m_index); }

  SceneObject *Expand = nullptr, *Collect = nullptr;
  Label *LabNameExpand = nullptr, *LabNameCollect = nullptr;
  Image* Icon = nullptr;  // of the folded group's first thing
  UIGrid_SLG* Things = nullptr;
};

class CatalogueIcon : public Component {
  COMPONENT(CatalogueIcon, Component, Icon, LabLevel, Mark, Click)
 public:
  void Init(const CatalogueGroup::Thing& thing);
  void SetSelect();

 private:
  void Click() { object->InParents<Catalogue>()->Select(id); }

  Image* Icon = nullptr;
  Label* LabLevel = nullptr;
  SceneObject* Mark = nullptr;
  int id = 0;
};
