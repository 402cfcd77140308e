/*
 * Passes the clipboard and keyboard requests straight on to the engine's device layer and phone
 * channel, and keeps no state itself.
 */
#include "sdk/NativeCaller.h"

#include "engine/device/Device.h"
#include "engine/device/PhoneChannel.h"

REGISTER_COMPONENT(AndroidButtonManager)

void NativeCaller::CopyTextToClipboard(const std::string& input) {
  Device::CopyToClipboard(input);
}

void NativeCaller::RegisterKeyBoard() {
  PhoneChannel::Send("com.pellaro.app.KeyboardView", "RegisterKeyBoard");
}

int NativeCaller::GetKeyboardHeight() {
  return Device::KeyboardHeight();
}
