/*
 * Drives two popups: one raises a gem level by level, the other presents a gem that has just been
 * made or raised. Both read the gem's row from ConfGem, close themselves when it is missing, and
 * send their requests through UserEquipment. The first remembers how many of its gem there were
 * when it was last shown, and compares that count after a login push. The second asks the callback
 * chosenSocket where the gem could go.
 */
#include "features/equipment/GemPopups.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/EquipmentTables.h"
#include "features/equipment/EquipmentRows.h"
#include "features/equipment/UserEquipment.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GemUpgradePanel)
REGISTER_COMPONENT(GemCreateSuccessPanel)

namespace {

constexpr int kNoNumber = -1;

}  // namespace

// ---- the next level

void GemUpgradePanel::OnCreate() {
  Listen(MsgDef::MSG_GEM_UPGRADE, &GemUpgradePanel::OnRecvGemUpgrade);
  RefreshOn({MsgDef::MSG_USERRESOURCE_UPDATE}, &GemUpgradePanel::RefreshUI);
  RefreshOn({Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &GemUpgradePanel::OnLogin);
}

// So many there are of what can be raised here.
int GemUpgradePanel::Held() const {
  const UserEquipment& owner = UserEquipment::instance();
  // Inside a piece the equal gems in its sockets are counted, so two of them give 2. When Find has
  // no record, as for a gem in the bag, the bag's count is taken.
  if (const PieceRecord piece = owner.Find(equipId)) {
    return static_cast<int>(std::ranges::count(piece->gems, gemId));
  }
  const auto gem = owner.UserGems.find(gemId);
  return gem == owner.UserGems.end() ? 0 : gem->second;
}

// One has been raised, though the answer was lost.
void GemUpgradePanel::OnLogin() {
  if (Held() != held) CloseSelf();
}

void GemUpgradePanel::Show(const GemToRaise& wanted) {
  gemId = wanted.gem;
  equipId = wanted.equipId;
  held = Held();
  RefreshUI();
}

void GemUpgradePanel::RefreshUI() {
  // Levels of a gem have consecutive ids, so gemId + 1 is the next one. At the highest level there
  // is no such row, and the panel closes.
  auto *now = ConfigLoader::Row<ConfGem>(gemId), *next = ConfigLoader::Row<ConfGem>(gemId + 1);
  if (!now || !next) return CloseSelf();
  LabName->SetText(Language::GetLang(now->Name));
  LabName->SetColor(RewardIds::GetItemColorByQuality(now->Quality));
  ItemCommon1->InitItem(now->Id, kNoNumber);
  ItemCommon2->InitItem(next->Id, kNoNumber);
  // The price stands in the row of the next level; a row that doesn't list GEMEXP counts as 0.
  CostBtn->SetUsable(
      CostResItemMore->Init(RewardIds::GEMEXP, next->CostResource.ValueOr(RewardIds::GEMEXP, 0)));
  EquipmentRows::ShowCondition(*condition, next->Condition);
  Grid->Clear();
  // The next level's buffs lead, so one that the gem lacks now starts from 0.
  for (auto [buff, value] : next->EffectBuff) {
    Grid->AddItem<BuffCommon>(false)->Init(buff, now->EffectBuff.ValueOr(buff, 0), value, "DED3C0", "76EB42");
  }
  Grid->Reposition();
}

void GemUpgradePanel::OnRecvGemUpgrade(const Message& message) {
  // The message carries the id from before the raise: after raising 1003 the panel goes on with
  // 1004. The count is taken anew because it now belongs to another id.
  gemId = MsgDef::MSG_GEM_UPGRADE.In(message) + 1;
  held = Held();
  RefreshUI();
}

void GemUpgradePanel::BtnClick() {
  UserEquipment::instance().GemUpgradeRequest(gemId, equipId);
}

// ---- a new gem

void GemCreateSuccessPanel::Show(const CreatedGem& created) {
  using enum CreatedGem::Kind;
  id = created.gem;
  auto* gem = ConfigLoader::Row<ConfGem>(id);
  if (!gem) return CloseSelf();
  Panel->SetTitle(Language::GetLang(created.kind == New ? "gem_panel_21" : "gem_panel_22"));
  Header->InitGem(id);
  Grid->Clear();
  for (auto [buff, value] : gem->EffectBuff) Grid->AddItem<BuffCommon>(false)->Init(buff, value);
  Grid->Reposition();
  const std::optional<Socket> socket = ChosenSocket();
  // A gem raised inside a piece already has its socket, so the button then just confirms.
  needEquip = socket && created.kind != RaisedInPiece;
  LabText->SetText(Language::GetLang(!needEquip        ? "button_confirm"
                                     : socket->gem < 1 ? "gem_panel_12"
                                                       : "gem_panel_13"));
}

void GemCreateSuccessPanel::BtnClick() {
  // The socket is asked for again, as the choice may have changed since the popup opened. With
  // none left, the click just closes.
  const std::optional<Socket> socket = needEquip ? ChosenSocket() : std::nullopt;
  if (socket) UserEquipment::instance().GemPutOnOrOffRequest(socket->equipId, id, true);
  CloseSelf();
}
