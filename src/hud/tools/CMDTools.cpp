/*
 * Drives two GM panels that send text commands through MSG_CMD_SEND. The building panel lists the
 * ids of buildings whose highest level isn't 1; its buttons send a new level, which shows once a
 * PUSH_USERBUILDING_MSG brings a refresh. The buff panel sends "buff" and fills its rows when
 * MSG_CMD_BUFF arrives. Both give the grid the address of a vector member in OnShow and later
 * refill that same vector.
 */
#include "hud/tools/CMDTools.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/values/Json.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/UserBuff.h"

REGISTER_COMPONENT(CMDBuildingItem)
REGISTER_COMPONENT(CMDBuildingPanel)
REGISTER_COMPONENT(CMDBuffPanelItem)
REGISTER_COMPONENT(CMDBuffPanel)

namespace {

constexpr char kTitle[] = "GM工具";

int HighestLevel(const BaseBuilding& building) {
  auto* row = building.BuildData();
  // A building without a data row counts as level 1 at most, which also keeps it out of the
  // panel's list.
  return row ? CityManager::GetBuildingMaxLevelInExcel(row->BuildingType) : 1;
}

void SendLevel(int64_t building, std::string_view level) {
  // For building 42 and level 7 the command reads "building 42 7".
  MsgDef::MSG_CMD_SEND.Send(Concat("building ", building, " ", level));
}

// Some servers send the list as a JSON text within the JSON text.
std::vector<Json> ReadBuffs(const std::string& text) {
  auto json = FromJson<Json>(text);
  if (json && json->is_string()) json = FromJson<Json>(json->get<std::string>());
  // Text that doesn't end up as an array gives an empty list.
  return json && json->is_array() ? json->get<std::vector<Json>>() : std::vector<Json>();
}

int IdOf(const Json& buff) {
  return JsonValue(buff, "buffId", 0);
}

std::string ValueOf(int buffId, const Json& object) {
  return UserBuff::GetBuffContent(buffId, JsonValue(object, "value", int64_t{0})).value;
}

}  // namespace

// ---- buildings

void CMDBuildingItem::Show(const int64_t& building) {
  buildingId = building;
  const BaseBuilding* shown = CityManager::instance().Building(building);
  if (!shown || !shown->BuildData()) return;
  current = shown->BuildData()->Level;
  highest = HighestLevel(*shown);
  name->SetText(Language::GetLang(shown->BuildData()->Name));
  id->SetText(std::to_string(building));
  level->SetText(std::to_string(current));
}

void CMDBuildingItem::Set(int newLevel) {
  // At level 5 of 30, Plus sends 6 and Max sends 30; at 30 both send nothing. current stays as it
  // is until Show runs again.
  if (newLevel != current && newLevel >= 1 && newLevel <= highest) {
    SendLevel(buildingId, std::to_string(newLevel));
  }
}

void CMDBuildingPanel::OnCreate() {
  RefreshOn({Packet(ProtoDef::PUSH_USERBUILDING_MSG)}, &CMDBuildingPanel::RefreshUI);
}

void CMDBuildingPanel::OnShow(const Args&) {
  Popup->SetTitle(kTitle);
  Grid->CreateScrollView<CMDBuildingItem>(&buildings);
  RefreshUI();
}

void CMDBuildingPanel::RefreshUI() {
  buildings.clear();
  for (auto& [id, building] : CityManager::instance().MyAllBuildings()) {
    if (HighestLevel(*building) != 1) buildings.push_back(id);
  }
  Grid->RefreshData();
}

void CMDBuildingPanel::Submit() {
  if (auto* tower = CityManager::instance().GetMaxBuildByType(BuildingType::WATCH_TOWER)) {
    SendLevel(tower->id, input->Text());
  }
}

// ---- buffs

void CMDBuffPanelItem::Show(const CMDBuffRow& row) {
  LabId->SetText(row.id);
  LabServerName->SetText(row.source);
  LabName->SetText(row.name);
  LabValue->SetText(row.value);
}

void CMDBuffPanel::OnCreate() {
  Listen(MsgDef::MSG_CMD_BUFF, &CMDBuffPanel::OnRecvCmd);
}

void CMDBuffPanel::OnShow(const Args&) {
  Popup->SetTitle(kTitle);
  Grid->CreateScrollView<CMDBuffPanelItem>(&rows);
  MsgDef::MSG_CMD_SEND.Send("buff");
}

void CMDBuffPanel::OnRecvCmd(const Message& message) {
  auto buffs = ReadBuffs(MsgDef::MSG_CMD_BUFF.In(message));
  // Stable, so buffs with the same id keep the order they came in.
  std::ranges::stable_sort(buffs, {}, IdOf);
  rows.clear();
  for (const Json& buff : buffs) {
    const int id = IdOf(buff);
    // A missing buffId reads as 0 and is left out here.
    if (id <= 0) continue;
    rows.push_back({std::to_string(id), JsonValue(buff, "name", ""), UserBuff::GetBuffContent(id, 0).name,
                    ValueOf(id, buff)});
    // The key "original" names a list in the buff and a text in each part. A buff with two parts
    // makes three rows, and the parts' values are formatted by the buff's id.
    for (const Json& part : buff.value("original", Json::array())) {
      rows.push_back({"", JsonValue(part, "original", ""), "", ValueOf(id, part)});
    }
  }
  Grid->RefreshData();
}
