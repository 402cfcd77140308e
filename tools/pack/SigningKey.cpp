/*
 * Loads an Ed25519 key through OpenSSL, or makes and saves one, and signs with it. Each step that
 * fails throws by way of Need, so a constructed object holds a usable key.
 */
#include "SigningKey.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/pem.h>

#include <stdexcept>

static void Need(bool isSo, const char* what) {
  if (!isSo) throw std::runtime_error(std::string("the signing key: ") + what);
}

SigningKey::SigningKey(const std::filesystem::path& file) {
  // Decides between making and reading. Should the file appear after this check, O_EXCL makes the
  // opening fail instead of overwriting a key.
  const bool isNew = !std::filesystem::exists(file);
  // For its owner's eyes only.
  const int descriptor =
      isNew ? open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL, 0600) : open(file.c_str(), O_RDONLY);
  // Closing the stream closes the descriptor too.
  const std::unique_ptr<FILE, int (*)(FILE*)> stream(
      descriptor < 0 ? nullptr : fdopen(descriptor, isNew ? "w" : "r"), &fclose);
  Need(stream != nullptr, "its file can't be opened");
  key.reset(isNew ? EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519")
                  : PEM_read_PrivateKey(stream.get(), nullptr, nullptr, nullptr),
            &EVP_PKEY_free);
  // Other kinds of key are refused, because the methods below count on the fixed sizes of Ed25519:
  // 32 bytes for a public key, 64 for a signature.
  Need(key && EVP_PKEY_get_base_id(key.get()) == EVP_PKEY_ED25519, "it is no Ed25519 key in PEM");
  if (!isNew) return;
  Need(PEM_write_PrivateKey(stream.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr) == 1,
       "its file can't be written");
}

std::string SigningKey::PublicKey() const {
  std::string bytes(32, 0);
  size_t size = bytes.size();
  Need(EVP_PKEY_get_raw_public_key(key.get(), reinterpret_cast<unsigned char*>(bytes.data()), &size) == 1,
       "it has no public half");
  return bytes;
}

std::string SigningKey::Sign(std::string_view bytes) const {
  std::string signature(64, 0);
  size_t size = signature.size();
  const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
  // Ed25519 takes no separate digest, hence the null, and signs the whole message in one call.
  Need(EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestSign(context.get(), reinterpret_cast<unsigned char*>(signature.data()), &size,
                          reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size()) == 1,
       "it can't sign");
  return signature;
}
