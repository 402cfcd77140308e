#pragma once

#include <cstdint>
#include <utility>
#include <vector>

// Ids of resources, items or troops with how many there are.
using Amounts = std::vector<std::pair<int, int64_t>>;
