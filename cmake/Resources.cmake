# The target "resources" gathers what ships inside the program in resources/ of the build folder,
# beside the skin's pictures: the files below resources/, and the layouts that stand beside their
# classes in src/, by their file names alone.
include(cmake/Skin.cmake)
add_custom_target(resources ALL
    COMMAND ${CMAKE_COMMAND} -DSOURCE=${PROJECT_SOURCE_DIR} -DTARGET=${PROJECT_BINARY_DIR}/resources
            -P ${PROJECT_SOURCE_DIR}/cmake/GatherResources.cmake
    DEPENDS skin COMMENT "Gathering resources" VERBATIM)
