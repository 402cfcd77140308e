/*
 * Fills the panel from a notice and keeps that notice, since its handlers are run later: by a
 * button, by the end of the countdown, or once both eggs are found. Buttons hide the panel; the
 * other two leave it up.
 */
#include "startup/AlertPanel.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(AlertPanel)

namespace {
constexpr int kHiddenEgg = 3;
constexpr int kAroundText = 248, kLowestText = 70, kHighestText = 392;
}  // namespace

void AlertPanel::Show(AlertVO notice) {
  vo = std::move(notice);
  SetActive(true);
  btnClose->SetActive(vo.displayClose);
  btnConfirm->SetActive(vo.displayConfirm);
  btnCancel->SetActive(vo.displayCancel);
  lblTitle->SetText(vo.title);
  lblContent->SetText(vo.content);
  lblConfirm->SetText(vo.confirm);
  lblCancel->SetText(vo.cancel);
  lblDesc->SetText(vo.desc);
  Widget::ArrangePending();
  // The label's height counts only once the new text is arranged, hence the pass before. A text
  // 200 high gives a frame of 448; one of 500 is held to 392 and gives 640.
  frame->SetHeight(kAroundText + std::clamp(lblContent->Height(), kLowestText, kHighestText));
  Widget::ArrangePending();
  listView->ResetPosition();

  for (EasterEgg* egg : {bird, hat}) egg->HideEgg();
  if (vo.haveEgg) {
    bird->OnClickHandler.push_back([this] { FoundEgg(birdOk); });
    hat->OnClickHandler.push_back([this] { FoundEgg(hatOk); });
    for (EasterEgg* egg : {bird, hat}) egg->ShowEgg(kHiddenEgg);
  }
  StopRepeating(&AlertPanel::updateTime);
  Repeat(&AlertPanel::updateTime, 0, 1);
}

void AlertPanel::Answer(std::function<void()> action) {
  SetActive(false);
  if (action) action();
}

void AlertPanel::updateTime() {
  if (vo.time < 1) {
    StopRepeating(&AlertPanel::updateTime);
    // A copy, because the handler may show another notice, which replaces `vo` while it runs.
    if (auto action = vo.onTimeHandler) action();
    return;
  }
  lblDesc->SetText(
      Text::Format(Language::GetLang("common.maintancetime"), TimeUtils::FormatSecondsToHhmmss(vo.time)));
  --vo.time;
}

void AlertPanel::FoundEgg(bool& found) {
  found = true;
  if (!birdOk || !hatOk || !vo.onEggHandler) return;
  StopRepeating(&AlertPanel::updateTime);
  vo.onEggHandler();
}
