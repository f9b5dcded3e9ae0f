/*
 * Copies a live rocket into a plain record and builds a rocket again from such a record. The
 * constructor reads the state out; CreateRocket assembles an unloaded rocket and then puts back
 * what the assembly isn't given: throttle, modes, stages, maneuvers and the branch of the log.
 * Joints name parts by their place in the list, and stages are resolved against that list too, so
 * the parts must keep one order through saving and building. Numbers from the file are checked or
 * clamped where they become indices, throttle or modes.
 */
#include "game/ships/saves/RocketSave.h"

#include <unordered_map>

#include "engine/log/Log.h"
#include "engine/math/Bounds.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/parts/Part.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/world/WorldLoader.h"

std::string TextForm<JointSave>::Write(const JointSave& joint) {
    return WithCommas({std::to_string(joint.index_A), std::to_string(joint.index_B), joint.magnet_A, joint.magnet_B});
}
JointSave TextForm<JointSave>::Read(std::string_view text) {
    CommaTexts texts(text);
    // Braces evaluate from left to right, so the four reads follow the text: "0,1,N:2,N:0" gives
    // the indices 0 and 1, then the magnets "N:2" and "N:0". In a call with parentheses that order
    // would not be certain.
    return {texts.Next<int>(), texts.Next<int>(), texts.Next<std::string>(), texts.Next<std::string>()};
}

namespace {
std::vector<JointSave> SaveJoints(const JointGroup& group) {
    std::unordered_map<const Part*, int> places;
    // The size before the insertion is the part's index, the same one it gets in
    // RocketSave::parts, which is filled from this list in this order.
    for (const Part* part : group.parts) places.emplace(part, int(places.size()));
    std::vector<JointSave> joints;
    joints.reserve(group.joints.size());
    // at() throws when a joint holds a part that is not in the group, so no joint is written with
    // a made-up index.
    for (const Joint& joint : group.joints)
        joints.push_back({places.at(joint.a), places.at(joint.b), joint.magnetA, joint.magnetB});
    return joints;
}

JointGroup BuildParts(const RocketSave& save) {
    std::vector<Part*> parts;
    // No part may be skipped here: the joints and stages of the file count on these places.
    for (const PartSave& part : save.parts) parts.push_back(&part.CreatePart());
    const auto isPart = [&](int index) { return index >= 0 && index < int(parts.size()); };
    std::vector<Joint> joints;
    // With three parts the valid indices are 0 to 2. A joint that names 3 or -1, or the same part
    // twice, is dropped with a warning, and the rest of the rocket is still built.
    for (const JointSave& joint : save.joints)
        if (isPart(joint.index_A) && isPart(joint.index_B) && joint.index_A != joint.index_B)
            joints.push_back({parts[joint.index_A], parts[joint.index_B], joint.magnet_A, joint.magnet_B});
        else Log::Warning("A joint of \"" + save.rocketName + "\" is left out: it names a part that there is none of");
    return {std::move(joints), std::move(parts)};
}

void RestoreStages(Rocket& rocket, const std::optional<StagesSave>& stages) {
    if (!stages) return;
    // Set before the try block, so that a rocket whose stages can't be restored still knows
    // whether it was launched. Its staging data then stays as the assembly left it.
    rocket.staging->hasLaunched = stages->hasLaunched;
    try {
        rocket.staging->data = stages->ToStagingData(rocket.jointGroup.parts);
    } catch (const std::exception& error) { Log::Exception(error, "stages of \"" + rocket.CustomName() + "\""); }
}
}

RocketSave::RocketSave(const Rocket& rocket)
    : rocketName(rocket.CustomName()),
      hasFlown(rocket.hasFlown),
      location(rocket.physics->GetLocationNow()),
      rotation(rocket.physics->GetRotationForSave()),
      angularVelocity(rocket.physics->GetAngularVelocityForSave()),
      stationaryData(WorldLoader::GetStationaryData(*rocket.physics)),
      throttle(rocket.throttle),
      control_Mode(int(rocket.rotation->control_Mode)),
      sas_Mode(int(rocket.rotation->sas_Mode)),
      stages(StagesSave::FromRocket(rocket.jointGroup.parts, rocket.staging->data, rocket.staging->hasLaunched)),
      maneuvers(rocket.maneuvers.Save()),
      joints(SaveJoints(rocket.jointGroup)) {
    parts.reserve(rocket.jointGroup.parts.size());
    for (const Part* part : rocket.jointGroup.parts) parts.emplace_back(*part);
    // Without a log the defaults stay: branch -1 and an empty tracker state.
    if (const auto* logs = rocket.object().Get<FlightLogs>()) {
        branch = logs->branch;
        trackerState = logs->GetTrackerState();
    }
}

Rocket& RocketSave::CreateRocket(double worldTime) const {
    // Checked before anything is built, so a refused record leaves no half-made rocket behind.
    if (parts.empty()) throw std::runtime_error("rocket \"" + rocketName + "\" has no parts");
    const Location place = location.ToLocation(worldTime);
    // The comparison with zero is exact: the slightest speed over the ground counts as not landed.
    const bool landed = place.surfaceRelative && place.vel == Double3::zero;
    Rocket& rocket = RocketAssembly::AssembleRocket({.name = rocketName,
                                                     .group = BuildParts(*this),
                                                     .angularVelocity = Double3(angularVelocity),
                                                     .state = PhysicsLoadState::Unloaded,
                                                     .stationaryData = WorldLoader::AsRead(stationaryData, landed),
                                                     .location = [&](const Rocket&) { return place; },
                                                     .savedRotation = Double3(rotation)});
    rocket.hasFlown = hasFlown;
    rocket.throttle = throttle;
    // The whole throttle was copied a line earlier; this brings its percentage back into 0 to 1,
    // so 1.7 from a file becomes 1.
    rocket.throttle.throttlePercent = std::clamp(throttle.throttlePercent, 0.f, 1.f);
    // A number outside the enum would be a mode that doesn't exist. Too high a one becomes Rover,
    // too low a one None.
    rocket.rotation->control_Mode =
        Control_Mode(std::clamp(control_Mode, int(Control_Mode::None), int(Control_Mode::Rover)));
    rocket.rotation->sas_Mode = StabilizationMode(std::clamp(sas_Mode, 0, int(StabilizationMode::AntiTarget)));
    // Comes after the assembly, because the stages are matched with the parts of the finished
    // rocket.
    RestoreStages(rocket, stages);
    rocket.maneuvers.Load(maneuvers);
    rocket.object().Get<FlightLogs>()->Load(branch);
    return rocket;
}

double RocketSave::reach() const {
    Bounds box;
    // The origin is the rocket's location. With it in the box, parts that all lie to one side are
    // still measured from there, and an empty list still gives a box.
    box.Add(Double3::zero);
    for (const PartSave& part : parts) box.Add(Double3(part.p));
    // The box holds the positions of the parts and not their sizes; the extra half makes room for
    // those.
    return 1.5 * box.radius();
}
