// Tells what a part is, beside its picture in the part list. First form: it takes the call.
#pragma once

#include <string>

class RectTransform;

class PartMenuPopup {
public:
    static void PartIconTappedOn(const std::string& /*part*/, RectTransform& /*picture*/) {}  // again: closes it
};
