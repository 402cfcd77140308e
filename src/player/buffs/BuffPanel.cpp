/*
 * Shows the running effects of kingdom, alliance and player in one scrolling list. RefreshUI
 * flattens the three groups into loopData as titles, gaps and effects, fits the height of the box
 * to them and has the grid redraw. BuffPanelItem draws a row of whichever kind by switching its
 * two parts on or off. The grid has to be given loopData before it is refreshed, which is why
 * OnShow does that first.
 */
#include "player/buffs/BuffPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/CoroutineTool.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"

REGISTER_COMPONENT(BuffPanelItem)
REGISTER_COMPONENT(BuffPanel)

namespace {

constexpr int kTitleHeight = 46, kStateHeight = 136, kSpace = 6;

// Two effects give power back; what is left of it is kept beside them.
std::string PowerLeft(int effect) {
  const UserState& states = UserState::instance();
  // Other effects give an empty text, which ShowState writes as well, so that a row doesn't keep
  // the text of an effect it showed before.
  if (effect != UserState::POWER_RECOVERY_ID && effect != UserState::POWER_RECOVERY_2_ID) return {};
  const int64_t power =
      effect == UserState::POWER_RECOVERY_ID ? states.PowerRecoveryValue() : states.PowerRecovery2Value();
  return Text::Format(Language::GetLang("buff_panel_6"), NumberUtils::GetNumberFormatComma(power));
}

}  // namespace

void BuffPanelItem::Show(const BuffPanelGridItem& row) {
  // A Space row matches neither kind: both parts are hidden and just its height remains as a gap.
  tittle->SetActive(row.kind == BuffPanelGridItem::Title);
  content->SetActive(row.kind == BuffPanelGridItem::State);
  if (row.title) tittle->SetText(Language::GetLang(row.title));
  if (row.kind == BuffPanelGridItem::State) ShowState(row.state);
}

void BuffPanelItem::ShowState(const UserStateMsg& state) {
  const UserBuff::Content buff = UserBuff::GetBuffContent(state.effectId, state.effectValue, true, true);
  ItemCommon->InitItem(state.effectId, -1);
  LabName->SetText(buff.name);
  LabLimit->SetText(PowerLeft(state.effectId));
  const bool hasValue =
      BuffDef::IsShowBuffPanelValue(state.effectId) && buff.value != "+0" && buff.value != "-0";
  LabBuff->SetText(hasValue ? buff.value : "");
  // The state is captured as a copy, because RefreshUI clears loopData while the label goes on
  // counting. The line after it fills the label without waiting for the first tick.
  CoroutineTool::SecDoAction(content, [this, state] { LabTime->SetText(state.GetEndTimeStr()); });
  LabTime->SetText(state.GetEndTimeStr());
}

void BuffPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERSTATE_UPDATE}, &BuffPanel::RefreshUI);
}

void BuffPanel::OnShow(const Args&) {
  // The grid gets the address of loopData here, and RefreshData passes nothing later, so changes
  // have to be made in this same vector.
  LoopGrid->CreateScrollView<BuffPanelItem>(&loopData);
  RefreshUI();
}

void BuffPanel::RefreshUI() {
  const UserState& states = UserState::instance();
  loopData.clear();
  AddGroup("buff_panel_2", states.GetKindomAliveUserState());
  AddGroup("buff_panel_3", states.GetAllianceAliveUserState());
  AddGroup("buff_panel_4", states.GetPersonalAliveUserState());
  HaveBuff->SetActive(!loopData.empty());
  NoBuff->SetActive(loopData.empty());
  // 46 for the title and 3 times 136 make 454, so this has to follow those heights. A single
  // effect under its title takes 182; a longer list is cut off at this height and scrolls.
  constexpr int kHighest = 454;  // three effects under their title
  int height = 0;
  for (const BuffPanelGridItem& row : loopData) height += row.Height;
  HaveBuff->Get<Widget>()->SetHeight(std::min(height, kHighest));
  Widget::ArrangePending();
  LoopGrid->RefreshData();
}

void BuffPanel::AddGroup(const char* title, const std::vector<UserStateMsg>& states) {
  if (states.empty()) return;
  // Only between groups: if the first ones are empty, the list still starts with a title.
  if (!loopData.empty()) loopData.push_back({{.Height = kSpace}, BuffPanelGridItem::Space});
  loopData.push_back({{.Height = kTitleHeight}, BuffPanelGridItem::Title, title});
  for (const UserStateMsg& state : states) {
    loopData.push_back({{.Height = kStateHeight}, BuffPanelGridItem::State, nullptr, state});
  }
}
