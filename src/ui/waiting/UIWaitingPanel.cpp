/*
 * Plays its alpha tween from the start on creation and logs the late requests at each showing.
 */
#include "ui/waiting/UIWaitingPanel.h"

#include "ui/waiting/RepeatedRequests.h"

REGISTER_COMPONENT(UIWaitingPanel)

void UIWaitingPanel::OnCreate() {
  tweenAlpha->ResetToBeginning();
  tweenAlpha->PlayForward();
}

void UIWaitingPanel::OnShow(const Args&) {
  LogRepeatedRequests("Waiting=>>> ");
}
