/*
 * Answers questions about the machine and hands requests to the system, through SDL and the
 * system's own calls. Two things set from outside are kept here: a told network, which takes
 * precedence over looking at the interfaces, and the notifier, without which notifications are
 * only logged. Memory warnings go from an SDL event watch through the main thread's queue to the
 * listeners.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>
#include <sys/utsname.h>

#include <atomic>
#include <fstream>
#include <optional>

#include "engine/scene/MainThread.h"
#include "engine/values/Log.h"

namespace {

std::optional<Device::Network> toldNetwork;
std::unique_ptr<Notifier> notifier;

Event<>& LowMemoryEvent() {
  // Never destroyed, so a warning that comes while the program ends still finds it.
  static auto* event = new Event<>;
  return *event;
}

// May run on the system's own thread.
int WatchMemory(void*, SDL_Event* event) {
  if (event->type == SDL_APP_LOWMEMORY) MainThread::Post([] { LowMemoryEvent()(nullptr); });
  return 0;
}

bool IsCarrier(std::string_view interface) {
  for (std::string_view start : {"rmnet", "ccmni", "pdp_ip", "wwan", "ppp"}) {
    // Only the start is compared, as a number or more follows: "rmnet0" is a carrier's, "wlan0" is
    // not.
    if (interface.starts_with(start)) return true;
  }
  return false;
}

}  // namespace

Device::Platform Device::ThisPlatform() {
#if defined(__ANDROID__)
  return Platform::Android;
#elif defined(__APPLE__) && defined(__ENVIRONMENT_IPHONE_OS_VERSION_MIN_REQUIRED__)
  return Platform::Ios;
#else
  return Platform::Other;
#endif
}

std::string Device::Model() {
  std::string model;
  std::ifstream product("/sys/class/dmi/id/product_name");
  if (std::getline(product, model) && !model.empty()) return model;
  // Without that file, or with an empty one, the name is made of system and processor, such as
  // "Linux x86_64".
  utsname system{};
  uname(&system);
  return Concat(system.sysname, " ", system.machine);
}

int Device::MemoryMegabytes() {
  return SDL_GetSystemRAM();
}

std::string Device::Locale() {
  // Stays when the system tells no language. A language without a country is returned alone, as
  // "de".
  std::string name = "en_US";
  SDL_Locale* preferred = SDL_GetPreferredLocales();
  if (preferred && preferred->language) {
    name = preferred->language;
    if (preferred->country) name += Concat("_", preferred->country);
  }
  SDL_free(preferred);
  return name;
}

Device::Network Device::Reachability() {
  if (toldNetwork) return *toldNetwork;
  Network found = Network::None;
  ifaddrs* interfaces = nullptr;
  if (getifaddrs(&interfaces) != 0) return found;
  // Local wins over Carrier whatever the order: after "rmnet0" the search goes on and "wlan0"
  // replaces it, while Local ends the loop at once.
  for (ifaddrs* each = interfaces; each && found != Network::Local; each = each->ifa_next) {
    bool isUp = (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
    // An interface may come without an address, hence the check for null.
    int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
    if (!isUp || (family != AF_INET && family != AF_INET6)) continue;
    found = IsCarrier(each->ifa_name) ? Network::Carrier : Network::Local;
  }
  freeifaddrs(interfaces);
  return found;
}

void Device::SetReachability(Network value) {
  toldNetwork = value;
}

bool Device::OpenAddress(const std::string& address) {
  // Compared without regard to case, as schemes may be written in capitals.
  bool isWeb = SDL_strncasecmp(address.c_str(), "http://", 7) == 0 ||
               SDL_strncasecmp(address.c_str(), "https://", 8) == 0;
  if (!isWeb) {
    Log::Warning("refused to open an address that is no web page: ", address);
    return false;
  }
  if (SDL_OpenURL(address.c_str()) == 0) return true;
  Log::Warning(address, " can't be opened: ", SDL_GetError());
  return false;
}

void Device::CopyToClipboard(const std::string& text) {
  if (SDL_SetClipboardText(text.c_str()) != 0) Log::Warning("nothing was copied: ", SDL_GetError());
}

std::string Device::Clipboard() {
  char* text = SDL_GetClipboardText();
  // Copied first, because SDL's own text has to be freed with SDL_free.
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void Device::SetNotifier(std::unique_ptr<Notifier> value) {
  notifier = std::move(value);
}

bool Device::Notify(const LocalNotification& notification) {
  if (notifier) {
    notifier->Schedule(notification);
  } else {
    Log::Info("this device shows no notifications; left out: ", notification.title);
  }
  return notifier != nullptr;
}

void Device::RemoveNotification(int id) {
  if (notifier) notifier->Remove(id);
}

Event<>& Device::LowMemory() {
  static bool isWatching = false;
  // The watch is added at the first call and only once, so a warning before that goes unheard and
  // later ones reach the listeners once each.
  if (!isWatching) SDL_AddEventWatch(&WatchMemory, nullptr);
  isWatching = true;
  return LowMemoryEvent();
}
