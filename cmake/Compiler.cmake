# How everything is compiled.
if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
    message(FATAL_ERROR "This project needs clang 19, not ${CMAKE_CXX_COMPILER_ID} "
        "${CMAKE_CXX_COMPILER_VERSION}. g++ 12 miscompiles ordinary coroutines without a warning: it "
        "crashes on `if (co_await x)` and destroys the temporaries of an awaiting expression twice. "
        "./run and ./test install and use the right one.")
endif()

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -gline-tables-only")  # crash reports are read by them
set(CMAKE_CXX_FLAGS_DEBUG "-O1 -gline-tables-only")
# With -pthread everywhere, as some libraries ask, all can share their precompiled headers. Records
# are made with only the fields that matter named.
add_compile_options(-Wall -Wextra -Wno-missing-designated-field-initializers -pthread
    "SHELL:-include \"${PROJECT_SOURCE_DIR}/cmake/QuietLibrary.h\"" "SHELL:-Xclang -fno-pch-timestamp")
# Uncompressed, the lines would take more room than all else.
add_link_options(-fuse-ld=lld -Wl,--compress-debug-sections=zstd)

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        env CCACHE_DEPEND=1 CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

option(SANITIZE "Check addresses and undefined behaviour while running" OFF)
if(SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined
        -fno-omit-frame-pointer -D_GLIBCXX_ASSERTIONS)
    add_link_options(-fsanitize=address,undefined)
    add_library(sanitizer_options OBJECT cmake/SanitizerOptions.cpp)
    link_libraries(sanitizer_options)
endif()

option(FUZZ "Tell libFuzzer which ways the code takes, and build fuzz/" OFF)
if(FUZZ)
    add_compile_options(-fsanitize=fuzzer-no-link)
endif()
