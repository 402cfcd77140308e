/*
 * Draws the lord's talents as a scrolling tree, switches and resets his pages, and teaches a
 * single talent in a second window. A tab picks a group of rows, these are turned into tiers, and
 * a tier fills its nodes and the lines down to the next one. A tap on a node opens the learning
 * window with the row id of that talent. Levels and points are read from UserGeneral at drawing
 * time, and changes are asked of it too. The windows then draw themselves again when the update
 * messages come in.
 */
#include "features/hero/GeneralTalentPanel.h"

#include <algorithm>
#include <numeric>

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NameAndLevel.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "player/GoldPrices.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(TalentTagItem)
REGISTER_COMPONENT(GeneralTalentItem)
REGISTER_COMPONENT(GeneralTalentPanel)
REGISTER_COMPONENT(GeneralTalentResarchPanel)

namespace {

UserGeneral& Lord() {
  return UserGeneral::instance();
}

// The first row of a line that another row names as its condition.
const ConfPlayerTalent::Item* NamedIn(const ConfPlayerTalent::Item& talent, int line) {
  // Limit lists row ids, not types. The row found therefore also tells, by its Level, how far this
  // line has to be learnt.
  const std::vector<int> needed = NumberList(talent.Limit);
  for (auto* row : UserGeneral::GetByType(line)) {
    if (std::ranges::count(needed, row->Id) > 0) return row;
  }
  // Null means that the two talents aren't linked, and the tree draws no line between them.
  return nullptr;
}

int Spent() {
  int sum = 0;
  // Talents maps a type to its level: levels of 3, 0 and 2 make 5. The sum serves to tell whether
  // there is anything to reset.
  for (auto [line, level] : Lord().Talents) sum += level;
  return sum;
}

// The lord's level up to which a reset costs nothing.
int FreeUpTo() {
  // Without the parameter the limit is 0, so a lord of level 1 or more has to pay.
  return Parameters::Int("TalentRefreshFree", 0);
}

// The second page hangs on a buff, which is why the panel also listens for buff updates.
bool HasSecondPage() {
  return UserBuff::instance().GetBuffValue(BuffDef::Buff_CHANGE_TALENT).GetValue() >= 1;
}

}  // namespace

// ---- the tree

void TalentTagItem::Init(int group) {
  const auto line = Lord().GetDatasByTalentType(group);
  curItem = line.curItem;
  // With no row the node keeps what it showed before, and BtnClick does nothing because curItem is
  // null.
  if (!curItem) return;
  object->SetName(std::to_string(curItem->Id));
  const int level = Lord().GetTalentLevelByType(group);
  // A talent already begun stays open whatever its condition says, and one without a condition is
  // open from the start.
  const bool isOpen = level > 0 || curItem->Limit.empty() || Lord().CanDrawPreLine(*curItem);
  icon->SetSprite(std::string(curItem->Icon));
  icon->SetGrey(!isOpen);
  scienceName->SetText(Language::GetLang(curItem->Name));
  // A line has one row per level, so its size is the highest level: two learnt of five rows reads
  // "2/5".
  scienceProcess->SetText(Concat(level, "/", line.items.size()));
  scienceLock->SetActive(!isOpen);
}

void TalentTagItem::BtnClick() {
  if (curItem) UIManager::Open(TalentToLearn{curItem->Id});
}

void GeneralTalentItem::Show(const TreeTier& tier) {
  // The loop runs over the nodes, so types must reach at least as far as nodes does. A type of 0
  // leaves the lane empty.
  for (size_t lane = 0; lane < nodes.size(); ++lane) {
    nodes[lane]->object->SetActive(tier.types[lane] > 0);
    if (tier.types[lane] > 0) nodes[lane]->Init(tier.types[lane]);
  }
  // The last tier has none below it, and reading the next one would run past the end of the data.
  if (m_index + 1 >= m_datas.Count()) return lines->Show({});
  lines->Show(TreeTiers::Links(tier, m_datas.At<TreeTier>(m_index + 1),
                               [](int from, int to) -> std::optional<TreeWay> {
                                 // The condition is taken from the lower talent's first row, so
                                 // that type must have at least one row.
                                 auto& next = *UserGeneral::GetByType(to).front();
                                 auto* needed = NamedIn(next, from);
                                 if (!needed) return std::nullopt;
                                 // The first flag says whether the upper talent is far enough: if
                                 // the row named has level 3, a talent at 2 gives false and one at
                                 // 3 gives true.
                                 return TreeWay{Lord().GetTalentLevelByType(needed->Type) >= needed->Level,
                                                Lord().CanDrawPreLine(next), Lord().CanDrawLineEffect(next)};
                               }));
}

// ---- the panel

void GeneralTalentPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_GENERAL_TALENT_UPDATE, MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_BUFF_UPDATE},
            &GeneralTalentPanel::RefreshData);
  // The grid is handed the address of types. ShowItems therefore refills that same vector and has
  // the grid drawn again afterwards.
  loopGrid->CreateScrollView<GeneralTalentItem>(&types);
}

