// Loads files of the content folder in the background. All users of a file share one copy; it goes with the last one.
// Main thread only.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

class Texture;
struct Resource;

struct LoadedAsset {
    std::string guid;
    int refCount = 0;
    bool isLoaded = false;
    // What it turned out to be. Neither, when the file is missing or broken: that is in the log.
    std::shared_ptr<const Texture> texture;
    std::shared_ptr<const std::string> bytes;

    void OnLoaded(std::function<void()> callback);  // at once when it is there

private:
    friend struct AssetLoader;
    std::vector<std::function<void()>> onLoaded;
};

struct AssetLoader {
    // One more user. None when no such file is known.
    static LoadedAsset* Acquire(const std::string& guid);
    static void Release(const std::string& guid);            // nothing for what nobody holds
    static LoadedAsset& GetLoaded(const std::string& guid);  // throws when nobody holds it
    static int Count();                                      // files that somebody holds or that are on their way

private:
    static void Finish(const std::string& guid, std::shared_ptr<const Texture> texture,
                       std::shared_ptr<const std::string> bytes);
};
