// What a scene is told when the player travels there. Given to SceneLoader::LoadScene, gone with the arrival.
#pragma once

#include <string>

enum class LaunchLocationId;

struct Journey {
    std::string loadingText = {};  // on the way; empty: "Loading"

    // The title
    std::string reasonForHome = {};  // why the player was sent there
    bool alternativeMusic = false;   // for someone who comes back from a world

    // The building bay
    bool askBuildNew = false;    // offers to begin a new build
    std::string keptBuild = {};  // the blueprint that the build before has become

    // The flight
    bool launch = false;                  // of the rocket in the building bay
    LaunchLocationId launchLocationId{};  // from there
};
