/*
 * Once the login greeting packet arrives, sends every stored name on without a payload, in the
 * order told.
 */
#include "core/AfterLogin.h"

#include "net/Packet.h"
#include "net/ProtoDef.h"

REGISTER_COMPONENT(AfterLogin)

void AfterLogin::OnCreate() {
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &AfterLogin::OnGreeted);
}

void AfterLogin::OnGreeted(const Message&) {
  for (std::string_view message : messages) Dispatcher::Send(message, {}, -1);
}
