/*
 * Sets filters, ambient clips and music by the camera's place, at most once per interval.
 * RunUpdate puts the camera's position into a copy of the view's location and measures its height
 * over the terrain, on which the filter and the clip volumes depend. The music goes by reentry and
 * airflow sounds first, then by the view's planet and the player's path. The planet's name and the
 * playlist are remembered, so that clips and music change only when these do.
 */
#include "game/ships/cameras/EnvironmentAudio.h"

#include "engine/frame/Clock.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/orbits/Orbit.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/audio/SoundPlayer.h"

COMPONENT(EnvironmentAudio)

namespace {
constexpr double interval = 0.5;  // seconds
constexpr float heardFire = 0.3f, heardAir = 0.1f;

// Wherever on its arc it is. What only dips into the air still sounds like an orbit.
bool FallsToGround(const Player& player) {
    const Location place = player.GetLocation().ToTargetRelative(false);
    const std::optional<Orbit> orbit = Orbit::TryCreateOrbit(place, Encounters::Ignore);
    // Without an orbit the player counts as falling.
    return !orbit || orbit->periapsis < place.planet->radius;
}
}

void EnvironmentAudio::RunUpdate(const Double3& cameraInScene) {
    if (Clock::time < nextUpdate) return;
    nextUpdate = Clock::time + interval;
    const Location& view = WorldView::main->viewLocation;
    // Returns before any terrain is asked for while the planet is still loading. The next try
    // comes after another interval, as nextUpdate is already set.
    if (!view.planet || view.planet->resourceLoadState != LoadingState::Loaded) return;
    Location camera = view;
    camera.pos = WorldView::ToPlanet_Pos(cameraInScene);
    const float height = float(camera.GetHeightAboveTerrain());
    UpdateFilters(camera, height);
    SetMusicPlaylist(ChooseMusicPlaylist());
    UpdatePlaces(camera, height);
}

void EnvironmentAudio::OnDestroyed() { StopPlaces(); }

float EnvironmentAudio::SpaceAmount(const Location& camera, float height) {
    if (!camera.planet->hasAtmosphere) return 1;
    // Squared, the effect stays weak low down: at half the height of the upper atmosphere it is
    // 0.25.
    const float share = std::clamp(height / float(camera.planet->atmosphere.upperAtmosphereHeight), 0.0f, 1.0f);
    return share * share;
}

void EnvironmentAudio::UpdateFilters(const Location& camera, float height) const {
    if (pauseUpdatingFilters) return;
    if (camera.IsUnderWater()) SoundPlayer::ApplyFilter(AudioFilterMode::Water, 1);
    else SoundPlayer::ApplyFilter(AudioFilterMode::Space, SpaceAmount(camera, height));
}

// Wind and waves

void EnvironmentAudio::UpdatePlaces(const Location& camera, float height) {
    if (planet != camera.planet->name) {
        // Has to come before places is replaced, since StopPlaces finds the clips to silence
        // there.
        StopPlaces();
        planet = camera.planet->name;
        places = PlanetAudioData::Of(planet);
    }
    // Water and surface ambience exclude each other; wind depends on height alone.
    const bool overWater = camera.planet->hasOceans && camera.IsTerrainBelowSeaLevel();
    const auto play = [](const AudioClip& clip, bool isHere, float volume) {
        if (!clip.name.empty()) SoundPlayer::SetEnvironmentalClipPlaying(clip, isHere && volume > 0, volume);
    };
    play(places.waterAmbience.clip, overWater, places.waterAmbience.Evaluate(height));
    play(places.surfaceAmbience.clip, !overWater, places.surfaceAmbience.Evaluate(height));
    play(places.windZone.clip, true, places.windZone.Evaluate(height));
}

void EnvironmentAudio::StopPlaces() const {
    for (const AudioClip* clip : {&places.waterAmbience.clip, &places.surfaceAmbience.clip, &places.windZone.clip})
        SoundPlayer::SetEnvironmentalClipPlaying(*clip, false, 0);
}

// Music

std::string EnvironmentAudio::ChooseMusicPlaylist() {
    // The order ranks the sounds: fire brings its own music, and air that is merely loud brings
    // silence.
    if (SoundPlayer::lastReentryOpacity > heardFire) return "reentry";
    if (SoundPlayer::lastAirflowVolume > heardAir) return "";
    const Location& view = WorldView::main->viewLocation;
    // Around the origin planet there is no landing music: silence within its atmosphere, "space"
    // elsewhere.
    if (view.planet == Planetarium::main->originPlanet)
        return view.planet->hasAtmosphere && view.Height() < view.planet->atmosphere.height ? "" : "space";
    const Player* player = PlayerController::ActivePlayer();
    if (!player || !player->physics || !FallsToGround(*player)) return "space";
    const double height = player->GetLocation().Height(), approach = view.planet->timewarpHeight_Descend;
    // With an approach height of 10,000, "spaceLanding" is due below 8,000 and "spacePreLanding"
    // below 100,000.
    return height < 0.8 * approach ? "spaceLanding" : height < 10 * approach ? "spacePreLanding" : "space";
}

void EnvironmentAudio::SetMusicPlaylist(const std::string& playlist) {
    // Somebody else stopped or changed the music: what is due begins anew.
    if (MusicPlayer::CurrentPlaylist() != currentPlaylist) currentPlaylist.clear();
    // Without this the same playlist would be asked for anew at every update.
    if (playlist == currentPlaylist) return;
    currentPlaylist = playlist;
    if (playlist.empty()) MusicPlayer::StopMusic();
    else MusicPlayer::PlayMusicPlaylist(playlist);
}
