/*
 * Runs a spin from the button to the display of its win. OnSlotStart draws the stops, reckons the
 * win and settles it through SlotData before a reel moves; Launch then starts the reels one by
 * one, and the last to stop makes OnReelStopped show the chips and either the winning lines or the
 * loss. The gameState in SlotData goes from Idle to Running, on to ShowWin if a line has won, and
 * back to Idle. Bought and winning lines share the pieces between the reels, so one display has to
 * be cleared before the other.
 */
#include "features/minigames/slots/SlotMain.h"

#include "core/AudioManager.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/RewardIds.h"
#include "engine/files/Preferences.h"
#include "engine/theme/ThemeIcons.h"
#include "features/minigames/slots/SlotData.h"
#include "net/NetworkService.h"
#include "player/GoldPrices.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "ui/waiting/NetWaitBtn.h"

REGISTER_COMPONENT(SlotMain)

namespace {

constexpr float kLaunchPause = 0.3f, kShowTotal = 2, kBlink = 0.5f;

// The symbols on the reels, the rarest last.
const ThemeIcons::Sign kSymbols[] = {
    {"game_icon_1", " game_icon_1 ", [](SignBrush& b) { b.Sign("boots", {}, 1); }},
    {"game_icon_2", " game_icon_2 ", [](SignBrush& b) { b.Sign("hat", {}, 1); }},
    {"game_icon_3", " game_icon_3 ", [](SignBrush& b) { b.Sign("lasso", {}, 1); }},
    {"game_icon_4", " game_icon_4 ", [](SignBrush& b) { b.Sign("horseshoe", {}, 1); }},
    {"game_icon_5", " game_icon_5 ", [](SignBrush& b) { b.Sign("revolver", {}, 1); }},
    {"game_icon_6", " game_icon_6 ", [](SignBrush& b) { b.Sign("bell", {}, 1); }},
    {"game_icon_7", " game_icon_7 ", [](SignBrush& b) { b.Sign("badge_star", {}, 1); }},
    {"game_icon_8", " game_icon_8 ", [](SignBrush& b) { b.Sign("gem", {}, 1); }},
    {"game_icon_9", " game_icon_9 ", [](SignBrush& b) { b.Sign("crown", {}, 1); }}};
const bool kAreAdded = ThemeIcons::Add(kSymbols);

// What the player chose last, kept for each of his roles.
std::string KeyOf(const char* choice) {
  return Concat(PlayerInfo::Zone(), PlayerInfo::Uid(), choice);
}

SlotData& Machine() {
  return SlotData::instance();
}

}  // namespace

void SlotMain::OnCreate() {
  Listen(MsgDef::MSG_SLOT_INFO_UPDATE, &SlotMain::OnUpdateChip);
}

void SlotMain::OnShow(const Args&) {
  Rest();
  const std::vector<int> bets(std::begin(SlotDefines::SLOT_BET_NUM_RANGE),
                              std::end(SlotDefines::SLOT_BET_NUM_RANGE));
  // A saved bet that the table doesn't hold falls back to the first entry.
  const auto chosen = std::ranges::find(bets, Preferences::GetInt(KeyOf("SlotMagBet"), 1));
  mag->Init(bets, chosen == bets.end() ? 0 : static_cast<int>(chosen - bets.begin()), true,
            [this] { UpdateCostValue(); });
  const int lines = std::clamp(Preferences::GetInt(KeyOf("SlotLineBet"), 1), 1, SlotDefines::kPayLines);
  line->Init(1, SlotDefines::kPayLines, static_cast<float>(lines), true, [this] { OnUpdatLineValue(); });
  // Only after both pickers are set, since it reads curMag from one of them.
  ResetSlotState();
  SwitchButtonState(true);
  UpdateRollerID();
  ShowChips();
  UpdateCostValue();
  ShowBoughtLines();
}

// Whoever leaves during a spin finds the machine at rest.
void SlotMain::OnDisable() {
  Preferences::SetInt(KeyOf("SlotMagBet"), static_cast<int>(Bet()));
  Preferences::SetInt(KeyOf("SlotLineBet"), Lines());
  Rest();
}

