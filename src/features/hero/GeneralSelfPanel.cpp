#include "features/hero/GeneralSelfPanel.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/device/Device.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/equipment/UserEquipment.h"
#include "features/hero/UserGeneral.h"
#include "features/shop/QuickShopPanel.h"
#include "player/UserEnergy.h"
#include "player/tips/ItemTips.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/hud/HudEntry.h"

REGISTER_COMPONENT(GeneralEquipSelfItem)
REGISTER_COMPONENT(GeneralEquipItem)
REGISTER_COMPONENT(GeneralSelfPanel)

namespace {

const HudEntry entry{{
    .name = "GeneralIcon",
    .place = HudPlace::Header,
    .icon = "",
    .caption = "general_panel_1",
    .open = [] { UIManager::instance().OpenUI(UIConst::generalSelfPanel); },
    .changedBy = {},
}};

int LordLevel() {
  return UserGeneral::instance().UserGeneralMsg().level();
}

PieceRecord WornAt(int type, int part) {
  for (const PieceRecord& piece : UserEquipment::instance().GetCompleteEquipmentByTypeAndPart(type, part)) {
    if (piece->state == EquipmentPiece::Worn) return piece;
  }
  return nullptr;
}

}  // namespace

// ---- what he wears

// A dot tells of a better piece in the bag.
void GeneralEquipSelfItem::RefreshUI() {
  const int type = Type(), part = Part();
  const PieceRecord worn = WornAt(type, part);
  ItemCommon->SetActive(worn != nullptr);
  NoIcon->SetActive(!worn);
  if (worn) {
    ItemCommon->InitItem(worn->itemId, -1);
  } else {
    NoIcon->SetSprite(Concat("noEquip_", part));
  }
  const int group = worn ? worn->ConfigData()->Group : 0;
  const auto all = UserEquipment::instance().GetCompleteEquipmentByTypeAndPart(type, part);
  Red->SetActive(std::ranges::any_of(all, [&](const PieceRecord& piece) {
    const ConfEquipment::Item& row = *piece->ConfigData();
    return piece->state == EquipmentPiece::InBag && row.Group > group && row.Level <= LordLevel();
  }));
  Select->SetActive(object->InParents<GeneralSelfPanel>()->IsShowEquip(type, part));
}

void GeneralEquipSelfItem::ItemClick() {
  object->InParents<GeneralSelfPanel>()->SelectSlot(Type(), Part());
}

void GeneralEquipItem::Init(const PieceRecord& newPiece, bool isSelected) {
  piece = newPiece;
  ItemCommon->InitItem(piece->itemId, -1);
  ItemCommon->Sel(isSelected);
  HaveEquiped->SetActive(piece->state == EquipmentPiece::Worn);
}

void GeneralEquipItem::ItemClick() {
  object->InParents<GeneralSelfPanel>()->SelectPiece(piece);
}

// ---- the panel

void GeneralSelfPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERGENERAL_UPDATE, MsgDef::MSG_USEREQUIP_UPDATE}, &GeneralSelfPanel::RefreshUI);
  RefreshOn({MsgDef::MSG_ENERGY_UPDATE}, &GeneralSelfPanel::RefreshEnergy);
}

void GeneralSelfPanel::OnShow(const Args&) {
  AudioManager::instance().PlayEffect("U_019");
  Title->InitTitle("", Language::GetLang("general_panel_1"), [this] { CloseSelf(); });
  BtnRank->SetActive(UIManager::HasPanel(UIConst::RankPanel));
  BtnTitle->SetActive(UIManager::HasPanel(UIConst::GeneralSkinPanel));
  BtnRename->SetActive(UIManager::HasPanel(UIConst::generalRenamePanel));
  BtnCatch->SetActive(UIManager::HasPanel(UIConst::generalChangeCatchPanel));
  ShowPanel1();
  RefreshUI();
}

void GeneralSelfPanel::RefreshUI() {
  const UserGeneral& lord = UserGeneral::instance();
  const pb::UserGeneralMsg& general = lord.UserGeneralMsg();
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  Image->Init(general.photo(), BaseDepth() + 3);
  LabName->SetText(general.name());
  LabAlliance->SetText(alliance.AllianceId < 1
                           ? Language::GetLang("general_panel_18")
                           : Concat("[", alliance.AllianceTag, "]", alliance.AllianceName));
  LabKingdom->SetText(std::to_string(general.serverid()));
  LabCatch->SetText(general.signature());
  Slider1->SetValue(lord.GetExpSlider());
  LabSlider1->SetText(
      lord.CanUpGeneralLevel()
          ? Text::Format(Language::GetLang("general_panel_29"), general.level(), lord.GetExpCur(),
                         lord.GetExpMax())
          : Text::Format(Language::GetLang("general_panel_30"), general.level(), lord.GetExpCur()));
  RefreshEnergy();
  for (GeneralEquipSelfItem* slot : slots) slot->RefreshUI();
  if (showType > 0) RefreshPanel3();
}

