/*
 * Keeps a list of colours in step with its JSON file: each change edits the list, then writes all
 * of it. New colours are rounded as in the file, so they compare equal after loading.
 */
#include "game/tools/paint/CustomColorCollection.h"

#include <algorithm>
#include <utility>

#include "game/tools/core/files/JsonWrapper.h"

void CustomColorCollection::Load() {
    const auto read = JsonWrapper::TryLoad<std::vector<ColorExtended>>(file);
    // Only a file that exists but can't be read is broken; a missing one is the normal start.
    isBroken = !read && file.FileExists();
    colors = read.value_or(std::vector<ColorExtended>());
}

void CustomColorCollection::Save() {
    // The exchange clears the mark, so only the first save after loading moves the file.
    if (std::exchange(isBroken, false)) file.MoveTo(FilePath(file.ToPathString() + ".broken"));
    JsonWrapper::Save(file, colors, false);
}

void CustomColorCollection::Add(const ColorExtended& color) {
    colors.push_back(color.Rounded());
    Save();
}

void CustomColorCollection::RemoveAt(int index) {
    // The index must be within the list; it isn't checked.
    colors.erase(colors.begin() + index);
    Save();
}

void CustomColorCollection::Remove(const ColorExtended& color) {
    const auto found = std::ranges::find(colors, color);
    if (found != colors.end()) RemoveAt(int(found - colors.begin()));
}

void CustomColorCollection::Replace(const ColorExtended& old, const ColorExtended& color) {
    const auto found = std::ranges::find(colors, old);
    if (found == colors.end()) return;
    *found = color.Rounded();
    Save();
}
