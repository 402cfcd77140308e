// Feeds any bytes to the frame parser, cut into reads the way a network does. It has the signature that
// fuzzers expect:
//
//   clang++ -std=c++20 -fsanitize=fuzzer,address -I. -Isrc tests/net/FrameFuzz.cpp
//     src/net/PacketParser.cpp src/engine/values/Log.cpp src/engine/scene/Ref.cpp -lprotobuf -lz -o fuzz
//
// Without one, after ./test:
//
//   FUZZ_SECONDS=600 build/default/tests/marchland_tests --gtest_filter='FrameFuzz*'
#pragma once

#include <cstddef>
#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size);
