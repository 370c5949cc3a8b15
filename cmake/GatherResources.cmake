# Copies what has changed; see Resources.cmake.
file(COPY ${SOURCE}/resources/ DESTINATION ${TARGET} PATTERN "*.svg" EXCLUDE)
file(GLOB_RECURSE layouts ${SOURCE}/src/*.xml)
file(COPY ${layouts} DESTINATION ${TARGET}/layouts)
file(GLOB pages ${SOURCE}/tests/gallery/*.xml)
file(COPY ${pages} DESTINATION ${TARGET}/gallery)
