/*
 * Shows the sciences as a scrolling tree of tiers, one tab per tag, and opens the windows that
 * lead on from a science. ShowItems fills the tiers of a tab, the grid gives each tier to an
 * AllianceScienceItem, and that hands each used lane to an AllianceScienceInfoItem and draws the
 * lines to the tier below. State is read afresh from AllianceScienceManage at each refresh. Two
 * smaller windows show a finished science and the list of its levels.
 */
#include "features/alliance/science/AllianceSciencePanel.h"

#include "city/BaseInfoData.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/theme/Theme.h"
#include "features/alliance/science/AllianceScienceResarchPanel.h"
#include "player/UserBuff.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceScienceInfoItem)
REGISTER_COMPONENT(AllianceScienceItem)
REGISTER_COMPONENT(AllianceSciencePanel)
REGISTER_COMPONENT(AllianceScienceLevelFullPanel)
REGISTER_COMPONENT(AllianceScienceDetailPanel)

namespace {

AllianceScienceManage& Science() {
  return AllianceScienceManage::instance();
}

}  // namespace

// ---- the tree

void AllianceScienceInfoItem::SetItemInfo(int scienceType) {
  ItemInfo = Science().GetScienceByType(scienceType);
  UpdateData();
}

void AllianceScienceInfoItem::UpdateData() {
  if (!ItemInfo) return;
  // The line may have moved to its next level since the last call, so the row is looked up again
  // before anything is read from it.
  ItemInfo = Science().GetScienceByType(ItemInfo->Type);
  object->SetName(std::to_string(ItemInfo->Id));
  const int level = Science().ResearchedLevel(ItemInfo->Type), count = ItemInfo->LevelCount();
  const bool isUnlocked = Science().CanLearn(*ItemInfo), isLast = ItemInfo->IsLastScience();
  const bool isResearching = Science().RemainingTime(*ItemInfo) > 0;
  // Running research is ruled out apart, because WaitResearchable looks only at what was donated
  // and whether the level is researched.
  const bool isReady = Science().WaitResearchable(*ItemInfo) && !isResearching;
  nameLabel->SetText(Language::GetLang(ItemInfo->Name));
  nameLabel->SetColor(isReady ? Theme::kGood : Theme::kText);
  // An ordinary science reads like "3/5"; the one that IsLastScience picks out shows no count,
  // only whether it is unlocked.
  processLabel->SetText(isLast ? (isUnlocked ? "∞/∞" : "0/∞") : Concat(level, "/", count));
  iconSprite->SetSprite(std::string(ItemInfo->Icon));
  iconSprite->SetGrey(!isUnlocked);
  recommandTipGO->SetActive(Science().Recommended(*ItemInfo));
  processedGa->SetActive(level >= count);
  lockedGa->SetActive(!isUnlocked);
  researching->SetActive(isResearching);
  if (isResearching) UpdateResearchRemainTime();
}

void AllianceScienceInfoItem::OnFrame() {
  // Runs each frame but redraws only when the second has changed.
  if (!ItemInfo || !researching->IsActiveSelf() || shownTime == TimeUtils::GetCurrentTimeSec()) return;
  UpdateResearchRemainTime();
}

void AllianceScienceInfoItem::UpdateResearchRemainTime() {
  shownTime = TimeUtils::GetCurrentTimeSec();
  const int remaining = Science().RemainingTime(*ItemInfo);
  // RemainingTime has marked the record as researched by now, so UpdateData finds the next level
  // or a finished last one, hides the countdown and doesn't come back here.
  if (remaining <= 0) return UpdateData();
  // With 600 seconds in all and 150 left the bar stands at 0.75. A time of 0 in the table is
  // raised to 1 to avoid dividing by zero.
  researchingProcessBar->SetValue(1 - static_cast<float>(remaining) /
                                          static_cast<float>(std::max(ItemInfo->Time, 1)));
  researchingProcessLabel->SetText(TimeUtils::GetTimeTwoDesc(remaining));
}

void AllianceScienceInfoItem::Click() {
  if (!ItemInfo || !Science().CanLearn(*ItemInfo)) return;
  const auto science = Science().ServerData(*ItemInfo);
  // The last level alone is not enough: GetScienceByType also returns it while it still collects
  // or is being researched, and then the donation window is the right one.
  const bool isFull = ItemInfo->Level == ItemInfo->LevelCount() && science &&
                      science->sciencestatus() == AllianceScienceManage::Researched;
  if (isFull) return UIManager::Open(FinishedAllianceScience{ItemInfo->Id});
  UIManager::Open(AllianceScienceDonations{ItemInfo->Id});
}

