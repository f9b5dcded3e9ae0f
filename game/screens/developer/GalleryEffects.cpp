/*
 * Shows one flame or effect at a time beside the gallery's pad and starts it afresh once six
 * seconds have passed. OnStart collects the names; after that both the keys and the timer lead to
 * Play, which swaps the old showing for a new one. site must be set from outside before the first
 * frame, setNight before L is pressed. The particles' air is a static shared by all systems, so a
 * change to vacuum reaches beyond this component.
 */
#include "game/screens/developer/GalleryEffects.h"

#include "engine/canvas/Canvas.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/VfxInstance.h"
#include "game/ships/effects/flames/FlameModule.h"
#include "game/tools/ui/Make.h"

COMPONENT(GalleryEffects)

namespace {
constexpr double again = 6;  // seconds after which it plays once more
const Double3 stage(640, 8, -196),
    air(640, 24, -196);  // beside the rocket, in units of the site: on the deck, above it

bool RisesFromGround(const std::string& name) {
    return !name.starts_with("explosion") && !name.starts_with("destruction") && !name.starts_with("detach");
}
}

void GalleryEffects::OnStart() {
    const EffectRecords& records = EffectRecords::Main();
    // Flames go in first: an index below flames is a flame, one from there on is an effect. Play
    // relies on this split.
    for (const auto& [name, flame] : records.flames) names.push_back(name);
    flames = names.size();
    for (const auto& [name, effect] : records.effects) names.push_back(name);
    label = Make::Text(Canvas::New(object().scene()).rect(), "", Look::title);
    label->rect().Fill(Look::margin, 0, Look::margin, 0);
}

void GalleryEffects::OnFrame() {
    if (Input::WentDown('n')) Choose(1);
    // One step back is written as size - 1 because the index is unsigned: with 10 names, 2 + 9 =
    // 11, and 11 % 10 = 1.
    if (Input::WentDown('b')) Choose(int(names.size()) - 1);
    if (Input::WentDown('v')) inVacuum = !inVacuum, Play();
    if (Input::WentDown('l')) setNight(isNight = !isNight);
    VfxInstance::StepAll(Clock::frameStep);
    if (!shown || Clock::time > playedAt + again) Play();
}

void GalleryEffects::OnDisabled() {
    if (shown) shown->Destroy();
}

void GalleryEffects::Choose(int step) {
    chosen = (chosen + std::size_t(step)) % names.size();
    Play();
}

void GalleryEffects::Play() {
    if (shown) shown->Destroy();
    playedAt = Clock::time;
    ParticleSystem::air = inVacuum ? ParticleAir{0, {0, -1.6, 0}, {}} : ParticleAir();
    label->text = names[chosen] + (inVacuum ? ", in a vacuum" : "");
    const std::string& name = names[chosen];
    shown = object().scene().Add(name);
    shown->transform.SetPosition(site->transform.PointToWorld(chosen >= flames && RisesFromGround(name) ? stage : air));
    if (chosen < flames) {
        shown->Add<FlameModule>([&](FlameModule& flame) { flame.nozzle = name; }).RunUpdate(nullptr, 1, inVacuum);
        return;
    }
    VfxInstance::Make(*shown, EffectRecords::Main().effects.at(name), inVacuum).Play(shown->transform.position(), {});
    // Comes after the effect has been made and started, so that its systems are in the list too.
    // Others still alive get the same floor.
    for (ParticleSystem* system : ParticleSystem::All()) {
        system->floor = {site->transform.PointToWorld(stage), Double3::up};
        system->groundColour = EffectRecords::Main().groundColours.at("concrete");
    }
}
