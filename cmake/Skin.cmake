# The target "skin" draws the house style's pictures: each picture in skin/ or icons/ that
# resources/skin.xml names comes from the SVG of the same path, and goes to resources/ below the
# build folder.
find_program(RSVG_CONVERT rsvg-convert REQUIRED)  # librsvg2-bin

set(skin_source ${PROJECT_SOURCE_DIR}/resources)
set(skin_target ${PROJECT_BINARY_DIR}/resources)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${skin_source}/skin.xml)

# Each colour gives the drawings three classes: fill-ink, line-ink and stop-ink (for gradients).
# The colour of a line is the currentColor, too, towards which shared shapes are shaded.
file(STRINGS ${skin_source}/skin.xml colors REGEX "<Color ")
set(skin_css "")
foreach(color IN LISTS colors)
    string(REGEX REPLACE ".*name=\"([^\"]+)\".*value=\"([^\"]+)\".*"
        ".fill-\\1{fill:\\2} .line-\\1{stroke:\\2;color:\\2} .stop-\\1{stop-color:\\2}\n" rule "${color}")
    string(APPEND skin_css "${rule}")
endforeach()
set(skin_palette ${PROJECT_BINARY_DIR}/palette.css)
file(CONFIGURE OUTPUT ${skin_palette} CONTENT "${skin_css}" @ONLY)

file(STRINGS ${skin_source}/skin.xml pictures REGEX "<Picture .*file=\"(skin|icons)/")
list(TRANSFORM pictures REPLACE ".*file=\"([^\"]+)\\.png\".*" "\\1")
foreach(picture IN LISTS pictures)
    add_custom_command(OUTPUT ${skin_target}/${picture}.png
        COMMAND ${RSVG_CONVERT} --stylesheet ${skin_palette}
                --output ${skin_target}/${picture}.png ${skin_source}/${picture}.svg
        DEPENDS ${skin_source}/${picture}.svg ${skin_source}/skin/parts.svg ${skin_palette}
        COMMENT "Drawing ${picture}.png" VERBATIM)
endforeach()
file(MAKE_DIRECTORY ${skin_target}/skin ${skin_target}/icons ${skin_target}/fonts)
list(TRANSFORM pictures REPLACE "(.+)" "${skin_target}/\\1.png")
add_custom_target(skin ALL DEPENDS ${pictures})

# The client opens its own font files only: a rounded face, behind it one that has every letter, and
# then the hearts, stars and faces that players like to write.
find_file(FONT_MARU MTLmr3m.ttf REQUIRED  # fonts-motoya-l-maruberi
    PATHS /usr/share/fonts/truetype/motoya-l-maruberi NO_DEFAULT_PATH)
find_file(FONT_FALLBACK NotoSansCJK-Regular.ttc REQUIRED  # fonts-noto-cjk
    PATHS /usr/share/fonts/opentype/noto NO_DEFAULT_PATH)
find_file(FONT_SYMBOLS Symbola_hint.ttf REQUIRED  # fonts-symbola
    PATHS /usr/share/fonts/truetype/ancient-scripts NO_DEFAULT_PATH)
file(CREATE_LINK ${FONT_MARU} ${skin_target}/fonts/maru.ttf SYMBOLIC)
file(CREATE_LINK ${FONT_FALLBACK} ${skin_target}/fonts/fallback.ttc SYMBOLIC)
file(CREATE_LINK ${FONT_SYMBOLS} ${skin_target}/fonts/symbols.ttf SYMBOLIC)