void GeneralSelfPanel::RefreshEnergy() {
  const int have = UserEnergy::instance().CurPveEnergy(),
            most = UserEnergy::instance().GetMaxEnergy(UserEnergy::PVE);
  Slider2->SetValue(most > 0 ? Clamp01(static_cast<float>(have) / static_cast<float>(most)) : 0);
  LabSlider2->SetText(Concat(have, "/", most));
}

void GeneralSelfPanel::ShowPanel1() {
  showType = showPart = -1;
  chosen = nullptr;
  Panel1->SetActive(true);
  Panel3->SetActive(false);
  for (GeneralEquipSelfItem* slot : slots) slot->RefreshUI();
}

void GeneralSelfPanel::SelectSlot(int type, int part) {
  if (IsShowEquip(type, part)) return ShowPanel1();
  showType = type;
  showPart = part;
  chosen = nullptr;
  Panel1->SetActive(false);
  Panel3->SetActive(true);
  for (GeneralEquipSelfItem* slot : slots) slot->RefreshUI();
  RefreshPanel3();
}

PieceRecord GeneralSelfPanel::Worn() const {
  return WornAt(showType, showPart);
}

// The one that is worn comes first, then the better sets.
void GeneralSelfPanel::RefreshPanel3() {
  auto pieces = UserEquipment::instance().GetCompleteEquipmentByTypeAndPart(showType, showPart);
  std::ranges::stable_sort(pieces, {}, [](const PieceRecord& piece) {
    auto* set = ConfigLoader::Get<ConfEquipmentGroup>().dict.TryGetValue(piece->ConfigData()->Group);
    return std::pair(piece->state != EquipmentPiece::Worn, set ? -set->Order : 0);
  });
  if (std::ranges::count(pieces, chosen) == 0) chosen = pieces.empty() ? nullptr : pieces[0];
  GridPanel3->Clear();
  for (const PieceRecord& piece : pieces)
    GridPanel3->AddItem<GeneralEquipItem>(false)->Init(piece, piece == chosen);
  GridPanel3->Reposition();
  LabNo->SetActive(pieces.empty());
  tip->SetActive(chosen != nullptr);
  if (chosen) ItemTips::Explain(*tip, chosen->itemId);
  const bool isWorn = chosen && chosen->state == EquipmentPiece::Worn;
  BtnEquip->SetActive(chosen && !isWorn);
  BtnUnEquip->SetActive(isWorn);
  BtnBlacksmith->SetActive(pieces.empty() && UIManager::HasPanel(UIConst::equipmentPanel));
}

void GeneralSelfPanel::SelectPiece(const PieceRecord& piece) {
  chosen = piece;
  RefreshPanel3();
}

// ---- buttons

void GeneralSelfPanel::BtnEquipClick() {
  if (chosen) UserEquipment::instance().Wear(*chosen);
}

void GeneralSelfPanel::BtnUnEquipClick() {
  if (const PieceRecord worn = Worn()) UserEquipment::instance().Equip_DownBody(worn->equipId);
}

void GeneralSelfPanel::BtnBlacksmithClick() {
  if (CityManager::instance().GetBuildingLevel(BuildingType::BLACKSMITH) < 1) {
    return UIManager::ShowLog(Language::GetLang("general_panel_24"));
  }
  CloseSelf();
  UIManager::instance().OpenUI(UIConst::equipmentPanel);
}

void GeneralSelfPanel::BtnArmyClick() {
  UIManager::instance().OpenUI(UIConst::defaultFormationPanel);
}
void GeneralSelfPanel::BtnTitleClick() {
  UIManager::instance().OpenUI(UIConst::GeneralSkinPanel, {false});
}
void GeneralSelfPanel::BtnTalentClick() {
  UIManager::instance().OpenUI(UIConst::generalTalentPanel);
}
void GeneralSelfPanel::BtnSkillClick() {
  UIManager::instance().OpenUI(UIConst::GeneralSkillPanel);
}
void GeneralSelfPanel::BtnRankClick() {
  UIManager::instance().OpenUI(UIConst::RankPanel, {true});
}
void GeneralSelfPanel::BtnSettingClick() {
  UIManager::instance().OpenUI(UIConst::GameSettingPanel);
}
void GeneralSelfPanel::BtnCatchClick() {
  UIManager::instance().OpenUI(UIConst::generalChangeCatchPanel);
}
void GeneralSelfPanel::BtnImageClick() {
  UIManager::instance().OpenUI(UIConst::generalChangeImagePanel);
}
void GeneralSelfPanel::BtnRenameClick() {
  UIManager::instance().OpenUI(UIConst::generalRenamePanel);
}
void GeneralSelfPanel::BtnPlus1Click() {
  UIManager::instance().OpenUI(UIConst::generalQuickShopPanel, {QuickShop::PLAYEREXP});
}
void GeneralSelfPanel::BtnPlus2Click() {
  UIManager::instance().OpenUI(UIConst::generalQuickShopPanel, {QuickShop::PLAYERENERGY});
}
void GeneralSelfPanel::BtnCopyClick() {
  Device::CopyToClipboard(UserGeneral::instance().UserGeneralMsg().name());
  UIManager::ShowLog(Language::GetLang("general_panel_2"));
}
