/*
 * Checks a detached signature over the given bytes with the public key from the packaged folder. A
 * missing or malformed key makes the answer false, like a wrong signature.
 */
#include "data/bundles/BundleSignature.h"

#include <openssl/evp.h>

#include <memory>

#include "engine/files/Files.h"
#include "engine/values/Log.h"

static const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

bool BundleSignature::IsGenuine(std::string_view bytes, std::string_view signature) {
  const Files::Path file = Files::PackagedFolder() / kKeyFile;
  const std::string known = Files::Read(file).value_or("");
  const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
      EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, Bytes(known), known.size()), &EVP_PKEY_free);
  const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
  if (!key) Log::Error(file.native(), " holds no key");
  // Ed25519 takes no separate digest, hence the null. OpenSSL can also return negative numbers for
  // errors, so only 1 counts as success.
  return key && context && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
         EVP_DigestVerify(context.get(), Bytes(signature), signature.size(), Bytes(bytes), bytes.size()) == 1;
}
