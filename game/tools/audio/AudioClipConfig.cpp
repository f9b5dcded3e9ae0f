/*
 * Finds sounds and music by name and adds how loud and at what pitch they play. Loaded clips stay
 * on one shelf shared by all threads, which the background loading fills ahead of time. The mixing
 * file is read once, at the first named sound; a sound it doesn't mention gets the default values.
 */
#include "game/tools/audio/AudioClipConfig.h"

#include <mutex>
#include <random>

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"

namespace {
std::filesystem::path Folder() { return Files::Content() / "sound"; }

// Outlives the worker threads.
struct Shelf {
    std::mutex lock;
    std::map<std::string, std::shared_ptr<const SoundClip>> clips;  // by path in the folder
};
Shelf& TheShelf() {
    // Made with new and never deleted, so no destructor takes it from a worker while the program
    // ends.
    static Shelf& shelf = *new Shelf;
    return shelf;
}

std::shared_ptr<const SoundClip> FindClip(const std::string& path) {
    Shelf& shelf = TheShelf();
    {
        const std::lock_guard guard(shelf.lock);
        if (const auto found = shelf.clips.find(path); found != shelf.clips.end()) return found->second;
    }
    // Loaded without the lock, so that others can look up clips meanwhile. Two threads may load
    // the same file; the first to enter it wins, and both return that one.
    std::shared_ptr<const SoundClip> clip;
    std::string problem;
    try {
        clip = std::make_shared<SoundClip>(Folder() / (path + ".ogg"));
    } catch (const std::exception& error) { problem = error.what(); }
    const std::lock_guard guard(shelf.lock);
    // A failed load is entered as null: the file isn't tried again, and its warning comes once.
    const auto [place, isNew] = shelf.clips.emplace(path, clip);
    if (isNew && !problem.empty()) Log::Warning("No sound: " + problem);
    return place->second;
}

std::map<std::string, AudioClipConfig> ReadMixing() {
    std::map<std::string, AudioClipConfig> mixing;
    try {
        const std::string text = Files::ReadText(Folder() / "mixing.json");
        FieldForm<decltype(mixing)>::Read(ParseJson(text), mixing, nullptr);
    } catch (const std::exception& problem) { Log::Error(std::string("mixing.json: ") + problem.what()); }
    return mixing;
}
}

float AudioClipConfig::RandomPitch() const {
    static std::minstd_rand random(std::random_device{}());
    // The distribution needs its ends in order; a maximum below the minimum gives just the
    // minimum.
    return std::uniform_real_distribution<float>(pitchMin, std::max(pitchMin, pitchMax))(random);
}

AudioClipConfig SoundLibrary::Find(const AudioClip& sound) {
    if (sound.name.empty()) return {};
    static const std::map<std::string, AudioClipConfig> mixing = ReadMixing();
    const auto found = mixing.find(sound.name);
    AudioClipConfig config = found == mixing.end() ? AudioClipConfig() : found->second;
    // The mixing file has no clip field, so the clip is added to the copy here.
    config.clip = FindClip("sounds/" + sound.name);
    return config;
}

std::shared_ptr<const SoundClip> SoundLibrary::FindMusic(const std::string& name) { return FindClip("music/" + name); }

void SoundLibrary::LoadInBackground() {
    Tasks::OnWorker([] {
        std::error_code problem;
        // With the error code a missing folder gives an empty loop instead of an exception.
        for (const auto& file : std::filesystem::directory_iterator(Folder() / "sounds", problem))
            FindClip("sounds/" + file.path().stem().string());
    });
}
