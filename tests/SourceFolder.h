// Where this checkout lies: tests read its maps, recipes and driven runs.
#pragma once

extern const char* const sourceFolder;
