#include "features/hero/GeneralOtherPanel.h"

#include "core/AudioManager.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/EventWarTables.h"
#include "engine/device/Device.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/theme/Theme.h"
#include "engine/widgets/ScrollView.h"
#include "proto/ArtifactMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GeneralEquipOtherItem)
REGISTER_COMPONENT(GeneralOtherPanelItem)
REGISTER_COMPONENT(GeneralOtherPanel)

namespace {

const ConfEquipment::Item* RowOf(const pb::UserEquipmentMsg& piece) {
  return ConfigLoader::Get<ConfEquipment>().dict.TryGetValue(piece.itemid());
}

void SlideIn(SceneObject* side, float from) {
  constexpr float kTime = 0.3f;
  Tween::CompleteAll(side);
  const Vector3 place = side->LocalPosition();
  side->SetLocalPosition(place + Vector3(from, 0));
  Tween::MoveLocalAxis(side, Tween::X, place.x, kTime).Play();
}

}  // namespace

// ---- what he wears

// A tap tells of the piece, and of the others of its set that he wears.
void GeneralEquipOtherItem::Init(const pb::UserEquipmentList& resEquip,
                                 const pb::UserEquipmentList& battleEquip) {
  constexpr int kBattle = 2;
  const std::vector<int> place = NumberList(object->Name(), '_');
  if (place.size() != 2) return;
  const auto& worn = (place[0] == kBattle ? battleEquip : resEquip).userequipmentlist();
  const pb::UserEquipmentMsg* piece = nullptr;
  for (const pb::UserEquipmentMsg& other : worn) {
    auto* row = RowOf(other);
    if (row && row->Parts == place[1]) piece = &other;
  }
  ItemCommon->SetActive(piece != nullptr);
  NoIcon->SetActive(!piece);
  if (!piece) return NoIcon->SetSprite(Concat("noEquip_", place[1]));
  std::vector<pb::UserEquipmentMsg> set;
  for (const pb::UserEquipmentMsg& other : worn) {
    auto* row = RowOf(other);
    if (row && row->Group == RowOf(*piece)->Group) set.push_back(other);
  }
  ItemCommon->InitEquMsg(piece->itemid(), {*piece, std::move(set)});
}

void GeneralOtherPanel::ShowEquipment(const pb::GeneralViewMsg& view, int64_t id) {
  const pb::UserGeneralMsg& general = view.general();
  for (GeneralEquipOtherItem* slot : slots) slot->Init(general.developmentequip(), general.fightingequip());
  int worn = 0;
  for (const pb::ArtifactInfo& one : general.commonartifact().artifactlist()) {
    if (one.equipped() == 1 && one.owneruid() == id) worn = one.itemid();
  }
  artifact->SetActive(worn != 0);
  if (worn != 0) artifact->InitItem(worn, -1);
}

// ---- how he has fought

void GeneralOtherPanelItem::Init(const std::string& key, const std::string& value) {
  LabKey->SetText(key);
  LabKey->SetColor(value.empty() ? Theme::kTitle : Theme::kText);
  LabValue->SetText(value);
}

void GeneralOtherPanel::ShowDetails(const pb::GeneralViewMsg& view) {
  const pb::GeneralBattleMsg& battles = view.battlereport();
  auto count = [](int64_t number) { return NumberUtils::GetNumberFormatComma(number); };
  const std::pair<const char*, std::string> rows[] = {
      {"general_detail_0", ""},
      {"general_detail_13", count(view.totalpower())},
      {"general_detail_1", count(battles.fightwin())},
      {"general_detail_2", count(battles.fightlost())},
      {"general_detail_3", Text::Format("{0}%", battles.fightrate() / 100.0)},
      {"general_detail_4", count(battles.attackwin())},
      {"general_detail_5", count(battles.attacklost())},
      {"general_detail_6", count(battles.defencewin())},
      {"general_detail_7", count(battles.defencelost())},
      {"general_detail_8", count(battles.scouttimes())},
      {"general_detail_9", count(battles.killarmy())},
      {"general_detail_10", count(battles.lostarmy())},
      {"general_detail_11", count(battles.curearmy())},
  };
  Grid->Clear();
  for (const auto& [key, value] : rows) {
    Grid->AddItem<GeneralOtherPanelItem>(false)->Init(Language::GetLang(key), value);
  }
  Grid->Reposition();
  Grid->object->InParents<ScrollView>()->ResetPosition();
}

// ---- the panel

void GeneralOtherPanel::OnShow(const Args& args) {
  auto* view = args[0].As<pb::GeneralViewMsg>();
  if (!view) return CloseSelf();
  AudioManager::instance().PlayEffect("U_019");
  constexpr float kOutside = 700;
  SlideIn(Panel1, kOutside);
  SlideIn(Equip, -kOutside);
  Title->InitTitle(
      "icon_title_general", Language::GetLang("general_panel_1"), [this] { CloseSelfAndParents(); },
      [this] { CloseSelf(); });

  const pb::UserGeneralMsg& general = view->general();
  Image->Init(general.photo(), BaseDepth() + 3);
  LabName->SetText(general.name());
  LabAlliance->SetText(view->alliancetag().empty()
                           ? Language::GetLang("general_panel_18")
                           : Concat("[", view->alliancetag(), "]", view->alliancename()));
  LabKingdom->SetText(std::to_string(general.serverid()));
  LabCatch->SetText(general.signature());
  auto* office = ConfigLoader::Get<ConfEventKingBattleOfficial>().dict.TryGetValue(view->kingofficial());
  IconMyOfficial->SetActive(office != nullptr);
  if (office) IconMyOfficial->SetSprite(std::string(office->Icon));
  ShowEquipment(*view, args[1].ToInt());
  ShowDetails(*view);
}

void GeneralOtherPanel::BtnCopyClick() {
  Device::CopyToClipboard(LabName->Text());
  UIManager::ShowLog(Language::GetLang("general_panel_2"));
}
