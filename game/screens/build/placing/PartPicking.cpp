// Which part lies under the pointer, and how it comes into the player's hand.
#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/WeldEffect.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/mechanisms/DoorModule.h"
#include "game/ships/parts/shapes/InterstageModule.h"
#include "game/ships/players/DestroyReason.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/ui/screens/ScreenInputs.h"

namespace {
constexpr double rayLength = 1000, widestMiss = 0.04;  // metres, radians

using Hit = ColliderRaycaster::Hit;
using Found = std::optional<PartBuilder::PartHit>;

std::vector<Collider*> CollidersOf(const std::vector<Part*>& parts) {
    std::vector<Collider*> colliders;
    for (const Part* part : parts)
        part->object().ForEachBelow<Collider>([&](Collider& one) {
            if (one.IsEnabled()) colliders.push_back(&one);
        });
    return colliders;
}
}

std::optional<PartBuilder::PartHit> PartBuilder::TryRaycastPart(Vector2 position, Among parts) const {
    const bool alsoAside = parts == Among::AllParts;
    const auto isAllowed = [&](const Part& part) {
        return build_Holder.Holds(part) || (alsoAside && inactive_Holder.Holds(part));
    };
    // Whatever the ray meets first decides: if that is no allowed part, a part behind it is not
    // found.
    const auto cast = [&](const Double3& from, const Double3& way) -> Found {
        const auto hit = Physics::FirstRayHit(from, way, rayLength);
        Part* part = hit ? hit->collider->object().GetAbove<Part>() : nullptr;
        if (!part || !isAllowed(*part)) return {};
        return PartHit{part, Hit::FromPhysicsHit(*hit)};
    };
    const Ray ray = BuildManager::main->camera().cam->ScreenToRay(position);
    if (const Found direct = cast(ray.origin, ray.direction)) return direct;

    // A narrow miss counts: from where the ray is nearest, look over to the part.
    std::vector<Part*> allowed = build_Holder.parts();
    // Both iterators have to belong to one vector, so parts() must return a reference and not a
    // copy.
    if (alsoAside) allowed.insert(allowed.end(), inactive_Holder.parts().begin(), inactive_Holder.parts().end());
    const std::vector<Hit> passed = ColliderRaycaster::Raycast(ray, CollidersOf(allowed));
    // Roughly the angle of the miss as seen from the camera: 0.3 metres at a distance of 10 gives
    // 0.03 and still counts, 0.5 metres gives 0.05 and does not. For a collider behind the start
    // the ray is nearest at its origin, so the division gives infinity and rules it out.
    const auto missOf = [&](const Hit& hit) { return hit.distance / Double3::Distance(hit.rayPoint, ray.origin); };
    const auto nearest = std::ranges::min_element(passed, {}, missOf);
    if (nearest == passed.end() || missOf(*nearest) > widestMiss) return {};
    Found best;
    double most = 0;
    for (const double side : {1.0, -1.0}) {
        // From the point on the ray towards the collider, turned by one degree to either side. If
        // both rays find a part, the surface that faces the ray more directly wins; a single find
        // counts whatever its facing.
        const Found seen = cast(nearest->rayPoint, AngleAxis(side, ray.direction) * -nearest->normal);
        const double facing = seen ? Double3::Dot(seen->hit.normal, nearest->normal) : 0;
        if (seen && (!best || facing > most)) best = seen, most = facing;
    }
    return best;
}

// Pressing

// Two fingers, or both mouse buttons, move the view: what the first one took goes back. A new part that a finger pulls
// out of the list stays with him.
void PartBuilder::ApplyInputs(bool blocked) {
    if (IsHoldingPart(false) && !isPickedUp) return;
    if (screenInputs->inputStay.size() > 1) {
        ClearPress();
        if (IsHoldingPart(false)) PutBack();
        return;
    }
    for (const DownData& start : screenInputs->inputStart) OnInputStart(start.position, blocked);
    for (const HoldData& stay : screenInputs->inputStay) OnDrag(stay.position);
    for (const ClickData& end : screenInputs->inputEnd) {
        // Let go where it was taken, a branch goes back and its undo step is revoked, unless it
        // was turned meanwhile: then it is placed. With empty hands DropHeld merely clears the
        // press.
        const bool isInPlace = (end.isClick || end.isStationaryRelease) && !wasTurned;
        IsHoldingPart(false) && isInPlace ? PutBack() : DropHeld(end.position);
    }
}

void PartBuilder::OnInputStart(Vector2 position, bool blocked) {
    PutDown();
    // PutDown does nothing with empty hands, so the press needs clearing here as well. Both come
    // before the check of blocked: a blocked touch still puts down what is held.
    ClearPress();
    if (blocked) return;
    const Found hit = TryRaycastPart(position);
    if (!hit) return;
    pressedPart = TryGetBranchOrInactiveAssembly(*hit->part)->part;
    pressTime = Clock::time;
    pressPosition = position;
}

void PartBuilder::PickUpPressedPart(Vector2 position) {
    // Emptied at once, so that the next OnDrag does not pick the part up a second time.
    Part& part = *std::exchange(pressedPart, nullptr);
    BuildNode& node = *TryGetBranch(part);
    const Double3 place = part.transform().position();
    holdRotation = part.transform().rotation();
    // With the centre of mass at (3, 5, 0) and the pointer at (2.5, 5, 0) the offset is (0.5, 0,
    // 0). FollowPointer adds it back, so the part does not jump to the pointer.
    grabOffset = part.transform().PointToWorld(Double3(part.centerOfMass)) - PointerPoint(position);
    isPickedUp = true;
    wasTurned = false;

    // Has to be open before PickUp records the removals; PlaceHeld goes on with the same step, so
    // one undo covers the whole move.
    UndoManager::CreateNewStep("Pick up part/branch");
    symmetry->TakeOverChoice(node);
    std::unique_ptr<BuildNode> branch = PickUp(node);
    for (Part* one : branch->GetAllParts()) SetPartTransparentRender(*one, true);
    drag_Holder.holder->transform.SetPose(place, holdRotation);
    SetBranchParent(*branch, *drag_Holder.holder, false);
    drag_Holder.rootNode = std::move(branch);
    BuildManager::main->warnings->UpdateWarnings(build_Holder.nodes());
    BuildManager::main->DeselectMoveRotate();
    SoundPlayer::PlayUIClip({"partPickUp"});
}

