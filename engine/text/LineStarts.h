// Where lines may begin: at words. What a word is in a language without blanks, a dictionary knows.
#pragma once

#include "engine/text/TextBlock.h"

// Sets Letter::mayBeginLine in a whole text.
void FindLineStarts(std::vector<Letter>& letters, const std::string& text);
