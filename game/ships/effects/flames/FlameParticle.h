// One kind of particles in a flame, and what of it follows the throttle and the thinness of the air.
// Pairs and min/max are the values at throttle 0 and 1, unless a name says otherwise.
#pragma once

#include "engine/particles/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

enum class FlameEffectType { EngineEffect = 0, ClusterEffect = 1 };  // of one engine, or of many together

struct FlameParticle {
    Ref<ParticleSystem> particle;  // without one, Apply throws

    // Many engines that burn as one
    float clusterThreshold = 0.3f;  // lowest throttle
    bool overrideStartSizeCluster = true;
    float minStartSizeCluster = 3, maxStartSizeCluster = 6;
    bool overrideLifeTimeCluster = true;  // small clusters, and those of 100 engines
    Vector2 minLifeTimeClusterLow{0.25f, 0.25f}, maxLifeTimeClusterLow{2, 3};
    Vector2 minLifeTimeClusterHigh{0.25f, 0.25f}, maxLifeTimeClusterHigh{16, 24};
    bool overrideRadiusCluster = false, overrideYPivotCluster = false;
    float minYPivotCluster = 0, maxYPivotCluster = 0;

    // Each engine. "ME": of methane engines
    bool overrideRateOverTime = true;
    float minRateOverTime = -5, maxRateOverTime = 10;
    bool overrideStartSize = true, overrideStartSizeME = true;
    float minStartSize = 3, maxStartSize = 6, minStartSizeME = 3, maxStartSizeME = 6;
    bool overrideLifeTime = true, overrideLifeTimeME = true;
    Vector2 minLifeTime{0.25f, 0.5f}, maxLifeTime{2.25f, 4.5f}, minLifeTimeME{0.25f, 0.5f}, maxLifeTimeME{2.25f, 4.5f};
    bool overrideConeAngle = true;  // in thick air and in a vacuum
    float minConeAngle = 3, maxConeAngle = 30, clampMaxConeAngle = 50;
    bool overrideYPivotVac = false, overrideYPivotThrottle = false, overrideYPivotThrottleME = false;
    float minYPivotVac = 0, maxYPivotVac = 0, minYPivotThrottle = 0, maxYPivotThrottle = 0, minYPivotThrottleME = 0,
          maxYPivotThrottleME = 0;
    float originalSpeedScale = 1.2f;  // how far motion draws particles out, at full throttle
    float startThreshold = 0.3f;      // lowest throttle of an engine among many

    // What the last call set
    bool isParticleVisible = true;
    float speedScale = 1.2f;
    std::optional<float> height;  // along the nozzle's axis

    void Apply(float throttle, float vacuum, int engineCount, FlameEffectType type, float clusterRadius);

    static const FieldList& Fields();

private:
    bool SetRate(float throttle, float vacuum, int count, FlameEffectType type);  // false: nothing else changes
    void SetSize(float throttle, int count, bool isCluster);
    void SetLifetime(float throttle, int count, bool isCluster);
    void SetHeight(float throttle, float vacuum, bool isCluster);
};
