// Opens a web page in the player's browser. Only http and https; without a window it is only logged.
#pragma once

#include <string>

void OpenLink(const std::string& address);
