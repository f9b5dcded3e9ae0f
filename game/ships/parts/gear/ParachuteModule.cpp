/*
 * Carries a part's canopies through a one-way chain of states, from packed to destroyed, and moves
 * them while they are out. In play the state changes through Enter, which shows, hides and sounds
 * what fits the new one. A physics step gathers gravity, airflow and anchor into one Surroundings,
 * steps the rigs with it, pushes neighbours apart, writes the result to the scene and last checks
 * whether cut canopies have landed. ResetPosition only places canopies and leaves a flag, by which
 * the next RunFixedUpdate settles them at once if the rocket stands.
 */
#include "game/ships/parts/gear/ParachuteModule.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "game/ships/effects/EffectWorld.h"
#include "game/ships/effects/ParticleEffects.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/gear/ParachuteRig.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/AirflowData.h"
#include "game/space/planets/HeightSource.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

DEFINE_FIELDS(ParachuteModule, parachutes, cover, packed, hasSound, deployVFX)
DEFINE_FIELDS(ParachuteModule::Parachute, primary, drogue)
COMPONENT(ParachuteModule)

namespace {
using enum DeploymentState;

constexpr double stillness = 1;  // m/s: what is slower stands, and needs no parachute
constexpr float halfOpen = 0.35f;

// In order: target size, growth per second, mass, drag multiplier and look. Deploy starts at width
// 0.1, so the drogue takes 0.9 s to reach 1, the half stage 1 s to reach 0.35, and the full stage
// 2.6 s more to reach 1.
constexpr ParachuteRig::Stage drogueStage{1, 1, 0.01, 1.5, true}, halfStage{halfOpen, 0.25f, 0.6, 1.5},
    fullStage{1, 0.25f, 0.6, 4};
constexpr double drogueElbow = 15, mainElbow = 2;  // how hard canopies push each other away

// Or above the sea, as it is drawn
double HeightAbovePlanet(const Double3& inScene) {
    Location place = WorldView::main->viewLocation;
    place.pos = WorldView::ToPlanet_Pos(inScene);
    const double height = place.HeightAboveGround();
    return place.planet->hasOceans ? std::min(height, place.Height() - HeightSource::seaLevel) : height;
}

// Launch pads and roofs carry a canopy, too.
double HeightAboveGround(const Double3& inScene) {
    constexpr double clearance = 1;  // metres: it may have sunk in a little
    const double height = HeightAbovePlanet(inScene);
    const Double3 up = WorldView::ToPlanet_Pos(inScene).normalized();
    // The ray starts 1 m above the point and ends at the terrain or sea, or at the point itself if
    // that is already below. A canopy 0.4 m inside a roof thus still finds it and gets -0.4.
    const auto floor = EffectWorld::FindGround(inScene + up * clearance, -up, std::max(height, 0.0) + clearance);
    return floor && !floor->isNatural ? std::min(height, Double3::Dot(inScene - floor->point, up)) : height;
}

std::string HeightText(float metres) { return Units::ToDistanceString(metres); }
}

// The range tests here and in the next two methods rest on the order of DeploymentState; a state
// put in between changes what they cover.
bool ParachuteModule::IsOpen() const {
    return deploymentState >= DrogueDeployed && deploymentState <= MainFullyDeployed;
}
bool ParachuteModule::DroguesActive() const {
    return deploymentState >= DrogueDeployed && deploymentState <= CutFalling;
}
bool ParachuteModule::PrimaryActive() const {
    return deploymentState >= MainPartiallyDeployed && deploymentState <= CutFalling;
}

// Opening

void ParachuteModule::ActivatePart(PartEventHolder&) {
    // Must come before TryAutoDeploy, which refuses while this is unset.
    armed = true;
    const Rocket* rocket = object().GetAbove<Rocket>(true);
    if (!rocket || TryAutoDeploy(rocket->location->Value())) return;
    if (!rocket->location->planet->hasAtmosphere) return MsgDrawer::ShowMsg(Loc::Parachute_Cannot_Deploy_Vacuum());
    const std::string height = HeightText(drogueDeployHeight_Percent * DrogueMaxDeployHeight);
    MsgDrawer::ShowMsg(Loc::Parachute_Opens_At().Inject(height, "height"));
}

