// The ground of a planet for all who ask: level at the radius until its maps are loaded.
#pragma once

#include "game/space/planets/HeightSource.h"
#include "game/space/terrain/heights/HeightSampler.h"

class Planet;

class HeightGenerator final : public HeightSource {
public:
    explicit HeightGenerator(const Planet& planet);

    double GetTerrainHeight(const Double3& direction) const override;
    Vector3 GetTerrainNormal(const Double3& position) const override;
    TerrainSample SampleTerrain(const Double3& direction, bool withGroundWeights) const;
    double GetAltitudeAboveTerrain(const Double3& position) const;

    // What workers take with them. None while the maps are not loaded.
    const std::shared_ptr<const HeightSampler>& sampler() const { return ground; }
    void SetSampler(std::shared_ptr<const HeightSampler> sampler) { ground = std::move(sampler); }

    // Of that planet; none where its heights come from elsewhere.
    static HeightGenerator* Of(const Planet& planet);

private:
    const double radius;
    std::shared_ptr<const HeightSampler> ground;
};
