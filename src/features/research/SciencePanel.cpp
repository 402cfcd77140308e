/*
 * Fills the research panel, which has two pages under one title: a home page with the running or
 * recommended research and the branches, and a scrolled tree of one branch. The items don't call
 * the panel. A click sends a message with a branch or a row id, and SciencePanel listens to it and
 * switches the page or opens the research window. Progress is read from UserScience on each
 * refresh, so the widgets keep just the row or branch they show. Updates of science or queues
 * redraw whichever page is active.
 */
#include "features/research/SciencePanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/theme/ThemeIcons.h"
#include "features/research/ScienceResearchPanel.h"
#include "player/GoldPrices.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ScienceHomeItem)
REGISTER_COMPONENT(ScienceHomePanel)
REGISTER_COMPONENT(ScienceTagItem)
REGISTER_COMPONENT(ScienceTagGridItem)
REGISTER_COMPONENT(SciencePanel)

namespace {

using Item = ConfResearch::Item;

const std::vector<const Item*>& RowsOf(int tag) {
  return ConfigLoader::Get<ConfResearch>().dict.Where<&Item::Tag>(tag);
}

// In the order in which the table has them.
std::vector<int> Tags() {
  // Keeps the first occurrence of each tag: rows tagged 2, 2, 1, 2 give 2, 1.
  std::vector<int> tags;
  for (const Item& row : ConfigLoader::Get<ConfResearch>().dict) {
    if (std::ranges::count(tags, row.Tag) == 0) tags.push_back(row.Tag);
  }
  return tags;
}

// The names have to match what ScienceHomeItem::Init builds from "icon_type_" and the tag.
const ThemeIcons::Sign kBranches[] = {
    {"icon_type_1", " icon_type_1 ", [](SignBrush& b) { b.Sign("plough", {}, 1); }},
    {"icon_type_2", " icon_type_2 ", [](SignBrush& b) { b.Sign("hammer", {}, 1); }},
    {"icon_type_3", " icon_type_3 ", [](SignBrush& b) { b.Sign("rifle", {}, 1); }}};
// The value matters less than its initializer, which adds the signs while statics are set up,
// before a panel can ask for them.
const bool kAreAdded = ThemeIcons::Add(kBranches);

UserScience& Science() {
  return UserScience::instance();
}

}  // namespace

// ---- the branches

std::string ScienceHomeItem::NameOf(int scienceTag) {
  // Tags other than 1 and 2 share the third text, so tag 5 reads "science_tap_3".
  return Language::GetLang(Concat("science_tap_", scienceTag == 1 || scienceTag == 2 ? scienceTag : 3));
}

// Each row is one level, so progress counts levels, not lines: 13 finished of 40 rows show 32%.
void ScienceHomeItem::Init(int scienceTag) {
  curScienceTAG = scienceTag;
  const auto& rows = RowsOf(scienceTag);
  int finished = 0;
  bool isRunning = false;
  for (const Item* row : rows) {
    const auto state = Science().GetScienceState(row->Id);
    finished += state == UserScience::End;
    isRunning |= state == UserScience::Processing;
  }
  // The sprite takes the tag as it is, without the fallback to 3 that the texts have.
  icon->SetSprite(Concat("icon_type_", scienceTag));
  tagName->SetText(NameOf(scienceTag));
  tagDes->SetText(
      Language::GetLang(Concat("science_des_tap_", scienceTag == 1 || scienceTag == 2 ? scienceTag : 3)));
  // At least 1, so that a branch without rows doesn't divide by zero. The percentage is rounded
  // down, so 199 of 200 still shows 99%.
  const int all = std::max(static_cast<int>(rows.size()), 1);
  progressBar->SetPart(finished, all);
  processLabel->SetText(Concat(finished * 100 / all, '%'));
  effect->SetActive(isRunning);
}

void ScienceHomeItem::Click() {
  MsgDef::MSG_SCIENCE_OPENTAG.Send(curScienceTAG);
}

// ---- the first page

void ScienceHomePanel::OnEnable() {
  // Moves the countdown between refreshes, which come only with messages or a change of page.
  Repeat(&ScienceHomePanel::ShowTime, 1, 1);
}

