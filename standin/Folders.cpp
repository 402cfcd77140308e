/*
 * Makes each folder's path once, from a macro, and never frees it.
 */
#include "standin/Folders.h"

const std::string& Folders::Source() {
  static const auto* folder = new std::string(SOURCE_FOLDER);
  return *folder;
}

const std::string& Folders::Build() {
  static const auto* folder = new std::string(BUILD_FOLDER);
  return *folder;
}
