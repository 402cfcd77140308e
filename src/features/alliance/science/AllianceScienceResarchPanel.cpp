/*
 * Runs the window of one science: what its current level brings, what has been donated, and the
 * buttons to donate, research and recommend. RefreshData is the centre: messages and the end of a
 * countdown lead to it, and it looks up the current level before it redraws. SecUpdate renews only
 * the two countdowns. A donation is first paid for through GoldPrices, then sent by Donate, and
 * its reply ends in ShowGain. The new totals arrive separately, as messages from
 * AllianceScienceManage.
 */
#include "features/alliance/science/AllianceScienceResarchPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/SystemTables.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "features/alliance/AllianceData.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/science/AllianceSciencePanel.h"
#include "player/GoldPrices.h"
#include "player/UserBuff.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceScienceResarchPanel)

namespace {

AllianceScienceManage& Science() {
  return AllianceScienceManage::instance();
}

// Converted before dividing, so 3 of 5 gives 0.6 and not 0. A whole of 0 counts as 1.
float Part(int64_t done, int64_t whole) {
  return static_cast<float>(done) / static_cast<float>(std::max<int64_t>(whole, 1));
}

// Only one science is researched at a time.
bool IsResearching() {
  // The time is compared here rather than through RemainingTime, which would change records while
  // they are being searched. Research whose time has passed no longer blocks, even if its status
  // hasn't been updated.
  return std::ranges::any_of(Science().Sciences, [now = TimeUtils::GetCurrentTimeSec()](const auto& entry) {
    const pb::AllianceScience& science = *entry.second;
    return science.sciencestatus() == AllianceScienceManage::Researching && science.time() > now;
  });
}

// What a donation names: until a level has had its first one, the level before it.
int DonationId(const ConfAllianceResearch::Item& row) {
  const auto science = Science().ServerData(row);
  // Relies on the levels of a line having consecutive ids. If level 5 is row 105, the first
  // donation names 104 and later ones 105; level 1 has none before it and names itself.
  return row.Level < 2 || (science && science->exp() > 0) ? row.Id : row.Id - 1;
}

}  // namespace

void AllianceScienceResarchPanel::OnCreate() {
  // The rank belongs here because it decides whether the research button can be used.
  RefreshOn({MsgDef::MSG_ALLIANCE_SCIENCE_UPDATE, MsgDef::MSG_ALLIANCE_DONATE_UPDATE,
             MsgDef::MSG_ALLIANCE_MY_RANK_UPDATE},
            &AllianceScienceResarchPanel::RefreshData);
}

void AllianceScienceResarchPanel::Show(const AllianceScienceDonations& science) {
  m_ScienceInfoItem = ConfigLoader::Row<ConfAllianceResearch>(science.id);
  if (!m_ScienceInfoItem) return CloseSelf();
  // The reply sends the science message, which refreshes the window, so there is no need to wait
  // for it here.
  if (Science().Sciences.empty()) Science().GetScienceData();
  // The gains per donation are the same for all levels, so they are set once here and left out of
  // RefreshData.
  donateBonus1Icon->SetSprite(RewardIds::GetResourceIconByType(RewardIds::ALLIANCEDONATIONEXP));
  donateBonus2Icon->SetSprite(RewardIds::GetResourceIconByType(RewardIds::ALLIANCEDONATION));
  donateBonus3Icon->SetSprite(RewardIds::GetResourceIconByType(RewardIds::ALLIANCEDONATION_PERSONAL));
  donateBonus1AmountLabel->SetText(Concat("+", Parameters::Text("AllianceResearch")));
  donateBonus2AmountLabel->SetText(Concat("+", Parameters::Text("AllianceExp")));
  donateBonus3AmountLabel->SetText(Concat("+", Parameters::Text("AlliancePlayerHonour")));
  labelCriticalEffect->SetActive(false);
  labelExpNumberEffect->SetActive(false);
  RefreshData();
}

void AllianceScienceResarchPanel::RefreshData() {
  if (!m_ScienceInfoItem) return;
  // Opened with any row of the line, the window moves to the current level here, and on to the
  // next when one is finished.
  m_ScienceInfoItem = Science().GetScienceByType(m_ScienceInfoItem->Type);
  ShowLevel(*m_ScienceInfoItem);
  ShowDonations(*m_ScienceInfoItem);
  // Fills in the countdowns at once. It must come after ShowDonations, which decides whether the
  // research countdown is visible.
  SecUpdate();
}

