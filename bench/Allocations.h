#pragma once

#include <cstddef>

// How often this thread has asked for memory, in a program that is linked with Allocations.cpp.
extern thread_local size_t gAllocations;
