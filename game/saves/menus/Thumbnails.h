// The pictures beside the names in a list. The list is open at once, and they come one after the other, the uppermost
// first. Each is read once, and kept.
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
    // It appears in the element as soon as it is there. One that can't be read leaves it empty.
    void ShowIn(ImageElement& element, const std::string& name, const FilePath& file);
    void ReadMissing();  // in the background
    void ShowRead();     // once a frame

    void Forget(const std::string& name) { pictures.erase(name); }
    void ForgetOthers(const std::vector<std::string>& names);

private:
    struct Picture;
    struct Place {
        Ref<ImageElement> element;
        std::shared_ptr<const Picture> picture;
    };
    std::map<std::string, std::shared_ptr<Picture>> pictures;
    std::vector<std::weak_ptr<Picture>> missing;  // who forgets a picture spares the reader the work
    std::vector<Place> waiting;
};