// Looks up the height for the stage after the present one, and opens at most that one per call.
// The default shares give 5000 m for the drogue, 2500 m for the half open main canopy and 500 m
// for the full one.
bool ParachuteModule::TryAutoDeploy(const Location& location) {
    if (!armed) return false;
    float height = 0;
    switch (deploymentState) {
        case Packed: height = drogueDeployHeight_Percent * DrogueMaxDeployHeight; break;
        case DrogueDeployed: height = mainDeployHeight_Percent * MainMaxDeployHeight; break;
        case MainPartiallyDeployed: height = fullyDeployHeight_Percent * FullyMaxDeployHeight; break;
        default: return false;
    }
    if (!location.planet->hasAtmosphere || location.vel.IsShorterThan(stillness)) return false;
    return location.HeightAboveGround() <= height && DeployNext();
}

bool ParachuteModule::DeployNext() {
    // Without this the value after MainFullyDeployed would be CutFalling, and opening would cut
    // the canopies off.
    if (deploymentState >= MainFullyDeployed) return false;
    Enter(DeploymentState(int(deploymentState) + 1));
    // The main canopy is out already; Deploy would throw it back to the part at a tenth of its
    // width.
    if (deploymentState == MainFullyDeployed) return true;  // it only grows
    for (std::size_t i = 0; i < parachutes.size(); ++i)
        (deploymentState == DrogueDeployed ? parachutes[i].drogue : parachutes[i].primary)
            ->Deploy(int(i), part->transform());
    if (deployVFX) deployVFX->Play(1);
    return true;
}

void ParachuteModule::Cut() {
    if (IsOpen()) Enter(CutFalling);
}

void ParachuteModule::Enter(DeploymentState state) {
    deploymentState = state;
    Initialize();
    SoundPlayer::StopContinuousSFX(object());  // the next one flutters otherwise
    const auto opens = [&](const char* clip) {
        if (hasSound) SoundPlayer::PlaySFXClip({clip}, transform());
    };
    if (state == DrogueDeployed) opens("drogeDeploy");
    if (state == MainPartiallyDeployed) opens("mainPartialDeploy");
    if (state == MainFullyDeployed) opens("mainInflate");
}

void ParachuteModule::Initialize() {
    if (cover) cover->SetActive(deploymentState == Packed);
    if (packed) packed->SetActive(deploymentState == DrogueDeployed);
    for (const Parachute& parachute : parachutes) {
        // In CutDestroyed both tests are false, so this is where fallen canopies vanish. SetShown
        // is called only where something changes.
        if (parachute.drogue->IsShown() != DroguesActive()) parachute.drogue->SetShown(DroguesActive());
        if (parachute.primary->IsShown() != PrimaryActive()) parachute.primary->SetShown(PrimaryActive());
    }
}

// Open canopies can be heard while air flows past.
void ParachuteModule::Flutter() const {
    if (!hasSound || !IsOpen()) return;
    constexpr float loud = 4;  // m/s
    const Rocket* rocket = object().GetAbove<Rocket>(true);
    const AirflowData air = rocket && rocket->PhysicsMode() ? rocket->location->GetAirflowData() : AirflowData();
    // Silent up to 1 m/s and full from 4 m/s: 2.5 m/s gives 1.5 / 3 = 0.5.
    const float volume = std::clamp((air.speed - float(stillness)) / (loud - float(stillness)), 0.f, 1.f);
    if (air.density <= 0 || volume == 0) return SoundPlayer::StopContinuousSFX(object());
    // Indexed from DrogueDeployed in the order of the states; the IsOpen check above keeps the
    // index within 0 to 2.
    constexpr const char* clips[] = {"droge", "mainPartial", "main"};
    SoundPlayer::PlayContinuousSFX({clips[int(deploymentState) - int(DrogueDeployed)]}, object(), volume);
}

void ParachuteModule::OnDisabled() { SoundPlayer::StopContinuousSFX(object()); }

// Flying

void ParachuteModule::ForEachShown(const std::function<void(ParachuteRig&)>& act) const {
    for (const Parachute& parachute : parachutes)
        for (const Ref<ParachuteRig>& rig : {parachute.drogue, parachute.primary})
            if (rig->IsShown()) act(*rig);
}

// Needs at least one parachute; the first one's rope start stands for those of the others.
Double3 ParachuteModule::AttachPoint() const { return parachutes.front().primary->attachment->transform.position(); }

