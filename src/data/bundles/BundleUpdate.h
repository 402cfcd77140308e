// The update of the bundles, from the server's manifest to the last download. See AssetManifest.
#pragma once

#include "data/bundles/BundleDownload.h"
#include "engine/motion/Routine.h"

class BundleUpdate {
 public:
  // Begins anew when one is running.
  static void Start();
  static void Stop() { running.Stop(); }

 private:
  static constexpr int RETRY_LOAD_VERSION_COUNT = 3;

  enum class Outcome { Failed, Whole, DiskFull, Unreadable };
  using Manifest = std::shared_ptr<const BundleManifest>;
  static Routine Run();
  static Routine TryAgainAndAgain(Outcome* outcome);
  static Routine Attempt(Outcome* outcome);
  // Opens what the game begins with; what is damaged comes anew meanwhile.
  static Routine OpenNeeded(Outcome* outcome);
  static Routine FetchManifest(Manifest* manifest);
  static Routine TakeShippedBundles(Manifest manifest);

  inline static RoutineHandle running;
  inline static int retryCount = 0;  // failures since the last bundle that came
};
