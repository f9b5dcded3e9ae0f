/*
 * Holds the checkout's path, built in through the SOURCE_FOLDER macro.
 */
#include "tests/SourceFolder.h"

const char* const sourceFolder = SOURCE_FOLDER;
