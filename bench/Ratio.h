// Benchmarks that compare two ways of doing the same work in one run, so that the figure means the same on a
// busy machine. Each prints its ratio and the limit it must keep.
#pragma once

#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <time.h>
#include <unistd.h>

#include <algorithm>
#include <functional>
#include <vector>

// Of this thread, so that other programs don't count.
inline double WorkedSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
inline double Seconds(const std::function<void()>& run) {
  const double start = WorkedSeconds();
  run();
  return WorkedSeconds() - start;
}

// The median over rounds of time(work) / time(base). The two take turns, so that a slow spell hits both.
inline double MeasureRatio(const std::function<void()>& work, const std::function<void()>& base,
                           int rounds = 31) {
  work();
  base();
  std::vector<double> ratios;
  for (int i = 0; i < rounds; ++i) {
    double baseSeconds = Seconds(base);
    ratios.push_back(Seconds(work) / std::max(baseSeconds, 1e-9));
  }
  std::nth_element(ratios.begin(), ratios.begin() + ratios.size() / 2, ratios.end());
  return ratios[ratios.size() / 2];
}

// Runs it in a process of its own, so that none pays for what another has left in the scene. Below 0: it
// ended without a result.
inline double InOwnProcess(double (*measure)()) {
  int ends[2];
  if (pipe(ends) != 0) return -1;
  pid_t child = fork();
  if (child == 0) {
    double ratio = measure();
    _exit(write(ends[1], &ratio, sizeof ratio) == sizeof ratio ? 0 : 1);
  }
  close(ends[1]);
  double ratio = -1;
  if (child < 0 || read(ends[0], &ratio, sizeof ratio) != sizeof ratio) ratio = -1;
  close(ends[0]);
  if (child > 0) waitpid(child, nullptr, 0);
  return ratio;
}

// RATIO(name, limit) { ... return MeasureRatio(...); }
#define RATIO(name, limit)                                \
  static double name();                                   \
  static void name##Benchmark(benchmark::State& state) {  \
    double ratio = 0;                                     \
    for (auto _ : state) ratio = InOwnProcess(&name);     \
    state.counters["ratio"] = ratio;                      \
    state.counters["limit"] = limit;                      \
    if (ratio > limit) state.SetLabel("OVER ITS LIMIT");  \
    if (ratio < 0) state.SkipWithError("it ended early"); \
  }                                                       \
  BENCHMARK(name##Benchmark)->Name(#name)->Iterations(1); \
  static double name()
