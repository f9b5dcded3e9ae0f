// Fire and roar of flight through air that is too thick for its speed: finds the ships in it, which of their parts
// the air meets, heats those, and lets ReentryEffects show it. Made when a flight first needs it; ends with its scene.
#pragma once

#include <map>

#include "engine/scene/ComponentType.h"
#include "game/ships/aero/reentry/AeroTextureRenderer.h"
#include "game/ships/aero/reentry/ReentryEffects.h"

class Rocket;

class ReentryManager final : public Component {
public:
    static constexpr int callOrder = 10001;  // when SmoothMotion has put everybody where the picture shows them
    static void RunReentry(bool mapMode);    // both every frame
    static void RunReentryAudio();

    // Every physics step. Parts found in some frame go on heating until an answer without them comes.
    static void HeatExposedParts(Rocket& rocket);
    static int CountExposedParts(const Rocket& rocket);

    void OnLateFrame() override;

private:
    static inline Ref<ReentryManager> main;

    // Where a ship lies in the atlas that was drawn last, as seen from the ship itself.
    struct AtlasPlace {
        Matrix4 uvFromShip{1};
        glm::vec4 depthUvRect{0};
    };

    void CollectObjects();
    bool NeedsNewAtlas() const;
    void DrawAtlas();
    void RecallAtlas();
    void SetExposedParts(const std::vector<Ref<Part>>& numbers, const std::vector<int>& seen);

    std::optional<bool> mapMode;      // as long as this frame still asks for its fire
    std::vector<ObjectData> objects;  // of this frame
    std::vector<Ref<Part>> exposedParts;
    std::map<std::uint64_t, AtlasPlace> places;  // by the player's id
    double atlasTime = 0;                        // when it was drawn, in real seconds
    std::unique_ptr<AeroTextureRenderer> aeroTextureRenderer;
    ReentryEffects effects;
};
