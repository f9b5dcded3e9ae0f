# content/Translations/English.txt is the one list of texts. Its keys become functions of Loc, so a misspelt
# key doesn't compile; only a new or renamed key recompiles the game, a changed text a single file.
# Parts name their texts in their own files.
set(TEXTS ${CMAKE_SOURCE_DIR}/content/Translations/English.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${TEXTS})
set(GENERATED ${CMAKE_BINARY_DIR}/generated)

file(READ ${TEXTS} ENGLISH)
string(REGEX MATCHALL "\n    [A-Za-z0-9_]+" KEYS "${ENGLISH}")
list(REMOVE_DUPLICATES KEYS)
list(FILTER KEYS EXCLUDE REGEX "\n    Part_")
list(TRANSFORM KEYS REPLACE "\n    (.+)" "TEXT(\\1)\n")
string(CONCAT KEYS ${KEYS})

file(CONFIGURE OUTPUT ${GENERATED}/game/tools/localisation/TextKeys.inc CONTENT "@KEYS@" @ONLY)
file(CONFIGURE OUTPUT ${GENERATED}/EnglishTexts.cpp @ONLY CONTENT
  "extern const char* const englishTexts;\nconst char* const englishTexts = R\"texts(@ENGLISH@)texts\";\n")
