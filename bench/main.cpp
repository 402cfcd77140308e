/*
 * Runs the registered benchmarks that the arguments select, or returns 1 if an argument is
 * unknown.
 */
#include <benchmark/benchmark.h>

#include "engine/device/Heap.h"

int main(int count, char** arguments) {
  Heap::KeepFreed();  // as the program does
  benchmark::Initialize(&count, arguments);
  if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
  benchmark::RunSpecifiedBenchmarks();
  benchmark::Shutdown();
  return 0;
}
