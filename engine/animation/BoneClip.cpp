/*
 * Reads clips of bone movement from JSON and gives the pose of a skeleton at any time. Loading
 * turns frames into seconds, names of bones into indices and Euler angles into rotations, each on
 * the side of the one before. Sample relies on that: it finds the two keys around the time and
 * blends them without checking sides again.
 */
#include "engine/animation/BoneClip.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "engine/animation/Between.h"
#include "engine/fields/Json.h"
#include "engine/files/Files.h"

namespace {
// The keys around a moment, and how far it is from the first to the second
struct Keys {
    std::size_t first, second;
    double part;
    // Needs sorted times, at least one. With keys at 0, 1 and 3, time 2 gives the keys 1 and 2 and
    // a part of 0.5. Before the first key and from the last one on, both indices are the same and
    // the part is 0. Otherwise the second key is later than the time, so the division is never by
    // zero, even when two keys share a time.
    Keys(const std::vector<double>& times, double time) {
        second = std::size_t(std::ranges::upper_bound(times, time) - times.begin());
        first = second == 0 ? 0 : second - 1;
        second = std::min(second, times.size() - 1);
        part = first == second ? 0 : (time - times[first]) / (times[second] - times[first]);
    }
};

constexpr const char* shiftOfRoot = "hips at";

// frame, x, y, z, frame, x, y, z …
template <class F> void ForEachKey(const Json& keys, double framesPerSecond, F take) {
    // An empty list is refused too, because Keys can't look up a time without a key.
    if (keys.size() % 4 != 0 || keys.empty()) throw JsonError("keys come as frame, x, y, z");
    for (std::size_t i = 0; i < keys.size(); i += 4)
        take(keys[i].get<double>() / framesPerSecond, Double3(keys[i + 1], keys[i + 2], keys[i + 3]));
}

BoneClip ReadClip(const Json& json, double framesPerSecond, const std::vector<std::string>& bones) {
    BoneClip clip;
    clip.name = json.at("name");
    clip.length = json.at("length").get<double>() / framesPerSecond;
    clip.loops = json.at("loops");
    clip.boneCount = bones.size();
    // Events may be missing; the other entries are fetched with at(), which throws when they
    // aren't there.
    if (json.contains("events"))
        for (const Json& event : json["events"])
            clip.events.push_back({event.at(0).get<double>() / framesPerSecond, event.at(1)});
    for (const auto& [name, keys] : json.at("bones").items()) {
        if (name == shiftOfRoot) {
            ForEachKey(keys, framesPerSecond, [&](double time, const Double3& shift) {
                clip.shiftTimes.push_back(time);
                clip.shifts.push_back(shift);
            });
            continue;
        }
        const auto bone = std::ranges::find(bones, name);
        if (bone == bones.end()) throw JsonError("there is no bone \"" + name + "\"");
        BoneClip::Track& track = clip.tracks.emplace_back();
        track.bone = std::size_t(bone - bones.begin());
        ForEachKey(keys, framesPerSecond, [&](double time, const Double3& turn) {
            track.times.push_back(time);
            const Rotation next = FromEuler(turn);  // the short way from the one before
            track.turns.push_back(track.turns.empty() ? next : OnSideOf(track.turns.back(), next));
        });
    }
    return clip;
}
}

void BoneClip::Sample(double time, BonePose& pose) const {
    // Only bones new to the pose start without rotation. Those without a track keep what the
    // caller's pose held, and so does the root shift when the clip has none.
    pose.turns.resize(boneCount, NoRotation());
    for (const Track& track : tracks) {
        const Keys keys(track.times, time);
        const Rotation& first = track.turns[keys.first];
        pose.turns[track.bone] = keys.part == 0 ? first : Between(first, track.turns[keys.second], keys.part);
    }
    if (shifts.empty()) return;
    const Keys keys(shiftTimes, time);
    pose.rootShift = shifts[keys.first] + (shifts[keys.second] - shifts[keys.first]) * keys.part;
}

std::vector<std::shared_ptr<const BoneClip>> BoneClip::Load(const std::filesystem::path& file,
                                                            const std::vector<std::string>& bones) {
    std::vector<std::shared_ptr<const BoneClip>> clips;
    std::string reading;
    try {
        const Json json = ParseJson(Files::ReadText(file));
        for (const Json& clip : json.at("clips")) {
            // Stays empty until the first clip, so trouble with the file as a whole names just the
            // file. Clips count from 1. One broken clip fails the whole load.
            reading = ", clip " + std::to_string(clips.size() + 1);
            clips.push_back(std::make_shared<const BoneClip>(ReadClip(clip, json.at("framesPerSecond"), bones)));
        }
    } catch (const std::exception& problem) {
        throw std::runtime_error(file.string() + reading + ": " + problem.what());
    }
    return clips;
}
