// "Failed to load quicksave", from the name of the deed as buttons show it.
#pragma once

#include <string>

std::string FailedTo(std::string deed);
