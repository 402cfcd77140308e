// The private key with which the list of bundles is signed. See BundleSignature.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

class SigningKey {
 public:
  // From a PEM file; where there is none, a new key is made and kept there. Throws when it can't be used.
  explicit SigningKey(const std::filesystem::path& file);
  std::string PublicKey() const;
  std::string Sign(std::string_view bytes) const;

 private:
  std::shared_ptr<struct evp_pkey_st> key;
};
