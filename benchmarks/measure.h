#pragma once

#include <malloc.h>
#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <limits>

#include "platform/small_blocks.h"

// What the benchmarks print with: a line a measure, made of its name, the figure, the unit and the goal.
namespace measure {

inline double now() {
  using namespace std::chrono;
  return duration<double, std::milli>(steady_clock::now().time_since_epoch()).count();
}

// Processor time of the whole process in milliseconds.
inline double processorTime() {
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  auto milliseconds = [](const timeval& time) { return time.tv_sec * 1e3 + time.tv_usec / 1e3; };
  return milliseconds(usage.ru_utime) + milliseconds(usage.ru_stime);
}

// The same of this thread alone, for when a host runs in the same process.
inline double threadTime() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

inline double peakMemory() {  // MB
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  return usage.ru_maxrss / 1024.0;
}

inline double heldMemory() {  // bytes that the program has asked for and not given back
  const struct mallinfo2 info = mallinfo2();
  return double(info.uordblks + info.hblkhd + sarvik::smallBlockBytes());
}

// The best of several runs, by the given clock.
inline double best(int runs, const std::function<void()>& work, double (*clock)() = now) {
  double shortest = std::numeric_limits<double>::infinity();
  for (int i = 0; i < runs; ++i) {
    const double start = clock();
    work();
    shortest = std::min(shortest, clock() - start);
  }
  return shortest;
}

// Nanoseconds a call, best of several rounds of many.
inline double perCall(int calls, const std::function<void(int)>& work) {
  return best(7, [&] { work(calls); }) * 1e6 / calls;
}

inline void print(const char* name, double figure, const char* unit, const char* goal = "") {
  std::printf("%-64s %10.2f %-4s %s\n", name, figure, unit, goal);
  std::fflush(stdout);
}

}  // namespace measure
