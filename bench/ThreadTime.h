#pragma once

#include <ctime>

inline double processorTime(clockid_t whose) {
    timespec time;
    clock_gettime(whose, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// Milliseconds that this thread has had of a processor, whatever else the machine does.
inline double threadTime() {
    return processorTime(CLOCK_THREAD_CPUTIME_ID);
}
// The same of all threads together.
inline double processTime() {
    return processorTime(CLOCK_PROCESS_CPUTIME_ID);
}
