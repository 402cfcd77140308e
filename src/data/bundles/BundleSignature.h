// Whether the list of bundles comes from who made this app. Bundles travel over any network and hold scripts,
// so what isn't signed isn't used; the list tells the SHA-256 of each of them.
//
// The signature is an Ed25519 one. The public key, its 32 bytes, lies in the packaged folder.
#pragma once

#include <string_view>

struct BundleSignature {
  static constexpr char kKeyFile[] = "bundles.key";
  static bool IsGenuine(std::string_view bytes, std::string_view signature);
};
