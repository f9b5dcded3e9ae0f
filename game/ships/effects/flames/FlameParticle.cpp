/*
 * Turns throttle, vacuum and engine count into the settings of one particle system. Apply first
 * lets SetRate decide whether smoke comes at all, and only then sets size, lifetime, cone, radius
 * and height. A cluster and a single engine read different ranges. The results go straight into
 * the particle system, except speedScale and height, which the caller reads afterwards.
 */
#include "game/ships/effects/flames/FlameParticle.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

DEFINE_FIELDS(FlameParticle, particle, clusterThreshold, overrideStartSizeCluster, minStartSizeCluster,
              maxStartSizeCluster, overrideLifeTimeCluster, minLifeTimeClusterLow, maxLifeTimeClusterLow,
              minLifeTimeClusterHigh, maxLifeTimeClusterHigh, overrideRadiusCluster, overrideYPivotCluster,
              minYPivotCluster, maxYPivotCluster, overrideRateOverTime, minRateOverTime, maxRateOverTime,
              overrideStartSize, overrideStartSizeME, minStartSize, maxStartSize, minStartSizeME, maxStartSizeME,
              overrideLifeTime, overrideLifeTimeME, minLifeTime, maxLifeTime, minLifeTimeME, maxLifeTimeME,
              overrideConeAngle, minConeAngle, maxConeAngle, clampMaxConeAngle, overrideYPivotVac,
              overrideYPivotThrottle, overrideYPivotThrottleME, minYPivotVac, maxYPivotVac, minYPivotThrottle,
              maxYPivotThrottle, minYPivotThrottleME, maxYPivotThrottleME, originalSpeedScale, startThreshold)

namespace {
constexpr float thinnest = 0.65f;  // vacuum expansion up to which there is smoke
constexpr int many = 3, crowd = 100;

float Share(float value) { return std::clamp(value, 0.0f, 1.0f); }
float Mix(float from, float to, float part) { return from + part * (to - from); }
float Mix(const Vector2& pair, float part) { return Mix(pair.x, pair.y, part); }
float Round(float value) { return float(std::nearbyint(double(value))); }  // halves to the even neighbour
}

void FlameParticle::Apply(float throttle, float vacuum, int count, FlameEffectType type, float clusterRadius) {
    if (!particle) throw std::runtime_error("Flame renderer is null");
    isParticleVisible = vacuum <= thinnest;
    // Beyond the limit only the rate changes. The other settings keep their last values.
    if (!isParticleVisible) particle->rate = 0;
    if (!isParticleVisible || !SetRate(throttle, vacuum, count, type)) return;

    const bool isCluster = type == FlameEffectType::ClusterEffect;
    SetSize(Share(throttle), count, isCluster);
    SetLifetime(Share(throttle), count, isCluster);
    // The angle follows the vacuum, not the throttle. With the default range it reaches 20.55
    // degrees at vacuum 0.65, the last at which this line runs.
    if (overrideConeAngle)
        particle->source.angle = std::clamp(Mix(minConeAngle, maxConeAngle, Share(vacuum)), 0.0f, clampMaxConeAngle);
    if (isCluster && overrideRadiusCluster) particle->source.radius = clusterRadius * 0.5f;
    SetHeight(Share(throttle), Share(vacuum), isCluster);
}

