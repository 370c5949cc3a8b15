# Every library comes from Debian's packages; `run` and `test` install what is missing.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

foreach(package sdl2 SDL2_image sndfile fluidsynth epoxy pangoft2 freetype2 fontconfig harfbuzz pugixml libcurl
        openssl zlib gumbo librsvg-2.0)
    pkg_check_modules(${package} REQUIRED IMPORTED_TARGET ${package})
    add_library(pkg::${package} ALIAS PkgConfig::${package})
endforeach()

find_library(PHYSFS_LIBRARY physfs REQUIRED)
find_library(BOOST_JSON_LIBRARY boost_json REQUIRED)
find_library(LITEHTML_LIBRARY litehtml REQUIRED)
# It comes with the compiler's runtime, in a folder where clang looks for no headers.
execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=include/backtrace.h
    OUTPUT_VARIABLE BACKTRACE_HEADER OUTPUT_STRIP_TRAILING_WHITESPACE)
