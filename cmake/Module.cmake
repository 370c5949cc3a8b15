add_custom_target(floors COMMAND ${PROJECT_SOURCE_DIR}/scripts/check-floors.sh
    COMMAND ${PROJECT_SOURCE_DIR}/scripts/check-widgets.sh
    COMMENT "Checking the floors and the lists of widgets" VERBATIM)

# module(folder USES other-modules LINKS libraries)
# Makes the sources of one folder of the engine a library named after its path below src
# ("engine_core"), and the files of the same folder below tests a test program ("test_engine_core").
function(module folder)
    cmake_parse_arguments(M "" "" "USES;LINKS" ${ARGN})
    file(RELATIVE_PATH path ${PROJECT_SOURCE_DIR}/src ${CMAKE_CURRENT_SOURCE_DIR}/${folder})
    string(REPLACE "/" "_" name ${path})
    file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${M_USES} ${M_LINKS})
    target_precompile_headers(${name} REUSE_FROM pch_standard)

    file(GLOB tests CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tests/${path}/*.cpp)
    if(tests)
        test_program(test_${name} SOURCES ${tests} USES ${name})
    endif()
endfunction()

# test_program(name SOURCES files USES libraries [PCH header]): one program of GoogleTest cases, each
# of which ctest runs by itself, under the program's name as its label.
include(GoogleTest)
function(test_program name)
    cmake_parse_arguments(T "" "PCH" "SOURCES;USES" ${ARGN})
    if(NOT T_PCH)
        set(T_PCH pch_engine_tests)
    endif()
    add_executable(${name} ${T_SOURCES})
    target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR}/tests)
    target_compile_definitions(${name} PRIVATE SOURCE_DIR="${PROJECT_SOURCE_DIR}")
    target_compile_options(${name} PRIVATE -O0)  # compiling them takes longer than running them
    target_link_libraries(${name} PRIVATE ${T_USES} GTest::gmock_main)
    target_precompile_headers(${name} REUSE_FROM ${T_PCH})
    # Of a list of variables it would keep only the first.
    gtest_discover_tests(${name} DISCOVERY_TIMEOUT 120 NO_PRETTY_VALUES PROPERTIES LABELS ${name} TIMEOUT 900
        ENVIRONMENT SDL_VIDEODRIVER=offscreen ENVIRONMENT SDL_AUDIODRIVER=dummy)
endfunction()
