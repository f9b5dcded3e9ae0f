/*
 * Reads the astronaut's description from its JSON file into one AstronautDesign that all callers
 * share. Get does this at the first call: Read walks through the sections in turn, using small
 * helpers for vectors, curves and poses. Nearly every value is required, and a missing one throws
 * an error that Get passes on with the file's path in front.
 */
#include "game/ships/astronauts/figure/AstronautDesign.h"

#include <nlohmann/json.hpp>

#include "engine/fields/Json.h"
#include "engine/files/Files.h"
#include "engine/graphics/Skin.h"

namespace {
Double3 ReadVector(const Json& json) { return {json.at(0), json.at(1), json.at(2)}; }

// Straight lines between the points
Curve ReadCurve(const Json& points) {
    // Each pair of neighbours shares one slope, leaving the earlier key and entering the later:
    // (0, 2) and (0.5, 3) give 2. Neighbours need different times, as the difference is the
    // divisor. The first key's slopeIn and the last one's slopeOut keep their defaults.
    Curve curve;
    for (const Json& point : points) {
        Curve::Key key{point.at(0), point.at(1)};
        if (!curve.keys.empty()) {
            Curve::Key& last = curve.keys.back();
            last.slopeOut = key.slopeIn = (key.value - last.value) / (key.time - last.time);
        }
        curve.keys.push_back(key);
    }
    return curve;
}

// The key "hips at" holds a shift of the root; every other key is a bone's name with its turn in
// degrees.
AstronautDesign::Pose ReadPose(const Json& json) {
    AstronautDesign::Pose pose;
    for (const auto& [bone, turn] : json.items())
        if (bone == "hips at") pose.rootShift = ReadVector(turn);
        else pose.turns[bone] = ReadVector(turn);
    return pose;
}

AstronautDesign Read(const Json& json) {
    AstronautDesign design;
    for (const Json& bone : json.at("bones"))
        design.bones.push_back({bone.at("name"), bone.at("parent"), ReadVector(bone.at("joint"))});
    // Checked while loading, so a figure with too many bones stops here rather than when it is
    // drawn.
    if (design.bones.size() > Skin::mostBones)
        throw std::runtime_error("shaders bend figures with at most " + std::to_string(Skin::mostBones) + " bones");
    for (const Json& from : json.at("ragdoll")) {
        AstronautDesign::Body& body = design.ragdoll.emplace_back(
            AstronautDesign::Body{from.at("bone"), from.at("mass"), from.at("from"), from.at("to"), from.at("radius")});
        // Limits are the one optional entry; without them lowest and highest keep their defaults.
        if (!from.contains("limits")) continue;
        const Json& limits = from["limits"];
        // The file gives a low and high pair for each axis, turned here into two vectors: [[-10,
        // 20], [-5, 5], [0, 90]] becomes lowest (-10, -5, 0) and highest (20, 5, 90).
        body.lowest = {limits.at(0).at(0), limits.at(1).at(0), limits.at(2).at(0)};
        body.highest = {limits.at(0).at(1), limits.at(1).at(1), limits.at(2).at(1)};
    }
    for (const Json& suit : json.at("suits"))
        design.suits.push_back({suit.at("suitID"), suit.at("suitDisplayName"), suit.at("defaultPrimaryColor"),
                                suit.at("defaultSecondaryColor")});
    design.jetpackAvatarMask = json.at("jetpackAvatarMask").get<std::vector<std::string>>();
    for (const Json& nozzle : json.at("jetpackNozzles"))
        design.jetpackNozzles.push_back({ReadVector(nozzle.at(0)), ReadVector(nozzle.at(1))});
    design.walkSpeed = ReadCurve(json.at("walkSpeed"));
    design.jumpVelocity = ReadCurve(json.at("jumpVelocity"));
    design.swimmingSpeed = ReadCurve(json.at("swimmingSpeed"));
    design.walkJumpVelocity = json.at("walkJumpVelocity");
    for (const auto& [name, pose] : json.at("poses").items()) design.poses[name] = ReadPose(pose);
    for (const auto& [part, seats] : json.at("seats").items())
        for (const Json& seat : seats) design.seats[part].push_back({ReadVector(seat.at(0)), seat.at(1)});
    const Json& flag = json.at("flagInHand");
    design.flagInHand = {flag.at("bone"), ReadVector(flag.at("at")), ReadVector(flag.at("turn"))};
    design.firstCrew = json.at("firstCrew").get<std::vector<std::string>>();
    design.names = json.at("names").get<std::vector<std::string>>();
    return design;
}
}

const AstronautDesign& AstronautDesign::Get() {
    // If reading throws, the static stays uninitialised and the next call tries again.
    static const AstronautDesign design = [] {
        const auto file = Files::Content() / "astronauts/astronaut.json";
        try {
            return Read(ParseJson(Files::ReadText(file)));
        } catch (const std::exception& problem) { throw std::runtime_error(file.string() + ": " + problem.what()); }
    }();
    return design;
}
