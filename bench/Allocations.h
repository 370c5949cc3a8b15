#pragma once

#include <cstddef>

// In a program that is linked with Allocations.cpp:

// How often this thread has asked for memory.
extern thread_local size_t gAllocations;
// Megabytes that the threads of the sample servers have asked for and not given back.
double heapOfServers();
