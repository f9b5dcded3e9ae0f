// The pictures beside the names in a list. The list is open at once, and they come one after the other, the uppermost
// first. Each is read once, when it is first in view, and kept.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Ref.h"

class FilePath;
class ImageElement;

class Thumbnails {
public:
    // It appears in the element as soon as it is there. Lay the list out before it is read. One that can't be read
    // leaves it empty.
    void ShowIn(ImageElement& element, const std::string& name, const FilePath& file);
    void ShowRead();
    void ReadSeen();  // in the background; both once a frame

    void Forget(const std::string& name) { pictures.erase(name); }
    void ForgetOthers(const std::vector<std::string>& names);

private:
    struct Picture;
    struct Place {
        Ref<ImageElement> element;
        std::shared_ptr<Picture> picture;
    };
    std::map<std::string, std::shared_ptr<Picture>> pictures;
    std::vector<Place> waiting;
};