void ScienceHomePanel::Refresh() {
  UserQueueMsg* queue = nullptr;
  // Sets "queue" as well: it is non-null only if the returned row is the one being researched.
  item_home = Science().GetHomeScience(queue);
  // With nothing left to research GetHomeScience still returns a row, the last one, so its line
  // has to be checked too.
  const bool isAllDone = !item_home || (!queue && Science().IsFinished(item_home->Type));
  tip->SetText(Language::GetLang(isAllDone ? "science_tip_3" : "science_tip_2"));
  if (item_home) {
    homeScienceName->SetText(Language::GetLang(item_home->Name));
    iconBtn->SetSprite(std::string(item_home->Icon));
    scienceProcess->SetText(Concat(Science().GetScienceLevel(item_home->Type), '/',
                                   UserScience::GetByType(item_home->Type).size()));
  }
  searchingGa->SetActive(queue != nullptr);
  // A running research shows searchingGa, an idle institute with something left shows this one,
  // and when all is done both are hidden.
  researchCurScience->SetActive(!queue && !isAllDone);
  const std::vector<int> tags = Tags();
  for (size_t i = 0; i < scienceHomeItems.size(); ++i) {
    // Spare widgets are hidden, and branches beyond the number of widgets aren't shown. The same
    // test keeps tags[i] within range.
    scienceHomeItems[i]->SetActive(i < tags.size());
    if (i < tags.size()) scienceHomeItems[i]->Init(tags[i]);
  }
  ShowTime();
}

void ScienceHomePanel::ShowTime() {
  UserQueueMsg* queue = UserScience::RunningQueue();
  if (!queue) return;
  slider->SetValue(queue->GetProcess());
  queueTime->SetText(queue->GetEndTimeStr());
  costGold->SetText(NumberUtils::GetNumberFormatComma(queue->GetCost()));
  BtnSpeed->SetActive(!queue->GetOwnSpeedUpItem().empty());
}

// Starts nothing yet; the window that opens has the checks and the costs.
void ScienceHomePanel::ReSearchCurScience() {
  if (item_home) ScienceResearchPanel::Open(*item_home);
}

void ScienceHomePanel::QueueSpeed() {
  UserQueueMsg* queue = UserScience::RunningQueue();
  if (!queue) return;
  // The action keeps the id, not the pointer, so it doesn't depend on the queue object when it
  // runs.
  GoldPrices::SpendGold([qid = queue->qid] { UserQueue::instance().SpeedUpRequestByGold(qid); },
                        queue->GetCost());
}

void ScienceHomePanel::SpeedUp() {
  if (UserQueueMsg* queue = UserScience::RunningQueue()) {
    UIManager::Open(QueueToSpeedUp{queue});
  }
}

// ---- the tree

void ScienceTagItem::Init(int type) {
  // The next level to research, or the last one if the line is finished. A type without rows gives
  // null, which hides the item and leaves its lane empty.
  curItem = Science().GetByScienceType(type);
  SetActive(curItem != nullptr);
  if (!curItem) return;
  const int level = Science().GetScienceLevel(type),
            levels = static_cast<int>(UserScience::GetByType(type).size());
  // Once a level is finished the line stays unlocked, even if its next level still lacks
  // something.
  const bool isOpen = level > 0 || Science().CanLearn(curItem->Id);
  scienceName->SetText(Language::GetLang(curItem->Name));
  scienceProcess->SetText(Concat(level, '/', levels));
  icon->SetSprite(std::string(curItem->Icon));
  icon->SetGrey(!isOpen);
  scienceLock->SetActive(!isOpen);
  done->SetActive(level >= levels);
  // A running level doesn't count as finished, so curItem is that very level and its id matches
  // the queue's target.
  researching->SetActive(UserScience::QueueOf(curItem->Id) != nullptr);
  object->SetName(std::to_string(curItem->Id));  // by which the guide finds it
}

void ScienceTagItem::BtnClick() {
  if (curItem) MsgDef::MSG_SCIENCE_OPENRESEARCH.Send(curItem->Id);
}

