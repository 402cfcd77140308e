#include "features/mail/UserMail.h"
#include "tests/monkey/Lesson.h"

namespace {

// What he has read and what waits is the same here and at the server.
void Hold(Held& held) {
  const UserMail& mails = UserMail::instance();
  held("unread mails", mails.GetUnreadTotal());
}

const Lesson mail{{.open = {[] { UserMail::instance().OpenMailPanel(); }},
                   .middling = "letters",
                   .rich = "reports 8; letters",
                   .events = {"letters", "reports 1"},
                   .held = Hold}};

}  // namespace
