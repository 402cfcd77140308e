/*
 * Runs the packers one after another on a shared set of bundles and a shared list of faults, and
 * writes the bundles only if that list stays empty. It returns 0 on success, 1 with faults and 2
 * for a wrong call.
 */
#include <iostream>

#include "FilePackers.h"
#include "LayoutPacker.h"
#include "SheetPacker.h"
#include "TablePacker.h"

int main(int count, char** arguments) {
  if (count != 4) {
    std::cerr << "usage: marchland_pack SOURCE_FOLDER BUILD_FOLDER SIGNING_KEY\n";
    return 2;
  }
  const PackFolders folders{arguments[1], arguments[2]};
  const TablePacker tables;
  const LayoutPacker layouts;
  const PicturePacker pictures;
  const SoundPacker sounds;
  const ScriptPacker scripts;
  const SheetPacker sheets;
  // The order matters: the sheets need the packed tables and give up if an earlier packer found a
  // fault.
  const std::initializer_list<const ContentPacker*> packers{&tables, &layouts, &pictures,
                                                            &sounds, &scripts, &sheets};
  BundleSet bundles;
  std::vector<std::string> faults;
  try {
    for (const ContentPacker* packer : packers) packer->Pack(folders, bundles, faults);
    bundles.Check(faults);
    if (faults.empty()) {
      // The key is only read, or made, once there is something to sign.
      bundles.Write(folders.build / "bundles/android/140", folders.build / "packaged",
                    SigningKey(arguments[3]));
    }
  } catch (const std::exception& error) {
    faults.push_back(error.what());
  }
  for (const std::string& fault : faults) std::cerr << fault << '\n';
  return faults.empty() ? 0 : 1;
}
