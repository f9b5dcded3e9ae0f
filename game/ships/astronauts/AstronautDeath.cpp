// How an astronaut dies before the player's eyes: slowly, and ever more quietly. All others are gone at once.
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "game/ships/astronauts/AstronautRegisterEntry.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/cameras/EnvironmentAudio.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/cameras/PostProcessPasses.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/audio/SoundPlayer.h"

namespace {
constexpr double slowdown = 0.7;  // of the world's speed is lost at the darkest moment

// Null where there are no world cameras, so callers have to check; the death then runs without its
// darkened picture.
PostProcessPasses* Picture() {
    const WorldCameras* cameras = WorldCameras::main.get();
    return cameras ? cameras->worldCamera->cam->object().Get<PostProcessPasses>() : nullptr;
}
}

// Marks him dead before control is worked out anew. Anybody but the player is destroyed right
// here; the player goes limp and Die takes over for the following frames.
void Astronaut_EVA::StartDeathAnimation() {
    if (!IsAlive()) return;
    astronaut->alive = false;
    UpdateControl();
    if (!IsPlayer()) return EVASpawner::DestroyAstronaut(*this, true);
    if (!IsLimp()) EnterRagdoll();
    Start(Die());
}

// For a player who stays with him this takes about 8.5 s: 3 s to a slight dimming, 3 s to full
// darkness, 1 s of rest and 1.5 s back to light. The body is switched off while the picture is
// darkest, so nobody sees it vanish. If the player leaves, the fades end at once and he is
// destroyed without the wait.
Task<> Astronaut_EVA::Die() {
    SoundPlayer::PlaySFXClip({"dead"}, ActiveBody().transform());
    deathFade = std::make_shared<Material>("DeathFade");
    if (PostProcessPasses* picture = Picture()) picture->AddPass(deathFade);
    co_await Fade(3, 0, 0.3);
    co_await Fade(3, 0.3, 1);
    if (IsPlayer()) co_await Seconds(1);
    rb->object().SetActive(false);
    co_await Fade(1.5, 1, 0);
    EVASpawner::DestroyAstronaut(*this, true);
}

// Ends early when the player has turned to somebody else.
Task<> Astronaut_EVA::Fade(double seconds, double from, double to) {
    for (double time = 0; time < seconds && IsPlayer();) {
        // Unscaled time, because the fade slows the world's clock itself and would otherwise
        // stretch its own length. The cap at 1 makes the last frame land exactly on the target
        // level.
        time += TimewarpManager::UnscaledGameDeltaTime();
        SetDeathFade(from + (to - from) * std::min(time / seconds, 1.0));
        co_await NextFrame();
    }
}

void Astronaut_EVA::SetDeathFade(double level) {
    // Level 0.3 leaves the world at 0.79 of its speed, level 1 at 0.3.
    TimewarpManager::main->SetState(1 - slowdown * level);
    SoundPlayer::ApplyFilter(AudioFilterMode::Space, float(level));
    // Keeps the surroundings from setting their own filter over the one just applied.
    if (EnvironmentAudio::main) EnvironmentAudio::main->pauseUpdatingFilters = true;
    deathFade->Set("_Fade", level);
}

// Takes back all that SetDeathFade and Die have changed: speed, sound filter and picture. The pass
// is removed before the material is let go, since the material is what names it.
void Astronaut_EVA::ResetDeathEffects() {
    if (TimewarpManager::main) TimewarpManager::main->SetState(1);
    SoundPlayer::ApplyFilter(AudioFilterMode::None, 1);
    if (EnvironmentAudio::main) EnvironmentAudio::main->pauseUpdatingFilters = false;
    if (PostProcessPasses* picture = Picture()) picture->RemovePass(deathFade);
    deathFade = nullptr;
}
