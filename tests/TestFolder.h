// Each test runs in a process of its own and finds an empty persistent folder, which is deleted afterwards.
#pragma once

#include <filesystem>

std::filesystem::path TestFolder();
