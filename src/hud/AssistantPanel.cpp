/*
 * Shows the assistant on the main screen, its bubble and the list it opens. RefreshOpenNode runs
 * on messages and every 2 seconds, and hides it all until the castle has reached the unlock level.
 * Show turns the list on or off, while Hide folds it after a short delay and silences the bubble.
 * The grid reads loopData through a pointer, so RefreshData has to follow each change to it.
 */
#include "hud/AssistantPanel.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "core/time/CoroutineTool.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "ui/Refresher.h"

REGISTER_COMPONENT(AssistantPanel)

namespace {

constexpr int kOnlineGift = 7010;  // a row that is brought into view

int UnlockLevel() {
  return Parameters::Int("HelperUnlockLevel", 0);
}

AssistantPanelItemData RowOf(int id) {
  using Data = AssistantPanelItemData;
  // The id alone tells the type: 6000 is a title, 6010 content and 6011 a line. The type's value
  // is then the index into kHeights.
  const int type = id % 10 == 1 ? Data::Line : id % 1000 == 0 ? Data::Title : Data::Content;
  constexpr int kHeights[] = {0, 50, 50, 2};
  AssistantPanelItemData row;
  row.Height = kHeights[type];
  row.Id = id;
  row.Type = type;
  return row;
}

}  // namespace

void AssistantPanel::OnCreate() {
  instance = this;
  LoopGrid->CreateScrollView<AssistantPanelItem>(&loopData);
  ShowParts(false);
}

void AssistantPanel::OnStart() {
  Refresher::On(this,
                {MsgDef::MSG_CASTE_UPDATE, MsgDef::MSG_ASSISTANT_BUBBLE, MsgDef::MSG_QUEUE_UPDATE,
                 MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH, MsgDef::MSG_BUFF_UPDATE, MsgDef::MSG_DAY_COUNT_UPDATE,
                 MsgDef::MSG_USERPURCHASE_UPDATE, MsgDef::MSG_VIP_UPDATE, MsgDef::MSG_ENERGY_UPDATE,
                 MsgDef::MSG_LANGUAGE_CHANGE},
                &AssistantPanel::RefreshOpenNode);
  constexpr float kSeconds = 2;  // a gift comes due without a message
  Repeat(&AssistantPanel::RefreshOpenNode, 0, kSeconds);
}

void AssistantPanel::RefreshOpenNode() {
  const bool isUnlocked = CityManager::instance().GetBuildingLevel(BuildingType::CASTLE) >= UnlockLevel();
  OpenNode->SetActive(isUnlocked);
  if (isUnlocked) RefreshBubble();
}

void AssistantPanel::RefreshBubble() {
  const bool mayTalk = AssistantManager::instance().IsShowBubble();
  const std::string text = mayTalk ? AssistantManager::GetBubbleText() : "";
  // The open list keeps the bubble hidden, even when a message refreshes it meanwhile.
  Bubble->object->SetActive(!text.empty() && !Bg->IsActiveSelf());
  if (text.empty()) return;
  constexpr int kAround = 44;
  LabBubble->SetText(text);
  // Measured once the new text is set: a sentence 200 wide gets a bubble of 244.
  Bubble->SetWidth(LabBubble->Width() + kAround);
}

// ---- the list

void AssistantPanel::ShowParts(bool isOpen) {
  Bg->SetActive(isOpen);
  BtnHide->SetActive(isOpen);
  if (isOpen) Bubble->object->SetActive(false);
}

void AssistantPanel::Show() {
  ShowParts(!Bg->IsActiveSelf());
  if (!Bg->IsActiveSelf()) RefreshBubble();
  RefreshUI();
  // Stopped before it is started, so that opening the list again gives the first text its full 2
  // seconds.
  StopRepeating(&AssistantPanel::TurnTexts);
  constexpr float kSeconds = 2;
  Repeat(&AssistantPanel::TurnTexts, kSeconds, kSeconds);
}

void AssistantPanel::TurnTexts() {
  showText = showText == 1 ? 2 : 1;
  Dispatcher::Send(MsgDef::MSG_ASSISTANT_CHANGE);
}

void AssistantPanel::RefreshUI() {
  constexpr int kStrength = 8;
  loopData.clear();
  for (int id : AssistantManager::GetAssistantList()) loopData.push_back(RowOf(id));
  LoopGrid->RefreshData();
  auto gift = std::ranges::find(loopData, kOnlineGift, &AssistantPanelItemData::Id);
  if (gift != loopData.end()) {
    LoopGrid->MoveToIndex(static_cast<int>(gift - loopData.begin()), kStrength);
  }
}

void AssistantPanel::Hide() {
  HideUI();
  // The silence begins at once and not after the delay, so that no bubble pops up as soon as the
  // list has folded.
  AssistantManager::instance().ResetBubbleTime();
}

void AssistantPanel::HideUI() {
  constexpr float kSeconds = 0.2f;
  StopRepeating(&AssistantPanel::TurnTexts);
  // The panel may be destroyed before the delay is over, so the action holds a Ref and checks it
  // instead of relying on this.
  CoroutineTool::DoActionDelay(kSeconds, [panel = Ref<AssistantPanel>(this)] {
    if (!panel) return;
    panel->ShowParts(false);
    panel->BtnShow->SetActive(true);
    panel->loopData.clear();
    panel->LoopGrid->RefreshData();
  });
}
