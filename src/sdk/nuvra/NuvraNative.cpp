#include "sdk/nuvra/NuvraNative.h"

#include <dlfcn.h>

#include "engine/values/Log.h"

std::optional<std::string> NuvraNative::MyDesEncrypt(const std::string& text) {
  using Encrypt = const char* (*)(const char*);
  static const auto DesEncrypt = [] {
    void* handle = dlopen(library.c_str(), RTLD_NOW);
    return handle ? reinterpret_cast<Encrypt>(dlsym(handle, "DesEncrypt")) : nullptr;
  }();
  const char* enciphered = DesEncrypt ? DesEncrypt(text.c_str()) : nullptr;  // the library keeps it
  if (enciphered) return enciphered;
  Log::Error("no password can be enciphered: ", library, " is missing or refuses");
  return std::nullopt;
}
