/*
 * Replaces a whole part by one copy per fragment and drives the copies apart. Split has
 * CreateFragments swap the part for its pieces in the joint group, then lets the rocket fall into
 * separate rockets, and queues the pushes for the event holder's action. The fragment name carries
 * the state throughout: empty for a whole part, otherwise the piece that Initialize shows and
 * PushFragment pushes.
 */
#include "game/ships/parts/mechanisms/SplitModule.h"

#include <algorithm>

#include "engine/physics/RigidBody.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/mechanisms/LoosePiece.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/BestPiece.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/SafeForce.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/scene/TransformUtility.h"

COMPONENT(SplitModule)

namespace {
// Not empty, so that Split refuses to run a second time on the part that is being replaced.
const std::string onItsWayOut = "!";  // the whole part, while its pieces take its place
}

// Pieces

const SplitModule::Fragment* SplitModule::OwnFragment() const {
    // Null when no fragment has this name, as for the whole part or one on its way out.
    const auto found = std::ranges::find(fragments, fragmentName, &Fragment::fragmentName);
    return found == fragments.end() ? nullptr : &*found;
}

void SplitModule::Initialize() {
    const Fragment* own = fragmentName.empty() ? nullptr : OwnFragment();
    if (!own) return;
    // Enabling comes first, so an object in both lists ends up inactive.
    for (const auto& piece : own->toEnable)
        if (piece) piece->SetActive(true);
    for (const auto& piece : own->toDisable)
        if (piece) piece->SetActive(false);
}

void SplitModule::Split(PartEventHolder& holder) {
    Rocket* rocket = object().GetAbove<Rocket>(true);
    if (!fragmentName.empty() || !rocket) return;
    const bool isPlayer = rocket->IsPlayer();
    // Must be measured before the split, which takes parts and thus mass away from this rocket.
    const Double3 centreBefore = WorldView::ToPlanet_Pos(rocket->rb->centreOfMass());

    // The pieces have to be in the joint group before SplitRocket looks at it. No joint links them
    // to each other, which is what lets the rocket come apart.
    const std::vector<Ref<SplitModule>> pieces = CreateFragments(*rocket);
    std::vector<Rocket*> rockets = JointGroup::SplitRocket(*rocket, rocket->jointGroup);
    // The original rocket is a candidate for the player too.
    rockets.push_back(rocket);
    if (isPlayer) {
        BestPiece::MakePlayer(rockets);
        const Rocket& flown = *PlayerController::ActiveRocket();
        // Keeps the view from jumping: if the centre was at 100 and that of the flown rocket is at
        // 103, the offset starts at -3.
        PlayerController::SetOffset(centreBefore - WorldView::ToPlanet_Pos(flown.rb->centreOfMass()), 3);
    }
    // The pushes wait until the holder runs its action, after the rockets are split. A piece may
    // be gone by then, hence the Refs and the check.
    holder.action.Add([pieces] {
        for (const Ref<SplitModule>& piece : pieces)
            if (piece) piece->PushFragment();
    });
    SoundPlayer::PlaySFXClip(separationAudio, transform());
}

std::vector<Ref<SplitModule>> SplitModule::CreateFragments(Rocket& rocket) {
    // A working copy: the rocket keeps its old group until SetJointGroup hands over the finished
    // one.
    JointGroup group = rocket.jointGroup;
    // Fetched before RemovePart, since the old joints are needed to build the new ones.
    const std::vector<Joint> joints = group.GetJoints(*part);
    std::vector<Ref<SplitModule>> pieces;
    std::vector<SplitModule*> made;
    // All copies are made before the name is overwritten below, as each takes its name from this
    // part.
    for (const Fragment& fragment : fragments) made.push_back(&CreateFragment(fragment));
    fragmentName = onItsWayOut;
    group.RemovePart(*part);
    for (std::size_t i = 0; i < made.size(); ++i) {
        Part& piece = *made[i]->part;
        group.parts.push_back(&piece);
        // A joint passes to the fragment that names its magnet. With fragments for "top" and
        // "bottom", what hung on "top" goes to the first. A fragment without a magnet keeps
        // nothing, and a joint that no fragment names is dropped.
        for (const Joint& joint : joints)
            if (joint.GetMagnet(*part) == fragments[i].magnet && !fragments[i].magnet.empty())
                group.AddJoint(
                    {&piece, &joint.GetOtherPart(*part), joint.GetMagnet(*part), joint.GetOtherMagnet(*part)});
        pieces.emplace_back(made[i]);
    }
    rocket.SetJointGroup(std::move(group));
    // The part has already left the group, so its destruction need not split anything.
    part->DestroyPart(DestroyReason::Intentional, {.playEffect = false, .splitJointGroup = false});
    // Neighbours are told last, so that what they look up is the new set of joints.
    for (const Joint& joint : joints) joint.GetOtherPart(*part).InvokeAttachedPartsChangedCallbacks();
    return pieces;
}

// It knows which piece it is before it is set up: the air meets that piece alone.
SplitModule& SplitModule::CreateFragment(const Fragment& fragment) {
    // Written to this module only so that the duplicate takes it over; CreateFragments replaces it
    // once all copies exist.
    fragmentName = fragment.fragmentName;
    return *LoosePiece::CopyOf(*part).GetModule<SplitModule>();
}

void SplitModule::PushFragment() {
    const Fragment* own = OwnFragment();
    Rocket* rocket = object().GetAbove<Rocket>(true);
    if (!own || !rocket) return;
    // With a separationForce of 30 and a share of 0.5, the impulse is 15.
    const Double3 impulse = Double3(own->separationForce) * detachForcePercent;
    // The direction turns with the part but ignores its scale. The push acts at the piece's own
    // centre of mass, so a piece off the rocket's centre also sets it spinning.
    SafeForce::AddForceAtPosition(*rocket->rb, TransformUtility::TransformVectorUnscaled(transform(), impulse),
                                  part->transform().PointToWorld(Double3(part->centerOfMass)), ForceMode::Impulse);
    // An impulse of 150 gives a shake of 0.5.
    CameraShake::Add(float(impulse.magnitude() / 300), 1.2f, transform().position());
}

// Saved variables

SavedValues SplitModule::Saved() {
    // Loading the name does not switch the objects by itself; Initialize does that from the name.
    return {SavedShare("force_percent", detachForcePercent),
            {"fragment", [this] { return fragmentName; }, [this](const std::string& name) { fragmentName = name; }}};
}

// Menu

void SplitModule::Draw(const std::vector<SplitModule*>& modules, PartMenu& menu) {
    // The lengths are added, whatever their directions: fragments of 30 and 50 show 80 at full
    // share and 40 at half.
    float force = 0;
    for (const Fragment& fragment : fragments) force += glm::length(fragment.separationForce);
    const std::string label = Label(Loc::Detach_Force());
    const auto text = [force](float share) { return Units::ToForceString(force * share); };
    const auto setAll = [modules](float share) {
        for (SplitModule* one : modules) one->detachForcePercent = share;
    };
    if (menu.type == PartMenu::Build)
        return menu.DrawSlider(
            {modules.begin(), modules.end()},
            {.label = label, .step = 0.05f, .get = [this] { return detachForcePercent; }, .set = setAll, .text = text});
    menu.DrawStat(
        label, [this, text] { return text(detachForcePercent); }, HelpType::DetachForce);
    if (menu.type != PartMenu::World) return;
    menu.DrawSpace(10);
    // A piece still shows the buttons, but they are disabled, since only a whole part can split.
    DrawUseButtons(menu, *part, Loc::Separate(), [this] { return fragmentName.empty(); });
}
