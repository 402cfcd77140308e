/*
 * Puts the names and photos of the two players it is given side by side and leaves their buffs to
 * BuffRows.
 */
#include "features/mail/battle/MailContrastPanel.h"

REGISTER_COMPONENT(MailContrastPanel)

void MailContrastPanel::Show(const BuffContrast& contrast) {
  const auto& [left, right] = contrast;
  name1->SetText(left.userprofile().name());
  name2->SetText(right.userprofile().name());
  photo1->Init(left.userprofile());
  photo2->Init(right.userprofile());
  BuffRows::Show(buff, left.buffs(), right.buffs());
}
