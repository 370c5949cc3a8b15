#pragma once

#include <ctime>

// Milliseconds that this thread has had of a processor, whatever else the machine does.
inline double threadTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
