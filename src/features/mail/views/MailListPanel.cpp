/*
 * Registers the cards' common base; the list itself is a template in the header.
 */
#include "features/mail/views/MailListPanel.h"

REGISTER_COMPONENT(MailCard)
