#pragma once

#include <chrono>
#include <ctime>

namespace platform {

/// The time outside, in seconds from any start on.
inline double steadySeconds() {
    const auto time = std::chrono::steady_clock::now().time_since_epoch();
    return std::chrono::duration<double>(time).count();
}

/// What this thread has worked, whatever else the machine does.
inline double workedSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

}  // namespace platform
