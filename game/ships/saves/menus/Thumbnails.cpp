/*
 * Reads the pictures of a list on a worker and hands them to their elements on the caller's side.
 * ShowIn hides an element and lets it wait; ReadSeen sends waiting pictures that are in view to
 * the worker; ShowRead fills the elements whose pictures are done. The map keeps pictures by name,
 * so that a rebuilt list finds them again.
 */
#include "game/ships/saves/menus/Thumbnails.h"

#include <algorithm>
#include <atomic>
#include <cmath>

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/textures/Texture.h"
#include "engine/log/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/tasks/Task.h"
#include "game/tools/core/files/FilePath.h"

struct Thumbnails::Picture {
    Picture(const FilePath& file, int side) : file(file), side(side) {}
    void Read();

    FilePath file;
    int side;                          // of its place: pixels
    std::shared_ptr<Texture> texture;  // none: it can't be read
    bool isAskedFor = false;
    std::atomic<bool> isRead = false;
};

void Thumbnails::Picture::Read() {
    try {
        texture = std::make_shared<Texture>(Image::Decode(file.ReadText(), side));
    } catch (const std::exception& problem) {
        Log::Error("Failed to load image from bytes. " + file.GetFileName() + ": " + problem.what());
    }
    // Set last, and after a failure too: ShowRead touches the texture only once this is true, and
    // without it the place would wait for good.
    isRead = true;
}

void Thumbnails::ShowIn(ImageElement& element, const std::string& name, const FilePath& file) {
    const int side = int(std::ceil(element.rect().WorldRect().width));
    std::shared_ptr<Picture>& picture = pictures[name];
    // A kept picture serves smaller places too: one read for 128 pixels does for 100, but a place
    // of 200 needs a new one.
    if (!picture || picture->side < side) picture = std::make_shared<Picture>(file, side);
    element.object().SetActive(false);
    waiting.push_back({element, picture});
}

void Thumbnails::ShowRead() {
    std::erase_if(waiting, [](const Place& place) {
        if (!place.element) return true;
        if (!place.picture->isRead) return false;
        place.element->texture = place.picture->texture;
        place.element->object().SetActive(place.picture->texture != nullptr);
        return true;
    });
}

namespace {
bool IsInView(const ImageElement& element) {
    const Rect place = element.rect().WorldRect();
    const float middle = place.centre().x;
    // The middles of the lower and upper edge are tested, so a picture that is half scrolled out
    // still counts.
    return !Mask::Hides(element.object(), {middle, place.y}) || !Mask::Hides(element.object(), {middle, place.top()});
}
}

// By a single worker: more would hardly be noticed by who reads the list, but by the game.
void Thumbnails::ReadSeen() {
    std::vector<std::weak_ptr<Picture>> wanted;  // who forgets a picture spares the reader the work
    for (const auto& [element, picture] : waiting) {
        if (!element || picture->isAskedFor || !IsInView(*element)) continue;
        // Marked before the worker starts, or the next frame would ask for it again.
        picture->isAskedFor = true;
        wanted.push_back(picture);
    }
    if (wanted.empty()) return;
    Tasks::OnWorker([wanted = std::move(wanted)] {
        for (const auto& one : wanted)
            if (const auto picture = one.lock()) picture->Read();
    });
}

void Thumbnails::ForgetOthers(const std::vector<std::string>& names) {
    std::erase_if(pictures, [&](const auto& one) { return std::ranges::find(names, one.first) == names.end(); });
}
