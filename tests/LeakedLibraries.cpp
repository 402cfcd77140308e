// Some libraries, graphics drivers among them, never free all that they hold. The leak sanitizer forgives
// that where they can still reach it, or by their name, and both only while they are loaded: with it none is
// unloaded.
#include <dlfcn.h>

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
int dlclose(void*) noexcept {
  return 0;
}

extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\n";
}
#endif
#endif
