# module(folder USES other-modules LINKS libraries)
# Makes the sources of one folder a library named after its path below src ("engine_core"),
# and the files of the same folder below tests a test program ("test_engine_core").
function(module folder)
    cmake_parse_arguments(M "" "" "USES;LINKS" ${ARGN})
    file(RELATIVE_PATH path ${PROJECT_SOURCE_DIR}/src ${CMAKE_CURRENT_SOURCE_DIR}/${folder})
    string(REPLACE "/" "_" name ${path})
    file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
    if(sources)
        add_library(${name} STATIC ${sources})
        set(kind PUBLIC)
    else()
        add_library(${name} INTERFACE)
        set(kind INTERFACE)
    endif()
    target_include_directories(${name} ${kind} ${PROJECT_SOURCE_DIR}/src)
    target_link_libraries(${name} ${kind} ${M_USES} ${M_LINKS})

    file(GLOB tests CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tests/${path}/*.cpp)
    if(tests)
        test_program(test_${name} SOURCES ${tests} USES ${name})
    endif()
endfunction()

# test_program(name SOURCES files USES modules): one program of GoogleTest cases, run by ctest.
function(test_program name)
    cmake_parse_arguments(T "" "" "SOURCES;USES" ${ARGN})
    add_executable(${name} ${T_SOURCES})
    target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR}/tests)
    target_compile_definitions(${name} PRIVATE SOURCE_DIR="${PROJECT_SOURCE_DIR}")
    target_link_libraries(${name} PRIVATE ${T_USES} GTest::gmock_main)
    add_test(NAME ${name} COMMAND ${name} --gtest_brief=1)
    # The graphics driver leaks when it is unloaded, and no suppression matches then.
    set_tests_properties(${name} PROPERTIES ENVIRONMENT
        "SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy;ASAN_OPTIONS=detect_leaks=0")
endfunction()
