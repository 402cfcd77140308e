/*
 * Turns a piece of equipment, its costs and its set into one flat list of typed rows, and draws
 * those rows in the items of a scrolling list. The adding methods append to `list` in the order
 * they are called, which is the order the list holds, and don't clear it; whoever keeps the rows
 * clears them before filling again. A row carries its own height and the fields its type needs,
 * and the grid item turns on the one part that fits that type.
 */
#include "features/equipment/EquipmentRows.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/equipment/UserEquipment.h"
#include "features/gems/GemPanel.h"
#include "features/hero/UserGeneral.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(EquipGemSocket)
REGISTER_COMPONENT(EquipGemItems)
REGISTER_COMPONENT(EquipmentPanelResAndAttGridItem)

// ---- the rows

EquipmentRes_AttItem& EquipmentRows::Add(EquipmentRes_AttItem::Type type, int height, int key, int value) {
  // The reference points into `list`, and the next Add may move the whole vector, so callers set
  // the further fields at once and don't keep it.
  EquipmentRes_AttItem& row = list.emplace_back();
  row.Height = height;
  row.type = type;
  row.key = key;
  row.value = value;
  return row;
}

void EquipmentRows::AddTitle(std::string_view key) {
  Add(EquipmentRes_AttItem::Title, titleHeight).tittleName = Language::GetLang(key);
}

void EquipmentRows::AddCost(const ConfEquipment::Item& row) {
  for (auto* cost : {&row.CostResource, &row.CostItem}) {
    for (auto [what, amount] : *cost) Add(EquipmentRes_AttItem::Cost, lineHeight, what, amount);
  }
}

void EquipmentRows::AddGems(const PieceRecord& piece) {
  constexpr int kSockets = 185;
  AddTitle("btn_gem");
  Add(EquipmentRes_AttItem::Gems, kSockets).equip = piece;
  // The row of sockets is there even with no gem in it. Effects follow gem by gem and aren't
  // summed: two gems with the same buff give two rows. `piece` must not be null.
  for (int id : piece->gems) {
    auto* gem = id > 0 ? ConfigLoader::Row<ConfGem>(id) : nullptr;
    if (!gem) continue;
    for (auto [buff, value] : gem->EffectBuff) Add(EquipmentRes_AttItem::Effect, lineHeight, buff, value);
  }
}

void EquipmentRows::AddEffects(const ConfEquipment::Item& row) {
  AddTitle("bag_tap_3");
  for (auto [buff, value] : row.EffectBuff) Add(EquipmentRes_AttItem::Effect, lineHeight, buff, value);
  AddSetBonus(row);
}

void EquipmentRows::AddNextEffects(const ConfEquipment::Item& row, const ConfEquipment::Item& next) {
  AddTitle("equipment_tip_3");
  for (auto [buff, value] : next.EffectBuff) {
    // Goes by the buffs of the next level: with 5:10 now and 5:15, 6:3 next, the rows read 10 to
    // 15 and 0 to 3. A buff that only the present level has gets no row.
    Add(EquipmentRes_AttItem::NextEffect, lineHeight, buff, row.EffectBuff.ValueOr(buff, 0)).nextValue =
        value;
  }
  AddSetBonus(row);
}

void EquipmentRows::AddSetBonus(const ConfEquipment::Item& row) {
  auto* set = ConfigLoader::Row<ConfEquipmentGroup>(row.Group);
  // Without a set, or with no bonus at any step, the title stays away too.
  if (!set || (set->EffectBuff_2.empty() && set->EffectBuff_4.empty() && set->EffectBuff_6.empty())) return;
  AddTitle("equipgroup_tips_2");
  const int worn = UserEquipment::instance().EquipGroupCount(row);
  const std::pair<int, const sintint*> steps[] = {
      {2, &set->EffectBuff_2}, {4, &set->EffectBuff_4}, {6, &set->EffectBuff_6}};
  for (auto [pieces, effects] : steps) {
    for (auto [buff, value] : *effects) {
      EquipmentRes_AttItem& added = Add(EquipmentRes_AttItem::Effect, lineHeight, buff, value);
      added.groupCount = pieces;
      // With 3 worn, the rows for two pieces stay bright and those for four and six turn grey; the
      // fourth piece brightens the second step.
      added.displayGray = worn < pieces;
    }
  }
}

void EquipmentRows::ShowCondition(Label& label, int level) {
  // Hidden as soon as the lord's level equals the needed one.
  label.SetActive(level > UserGeneral::instance().UserGeneralMsg().level());
  label.SetText(Text::Format(Language::GetLang("equip_condition_next"), level));
}

// ---- how they look

void EquipGemSocket::Show(int id) {
  auto* gem = id > 0 ? ConfigLoader::Row<ConfGem>(id) : nullptr;
  filled->SetActive(gem);
  empty->SetActive(!gem);
  if (!gem) return;
  icon->SetSprite(std::string(gem->Icon));
  gemname->SetText(Language::GetLang(gem->Name));
  gemlevel->SetText(Text::Format(Language::GetLang("mail_detect_lv"), gem->Level));
}

void EquipGemItems::Init(const PieceRecord& piece) {
  mEquip = piece;
  if (!mEquip) return;
  for (size_t i = 0; i < sockets.size() && i < mEquip->gems.size(); ++i) sockets[i]->Show(mEquip->gems[i]);
}

void EquipGemItems::OpenGemPanel(const std::string& socket) {
  if (!mEquip) return;
  UIManager::Open(GemSockets{mEquip->equipId, Text::Parse<int>(socket).value_or(1)});
}

void EquipmentPanelResAndAttGridItem::Show(const EquipmentRes_AttItem& row) {
  using Item = EquipmentRes_AttItem;
  // Items are reused for other rows while scrolling, so each part is set on or off every time, or
  // one from an earlier row would remain.
  title->SetActive(row.type == Item::Title);
  cost->SetActive(row.type == Item::Cost);
  effect->SetActive(row.type == Item::Effect || row.type == Item::NextEffect);
  gems->SetActive(row.type == Item::Gems);
  switch (row.type) {
    case Item::Title:
      return title->SetText(row.tittleName);
    case Item::Cost:
      cost->Init(row.key, row.value);
      return;
    case Item::Effect:
      return effect->Init(row.key, row.value, row.groupCount, row.displayGray);
    case Item::NextEffect:
      return effect->InitNext(row.key, row.value, row.nextValue);
    case Item::Gems:
      return gems->Init(row.equip);
  }
}