bool FlameParticle::SetRate(float throttle, float vacuum, int count, FlameEffectType type) {
    float& rate = particle->rate;
    rate = maxRateOverTime;
    // At 10 particles a second the delay is up to 0.1 s.
    if (maxRateOverTime > 0) particle->delay = {0, 1 / maxRateOverTime};  // nozzles take turns
    if (!overrideRateOverTime) return true;
    // With the defaults, half throttle in thick air gives -5 + 0.75 * 15 = 6.25, so 6. The
    // negative minimum holds smoke back until the throttle passes about 0.22.
    const float usual = Round((1 - vacuum) * Mix(minRateOverTime, maxRateOverTime, Share(1.5f * throttle)));
    // Below its threshold a cluster gets no smoke, but its other settings still follow. One of
    // several single engines below its own threshold returns false and keeps them.
    if (type == FlameEffectType::ClusterEffect) rate = throttle >= clusterThreshold ? usual : 0;
    else if (count < many) rate = std::clamp(usual, 0.0f, 25.0f);
    else if (throttle < startThreshold) return rate = 0, false;
    else {
        const float t = Share(throttle), power = Share((throttle - startThreshold) / (1 - startThreshold));
        // Rate times mean lifetime is how many particles live at once. Just at the threshold the
        // engines share about 100 of them, at full throttle 12.5, though each gives at least one a
        // second.
        const float life = (Mix(minLifeTime, t) + Mix(maxLifeTime, t)) / 2, n = float(count);
        // Up to 100 engines nothing is thinned. From there it falls to a fifth at 150.
        const float thinning = 1 - 0.8f * Share((n - crowd) / 50);
        rate = Round(std::max(1.0f, (1 - vacuum) * Mix(100 / n, 12.5f / n, power) / life * thinning));
        particle->delay = {0, life / 25};
    }
    return true;
}

void FlameParticle::SetSize(float t, int count, bool isCluster) {
    const auto set = [&](float factor, float least, float most) {
        particle->size = factor * Mix(least, most, t);
        // Small particles are drawn out less. With sizes 3 to 6 the ratio is 2, so the speed scale
        // runs from 0.6 to 1.2. A cluster of 25 has factor 2 and starts at 0.3.
        const float ratio = most / least * (isCluster && overrideStartSizeCluster ? factor : 1);
        speedScale = Mix(originalSpeedScale / ratio, originalSpeedScale, t);
    };
    // The order decides when several are set: the plain size goes before the ME one, while
    // SetLifetime takes ME first.
    if (isCluster && overrideStartSizeCluster) set(float(count) / 25 + 1, minStartSizeCluster, maxStartSizeCluster);
    else if (overrideStartSize) set(float(count) / 50 + 1, minStartSize, maxStartSize);
    else if (overrideStartSizeME) set(float(count) / 50 + 1, minStartSizeME, maxStartSizeME);
}

void FlameParticle::SetLifetime(float t, int count, bool isCluster) {
    if (isCluster && overrideLifeTimeCluster) {
        // A cluster of 25 lies a quarter of the way from low to high: at full throttle its default
        // longest life is 3 + 0.25 * 21 = 8.25.
        const float part = Share(float(count) / crowd);
        particle->lifetime = {Mix(Mix(minLifeTimeClusterLow, t), Mix(minLifeTimeClusterHigh, t), part),
                              Mix(Mix(maxLifeTimeClusterLow, t), Mix(maxLifeTimeClusterHigh, t), part)};
    } else if (overrideLifeTimeME) particle->lifetime = {Mix(minLifeTimeME, t), Mix(maxLifeTimeME, t)};
    else if (overrideLifeTime) particle->lifetime = {Mix(minLifeTime, t), Mix(maxLifeTime, t)};
}

void FlameParticle::SetHeight(float t, float vacuum, bool isCluster) {
    if (isCluster && overrideYPivotCluster) height = Mix(minYPivotCluster, maxYPivotCluster, t);
    else if (overrideYPivotVac || overrideYPivotThrottle || overrideYPivotThrottleME) {
        // Vacuum and throttle add up. The ME switch alone adds nothing, it only chooses the range
        // for the throttle. With no switch set, height stays empty.
        height = overrideYPivotVac ? Mix(minYPivotVac, maxYPivotVac, vacuum) : 0;
        if (overrideYPivotThrottle)
            *height += overrideYPivotThrottleME ? Mix(minYPivotThrottleME, maxYPivotThrottleME, t)
                                                : Mix(minYPivotThrottle, maxYPivotThrottle, t);
    }
}
