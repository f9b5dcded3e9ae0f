// How a fairing opens in flight.
#include "game/ships/aero/DragManager.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/mechanisms/LoosePiece.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/space/world/SafeForce.h"
#include "game/tools/audio/SoundPlayer.h"

namespace {
constexpr float fullForce = 500;  // kN on each tonne, for one physics step

float PercentOf(const FairingModule& fairing) {
    const FairingForce* force = fairing.object().Get<FairingForce>();
    // Without a FairingForce beside it, the fairing opens at full force.
    return force ? force->detachForcePercent : 1;
}
}

void FairingModule::Split(PartEventHolder&) {
    if (!CanDeploy() || !rocket) return;
    const float share = fullForce * PercentOf(*this), step = 360 / float(segmentCount);
    float total = 0;
    for (int i = 0; i < segmentCount; ++i) {
        Part& piece = DetachSegment(i);
        const Transform& holder = segmentHolder->transform;
        // Through the middle of the segment: with two segments step is 180, so the turns from
        // -forward are -90 and -270 degrees.
        const Double3 outwards = AngleAxis(-step * (float(i) + 0.5f), holder.up()) * -holder.forward();
        // Force grows with mass, so each tonne gets the same push: a piece of 0.2 at a share of
        // 500 gets 100.
        const float force = piece.mass * share;
        SafeForce::AddForce(*piece.object().GetAbove<Rocket>(true)->rb, outwards * force);
        total += force;
    }
    // Has to follow the loop, because DetachSegment leaves its last number here. From now on
    // CanDeploy is false and another Split returns at once.
    splitState = Opened;
    UpdateMeshesAndMass();
    AttachedPartsChanged();
    DragManager::OnSetParts(*rocket);
    CameraShake::Add(total / 300, 1.2f, transform().position());
    SoundPlayer::PlaySFXClip(deploy_SFX, transform());
}

// A copy of the part that remembers which segment it is
Part& FairingModule::DetachSegment(int number) {
    // Set before the copy is made, so that the copy carries the number.
    splitState = number;
    Part& piece = LoosePiece::CopyOf(*part);  // what filled the shell to its wall stands in its way
    RocketAssembly::CreateSplitRocket(JointGroup({}, {&piece}), *rocket);
    return piece;
}

float FairingModule::SplitForce(float percent) const {
    // The base stays behind, so its mass doesn't count: 0.5 in all with a base of 0.1 at half
    // force gives 0.5 * 0.4 * 500 = 100.
    return CanDeploy() ? percent * (part->mass - baseMass) * fullForce : 0;
}

void FairingModule::Draw(PartMenu& menu) {
    const std::string label = Label(Loc::Split_Force());
    FairingForce* force = object().Get<FairingForce>();
    // Only the building bay lets the player change the force, and only where a FairingForce holds
    // it; otherwise the value is shown as a plain row.
    if (menu.type == PartMenu::Build && force) {
        menu.DrawSlider({force}, {.label = label,
                                  .step = 0.05f,
                                  .get = [force] { return force->detachForcePercent; },
                                  .set = [force](float share) { force->detachForcePercent = share; },
                                  .text = [this](float share) { return Units::ToForceString(SplitForce(share)); }});
        return;
    }
    menu.DrawStat(
        label, [this] { return Units::ToForceString(SplitForce(PercentOf(*this))); }, HelpType::FairingSplitForce);
    if (menu.type != PartMenu::World) return;
    menu.DrawSpace(10);
    // Goes through the part's activation instead of calling Split, and is disabled once splitState
    // is no longer Whole.
    menu.DrawButton({}, {.text = [] { return Loc::Deploy().ToString(); },
                         .onClick = [this] { Part::ActivatePart(*part); },
                         .enabled = [this] { return CanDeploy(); }});
}