// Taking out

// Each branch is recorded right before it goes: taken back in reverse, all find their places.
std::unique_ptr<BuildNode> PartBuilder::PickUp(BuildNode& node) {
    staging->BeforePickup();
    for (BuildNode* copy : symmetry->GetCounterparts(node)) {
        // What has to come off the copy goes before the copy itself is recorded, so undoing brings
        // back the copy first and then the parts that hung on it.
        DropFromCluster(*copy);
        DropWhatIsMissingOn(node, *copy);
        UndoManager::RecordAddBranch(*copy, false);
        DestroyBranch(TakeOut(*copy));
    }
    DropFromCluster(node);
    UndoManager::RecordAddBranch(node, false);
    std::unique_ptr<BuildNode> branch = TakeOut(node);
    symmetry->CreateAndCacheDuplicates(*branch);
    return branch;
}

void PartBuilder::DropFromCluster(BuildNode& engine) {
    if (!engine.parent || !engine.clusterMagnet) return;
    // What hangs on the cluster's magnet is a child of the engine's parent, not of the engine, so
    // it would not come along by itself.
    if (BuildNode* below = engine.parent->TryGetChildOnMagnet(*engine.clusterMagnet)) Drop(*below);
}

// What comes back with the held branch goes with its copy.
void PartBuilder::DropWhatIsMissingOn(const BuildNode& held, BuildNode& copy) {
    std::vector<const BuildNode*> coming;
    for (const auto& child : held.children) coming.push_back(child.get());
    // A list of its own, because Drop takes nodes out of copy.children during the loop.
    std::vector<BuildNode*> going;
    for (const auto& child : copy.children) going.push_back(child.get());
    for (BuildNode* child : going) {
        // Twins are matched by name, and each is used up once: with one fin on the held branch and
        // two on the copy, the second fin is dropped. Below a matched pair the comparison goes on.
        const auto twin = std::ranges::find(coming, child->part->object().name,
                                            [](const BuildNode* one) { return one->part->object().name; });
        if (twin == coming.end()) {
            Drop(*child);
            continue;
        }
        DropWhatIsMissingOn(**twin, *child);
        coming.erase(twin);
    }
}

void PartBuilder::Drop(BuildNode& node) {
    UndoManager::RecordAddBranch(node, false);
    // Undone in reverse, the new root goes first and then the branch returns to its old parent.
    UndoManager::RecordAddBranch(PlaceAsNewRoot(TakeOut(node)), true);
}

namespace {
BuildNode::FormerPlace FormerPlaceOf(const BuildNode& node) {
    // Only a branch on a bare surface has a former place: its own magnet is set, but there is none
    // on the parent.
    if (node.parentMagnet || !node.myMagnet || !node.myMagnet->Is(Regular)) return {};
    BuildNode::FormerPlace place{node.parent, *node.myMagnet};
    const Transform &own = node.part->transform(), &frame = node.parent->part->transform();
    place.point.position = frame.PointToLocal(own.PointToWorld(Double3(node.myMagnet->position)));
    // Turned round, so that it faces the branch's own point as a magnet on the parent would. In
    // the parent's frame it stays right even when that part moves.
    place.point.direction = frame.DirectionToLocal(own.rotation() * -Double3(node.myMagnet->direction));
    return place;
}
}

std::unique_ptr<BuildNode> PartBuilder::TakeOut(BuildNode& node) {
    // Comes before the removal: ShowSingleSelection must still find the node in build_Holder to
    // clear the handles and close the fairing menu.
    LetGoOf(node);
    staging->ProcessPickup(node);
    // Reads both magnets, so it has to run before they are cleared below.
    if (node.parent) node.formerPlace = FormerPlaceOf(node);
    for (Magnet* magnet : {node.myMagnet, node.parentMagnet})
        if (magnet) magnet->SetOccupied(false);
    node.myMagnet = node.parentMagnet = nullptr;
    if (SymmetryOrigin* group = symmetry->LookupOriginDirect(node)) symmetry->Dissolve(*group);
    weldEffect->OnDetached(node);
    BuildHolder& grid = build_Holder.Holds(*node.part) ? build_Holder : inactive_Holder;
    BuildNode* const above = node.parent;
    std::unique_ptr<BuildNode> branch = grid.RemoveNode(node);
    if (above) above->AdaptInterstages();
    if (InterstageModule* interstage = branch->part->GetModule<InterstageModule>()) interstage->ResetSize();
    for (DoorModule* door : branch->part->GetModules<DoorModule>()) door->UpdateConnectedState();
    return branch;
}

// Needs a branch that is already out of its grid. Symmetry and staging are told while its parts
// still exist; the nodes are freed when the function ends.
void PartBuilder::DestroyBranch(std::unique_ptr<BuildNode> branch) {
    symmetry->Forget(*branch);
    staging->ProcessDestroy(*branch);
    for (Part* part : branch->GetAllParts())
        part->DestroyPart(DestroyReason::Intentional,
                          {.playEffect = false, .splitJointGroup = false, .immediate = true});
}
