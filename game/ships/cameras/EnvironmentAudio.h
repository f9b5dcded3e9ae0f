// Makes the flight sound like the place where the camera is: what is muffled by space or water, wind and waves,
// and which music is due. Looks twice a second.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/tools/audio/PlanetAudioData.h"

struct Location;

class EnvironmentAudio final : public Component {
public:
    static inline Ref<EnvironmentAudio> main;
    EnvironmentAudio() { main = this; }

    bool pauseUpdatingFilters = false;  // somebody else has them for a while

    void RunUpdate(const Double3& cameraInScene);  // every frame
    void OnDestroyed() override;

    static float SpaceAmount(const Location& camera, float heightAboveTerrain);  // 0 on the ground, 1 above all air

private:
    void UpdateFilters(const Location& camera, float height) const;
    void UpdatePlaces(const Location& camera, float height);
    void StopPlaces() const;
    static std::string ChooseMusicPlaylist();  // "": silence
    void SetMusicPlaylist(const std::string& playlist);

    double nextUpdate = 0;
    std::string planet, currentPlaylist;  // as last asked for
    PlanetAudioData places;               // of that planet
};