void ParachuteModule::RunFixedUpdate(const Flight& flight) {
    if (!DroguesActive()) return;
    const double seconds = Clock::stepLength;
    ParachuteRig::Surroundings around{
        flight.gravity,   seconds, flight.getAirflowSpeed, flight.airDensity, deploymentState != CutFalling,
        flight.applyForce};
    // Setting this function is how the rigs learn that the rocket stands; while it is empty, they
    // never lie down.
    if (around.attached && flight.getAirflowSpeed(flight.pointVelocity).IsShorterThan(stillness))
        around.heightAboveGround = HeightAboveGround;
    // The flag is cleared even if the rocket moves, so that a later landing isn't rushed through
    // in one step.
    if (std::exchange(isPlacedAgain, false) && around.heightAboveGround) LieDown(around, flight.pointVelocity);
    Step(around, flight.pointVelocity);
    ForEachShown([&](ParachuteRig& rig) { rig.PushApart(rig.drogue ? drogueElbow : mainElbow, seconds); });
    ForEachShown([](ParachuteRig& rig) { rig.ApplyToScene(); });
    if (deploymentState == CutFalling && HaveFallen()) Enter(CutDestroyed);
}

void ParachuteModule::Step(const ParachuteRig::Surroundings& around, const Double3& pointVelocity) {
    // An open main canopy gives the drogue its anchor velocity. It has none before its first step,
    // hence the fallback to the part's. Drogues go first and so see the main canopy's velocity
    // from the step before.
    for (const auto& [primary, drogue] : parachutes)
        drogue->Step(drogueStage, PrimaryActive() ? primary->canopyWorldVel.value_or(pointVelocity) : pointVelocity,
                     around);
    if (PrimaryActive())
        for (const Parachute& parachute : parachutes)
            parachute.primary->Step(deploymentState == MainPartiallyDeployed ? halfStage : fullStage, pointVelocity,
                                    around);
}

// Who is found standing landed long ago: his canopies have come down, and pull at nothing.
void ParachuteModule::LieDown(ParachuteRig::Surroundings around, const Double3& pointVelocity) {
    // 500 steps of 0.1 s play through 50 s within one physics step. Since around is a copy, the
    // longer step and the muted force end with this call.
    constexpr int steps = 500;  // for a drogue above a tall ship
    around.seconds = 0.1;
    around.applyForce = [](const Double3&) {};
    for (int i = 0; i < steps; ++i) Step(around, pointVelocity);
}

bool ParachuteModule::HaveFallen() const {
    constexpr double thickness = 0.1;  // metres
    bool fallen = true;
    ForEachShown([&](const ParachuteRig& rig) { fallen &= HeightAboveGround(rig.canopyWorldPos) <= thickness; });
    return fallen;
}

void ParachuteModule::OnPosVelOffset(const Double3& offset, bool isVelocityOffset) {
    // Hidden ones are left out: Deploy or Place sets their position anew when they come out.
    ForEachShown([&](ParachuteRig& rig) { rig.ShiftBy(offset, isVelocityOffset); });
}

// Each one over the part, the drogue over the canopy if that is out, too.
void ParachuteModule::ResetPosition(const Double3& parachuteVelocity) {
    if (deploymentState == CutFalling) return Enter(CutDestroyed);
    if (!DroguesActive()) return;
    isPlacedAgain = true;
    const int count = int(parachutes.size());
    for (int i = 0; i < count; ++i) {
        const auto& [primary, drogue] = parachutes[i];
        const Double3 attachment = primary->attachment->transform.position();
        // Main canopy first, as the drogue is placed over the position that this sets. A lone pair
        // with ropes of 25 m hangs 25 and 50 m over the attachment.
        if (PrimaryActive())
            primary->Place(i, count, deploymentState == MainPartiallyDeployed ? halfOpen : 1, attachment,
                           parachuteVelocity, part->transform());
        drogue->Place(i, count, 1, PrimaryActive() ? primary->canopyWorldPos : attachment, parachuteVelocity,
                      part->transform());
    }
    ForEachShown([](ParachuteRig& rig) { rig.ApplyToScene(); });
}

// Saved variables

SavedValues ParachuteModule::Saved() {
    return {SavedChoice("state", deploymentState, int(Packed), int(CutDestroyed)), SavedWord("armed", armed),
            SavedShare("drogueDeployHeight_Percent", drogueDeployHeight_Percent),
            SavedShare("mainDeployHeight_Percent", mainDeployHeight_Percent),
            SavedShare("fullyDeployHeight_Percent", fullyDeployHeight_Percent)};
}
