# The target "resources" gathers what ships inside the program in resources/ of the build folder:
# the skin's pictures, the files below resources/, the layouts, the text tables, the master data.
include(cmake/Skin.cmake)
add_custom_target(resources ALL
    COMMAND ${PROJECT_SOURCE_DIR}/scripts/gather-resources.sh ${PROJECT_SOURCE_DIR} ${PROJECT_BINARY_DIR}
    DEPENDS skin COMMENT "Gathering resources" VERBATIM)

# The target "tool_resources" gathers what only the development build adds, in tools/ of the build
# folder: the layouts of src/devtools, and what lies in its resources/, drawings as PNG.
add_custom_target(tool_resources ALL
    COMMAND ${PROJECT_SOURCE_DIR}/scripts/gather-tool-resources.sh ${PROJECT_SOURCE_DIR} ${PROJECT_BINARY_DIR}
    COMMENT "Gathering the tools' resources" VERBATIM)