void GeneralTalentPanel::Show(const TalentTree& start) {
  // The first item whose leading effect is the talent reset is taken, and a later opening keeps
  // it. This comes before the tabs are set up, because RefreshData reads resetItem.
  for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) {
    const std::vector<int> does = NumberList(item.EffectBuff);
    if (!resetItem && !does.empty() && does[0] == BuffDef::RESET_TALENT) resetItem = &item;
  }
  auto* wanted = ConfigLoader::Row<ConfPlayerTalent>(start.talent);
  const auto place = wanted ? TreeTiers::PlaceOf(*wanted) : std::nullopt;
  // Tags count from 1 and tabs from 0, so a talent with Tag 2 opens tab 1. Without a place the tab
  // used last stays.
  if (place) curPageIndex = wanted->Tag - 1;
  baseTab->InitTab(
      "", Language::GetLang("general_panel_btn_4"),
      {{Language::GetLang("science_tap_3"), "science_battle_2", "science_battle_1"},
       {Language::GetLang("science_tap_1"), "science_develop_2", "science_develop_1"},
       {Language::GetLang("talent_tap_1"), "science_auxiliary_2", "science_auxiliary_1"}},
      curPageIndex, [this](int tab) { ShowItems(tab); }, [this] { CloseSelfAndParents(); },
      [this] { CloseSelf(); });
  if (!place) return;
  constexpr int kStrength = 13;
  // By now types has to hold the tiers of the wanted tab, which ShowItems puts there. A tier that
  // isn't found leaves the list where it is.
  auto tier = std::ranges::find(types, place->first, &TreeTier::x);
  if (tier != types.end()) loopGrid->MoveToIndex(static_cast<int>(tier - types.begin()), kStrength);
}

void GeneralTalentPanel::ShowItems(int tab) {
  curPageIndex = tab;
  types = TreeTiers::Of(UserGeneral::GetByTag(tab + 1));
  loopGrid->ResetToBegin();
  RefreshData();
}

void GeneralTalentPanel::RefreshData() {
  talentPoint->SetText(Text::Format(Language::GetLang("talent_tip_2"), Lord().CurTalentPoint()));
  // An index other than 2 counts as the first page, so one of the two marks is on at any time.
  tap1->SetActive(Lord().CurTalentIndex != 2);
  tap2->SetActive(Lord().CurTalentIndex == 2);
  lockGa->SetActive(!HasSecondPage());
  // The limit itself is still free: with a limit of 10, level 10 pays nothing and level 11 does.
  const bool isFree = Lord().UserGeneralMsg().level() <= FreeUpTo();
  btnFree->SetActive(isFree);
  btngold->SetActive(!isFree && resetItem);
  for (Button* button : {btnFree, btngold}) button->SetUsable(Spent() > 0);
  if (resetItem) {
    // One reset item pays if he owns it, otherwise gold at the item's price. With a price of 500
    // the label shows 1 or 500. ResetTalent makes the same choice.
    const bool hasItem = UserResource::instance().GetItemAmout(resetItem->Id) > 0;
    ressetIcon->SetSprite(hasItem ? std::string(resetItem->Icon) : "icon_res_gold");
    resetPointGold->SetText(Text::Grouped(hasItem ? 1 : resetItem->Price));
  }
  loopGrid->RefreshData();
}

void GeneralTalentPanel::ExchangeTalent(const std::string& name) {
  // The argument is the page number as text, and text that isn't a number counts as page 1.
  const int page = Text::Parse<int>(name).value_or(1);
  if (page == Lord().CurTalentIndex) return;
  // The way back to page 1 is open even without the buff.
  if (page == 1 || HasSecondPage()) return Lord().ExchangeTalent(page);
  // Looks for the first VIP row that grants the second page, to name it in the hint. If the rows
  // from 5 upwards grant it, the hint says 5; it stays 0 if none does.
  int vip = 0;
  for (const ConfVip::Item& row : ConfigLoader::Get<ConfVip>().dict) {
    if (vip == 0 && row.EffectBuff.ValueOr(BuffDef::Buff_CHANGE_TALENT, 0) >= 1) vip = row.Id;
  }
  UIManager::Tell("talent_reset_tip", vip);
}

void GeneralTalentPanel::ResetTalent() {
  if (!resetItem) return;
  if (Spent() < 1) return UIManager::Tell("talent_reset_tips_1");
  // Copies go into the dialog's action, which doesn't touch the panel and so may run after this
  // has closed.
  const int id = resetItem->Id, price = resetItem->Price;
  // A free reset is sent at once, with no question asked.
  if (Lord().UserGeneralMsg().level() <= FreeUpTo()) return Lord().ResetTalent(id, true);
  const bool hasItem = UserResource::instance().GetItemAmout(id) > 0;
  ConfirmPanel::OpenConfirmPanel(
      [id, price, hasItem] {
        // hasItem was settled when the dialog opened, so what is taken agrees with the price shown
        // there. The flag is false when the item pays, and true for gold or a free reset.
        if (hasItem) return Lord().ResetTalent(id, false);
        GoldPrices::SpendGold([id] { Lord().ResetTalent(id, true); }, price);
      },
      Language::GetLang("corfirm_1"), Language::GetLang("talent_reset_tip_1"),
      Language::GetLang("button_confirm"), hasItem ? 1 : price,
      hasItem ? std::string(resetItem->Icon) : "icon_res_gold");
}