void AllianceScienceResarchPanel::ShowLevel(const Row& row) {
  const bool isLast = row.IsLastScience();
  const int level = Science().ResearchedLevel(row.Type), count = row.LevelCount();
  titleLabel->SetTitle(Language::GetLang(row.Name));
  scienceIcon->SetSprite(std::string(row.Icon));
  scienceDesLabel->SetText(Language::GetLang(row.Desc));
  detailInfoButton->SetActive(row.Level != count);
  recommendIcon->SetActive(Science().Recommended(row));
  levelLabel->SetText(isLast ? "∞" : std::to_string(level));
  addLevelLabel->SetText(isLast ? "∞" : std::to_string(level + 1));
  researchProgressBar->SetValue(isLast ? 1 : Part(level, count));
  reserachProgressLabel->SetText(isLast ? "∞/∞" : Concat(level, "/", count));
  UserBuff::Content buff;
  if (!row.EffectBuff.empty()) {
    const auto [id, next] = *row.EffectBuff.begin();
    // The effect goes from the value of the level before to that of this one, for example 5 to 8.
    // A first level, or one whose predecessor has no effect, starts from 0.
    const Row* before = row.PreResearch();
    const int now = before && !before->EffectBuff.empty() ? (*before->EffectBuff.begin()).second : 0;
    buff = UserBuff::GetBuffContent(id, now, next, "FFD7A4", AllianceData::COLOR_GREEN, true);
  }
  buffNameLabel->SetText(buff.name);
  buffValueLabel->SetText(buff.value);
}

void AllianceScienceResarchPanel::ShowDonations(const Row& row) {
  const bool isLast = row.IsLastScience();
  const int needed = AllianceScienceManage::ProgressNeeded(row);
  const auto science = Science().ServerData(row);
  // Capped, so that 1200 given of 1000 needed fills the bar exactly. Without a record for this
  // level nothing has been given yet.
  const int given = science ? std::min(science->exp(), needed) : 0;
  part2GO->SetActive(!isLast);
  donateProgressBar->SetValue(isLast ? 1 : Part(given, needed));
  donateProgressLabel->SetText(isLast ? "∞/∞" : PartOf(given, needed));
  if (!row.DonateCost.empty()) {
    const auto [id, amount] = *row.DonateCost.begin();
    resDonateIcon->SetSprite(RewardIds::GetResourceIconByType(id));
    resDonateConsumeLabel->SetText(NumberUtils::GetNumberFormatComma(amount));
  }
  // The price in gold comes from the server; until it has told, the label keeps its text.
  if (Science().CurrentDonate) {
    goldDonateConsumeLabel->SetText(Text::Grouped(Science().CurrentDonate->moneycost()));
  }
  // A level that the server hasn't told of yet, such as the one after a finished level, is open
  // for donations too.
  const bool isCollecting = !science || science->sciencestatus() == AllianceScienceManage::Collecting;
  const bool canDonate = isCollecting && given < needed;
  donateButtons->SetActive(canDonate);
  goldDonateButton->SetActive(!isLast);
  bottomRightPart->SetActive(canDonate);
  // The opposite of canDonate while collecting: at 400 of 1000 the donate buttons show, at 1000
  // this one takes their place. It also needs a record.
  researchButton->SetActive(science && isCollecting && given >= needed);
  // Shown to every member once the donations are complete, but usable only from R4 up.
  researchButton->SetUsable(NewAllianceManager::instance().IsAtLeastR4());
  researchTimeLabel->SetText(TimeUtils::FormatSecondsToHhmmss(row.Time));
  bottomRightPart2->SetActive(science && science->sciencestatus() == AllianceScienceManage::Researching);
}

void AllianceScienceResarchPanel::SecUpdate() {
  if (!m_ScienceInfoItem) return;
  UpdateNextDonateTime();
  UpdateResearchingRemainTime();
}

void AllianceScienceResarchPanel::UpdateNextDonateTime() {
  int donations = 0, next = 0;
  Science().GetDonateRemainCountAndNextDonateTimeCountDown(donations, next);
  const int most = Parameters::Int("AllianceDonateMax", 0);
  const bool isFull = donations >= most;
  nextDnoteTimeLabel->SetText(
      isFull ? ""
             : Text::Format(Language::GetLang("alliance_lab_donate_increase_remain_time"),
                            TimeUtils::GetTimeTwoDesc(std::max(next - TimeUtils::GetCurrentTimeSec(), 0))));
  donateTimesLabel->SetText(
      Text::Format(Language::GetLang("alliance_lab_available_donate_times"), Concat(donations, "/", most)));
  // Only donations of resources depend on this number; the gold button is left alone.
  resDonateButton->SetUsable(donations > 0);
}

void AllianceScienceResarchPanel::UpdateResearchingRemainTime() {
  if (!bottomRightPart2->IsActiveSelf()) return;
  const int remaining = Science().RemainingTime(*m_ScienceInfoItem);
  // RemainingTime has ended the research in the record, so the refresh hides this part and the
  // call that comes back through SecUpdate stops at the check above.
  if (remaining < 1) return RefreshData();
  // Clamped because more time may be left than the table gives: 900 of 600 would put the bar at
  // -0.5.
  researchingProgressBar->SetValue(std::clamp(1 - Part(remaining, m_ScienceInfoItem->Time), 0.0f, 1.0f));
  reserachingProgressLabel->SetText(TimeUtils::GetTimeTwoDesc(remaining));
}

