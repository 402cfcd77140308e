// The button on the main screen that opens the mailbox, with how much there is to read.
#include "core/MsgDef.h"
#include "features/mail/UserMail.h"
#include "hud/HudEntry.h"

namespace {

const HudEntry mail{{
    .name = "BtnMail",
    .order = 30,
    .icon = "mail",
    .caption = "main_btn_3",
    .open = [] { UserMail::instance().OpenMailPanel(); },
    .badge = []() -> int64_t { return UserMail::instance().GetUnreadTotal(); },
    .isInTotal = true,
    .changedBy = {MsgDef::MSG_MAIL_REDPOINT_UPDATE},
}};

}  // namespace
