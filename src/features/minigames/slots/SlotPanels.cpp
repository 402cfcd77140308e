/*
 * Fills the panels beside the machine, mostly in one pattern: a panel builds a vector of plain row
 * data and gives its address to a scroll view, and the item's Show draws one entry. The ranking is
 * the exception, since its vector belongs to SlotData and is redrawn on a message. Reward tiers
 * and payments come from config tables, pay lines from SlotUtils, and the simulation fills its two
 * lists when confirmed.
 */
#include "features/minigames/slots/SlotPanels.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MiniGameTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/minigames/slots/SlotData.h"
#include "proto/CowboyMsg.pb.h"
#include "ui/PlayerText.h"

REGISTER_COMPONENT(SlotPlace)
REGISTER_COMPONENT(SlotPlayerRankItem)
REGISTER_COMPONENT(SlotRewardRankItem)
REGISTER_COMPONENT(SlotRankPanel)
REGISTER_COMPONENT(SlotLineTableItem)
REGISTER_COMPONENT(SlotLineTablePanel)
REGISTER_COMPONENT(SlotWinListItem)
REGISTER_COMPONENT(SlotWinListPanel)
REGISTER_COMPONENT(SlotSimulatorItem)
REGISTER_COMPONENT(SlotSimulatorPatternItem)
REGISTER_COMPONENT(SlotSimulatorPanel)

// ---- the ranking

void SlotPlace::Show(int64_t first, int64_t last) {
  // Ranks 1 to 3 show only the medal of the first place; 4 with a last of 10 reads 4-10, and a
  // last of 0 leaves the single number.
  const bool hasMedal = first < 4;
  rankSprite->SetActive(hasMedal);
  rankNum->SetActive(!hasMedal);
  if (hasMedal) rankSprite->SetSprite(Concat("icon_rank_", first));
  rankNum->SetText(last ? Concat(first, '-', last) : Concat(first));
}

void SlotPlayerRankItem::Show(const std::shared_ptr<const pb::SlotRankInfoData>& entry) {
  place->Show(entry->rank());
  photo->Init(entry->userprofile());
  playerName->SetText(AsWritten(entry->userprofile().name()));
  chip->SetText(NumberUtils::GetNumberFormatComma(entry->score()));
}

void SlotRewardRankItem::Show(const SlotRewardRankItemData& tier) {
  place->Show(tier.rankRangeS, tier.rankRangeE);
  // An item may have shown another tier before, so its old rewards have to go.
  rewards->Clear();
  auto* row = ConfigLoader::Row<ConfReward>(tier.reward);
  // A missing row gives no rewards, and a list of fewer than two numbers is passed over.
  for (const std::vector<int>& reward : NumberLists(row ? row->Reward : "")) {
    if (reward.size() > 1) rewards->AddItem<ItemCommon>(false)->InitItem(reward[0], reward[1]);
  }
  rewards->Reposition();
}

void SlotRankPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_SLOT_RANK_INFO_UPDATE}, &SlotRankPanel::RefreshUI);
  for (const ConfSlotRankReward::Item& row : ConfigLoader::Get<ConfSlotRankReward>().dict) {
    const std::vector<int> places = NumberList(row.Rank);
    if (places.empty()) continue;
    // Places 4 and 10 stay a range; 1 and 1, or 1 alone, become a single place with last = 0.
    const int last = places.size() > 1 && places[1] != places[0] ? places[1] : 0;
    // A reward that can't be read as a number becomes row 0.
    rewards.push_back({places[0], last, Text::Parse<int>(Concat(row.Reward)).value_or(0)});
  }
  // AskForRanking refills this same vector, so RefreshData is enough afterwards.
  players->CreateScrollView<SlotPlayerRankItem>(&SlotData::instance().slotRankInfoList);
  tiers->CreateScrollView<SlotRewardRankItem>(&rewards);
}

void SlotRankPanel::OnShow(const Args&) {
  tab->InitTab({{Language::GetLang("slot_player_rank")}, {Language::GetLang("slot_reward_rank")}}, 0,
               [this](int index) {
                 for (int i = 0; i < std::ssize(pages); ++i) pages[i]->SetActive(i == index);
               });
  RefreshUI();
}

void SlotRankPanel::RefreshUI() {
  const auto& all = SlotData::instance().slotRankInfoList;
  players->RefreshData();
  labNo->SetActive(all.empty());
  // The player's own row is looked up in the ranking received; if he isn't in it, the row is
  // hidden and its texts are emptied.
  const auto place = std::ranges::find(all, UserGeneral::instance().GameUid,
                                       [](auto& entry) { return entry->userprofile().uid(); });
  const bool hasPlace = place != all.end();
  own->SetActive(hasPlace);
  selfRanking->SetText(hasPlace ? Concat((*place)->rank()) : "");
  selfChip->SetText(hasPlace ? NumberUtils::GetNumberFormatComma((*place)->score()) : "");
}

