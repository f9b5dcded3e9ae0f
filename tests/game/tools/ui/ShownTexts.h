// What is wrong with the texts on the screen: measured where they stand, in every language.
#pragma once

#include <functional>
#include <string>

// Shows the screen in each official language. Returns the faults of all, a line each: texts that end in dots, lie over
// one another, leave the screen, are too small to read, or are English in another language.
std::string TextFaultsInAllLanguages(const std::function<void()>& show);
