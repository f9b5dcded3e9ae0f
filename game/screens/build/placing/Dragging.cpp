// The branch in the player's hand: how it follows the pointer, and what becomes of it when it is let go.
#include <algorithm>
#include <utility>

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "game/screens/build/BayFloor.h"
#include "game/screens/build/BuildCamera.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildHints.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/menus/PartPickMenu.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/MagnetDrawer.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/MagnetPlace.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/StandingBox.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/ui/screens/PopupManager.h"

namespace {
constexpr double holdTime = 0.2;  // seconds until a press takes the part along
constexpr float clusterMarker = 2;

// Equality asks where a point is and which way it looks, not which magnet it belongs to. The
// tolerance absorbs rounding between positions computed through different transforms.
struct Point {
    Double3 position, direction;
    Point(const Part& part, const Magnet& magnet)
        : position(PlaceOf(part, magnet)), direction(DirectionOf(part, magnet)) {}
    bool operator==(const Point& other) const {
        return (position - other.position).IsShorterThan(1e-5) && (direction - other.direction).IsShorterThan(1e-5);
    }
};
}

void PartBuilder::TakeNewPart(const std::string& name, Vector2 position) {
    PopupManager::CloseAllPopups();
    // What is still in hand goes first, because the holder, holdRotation and rootNode are used
    // again for the new part. This also ends a waiting press.
    DropHeld(position);
    Part& part = PartsLoader::main->CreatePart(name);
    const bool lies = BuildManager::main->buildMode == BuildOrientation::Horizontal;
    holdRotation = lies ? FromEuler({90, 0, 90}) : NoRotation();
    grabOffset = {};
    drag_Holder.holder->transform.SetPose({}, holdRotation);
    part.object().SetParent(drag_Holder.holder.get());
    part.transform().SetLocalPose({}, NoRotation());
    part.SetCollidersEnabled(false);
    // PlaceHeld will then open an undo step of its own, and ApplyInputs leaves the part alone
    // while it is held.
    isPickedUp = false;
    drag_Holder.rootNode = std::make_unique<BuildNode>(part);
    symmetry->CreateAndCacheDuplicates(*drag_Holder.rootNode);
    BuildHints::OnPartPicked();
    SoundPlayer::PlayUIClip({"partPickUp"});
    OnDrag(position);
}

void PartBuilder::OnDrag(Vector2 position) {
    // On a screen of 1920 by 1080 a press has to move by more than 30, or last longer than
    // holdTime, before it takes the part along.
    const float clearMovement = float(Screen::width() + Screen::height()) / 100;
    if (pressedPart && (Clock::time - pressTime > holdTime || glm::distance(position, pressPosition) > clearMovement))
        PickUpPressedPart(position);
    if (!drag_Holder.rootNode) return;
    lastPosition = position;
    const auto connection = TrySnap(position, false);
    ShowMarkers(connection ? &*connection : nullptr);
}

void PartBuilder::RollHeld(bool toTheRight) { TurnHeld(holdRotation * Double3::up * (toTheRight ? 1 : -1)); }

// The cross product is taken in the camera's own frame and then turned into the world: a
// cameraSide of (1, 0, 0) gives (0, 0, -1) before that turn.
void PartBuilder::TipHeld(const Double3& cameraSide) {
    const Rotation camera = BuildManager::main->camera().cam->transform().rotation();
    TurnHeld(camera * Double3::Cross(Double3::up, cameraSide));
}

