// A stand-in for the makers' native library: it writes texts backwards.
#include <string.h>

const char* DesEncrypt(const char* text) {
  static char enciphered[256];
  size_t length = strlen(text);
  if (length >= sizeof enciphered) return 0;
  for (size_t i = 0; i < length; ++i) enciphered[i] = text[length - 1 - i];
  enciphered[length] = 0;
  return enciphered;
}
