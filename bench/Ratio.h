// Benchmarks that compare two ways of doing the same work in one run, so that the figure means the same on a
// busy machine. Each prints its ratio and the limit it must keep.
#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <vector>

// The median over rounds of time(work) / time(base). The two take turns, so that a slow spell hits both.
inline double MeasureRatio(const std::function<void()>& work, const std::function<void()>& base, int rounds = 31) {
  auto seconds = [](const std::function<void()>& run) {
    auto start = std::chrono::steady_clock::now();
    run();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  work();
  base();
  std::vector<double> ratios;
  for (int i = 0; i < rounds; ++i) {
    double baseSeconds = seconds(base);
    ratios.push_back(seconds(work) / std::max(baseSeconds, 1e-9));
  }
  std::nth_element(ratios.begin(), ratios.begin() + ratios.size() / 2, ratios.end());
  return ratios[ratios.size() / 2];
}

// RATIO(name, limit) { ... return MeasureRatio(...); }
#define RATIO(name, limit)                                     \
  static double name();                                        \
  static void name##Benchmark(benchmark::State& state) {       \
    double ratio = 0;                                          \
    for (auto _ : state) ratio = name();                       \
    state.counters["ratio"] = ratio;                           \
    state.counters["limit"] = limit;                           \
    if (ratio > limit) state.SetLabel("OVER ITS LIMIT");       \
  }                                                            \
  BENCHMARK(name##Benchmark)->Name(#name)->Iterations(1);      \
  static double name()
