// The pictures that the tables name are drawn before a panel asks for them, since drawing a panelful of them
// takes longer than a frame.
#include <unordered_set>

#include "data/ConfigLoader.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/scene/SpareTime.h"
#include "engine/theme/Sprites.h"
#include "ui/ModelSprites.h"

namespace {

// Draws the next picture of a table's column; false when all are there.
template<class Table, auto column>
bool DrawNext(void (*draw)(std::string_view name)) {
  static size_t next = 0;
  static std::unordered_set<std::string> drawn;
  const auto& rows = ConfigLoader::Get<Table>().dict;
  while (next < rows.size()) {
    std::string name(rows.begin()[next++].*column);
    if (name.empty() || !drawn.insert(name).second) continue;
    draw(name);
    return true;
  }
  return false;
}

void DrawModel(std::string_view name) {
  ModelSprites::Of(name);
}
void DrawSprite(std::string_view name) {
  SpriteLibrary::Find(name);
}

const bool isAdded = SpareTime::Add([] {
  return DrawNext<ConfBuilding, &ConfBuilding::Item::Model>(DrawModel) ||
         DrawNext<ConfArmy, &ConfArmy::Item::Icon>(DrawModel) ||
         DrawNext<ConfItem, &ConfItem::Item::Icon>(DrawSprite);
});

}  // namespace
