/*
 * Shows the event page with its points bar and the chests and buffs that points unlock. Show first
 * draws everything closed, then asks the server; each answer to MSG_VISIT_NPC_OPEN_UI rebuilds all
 * items and the bar through ShowBoxes. A click on a ready item sends the request to open it, and
 * the reply to that makes the page ask for its whole state again, so no item changes its state by
 * itself.
 */
#include "features/events/npcvisit/FindNpcUI.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/ChestBar.h"
#include "player/Rewards.h"
#include "player/buffs/BuffTipsPanel.h"
#include "player/rewards/GetRewardPanel.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(FindNpcBoxItem)
REGISTER_COMPONENT(FindNpcUI)

namespace {

const EventPage page{{.templateId = ActivityManager::FIND_NPC,
                      .templatepath = "FindNpcUI",
                      .introPath = "EventIntroUI",
                      .ask = [](const ActivityPointer&) { WorldMap::instance().SendGetVisitNpcUIInfo(); },
                      .panels = {&UIConst::findNpcRankPanel}}};

int RewardOf(const ConfEventNpc::Item& row) {
  const std::vector<int> numbers = NumberList(row.Reward);
  return numbers.empty() ? 0 : numbers.front();
}

void ShowBuff(const ConfEventNpc::Item& row, const ActivityVO& event) {
  const std::vector<int> buff = NumberList(row.Reward);
  // A buff needs two numbers, the buff and its value; with fewer, nothing opens.
  if (buff.size() < 2) return;
  UIManager::Open(
      BuffOfEvent{.buff = buff[0], .value = buff[1], .endTime = event.endTime, .isOpen = event.IsOpen()});
}

}  // namespace

// ---- a chest or a buff

void FindNpcBoxItem::Init(const ConfEventNpc::Item& newRow, const ActivityPointer& newEvent, int newState) {
  curValue = &newRow;
  vo = newEvent;
  state = newState;
  scoreLabel->SetText(Text::Grouped(newRow.Unlock));
  boxIcon->SetActive(IsBox());
  buffIcon->SetActive(!IsBox());
  boxIcon->SetSprite(state == Opened ? "chest_03" : std::string(newRow.Icon));
  buffIcon->SetSprite(std::string(newRow.Icon));
  // Only a closed buff is grey; a ready and an opened one look alike but for effact.
  buffIcon->SetGrey(state == Closed);
  effact->SetActive(state == Ready);
}

void FindNpcBoxItem::OnClickOpenBox() {
  const sintint content = IsBox() ? Rewards::GetRewardMsgToDictionary(RewardOf(*curValue)) : sintint();
  if (state != Ready) return IsBox() ? UIManager::Open(RewardPreview{content}) : ShowBuff(*curValue, *vo);
  if (!ActivityManager::StillRuns(vo->id)) return;
  // Everything is captured by value and this is left out, because the reply may come after
  // ShowBoxes has cleared this item.
  auto opened = [content, row = curValue, event = vo] {
    content.empty() ? ShowBuff(*row, *event) : UIManager::Open(FlyingRewards{content});
  };
  WorldMap& map = WorldMap::instance();
  map.SendOpenFindNpcBox(curValue->Id, {&map, opened});
  AudioManager::instance().PlayEffect("U_020");
  burst->Play();
}

// ---- the page

void FindNpcUI::OnCreate() {
  Listen(MsgDef::MSG_VISIT_NPC_OPEN_UI, &FindNpcUI::OnRecvVisitNpcOpenUI);
  Listen(MsgDef::MSG_VISIT_NPC_OPEN_BOX, &FindNpcUI::OnRecvVisitNpcOpenBox);
}

void FindNpcUI::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  lblTitle->SetText(event->title());
  desLabel->SetText(event->Desc());
  ShowBoxes({});
  SecUpdate();
  AskAgain();
}

void FindNpcUI::AskAgain() {
  WorldMap::instance().SendGetVisitNpcUIInfo();
}

void FindNpcUI::OnRecvVisitNpcOpenUI(const Message& message) {
  auto* told = MsgDef::MSG_VISIT_NPC_OPEN_UI.In(message);
  // An answer is dropped while there is no event, since the items read vo on a click without a
  // test.
  if (told && vo) ShowBoxes(*told);
}

void FindNpcUI::OnRecvVisitNpcOpenBox(const Message&) {
  if (object->IsActive()) AskAgain();
}

void FindNpcUI::ShowBoxes(const pb::NpcVisitActivityUIResp& told) {
  const auto& rows = ConfigLoader::Get<ConfEventNpc>().dict;
  std::vector<int64_t> points;
  boxs->Clear();
  for (const ConfEventNpc::Item& row : rows) {
    points.push_back(row.Unlock);
    auto known = std::ranges::find(told.rewardinfos(), row.Id, &pb::Key2ValueInt32::key);
    // Rows that the answer does not name count as closed, which is also why the empty answer
    // passed by Show will do.
    const int state = known == told.rewardinfos().end() ? FindNpcBoxItem::Closed : known->value();
    auto* box = boxs->AddItem<FindNpcBoxItem>(false);
    box->Init(row, vo, state);
    // Items stand evenly by their position in the table, not by points: of 4 on a bar 600 wide,
    // the first has place 0.25 and x -150, the last 1 and +300. The index comes from addresses, so
    // the rows must lie in one block of memory.
    const auto place = static_cast<float>(&row - &*rows.begin() + 1) / static_cast<float>(rows.size());
    box->object->SetLocalPosition({(place - 0.5f) * static_cast<float>(bar->Get<Widget>()->Width()), 0, 0});
  }
  constexpr float kSeen = 0.015f;  // the least that the bar shows
  const float reached = PartReached(told.totalscore(), points);
  // A small start stays visible: 0.004 is shown as 0.015, while 0 stays 0.
  bar->SetValue(reached > 0 ? std::max(reached, kSeen) : 0);
  curProgressLabel->SetText(
      Text::Format(Language::GetLang("findnpc_des11"), NumberUtils::GetNumberFormatComma(told.totalscore()),
                   NumberUtils::GetNumberFormatComma(points.empty() ? 0 : points.back())));
}

void FindNpcUI::SecUpdate() {
  if (!vo) return;
  const int left = std::max(vo->endTime - TimeUtils::GetCurrentTimeSec(), 0);
  timeLabel->SetText(Text::Format(Language::GetLang("findnpc_des9"), TimeUtils::GetDDHHMMSS(left)));
}

void FindNpcUI::OnClickReward() {
  UIManager::instance().OpenUI(UIConst::findNpcRankPanel);
}
