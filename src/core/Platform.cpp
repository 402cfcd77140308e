/*
 * Takes both folders from Files and tells an internal edition by the account SDK's app id, which
 * must equal a listed id in full, not just begin like one.
 */
#include "core/Platform.h"

#include <algorithm>

#include "engine/files/Files.h"
#include "sdk/nuvra/NuvraSettings.h"

// The account SDK's ids of the internal editions.
static constexpr std::string_view kTrunkAppIds[] = {"marchland-trunk", "marchland-trunk-release"};

std::filesystem::path Platform::GetStreamingAssetsPath() {
  return Files::PackagedFolder();
}
std::filesystem::path Platform::GetPersistentAssetsPath() {
  return Files::PersistentFolder();
}

bool Platform::IsTrunk() {
  return std::ranges::find(kTrunkAppIds, NuvraSettings::vornAppId) != std::end(kTrunkAppIds);
}
