# Precompiled headers, each holding the one before it. A folder takes none of a higher floor.
#   target_precompile_headers(name REUSE_FROM pch_shell)
file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/generated/Nothing.cpp CONTENT "")
function(precompiled name)
    add_library(pch_${name} OBJECT ${PROJECT_BINARY_DIR}/generated/Nothing.cpp)
    target_include_directories(pch_${name} PRIVATE ${PROJECT_SOURCE_DIR}/src)
    list(TRANSFORM ARGN REPLACE "(.+)" "<\\1>")
    target_precompile_headers(pch_${name} PRIVATE ${ARGN})
    add_dependencies(pch_${name} floors)
endfunction()

set(standard algorithm any array charconv chrono cmath coroutine filesystem functional map memory
    optional set span sstream string thread unordered_map vector)
set(engine ${standard} engine/app/App.h engine/core/Log.h engine/layout/Bind.h engine/records/Fields.h
    engine/ui/Button.h engine/ui/Canvas.h engine/ui/Image.h engine/ui/Label.h)
set(shell ${engine} base/addresses/AppDefine.h shell/screens/ScreenManager.h shell/text/TextManager.h)
set(game ${shell} pool/core/PoolCore.h)

precompiled(standard ${standard})
precompiled(engine ${engine})
precompiled(shell ${shell})
precompiled(game ${game})
precompiled(json ${standard} boost/json.hpp)
precompiled(engine_tests ${standard} gmock/gmock.h)
precompiled(game_tests ${game} gmock/gmock.h)
foreach(tests pch_engine_tests pch_game_tests)
    target_link_libraries(${tests} PRIVATE GTest::gmock)
    target_compile_options(${tests} PRIVATE -O0)
endforeach()