// --- What the player does ---

void AllianceScienceResarchPanel::Donate(AllianceScienceManage::Gift type) {
  if (!m_ScienceInfoItem) return;
  // The reply can arrive after the window was hidden, and then no gain is shown. The row is the
  // one held when the payment goes through, which a refresh may have moved on since the tap.
  Science().Research(DonationId(*m_ScienceInfoItem), type, {this, [this](int times) {
                                                              if (object->IsActive()) ShowGain(times);
                                                            }});
}

void AllianceScienceResarchPanel::OnGoldDonateButtonClick() {
  if (!Science().CurrentDonate) return;
  GoldPrices::SpendGold(
      [panel = Ref<AllianceScienceResarchPanel>(this)] {
        if (panel) panel->Donate(AllianceScienceManage::Gold);
      },
      Science().CurrentDonate->moneycost());
}

void AllianceScienceResarchPanel::OnResDonateButtonClick() {
  if (!m_ScienceInfoItem) return;
  const auto own = Science().ServerData(*m_ScienceInfoItem);
  // Both are needed: this level's own time lies ahead, and some science is really in research.
  if (own && own->time() > TimeUtils::GetCurrentTimeSec() && IsResearching()) {
    return UIManager::Tell("science_researching");
  }
  GoldPrices::SpendResourceAndItem(
      [panel = Ref<AllianceScienceResarchPanel>(this)] {
        if (panel) panel->Donate(AllianceScienceManage::Resources);
      },
      &m_ScienceInfoItem->DonateCost, nullptr);
}

void AllianceScienceResarchPanel::OnResearchButtonClick() {
  if (!m_ScienceInfoItem) return;
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  // Checked from the player's rank to the alliance's state, so the first obstacle is the one that
  // is told. Nothing changes here until the server sends the record.
  if (!alliance.IsAtLeastR4()) return UIManager::Tell("alliance_common_permission_denied");
  if (alliance.AllianceLevel < m_ScienceInfoItem->Unlock) return UIManager::Tell("alliance_panel_14");
  if (IsResearching()) return UIManager::Tell("science_researching");
  Science().UpdateData(m_ScienceInfoItem->Id);
}

void AllianceScienceResarchPanel::OnRecommendButtonClick() {
  if (!m_ScienceInfoItem) return;
  if (!NewAllianceManager::instance().IsAtLeastR4())
    return UIManager::Tell("alliance_common_permission_denied");
  // Works as a switch: a second tap on the recommended science sends 0, which takes the mark away.
  Science().Recommond(Science().Recommended(*m_ScienceInfoItem) ? 0 : m_ScienceInfoItem->Id);
}

void AllianceScienceResarchPanel::OnDetailInfoButtonClick() {
  if (!m_ScienceInfoItem) return;
  const int line = m_ScienceInfoItem->Type;
  // The researched level, not that of the row shown, which is usually one higher.
  UIManager::Open(AllianceScienceLevels{line, Science().ResearchedLevel(line)});
}

// What the donation has brought grows out of the line for a moment.
void AllianceScienceResarchPanel::ShowGain(int criticalStrike) {
  // With 20 per donation and a strike of 3 this shows 60. The amount is worked out here and is not
  // read from the reply.
  const int gain = criticalStrike * Parameters::Int("AllianceResearch", 0);
  auto flash = [](Label& label, const std::string& text, float size, float seconds) {
    // Ends an earlier run before the label is shown again; otherwise its OnComplete would hide the
    // label in the middle of the new run. The scale is reset for the same reason, since that run
    // left it enlarged.
    Tween::CompleteAll(label.object);
    label.SetText(text);
    label.SetActive(true);
    label.object->SetLocalScale({1, 1, 1});
    Tween::Scale(label.object, size, seconds)
        .OnComplete([shown = Ref<Label>(&label)] {
          if (shown) shown->SetActive(false);
        })
        .Play();
  };
  // A plain donation has a strike of 1 and shows only the amount.
  if (criticalStrike > 1) {
    flash(*labelCriticalEffect, Text::Format(Language::GetLang("common.critical"), criticalStrike), 1.2f,
          0.6f);
  }
  flash(*labelExpNumberEffect, Concat("+", gain), 2, 0.5f);
}

void AllianceScienceResarchPanel::OnDisable() {
  // Brings running effects to their end, so a label isn't found half grown when the window opens
  // again.
  Tween::CompleteAll(labelCriticalEffect->object);
  Tween::CompleteAll(labelExpNumberEffect->object);
}
