#include "features/statues/StatueMainPanel.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(StatueMainPanel)
REGISTER_COMPONENT(StatueMainPanelPage1)
REGISTER_COMPONENT(StatueMainPanelPage3)
REGISTER_COMPONENT(StatuePanel3Item)
REGISTER_COMPONENT(StatuePanel3ItemItem)

// ---- the panel

void StatueMainPanel::OpenUI(int64_t slotId, int tag) {
  UIManager::instance().OpenUI(UIConst::StatueMainPanel, {slotId, tag});
}

void StatueMainPanel::OnShow(const Args& args) {
  defaultStatueId = static_cast<int>(args[0].ToInt());
  std::vector<Page> pages{Slots, Gems, Catalogue};
  if (!StatueMainPanelPage2::IsOffered()) std::erase(pages, Gems);
  constexpr const char* kTitles[] = {"statue_text_1", "statue_text_2", "statue_text_3"};
  std::vector<BaseTabNewData> tabs;
  for (Page page : pages) tabs.push_back({Language::GetLang(kTitles[page])});
  const auto first = std::ranges::find(pages, static_cast<Page>(args[1].ToInt()));
  baseTab->InitTab(
      "", Language::GetLang("statue_text_4"), tabs,
      first == pages.end() ? 0 : static_cast<int>(first - pages.begin()),
      [this, pages](int tab) { TabClick(pages[static_cast<size_t>(tab)]); },
      [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
}

void StatueMainPanel::TabClick(Page page) {
  Panel1->SetActive(page == Slots);
  Panel2->SetActive(page == Gems);
  Panel3->SetActive(page == Catalogue);
  if (page == Slots) Panel1->Init(defaultStatueId);
  if (page == Gems) Panel2->Init();
  if (page == Catalogue) Panel3->Init();
}

// ---- slots

void StatueMainPanelPage1::OnEnable() {
  Listen(MsgDef::MSG_STATUE_MAIN_PANEL1_BUILDING_SELECT, &StatueMainPanelPage1::RefreshData);
}

void StatueMainPanelPage1::OnDisable() {
  Unlisten(std::string(MsgDef::MSG_STATUE_MAIN_PANEL1_BUILDING_SELECT), &StatueMainPanelPage1::RefreshData);
}

void StatueMainPanelPage1::Init(int slotId) {
  auto* slot = ConfigLoader::Get<ConfWallDecorBuildingType>().dict.TryGetValue(slotId);
  const int type = slot ? StatueManager::TypeOf(*slot) : 1;
  if (type < 1 || type > std::ssize(statueTypesList)) return;
  buildingId = slot ? slotId : 0;
  Toggle* toggle = statueTypesList[static_cast<size_t>(type) - 1];
  if (toggle->Value()) {
    InitBuilding(type);
  } else {
    toggle->SetValue(true);
  }
}

// Of a kind that the player chooses by hand, the first slot shows.
void StatueMainPanelPage1::ToggleClick(const std::string& index) {
  const int type = Text::Parse<int>(index).value_or(0) + 1;
  if (!statueTypesList[static_cast<size_t>(type) - 1]->Value()) return;  // it is the one that goes off
  auto* slot = ConfigLoader::Get<ConfWallDecorBuildingType>().dict.TryGetValue(buildingId);
  if (slot && StatueManager::TypeOf(*slot) != type) buildingId = 0;
  InitBuilding(type);
}

void StatueMainPanelPage1::InitBuilding(int statueType) {
  auto slots = StatueManager::Slots(statueType);
  if (slots.empty()) return;
  auto chosen = std::ranges::find(slots, buildingId, &StatueManager::Slot::Id);
  if (chosen != slots.end()) std::rotate(slots.begin(), chosen, slots.end());
  buildingId = slots[0]->Id;
  for (size_t i = 0; i < buildings.size(); ++i) {
    buildings[i]->SetActive(i < slots.size());
    if (i < slots.size()) buildings[i]->RefreshData(*slots[i]);
  }
  const int building = slots[0]->BuildingType;
  if (auto* row = CityManager::GetBuildDataByType(building)) {
    buildingName->SetText(Language::GetLang(row->Name));
  }
  buildLevel->SetText(
      Text::Format(Language::GetLang("statue_text_7"), CityManager::instance().GetBuildingLevel(building)));

  using Mode = StatueBuildingPart::StatueMapOrStatue;
  Fill(*mapGrid, Mode::Map, MsgDef::MSG_STATUE_MAIN_PANEL1_MAP_SELECT);
  Fill(*statueGrid, Mode::Statue, MsgDef::MSG_STATUE_MAIN_PANEL1_STATUE_SELECT);
  const std::vector<int> offered = NumberList(slots[0]->WallDecorGroup);
  if (!offered.empty()) Dispatcher::Send(MsgDef::MSG_STATUE_MAIN_PANEL1_MAP_SELECT, offered[0]);
}

void StatueMainPanelPage1::Fill(UIGrid_SLG& grid, StatueBuildingPart::StatueMapOrStatue mode,
                                std::string_view selected) {
  auto* slot = ConfigLoader::Get<ConfWallDecorBuildingType>().dict.TryGetValue(buildingId);
  grid.Clear();
  for (int id : NumberList(slot->WallDecorGroup)) {
    auto* statue = ConfigLoader::Get<ConfWallDecor>().dict.TryGetValue(id);
    if (!statue) continue;
    grid.AddItem<StatueBuildingPart>(false)->InitData(mode, statue,
                                                      [selected, id] { Dispatcher::Send(selected, id); });
  }
  grid.Reposition();
}

// ---- the catalogue

void StatueMainPanelPage3::OnEnable() {
  Listen(MsgDef::MSG_STATUE_MAIN_PANEL3_SELECT_STATUE, &StatueMainPanelPage3::OnRecvStatuePanel3Select);
}

void StatueMainPanelPage3::OnDisable() {
  Unlisten(std::string(MsgDef::MSG_STATUE_MAIN_PANEL3_SELECT_STATUE),
           &StatueMainPanelPage3::OnRecvStatuePanel3Select);
}

void StatueMainPanelPage3::Init() {
  std::vector<const ConfWallDecorGroup::Item*> rows;
  for (const auto& row : ConfigLoader::Get<ConfWallDecorGroup>().dict) rows.push_back(&row);
  std::ranges::sort(rows, {}, [](auto* row) { return std::pair(row->Order, row->Id); });
  groups.clear();
  for (auto* row : rows) groups.emplace_back(row->Id, groups.empty());
  const std::vector<int> first =
      groups.empty() ? std::vector<int>() : StatueManager::GetStatueByStatueGroup(groups[0].Id);
  showGem = first.empty() ? 0 : first[0];
  LoopGrid->CreateScrollView<StatuePanel3Item>(&groups);
  RefreshRight();
}

void StatueMainPanelPage3::Fold(int row) {
  StatuePanel3GridItem& group = groups.at(static_cast<size_t>(row));
  group.Expand(!group.IsExpand);
  LoopGrid->RefreshData();
}

void StatueMainPanelPage3::OnRecvStatuePanel3Select(const Message& message) {
  showGem = static_cast<int>(message.data.ToInt());
  Dispatcher::Send(MsgDef::MSG_STATUE_MAIN_PANEL3_SELECT_STATUE_PART2);
  RefreshRight();
}

void StatueMainPanelPage3::RefreshRight() {
  auto* statue = ConfigLoader::Get<ConfWallDecor>().dict.TryGetValue(showGem);
  if (!statue) return;
  NameAndDes->InitStatue(showGem);
  UIGridBuff->Clear();
  for (auto [buff, value] : statue->EffectBuff) UIGridBuff->AddItem<BuffCommon>(false)->Init(buff, value);
  ShowFromStart(*UIGridBuff);
}

void StatuePanel3Item::Show(const StatuePanel3GridItem& group) {
  auto* row = ConfigLoader::Get<ConfWallDecorGroup>().dict.TryGetValue(group.Id);
  if (!row) return;
  Expand->SetActive(group.IsExpand);
  Collect->SetActive(!group.IsExpand);
  (group.IsExpand ? LabNameExpand : LabNameCollect)->SetText(Language::GetLang(row->Name));
  UIGrid->Clear();
  for (int id : StatueManager::GetStatueByStatueGroup(group.Id)) {
    auto* statue = ConfigLoader::Get<ConfWallDecor>().dict.TryGetValue(id);
    if (!statue) continue;
    if (!group.IsExpand) return Icon->SetSprite(std::string(statue->Icon));
    UIGrid->AddItem<StatuePanel3ItemItem>(false)->Init(*statue);
  }
  UIGrid->Reposition();
}

void StatuePanel3Item::BarClick() {
  if (auto* page = handleUI<StatueMainPanelPage3>()) page->Fold(m_index);
}

void StatuePanel3ItemItem::OnEnable() {
  Listen(MsgDef::MSG_STATUE_MAIN_PANEL3_SELECT_STATUE_PART2, &StatuePanel3ItemItem::OnRecvGemPanel3Select);
}

void StatuePanel3ItemItem::OnDisable() {
  Unlisten(std::string(MsgDef::MSG_STATUE_MAIN_PANEL3_SELECT_STATUE_PART2),
           &StatuePanel3ItemItem::OnRecvGemPanel3Select);
}

void StatuePanel3ItemItem::Init(const StatueManager::Statue& statue) {
  id = statue.Id;
  Icon->SetSprite(std::string(statue.Icon));
  LabLevel->SetText(Concat("+", statue.Level));
  SetSelect();
}

void StatuePanel3ItemItem::SetSelect() {
  auto* page = object->InParents<StatueMainPanelPage3>();
  Select->SetActive(page && page->ShownStatue() == id);
}

void StatuePanel3ItemItem::Click() {
  Dispatcher::Send(MsgDef::MSG_STATUE_MAIN_PANEL3_SELECT_STATUE, id);
}