void AllianceScienceItem::Show(const TreeTier& tier) {
  for (size_t lane = 0; lane < infoItems.size(); ++lane) {
    // Items are reused for other tiers while scrolling, so empty lanes must be switched off as
    // well as used ones on.
    infoItems[lane]->object->SetActive(tier.types[lane] > 0);
    if (tier.types[lane] > 0) infoItems[lane]->SetItemInfo(tier.types[lane]);
  }
  // The last tier has nothing below it; showing an empty set removes lines left from an earlier
  // tier.
  if (m_index + 1 >= m_datas.Count()) return lines->Show({});
  lines->Show(TreeTiers::Links(
      tier, m_datas.At<TreeTier>(m_index + 1), [](int from, int to) -> std::optional<TreeWay> {
        auto* next = Science().GetScienceByType(to);
        const std::vector<int> needed = NumberList(next->Limit);
        // Two sciences are linked when the lower one's Limit names some level of the upper one. If
        // it names level 3, the first flag is set once level 3 is researched, while the other two
        // depend on the lower science as a whole.
        for (auto* row : AllianceScienceManage::GetByType(from)) {
          if (std::ranges::count(needed, row->Id) == 0) continue;
          return TreeWay{Science().ResearchedLevel(from) >= row->Level, Science().CanDrawPreLine(*next),
                         Science().CanDrawEffectLine(*next)};
        }
        return std::nullopt;
      }));
}

void AllianceSciencePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_ALLIANCE_SCIENCE_UPDATE}, &AllianceSciencePanel::Refresh);
  // The grid gets the address of the list, so ShowItems can refill it in place; the list has to
  // stay a member.
  loopGrid->CreateScrollView<AllianceScienceItem>(&types);
}

void AllianceSciencePanel::OnShow(const Args&) {
  // Taken from what is known at opening. The reply to the request below only refreshes the grid
  // and doesn't change the tab or the scroll position.
  auto* recommended = ConfigLoader::Row<ConfAllianceResearch>(Science().RecommendedScienceID);
  const std::string title = Language::GetLang("science_tip_1");
  // Tags count from 1 and tabs from 0, so a recommended science with tag 2 opens tab 1. The tab
  // comes before the scrolling below, which searches the tiers that ShowItems fills.
  baseTitle->InitTab(
      "science_tip_1", title,
      {{Language::GetLang("alliancescience_tap_1")},
       {Language::GetLang("alliancescience_tap_2")},
       {Language::GetLang("alliancescience_tap_3")}},
      recommended ? recommended->Tag - 1 : 0, [this](int tab) { ShowItems(tab); },
      [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
  Science().GetScienceData();
  const auto place = recommended ? TreeTiers::PlaceOf(*recommended) : std::nullopt;
  if (!place) return;
  constexpr int kStrength = 8;
  // Searched by x, since a tier's index in the list need not equal its x.
  auto tier = std::ranges::find(types, place->first, &TreeTier::x);
  if (tier != types.end()) loopGrid->MoveToIndex(static_cast<int>(tier - types.begin()), kStrength);
}

void AllianceSciencePanel::ShowItems(int tab) {
  types = TreeTiers::Of(AllianceScienceManage::GetByTag(tab + 1));
  loopGrid->ResetToBegin();
}

// ---- what it brings

void AllianceScienceLevelFullPanel::Show(const FinishedAllianceScience& science) {
  row = ConfigLoader::Row<ConfAllianceResearch>(science.id);
  if (!row) return CloseSelf();
  titleLabel->SetTitle(Language::GetLang(row->Name));
  detailInfoButton->SetActive(!row->IsLastScience());
  descriptionLabel->SetText(Language::GetLang(row->Desc));
  iconSprite->SetSprite(std::string(row->Icon));
  std::string gain;
  // Only the first effect is shown, as "name (value)"; a science without one leaves the text
  // empty.
  if (!row->EffectBuff.empty()) {
    const auto [id, value] = *row->EffectBuff.begin();
    const UserBuff::Content buff = UserBuff::GetBuffContent(id, value, true, true);
    gain = Concat(buff.name, " (", buff.value, ")");
  }
  buttonAddtionalLabel->SetText(gain);
  stateLabel->SetText(Language::GetLang("alliance_science_complete"));
}

void AllianceScienceLevelFullPanel::OnDetailInfoButtonClick() {
  UIManager::Open(AllianceScienceLevels{row->Type, row->Level});
}

void AllianceScienceDetailPanel::Show(const AllianceScienceLevels& science) {
  const auto& rows = AllianceScienceManage::GetByType(science.line);
  // Checked before the title is read, as back() on an empty list is undefined.
  if (rows.empty()) return CloseSelf();
  Popup->SetTitle(Language::GetLang(rows.back()->Name));
  InfoList->Init(BaseInfoData::InitAllianceScience(science.line), science.level, 922, false);
}
