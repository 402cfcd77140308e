// Some libraries, graphics drivers among them, never free what they hold to the end. The leak sanitizer
// forgives that only while they are loaded, so with it none is unloaded.
#include <dlfcn.h>

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
int dlclose(void*) noexcept {
  return 0;
}
#endif
#endif