// Stand doesn't call the reels' stop callbacks, so the count and the state are put back here.
void SlotMain::Rest() {
  for (SlotReel* reel : reels) reel->Stand();
  runningReels = 0;
  Machine().gameState = SlotDefines::Idle;
}

void SlotMain::ShowChips() {
  chipNum->SetText(NumberUtils::GetNumberFormatComma(Machine().chip));
}

void SlotMain::UpdateCostValue() {
  costValue->SetText(NumberUtils::GetNumberFormatComma(Bet() * Lines()));
}

void SlotMain::UpdateRollerID() {
  const int now = SlotUtils::GetCurRollerIndex(Machine().chip);
  const SlotUtils::Strips* strips = SlotUtils::GetSlotData(now);
  // The set of strips follows the chip count. If there are none for it, the old set and rollerID
  // stay; if the set is the same, the reels keep their places.
  if (!strips || std::exchange(rollerID, now) == now) return;
  for (size_t i = 0; i < reels.size(); ++i) reels[i]->SetStrip((*strips)[i]);
  // SetStrip has put the reels back to place 0, and the stops have to agree with them.
  linesStopIndex = {};
}

void SlotMain::ResetSlotState() {
  // Has to come first: ShowWinLines may be waiting in the middle of its walk through winLines,
  // which is cleared next.
  StopRoutines();
  winLines.clear();
  for (SceneObject* node : {totalWinChipNode, winLineNode, lostNode}) node->SetActive(false);
  for (auto* container : connectLineContainers) container->ResetLinesAlpha(0);
  // Keeps the bet of this spin. The pickers are usable again while its win is shown, so Bet() may
  // differ by then.
  curMag = Bet();
}

void SlotMain::SwitchButtonState(bool state) {
  startBtn->SetUsable(state);
  for (Button* button : pickers->AllInChildren<Button>()) button->SetUsable(state);
}

// ---- a spin

void SlotMain::OnSlotStart() {
  const int64_t stake = Bet() * Lines();
  // Only Running refuses: a press while wins are shown cuts the show short through ResetSlotState.
  if (Machine().gameState == SlotDefines::Running || !SlotUtils::GetSlotData(rollerID)) return;
  if (!NetworkService::GameClient()) return;  // nobody would hear how it ended
  if (IsAwaiting(*startBtn->object)) return;
  if (stake > Machine().chip) return UIManager::Tell("slot_chip_not_enough");
  ResetSlotState();
  UpdateRollerID();
  SwitchButtonState(false);
  Machine().gameState = SlotDefines::Running;
  SlotUtils::GenSlotStopData(rollerID, linesStopIndex, linesStopTable);
  curTurnTotalWin = SlotUtils::CalWinMagnification(winLines, linesStopTable, Lines());
  // Comes before Settle, which changes the count at once. With 1000 chips, a bet of 10 on 5 lines
  // and a magnification of 12, this shows 950, while Settle makes the count 1070, which appears
  // when the last reel stops.
  chipNum->SetText(
      NumberUtils::GetNumberFormatComma(Machine().chip - stake));  // what was won comes at the end
  Machine().Settle(stake, curTurnTotalWin * curMag);
  AudioManager::instance().PlayEffect("slot_spin");
  StartRoutine(Launch());
}

Routine SlotMain::Launch() {
  for (size_t i = 0; i < reels.size(); ++i) {
    // Counted as each reel starts, so a reel has to turn for longer than the pause, or the count
    // would reach 0 while others still wait.
    ++runningReels;
    reels[i]->Turn(linesStopIndex[i], [this] { OnReelStopped(); });
    if (i + 1 < reels.size()) co_await Seconds(kLaunchPause);
  }
}

void SlotMain::OnReelStopped() {
  AudioManager::instance().PlayEffect("slot_stop");
  if (--runningReels > 0) return;
  SwitchButtonState(true);
  ShowChips();
  if (!winLines.empty()) {
    StartRoutine(ShowWinLines());
    return;
  }
  lostNode->SetActive(true);
  Machine().gameState = SlotDefines::Idle;
}

