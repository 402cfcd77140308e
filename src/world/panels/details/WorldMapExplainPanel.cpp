/*
 * Shows one of six explanations, chosen by the opening argument or by a toggle. Both ways end in
 * UpdateLabel, which sets text, picture and toggle together.
 */
#include "world/panels/details/WorldMapExplainPanel.h"

#include "data/Language.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(WorldMapExplainPanel)

namespace {
// The order gives the page numbers and must match that of the toggles.
constexpr struct {
  const char *text, *sprite;
} kPages[] = {
    {"world_map_explain_collection_des", "gather"}, {"world_map_explain_prisoners_des", "outlaw"},
    {"world_map_explain_enemy_des", "enemies"},     {"world_map_explain_union_des", "alliance"},
    {"world_map_explain_rally_des", "rally"},       {"world_map_explain_barbarian_des", "bandits"},
};
}  // namespace

void WorldMapExplainPanel::OnShow(const Args& args) {
  UpdateLabel(static_cast<int>(args[0].ToInt()));
}

void WorldMapExplainPanel::UpdateLabel(int value) {
  // Pages count from 1, so 0 and 7 leave the present page as it is.
  if (value < 1 || value > std::ssize(kPages) || value > std::ssize(toggles)) return;
  const auto& page = kPages[value - 1];
  desLabel->SetText(Language::GetLang(page.text));
  centerSprite->SetSprite(page.sprite);
  toggles[static_cast<size_t>(value) - 1]->SetValue(true);
}

void WorldMapExplainPanel::ChangeDesLabel(const std::string& page) {
  // Text that is no number becomes 0, which UpdateLabel ignores.
  UpdateLabel(Text::Parse<int>(page).value_or(0));
}
