// Each test runs in a process of its own, without a display or an audio device. It finds an empty persistent
// folder, which is deleted afterwards.
#pragma once

#include <filesystem>

std::filesystem::path TestFolder();