// About that of its own axes which lies nearest, so that it stays in line with the rest
void PartBuilder::TurnHeld(const Double3& about) {
    if (!drag_Holder.rootNode) return;
    // Starts at zero, so only an axis that points at least partly along the wanted one can win.
    // Trying each axis in both senses keeps the direction of the turn: for a part that is not
    // rotated, (0.9, 0, -0.3) leads to (1, 0, 0).
    Double3 nearest;
    for (const Double3& own : {Double3::right, Double3::up, Double3::forward})
        for (const Double3& axis : {holdRotation * own, holdRotation * -own})
            if (Double3::Dot(axis, about) > Double3::Dot(nearest, about)) nearest = axis;
    holdRotation = AngleAxis(90, nearest) * holdRotation;
    wasTurned = true;
    SoundPlayer::PlayUIClip({"toggle"});
    // Snaps again at the old pointer position, as the turned branch may fit elsewhere although the
    // pointer did not move.
    OnDrag(lastPosition);
}

// Following the pointer

// As deep in the picture as the point that the camera circles
Double3 PartBuilder::PointerPoint(Vector2 position) const {
    const GameCamera& camera = BuildManager::main->camera();
    return camera.cam->ScreenToWorld({position.x, position.y, camera.distance});
}

void PartBuilder::FollowPointer(Vector2 position, bool pinFirstPart) {
    Transform& holder = drag_Holder.holder->transform;
    const Part& root = *drag_Holder.rootNode->part;
    // An earlier snap may have turned the holder, so each call starts again from the chosen
    // rotation. This has to come first: the world position of the centre of mass below depends on
    // it.
    holder.SetRotation(holdRotation);
    Double3 target = PointerPoint(position) + grabOffset;
    // OnDrag passes false and PlaceHeld true, so the first part follows the pointer freely and
    // moves to the axis when it is let go. Standing, it keeps only its height; lying, only its x.
    if (pinFirstPart && !build_Holder.HasNodes()) {
        const bool stands = BuildManager::main->buildMode == BuildOrientation::Vertical;
        target = stands ? Double3(0, target.y, 0) : Double3(target.x, BuildCamera::lyingHeight, 0);
    }
    holder.SetPosition(holder.position() + target - root.transform().PointToWorld(Double3(root.centerOfMass)));
}

// Only what hangs on the build goes below: there the floor gives way.
void PartBuilder::KeepAboveFloor() {
    const Bounds held = StandingBox(drag_Holder.rootNode->GetAllParts());
    const double missing = BuildManager::main->floor->height() - held.lowest.y;
    if (!held.IsEmpty() && missing > 0)
        drag_Holder.holder->transform.SetPosition(drag_Holder.holder->transform.position() + Double3(0, missing, 0));
}

// Where it can be seen: to the nearer side, until it is in nobody's way.
void PartBuilder::StepAside() {
    constexpr double step = 0.25;
    const Bounds held = StandingBox(drag_Holder.rootNode->GetAllParts());
    std::vector<Bounds> others;
    for (const BuildHolder* grid : {&build_Holder, &inactive_Holder})
        for (Part* part : grid->parts()) others.push_back(StandingBox({part}));
    Bounds all;
    for (const Bounds& other : others) all.Add(other);
    const Double3 right = BuildManager::main->camera().cam->transform().right();
    const bool isOnTheRight = Double3::Dot(held.centre() - all.centre(), right) > 0;
    // Grows in one direction only, so the search ends at the latest beyond the outermost box. If
    // 1.1 metres are needed, it takes five steps, 1.25 metres; without an overlap nothing moves.
    // Since each part has its own box, a gap between parts can be room enough.
    Double3 way;
    while (std::ranges::any_of(others, [&](const Bounds& other) { return held.MovedBy(way).Meets(other); }))
        way += right * (isOnTheRight ? step : -step);
    drag_Holder.holder->transform.SetPosition(drag_Holder.holder->transform.position() + way);
}