// ---- pay lines and what symbols pay

void SlotLineTableItem::Show(const int& payLine) {
  number->SetText(Concat(payLine + 1));
  for (int i = 0; i < std::ssize(masks); ++i) {
    // The remainder gives the reel and the quotient the row: with five a row, mask 7 is reel 2 in
    // row 1, lit if the pay line passes there.
    const bool isPassed =
        SlotUtils::GetLineTableValue(payLine, i % SlotDefines::MAX_LINE_NUM) == i / SlotDefines::MAX_LINE_NUM;
    masks[i]->SetSprite(isPassed ? "row_selected" : "well");
  }
}

void SlotLineTablePanel::OnShow(const Args&) {
  lines.clear();
  for (int i = 0; i < SlotDefines::kPayLines; ++i) lines.push_back(i);
  loopGrid->CreateScrollView<SlotLineTableItem>(&lines);
}

void SlotWinListItem::Show(const SlotWinListItemData& win) {
  // A run of 3 shows the first three pictures; a run of 0 hides the whole card.
  card->SetActive(win.patternNum > 0);
  for (int i = 0; i < std::ssize(patternList); ++i) {
    patternList[i]->SetActive(i < win.patternNum);
    patternList[i]->SetSprite(SlotUtils::GetPatternName(win.patternID));
  }
  magNum->SetText(Concat('x', win.magNum));
}

// A line for each symbol, a column for each length.
void SlotWinListPanel::OnShow(const Args&) {
  constexpr int kShortest = 2, kLongest = 5;
  wins.clear();
  for (const ConfSlotRule::Item& row : ConfigLoader::Get<ConfSlotRule>().dict) {
    const std::vector<int> runs = NumberList(row.Number), bets = NumberList(row.Bet);
    // Each symbol gets four entries, paid or not, since a missing one would shift all that follow
    // into wrong columns.
    for (int length = kShortest; length <= kLongest; ++length) {
      // A length that isn't in runs gives place = runs.size(), which fails the next test. With
      // runs 3, 4, 5 and bets 5, 20, 100, length 4 is at place 1 and pays 20, while length 2 pays
      // nothing.
      const auto place = static_cast<size_t>(std::ranges::find(runs, length) - runs.begin());
      const bool pays = place < std::min(runs.size(), bets.size());
      // Row 1000003 belongs to symbol 3.
      wins.push_back({row.Id - 1000000, pays ? length : 0, pays ? bets[place] : 0});
    }
  }
  loopGrid->CreateScrollView<SlotWinListItem>(&wins);
}

// ---- the simulation

void SlotSimulatorItem::Show(const SlotSimulatorItemData& line) {
  lineIDLabel->SetText(Concat(line.lineID));
  winNumLabel->SetText(Concat(line.winNum));
  winChipLabel->SetText(Text::Grouped(line.winChip));
}

void SlotSimulatorPatternItem::Show(const SlotSimulatorPatternItemData& run) {
  pattern->SetSprite(SlotUtils::GetPatternName(run.pattern));
  patternNumLabel->SetText(Concat('X', run.patternNum));
  winNumLabel->SetText(Concat(run.winNum));
}

void SlotSimulatorPanel::OnShow(const Args&) {
  constexpr int64_t kMost = 1'000'000'000;
  idInput->Init(1, kMost, 1);
  initChipInput->Init(0, kMost, 1000);
  lineInput->Init(1, SlotDefines::kPayLines, SlotDefines::kPayLines);
  runNumInput->Init(1, kMost, 1000);
  chipInfoLoopGrid->CreateScrollView<SlotSimulatorItem>(&winLinesScrollData);
  patternInfoLoopGrid->CreateScrollView<SlotSimulatorPatternItem>(&winPatternsScrollData);
}

void SlotSimulatorPanel::OnClickConfirm() {
  constexpr int64_t kMostRuns = 200'000;  // so many take about a second
  const auto roller = static_cast<int>(idInput->CurNum()), lines = static_cast<int>(lineInput->CurNum());
  // The input takes up to a billion runs, but the simulation is worked out within the click, so
  // the number is capped here.
  const auto result = SlotUtils::SlotSimulate(roller, initChipInput->CurNum(), lines,
                                              std::min(runNumInput->CurNum(), kMostRuns));
  // The views were given the addresses of both vectors, so these are refilled in place before
  // RefreshData.
  winLinesScrollData.clear();
  for (const auto& [line, sum] : result.winData) winLinesScrollData.push_back(sum);
  winPatternsScrollData.clear();
  for (const auto& [key, run] : result.winPatternsData) winPatternsScrollData.push_back(run);
  chipInfoLoopGrid->RefreshData();
  patternInfoLoopGrid->RefreshData();
  executeNumLabel->SetText(Concat(result.executeNum));
  totalChipLabel->SetText(Text::Grouped(result.finalChip));
}
