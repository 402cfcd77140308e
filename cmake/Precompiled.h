// The headers that most files use, compiled once a module: those of the standard library, and the messages,
// which are longer than all the others together.
#pragma once

#include <algorithm>
#include <any>
#include <array>
#include <chrono>
#include <coroutine>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <sstream>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#if __has_include("proto/LoginMsg.pb.h")  // the engine doesn't see them
#include "proto/LoginMsg.pb.h"
#endif