// Free points show, except those that are about to meet.
void PartBuilder::ShowMarkers(const MagnetConnection* connection) {
    std::vector<Point> meeting;
    std::vector<Part*> parts = build_Holder.parts();
    // Of the held branch only the root shows its points, not what hangs on it.
    parts.push_back(drag_Holder.rootNode->part);
    if (!connection) symmetry->HideCachedDuplicates();
    else {
        for (const auto& [node, magnet] : {std::pair(connection->child, connection->childMagnet),
                                           std::pair(connection->parent, connection->parentMagnet)})
            if (magnet) meeting.emplace_back(*node->part, *magnet);
        if (symmetry->Active()) {
            for (const auto& [part, magnet] : symmetry->DisplayCachedDuplicates(*connection))
                if (magnet) meeting.emplace_back(*part, *magnet);
            for (Part* copy : symmetry->GetCachedDuplicateParts_Roots()) parts.push_back(copy);
        }
    }
    magnetDrawer->Reset();
    for (const Part* part : parts)
        for (const Magnet* magnet : part->_magnets)
            if (!magnet->occupied && std::ranges::find(meeting, Point(*part, *magnet)) == meeting.end())
                magnetDrawer->DrawMagnet(*part, *magnet);
    for (const ClusterMagnet* cluster : symmetry->GetFreeClusters()) {
        const Transform& carrier = cluster->origin->GetParentNode()->part->transform();
        magnetDrawer->DrawMagnet(carrier.PointToWorld(Double3(cluster->position)), NoRotation(), clusterMarker);
    }
    magnetDrawer->HideOthers();
}

// Letting go

void PartBuilder::PutDown() {
    if (drag_Holder.rootNode) DropHeld(lastPosition);
}

// Clearing the press comes before the check, so that a tap which never became a drag ends here
// too. When a picked-up branch is thrown away, its undo step stays.
void PartBuilder::DropHeld(Vector2 position) {
    ClearPress();
    if (!drag_Holder.rootNode) return;
    if (pickMenu->InsideDestroyAreas(position)) {
        DestroyHeld();
        SoundPlayer::PlayUIClip({"partDestroy"});
    } else PlaceHeld(position);
    OnLetGo();
}

// Only for a branch that was picked up: the step revoked must be the one that PickUpPressedPart
// opened. A new part has none until it is placed, so an older step would be taken back instead.
void PartBuilder::PutBack() {
    DestroyHeld();
    UndoManager::main->RevokeLastStep();
    SoundPlayer::PlayUIClip({"partDrop"});
    OnLetGo();
}

void PartBuilder::DestroyHeld() {
    DestroyBranch(std::exchange(drag_Holder.rootNode, nullptr));
    symmetry->DestroyDuplicates();
}

void PartBuilder::OnLetGo() {
    magnetDrawer->Reset();
    magnetDrawer->HideOthers();
    symmetry->GiveBackChoice();
    BuildManager::main->warnings->UpdateWarnings(build_Holder.nodes());
}

void PartBuilder::PlaceHeld(Vector2 position) {
    SoundPlayer::PlayUIClip({"partDrop"});
    // Has to run while the branch is still in drag_Holder, where TrySnap and StepAside look for
    // it.
    const auto connection = TrySnap(position, true);
    if (!connection) StepAside();
    std::unique_ptr<BuildNode> branch = std::exchange(drag_Holder.rootNode, nullptr);
    // Handing the pointer on leaves the node at its address, so this reference still serves after
    // the ownership has passed.
    BuildNode& placed = *branch;
    if (!isPickedUp) UndoManager::CreateNewStep("Place part");  // else that step goes on
    if (connection) AttachWithCopies(*connection, std::move(branch));
    else {
        symmetry->KeepChoiceFor(placed);
        // An added branch is recorded once it stands in its place, a removed one, as in PickUp,
        // while it is still there.
        UndoManager::RecordAddBranch(PlaceAsNewRoot(std::move(branch)), true);
        symmetry->DestroyDuplicates();
        staging->ProcessPlacement();
    }
    if (placed.part->GetModule<FairingModule>()) {  // its handles stay while cargo is put in
        // Handles show only for a single selected part, so the others have to go first.
        ClearSelected();
        SetPartSelected(*placed.part);
    }
    BuildHints::OnPartPlaced(placed);
}
