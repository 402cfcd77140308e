#include <iostream>

#include "TablePacker.h"

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "usage: marchland_pack CONTENT_FOLDER PACKED_FOLDER\n";
    return 2;
  }
  const TablePacker tables;
  std::vector<std::string> faults;
  try {
    for (const ContentPacker* packer : {static_cast<const ContentPacker*>(&tables)}) {
      packer->Pack(arguments[1], arguments[2], faults);
    }
  } catch (const std::exception& error) {
    faults.push_back(error.what());
  }
  for (const std::string& fault : faults) std::cerr << fault << '\n';
  return faults.empty() ? 0 : 1;
}
