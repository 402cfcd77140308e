/*
 * Builds a grid of rewards from a table's list, cutting it at ";" into entries and at "," into
 * their parts.
 */
#include "world/panels/monsters/WorldMapResourceItem.h"

#include "data/Language.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(WorldMapResourceItem)

void WorldMapResourceItem::Init(std::string_view entry) {
  std::vector<std::string_view> parts = Text::Split(entry, ',');
  // Missing parts become empty, so the indexes below stay valid.
  parts.resize(3);
  itemCommon->InitOther(std::string(parts[0]), Text::Parse<int>(parts[2]).value_or(0),
                        Text::Parse<int>(parts[1]).value_or(0));
  label->SetText(Language::GetLang(parts[2]));
}

void WorldMapResourceItem::Fill(UIGrid_SLG& grid, std::string_view list, int most) {
  grid.Clear();
  for (std::string_view entry : Text::Split(list, ';')) {
    // Empty entries, as after a closing ";", don't count towards the limit.
    if (!entry.empty() && most-- > 0) grid.AddItem<WorldMapResourceItem>(false)->Init(entry);
  }
  grid.Reposition();
}