void ScienceTagGridItem::Show(const TreeTier& tier) {
  // Nodes and types share the lane as index, so a tier needs an entry for each node.
  for (size_t lane = 0; lane < nodes.size(); ++lane) nodes[lane]->Init(tier.types[lane]);
  // Lines run from a tier to the one after it. The last tier has none and is given an empty set.
  if (m_index + 1 >= m_datas.Count()) return lines->Show({});
  const auto& next = m_datas.At<TreeTier>(m_index + 1);
  // Answers for one pair of lines, "from" in this tier and "to" in the next. No value means that
  // "to" doesn't depend on "from", so nothing is drawn.
  lines->Show(TreeTiers::Links(tier, next, [](int from, int to) -> std::optional<TreeWay> {
    const Item* wanted = Science().GetByScienceType(to);
    if (!wanted) return std::nullopt;
    // Where the present level asks for nothing, the first tells what the line grows out of.
    const Item* asking = wanted->Limit.empty() ? UserScience::GetByType(to).front() : wanted;
    for (int key : NumberList(asking->Limit)) {
      auto* needed = ConfigLoader::Row<ConfResearch>(key);
      if (!needed || needed->Type != from) continue;
      // A level above 1 means that the first one is finished, so the way was open already.
      // Otherwise all requirements have to be met, not just the one from this line.
      const bool isOpen = wanted->Level > 1 || Science().MissingFor(*asking).empty();
      const bool isGone = isOpen && Science().GetScienceState(key) == UserScience::End;
      // The second test covers the first level while it is being researched, when the finished
      // level is still 0.
      const bool isBegun = Science().GetScienceLevel(to) > 0 ||
                           Science().GetScienceState(wanted->Id) == UserScience::Processing;
      return TreeWay{.isGone = isGone, .isOpen = isOpen, .isAlive = isGone && isBegun};
    }
    return std::nullopt;
  }));
}

// ---- the panel

void SciencePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_SCIENCE_UPDATE, MsgDef::MSG_QUEUE_UPDATE}, &SciencePanel::Refresh);
  Listen(MsgDef::MSG_SCIENCE_OPENTAG, &SciencePanel::OpenTag);
  Listen(MsgDef::MSG_SCIENCE_OPENRESEARCH, &SciencePanel::OpenResearch);
}

void SciencePanel::OnShow(const Args&) {
  ShowHome();
}

void SciencePanel::ShowHome() {
  // Without a second action here; OpenTag passes one that leads back to this page.
  title->InitTitle("", Language::GetLang("science_tip_1"), [this] { CloseSelf(); });
  home->SetActive(true);
  treePage->SetActive(false);
  home->Refresh();
}

void SciencePanel::Refresh() {
  // The active flag of the home page tells which page is shown. The tree only redraws its items,
  // as its tiers come from the table and don't change with progress.
  home->object->IsActive() ? home->Refresh() : tree->RefreshData();
}

void SciencePanel::OpenTag(const Message& message) {
  const auto tag = MsgDef::MSG_SCIENCE_OPENTAG.In(message);
  title->InitTitle(
      "", ScienceHomeItem::NameOf(tag), [this] { CloseSelf(); }, [this] { ShowHome(); });
  home->SetActive(false);
  treePage->SetActive(true);
  // Filled before the list is created, which gets the address of this member.
  tiers = TreeTiers::Of(RowsOf(tag));
  tree->CreateScrollView<ScienceTagGridItem>(&tiers);
  auto isOpen = [](const TreeTier& tier) {
    return std::ranges::any_of(tier.types, [](int type) { return type > 0 && !Science().IsFinished(type); });
  };
  // Scrolls to the first tier with an unfinished line. If all are finished the search ends past
  // the last tier, so with 12 tiers 12 is cut to 11.
  const auto first = std::ranges::find_if(tiers, isOpen) - tiers.begin();
  tree->MoveToIndex(static_cast<int>(std::min<ptrdiff_t>(first, std::ssize(tiers) - 1)), 8);
}

void SciencePanel::OpenResearch(const Message& message) {
  // An id without a row is ignored.
  if (auto* row = ConfigLoader::Row<ConfResearch>(MsgDef::MSG_SCIENCE_OPENRESEARCH.In(message))) {
    ScienceResearchPanel::Open(*row);
  }
}
