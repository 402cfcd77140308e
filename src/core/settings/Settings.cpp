/*
 * Sorts the phone into three classes by its cores, frequency and memory.
 */
#include "core/settings/Settings.h"

#include "engine/text/Text.h"
#include "sdk/SDKManager.h"

Settings::eLOD Settings::DeviceLOD() {
  if (SDKManager::IsDestroyed()) return eLOD::High;
  const PhoneInfo& phone = SDKManager::instance().phoneInfo;
  auto cores = Text::Parse<int>(phone.number_of_cpu_cores);
  auto frequency = Text::Parse<int64_t>(phone.cpu_max_freq_khz);
  auto memory = Text::Parse<int64_t>(phone.total_memory);
  if (!cores || !frequency || !memory) return eLOD::High;
  // One weak value is enough for Low. Above that, 8 cores at 2,500,000 kHz give High, 6 cores at
  // the same frequency Mid.
  if (*cores <= 4 || *frequency <= 1'800'000 || *memory <= 2'000'000'000) return eLOD::Low;
  return *frequency >= 2'500'000 && *cores >= 8 ? eLOD::High : eLOD::Mid;
}
