// Part of every program that checks itself. Leaks aren't looked for: the graphics driver and the
// libraries that draw the world leave theirs behind when they are unloaded.
extern "C" const char* __asan_default_options() {
    return "detect_leaks=0";
}
