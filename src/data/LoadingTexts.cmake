# The texts that are shown before any table is loaded become part of the program.
set(loadingTextsFile ${PROJECT_SOURCE_DIR}/content/tables/ConfLanguageLoad.tsv)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${loadingTextsFile})
file(READ ${loadingTextsFile} loadingTexts)
configure_file(data/LoadingTexts.cpp.in ${CMAKE_BINARY_DIR}/generated/LoadingTextsData.cpp @ONLY)
target_sources(data PRIVATE ${CMAKE_BINARY_DIR}/generated/LoadingTextsData.cpp)