template<class F>
void SlotMain::ForPieces(int payLine, F&& function) {
  // Container 0 joins reels 0 and 1, so a piece starts in the line's row on reel gap and ends in
  // its row on reel gap + 1.
  for (int gap = 0; gap < static_cast<int>(connectLineContainers.size()); ++gap) {
    function(*connectLineContainers[gap], SlotUtils::GetLineTableValue(payLine, gap),
             SlotUtils::GetLineTableValue(payLine, gap + 1));
  }
}

// All at once with their sum, then one after the other.
Routine SlotMain::ShowWinLines() {
  Machine().gameState = SlotDefines::ShowWin;
  auto show = [this](int payLine, float alpha, float seconds) {
    ForPieces(payLine,
              [=](auto& pieces, int start, int end) { pieces.TweenLineAlpha(start, end, alpha, seconds); });
  };
  for (auto* container : connectLineContainers) container->ChangeLineState(false);
  for (auto [payLine, payment] : winLines) show(payLine, 1, 0);
  totalWinChip->SetText(Concat('+', NumberUtils::GetNumberFormatComma(curMag * curTurnTotalWin)));
  totalWinChipNode->SetActive(true);
  totalWinEffect->Play();
  AudioManager::instance().PlayEffect("slot_win");
  co_await Seconds(kShowTotal);
  totalWinChipNode->SetActive(false);
  winLineNode->SetActive(true);
  for (auto* container : connectLineContainers) container->ResetLinesAlpha(0);
  // Each line takes a second, half to appear and half to fade: with three lines the show lasts 5
  // seconds, the sum's 2 included.
  for (auto [payLine, payment] : winLines) {
    winLineChip->SetText(NumberUtils::GetNumberFormatComma(curMag * payment));
    show(payLine, 1, kBlink);
    co_await Seconds(kBlink);
    show(payLine, 0, kBlink);
    co_await Seconds(kBlink);
  }
  winLineNode->SetActive(false);
  totalWinChipNode->SetActive(true);
  Machine().gameState = SlotDefines::Idle;
}

// ---- the lines

void SlotMain::OnUpdatLineValue() {
  UpdateCostValue();
  if (Machine().gameState == SlotDefines::Running) return;
  StopRoutines();
  // The stopped routine can't put the state back itself.
  Machine().gameState = SlotDefines::Idle;
  ShowBoughtLines();
}

void SlotMain::ShowBoughtLines() {
  constexpr float kSoft = 0.45f;
  for (SceneObject* node : {totalWinChipNode, winLineNode, lostNode}) node->SetActive(false);
  for (auto* container : connectLineContainers) {
    container->ChangeLineState(true);
    container->ResetLinesAlpha(0);
  }
  // The last line comes at the end, so pieces it shares with earlier ones finish at full alpha.
  // With 3 lines, 0 and 1 are set to 0.45 at once and 2 fades in to 1.
  const int count = Lines();
  for (int payLine = 0; payLine < count; ++payLine) {
    const bool isLast = payLine + 1 == count;
    ForPieces(payLine, [=](auto& pieces, int start, int end) {
      pieces.TweenLineAlpha(start, end, isLast ? 1 : kSoft, isLast ? kBlink : 0);
    });
  }
}

// ---- buttons

void SlotMain::OnClickLineTableButton() {
  UIManager::instance().OpenUI(UIConst::slotLineTablePanel);
}

void SlotMain::OnClickWinListButton() {
  UIManager::instance().OpenUI(UIConst::slotWinListPanel);
}

void SlotMain::OnClickRankButton() {
  // The panel opens with the ranking held so far and is redrawn when the answer comes.
  UIManager::instance().OpenUI(UIConst::slotRankPanel);
  Machine().AskForRanking();
}

// A circle on the button says so.
bool SlotMain::IsAwaiting(SceneObject& button) const {
  const int request = SlotData::Awaited();
  if (request != 0 && !button.InChildren<NetWaitingBtn>()) NetWaitingBtn::InitCMDWait(request, &button);
  return request != 0;
}

void SlotMain::OnClickChipButton() {
  if (IsAwaiting(*chipNum->object)) return;
  GoldPrices::BuyResource(RewardIds::SLOT_CHIP, -1);
}

void SlotMain::OnClickLabelWithBtn() {
  // Hides the result only; ShowWinLines runs on and brings the sum back at its end.
  totalWinChipNode->SetActive(false);
  lostNode->SetActive(false);
}