// ---- learning

void GeneralTalentResarchPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_GENERAL_TALENT_UPDATE}, &GeneralTalentResarchPanel::Refresh);
}

void GeneralTalentResarchPanel::Show(const TalentToLearn& wanted) {
  curTalent = ConfigLoader::Row<ConfPlayerTalent>(wanted.id);
  // An id without a row leaves nothing to show, so the window closes again.
  if (!curTalent) return CloseSelf();
  basePopup->SetTitle(Language::GetLang(curTalent->Name));
  ShowData();
}

// The window goes with the last level.
void GeneralTalentResarchPanel::Refresh() {
  if (!curTalent) return;
  const auto count = static_cast<int>(UserGeneral::GetByType(curTalent->Type).size());
  // Show goes straight to ShowData, so a talent that was full before can still be looked at. It is
  // an update that closes the window.
  Lord().GetTalentLevelByType(curTalent->Type) >= count ? CloseSelf() : ShowData();
}

void GeneralTalentResarchPanel::ShowData() {
  const auto line = Lord().GetDatasByTalentType(curTalent->Type);
  // The window may have been opened with any row of the line, so it moves on to the current one
  // here, and again after each level learnt.
  if (line.curItem) curTalent = line.curItem;
  const auto count = static_cast<int>(line.items.size());
  const int level = Lord().GetTalentLevelByType(curTalent->Type);
  des->SetText(Language::GetLang(curTalent->Desc));
  icon->SetSprite(std::string(curTalent->Icon));
  process->SetText(Concat(level, "/", count));
  const bool isMax = level >= count;
  // The condition guards the way into the line: past the first row the talent counts as open.
  const bool isOpen = curTalent->Level != 1 || curTalent->Limit.empty() || Lord().CanDrawPreLine(*curTalent);
  maxlevel->SetActive(isMax);
  rearching->SetActive(!isMax && isOpen);
  notrearch->SetActive(!isMax && !isOpen);
  for (Button* button : {BtnOne, BtnMax}) button->SetActive(!isMax && isOpen);

  std::string gain;
  // Rows stand in order of level, so level 3 is at index 2. At level 0 there is no row before, and
  // the gain is counted from 0.
  const ConfPlayerTalent::Item* before =
      level > 0 && level <= count ? line.items[static_cast<size_t>(level) - 1] : nullptr;
  for (auto [id, value] : curTalent->EffectBuff) {
    gain = isMax ? UserBuff::GetBuffContent(id, value, true, true).value
                 : UserBuff::GetBuffContent(id, before ? before->EffectBuff.ValueOr(id, 0) : 0, value,
                                            "ffffff", "00ff00", true)
                       .value;
  }
  // The three states, full, locked and open, fill their own labels and leave the others, whose
  // parts were hidden above.
  if (isMax) return maxLevelProcess->SetText(gain);
  if (!isOpen) {
    // The window is filled again on updates, so earlier entries have to go first.
    preItems->Clear();
    for (int id : NumberList(curTalent->Limit)) {
      auto* needed = ConfigLoader::Row<ConfPlayerTalent>(id);
      if (!needed) continue;
      SceneObject* entry = preItems->AddItem<Widget>(false)->object;
      entry->Child("icon")->Get<Image>()->SetSprite(std::string(needed->Icon));
      entry->Child("Label")->Get<Label>()->SetText(
          NameAndLevel(Language::GetLang(needed->Name), needed->Level));
      entry->Child("level")->Get<Label>()->SetText(Concat(Lord().GetTalentLevelByType(needed->Type), "/",
                                                          UserGeneral::GetByType(needed->Type).size()));
    }
    return preItems->Reposition();
  }
  curLevel->SetText(Text::Format(Language::GetLang("talent_level_tip"), level));
  NextLevel->SetText(Text::Format(Language::GetLang("talent_level_tip"), level + 1));
  curSlider->SetPart(level, std::max(count, 1));
  // A talent without effects shows the bare step instead, such as "3 + 1".
  processLevel->SetText(gain.empty() ? Concat(level, " + 1") : gain);
}

void GeneralTalentResarchPanel::RearchMax() {
  // Offers all the points he has; Learn cuts them down to what the line can still take.
  Learn(Lord().CurTalentPoint());
}

void GeneralTalentResarchPanel::Learn(int levels) {
  if (!curTalent) return;
  if (Lord().CurTalentPoint() < 1) return UIManager::Tell("talent_tip_1");
  AudioManager::instance().PlayEffect("U_034");
  researchEffect->Play();
  const auto last = static_cast<int>(UserGeneral::GetByType(curTalent->Type).size());
  // ActiveTalent is given the level to reach, not the number of steps. At level 3 of 10, 4 points
  // ask for 7 and 20 points ask for 10.
  Lord().ActiveTalent(curTalent->Type, std::min(Lord().GetTalentLevelByType(curTalent->Type) + levels, last));
}
