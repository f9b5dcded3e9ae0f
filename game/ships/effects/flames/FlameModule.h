// One exhaust: it leaves along the object's down axis. A slender bright flame in thick air, a long pale plume in thin
// air, with the smoke that it lays and what it stirs up on ground and sea.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/effects/flames/FlameParticle.h"

class FlameGroundEffect;
class Renderer;
class WaterBlastEffect;
class WorldLocation;
struct FlameRecord;

class FlameModule : public Component {
public:
    // From the template
    std::string nozzle = "Thruster";  // its record
    std::vector<std::string> trails;  // records of the smoke that it lays
    Ref<SceneObject> trailPlace;      // where that begins, if not here
    bool reachesGround = false;       // engines do, thrusters don't
    FlameEffectType effectType = FlameEffectType::EngineEffect;

    // Throttle and vacuum from 0 to 1: how hard it burns, how far thin air lets it widen.
    // Without a location it leaves no trace on ground or sea.
    void RunUpdate(const WorldLocation* location, float throttle, float vacuum);
    void Set_JustFlame(float throttle, float vacuum, int engineCount, float clusterRadius);
    void Clear();

    float throttle() const { return lastThrottle; }
    float vacuum() const { return lastVacuum; }
    std::vector<FlameParticle>& flameParticles() { return particles; }  // none before it has burnt
    Ref<FlameGroundEffect> groundEffect;
    Ref<WaterBlastEffect> waterBlastEffect;

    void OnDestroyed() override;

    FIELDS(FlameModule, nozzle, trails, trailPlace, reachesGround, effectType)

private:
    void MakeFlame();
    void MakeTrails();
    void ShowFlame();
    void ShowTrails(int engineCount, float clusterRadius);
    void TouchGround(const WorldLocation* location);

    float lastThrottle = 0, lastVacuum = 0;
    const FlameRecord* record = nullptr;
    Ref<Renderer> flame;
    std::vector<FlameParticle> particles;
};
