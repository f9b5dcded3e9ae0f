// Branches become part of the build.
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/MaterialSets.h"
#include "game/screens/build/tools/WeldEffect.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/ships/players/DestroyReason.h"
#include "game/tools/settings/Settings.h"

// The copies first, the branch last: it ends up first among its parent's children.
void PartBuilder::AttachWithCopies(MagnetConnection connection, std::unique_ptr<BuildNode> branch) {
    std::vector<BuildNode*> copies;
    SetBranchParent(*branch, *build_Holder.holder, true);
    if (symmetry->Active())
        for (auto& copy : symmetry->ProcessPlacement(connection))
            copies.push_back(&Attach(copy.connection, std::move(copy.branch), true));
    symmetry->DestroyDuplicates();
    // Copies each go in at index 0, so two of them stand as second, first, and the branch then
    // goes in front of both. Without copies no index is given, and AttachNode decides the place.
    BuildNode& placed = Attach(connection, std::move(branch), !copies.empty());
    // Needs the nodes in their final places, so it follows all attaching. The staging then runs
    // once for the whole group and not for each copy.
    symmetry->JoinCopies(placed, copies);
    staging->ProcessPlacement();
}

BuildNode& PartBuilder::Attach(const MagnetConnection& connection, std::unique_ptr<BuildNode> branch, bool first) {
    BuildNode& node = build_Holder.AttachNode(*connection.parent, std::move(branch), connection.parentMagnet,
                                              connection.childMagnet, first ? std::optional(0) : std::nullopt);
    OnAttach(node);
    // Has to follow AttachNode, since only then does GetRoot reach the assembly that the wheel is
    // now part of.
    if (WheelModule* wheel = node.part->GetModule<WheelModule>())
        wheel->UpdateDirectionsInBuild(node.GetRoot().GetAllParts());
    // Runs for the copies too, so each of them has its own record for undo.
    UndoManager::RecordAddBranch(node, true);
    if (connection.childMagnet || connection.parentMagnet) weldEffect->Play(connection);
    return node;
}

void PartBuilder::OnAttach(BuildNode& node) {
    // Either side may have no magnet, hence the check.
    for (Magnet* magnet : {node.parentMagnet, node.myMagnet})
        if (magnet) magnet->SetOccupied(true);
    node.AdaptInterstages();
}

// Without "several assemblies", only the first one is built; others wait aside.
BuildNode& PartBuilder::PlaceAsNewRoot(std::unique_ptr<BuildNode> branch) {
    // The first assembly goes into the build even when several aren't allowed; only further ones
    // wait.
    const bool waits = !Settings::generalSettings.allowMultipleAssemblies && build_Holder.HasNodes();
    return PutInto(waits ? GridType::InactiveGrid : GridType::ActiveGrid, std::move(branch));
}

BuildNode& PartBuilder::PutInto(GridType grid, std::unique_ptr<BuildNode> root) {
    SetBranchParent(*root, *Grid(grid).holder, true);
    for (Part* part : root->GetAllParts()) SetPartTransparentRender(*part, grid == GridType::ActiveGrid);
    // Comes last because it takes over the root, whose parts are still needed above.
    return Grid(grid).AddRootNode(std::move(root));
}

void PartBuilder::SetBranchParent(BuildNode& branch, SceneObject& parent, bool collidersOn) {
    for (Part* part : branch.GetAllParts()) {
        part->object().SetParent(&parent);
        part->SetCollidersEnabled(collidersOn);
    }
}

void PartBuilder::Reattach(const MagnetConnection& connection) {
    Part& part = *connection.child->part;
    // Read before the part is picked up, as that can end its selection; it is selected again at
    // the end.
    const bool wasSelected = IsSelected(part);
    // Opened first, so that taking the branch off and attaching it with new copies are undone
    // together.
    UndoManager::CreateNewStep("Pick up part/branch");
    std::unique_ptr<BuildNode> branch = PickUp(*connection.child);
    AttachWithCopies(connection, std::move(branch));
    BuildManager::main->warnings->UpdateWarnings(build_Holder.nodes());
    if (wasSelected) SetPartSelected(part);
}

void PartBuilder::SetPartTransparentRender(Part& part, bool active) {
    for (Renderer* mesh : part.visualMeshes()) MaterialSets::Show(*mesh, active);
    // Follows the change of material, so that the paint goes onto what is now shown.
    for (SkinModule* skin : part.GetModules<SkinModule>()) skin->ApplySkin();
}

// The node stays and only its part is exchanged, so its place in the tree and its children remain.
// What has to be carried over are the pointers to magnets of the old part, found again on the new
// one by their refs.
void PartBuilder::ReplacePart(BuildNode& node, Part& part) {
    Part& old = *node.part;
    const auto same = [&](Magnet* magnet) { return magnet ? part.GetMagnetByRef(old.GetMagnetRef(magnet)) : nullptr; };
    // The two parts may have different numbers of magnets, so only the places that both have are
    // copied.
    for (std::size_t i = 0; i < std::min(old.magnetData.size(), part.magnetData.size()); ++i)
        part.magnetData[i].SetOccupied(old.magnetData[i].occupied);
    node.myMagnet = same(node.myMagnet);
    for (const auto& child : node.children)
        if (Magnet* own = same(child->parentMagnet)) child->parentMagnet = own;  // else it hangs on a cluster
    // A cluster magnet on this node forwards to a magnet of its part and would otherwise point
    // into the destroyed one.
    for (const auto& origin : symmetry->symmetryOrigins)
        if (origin->clusterMagnet && origin->GetParentNode() == &node)
            origin->clusterMagnet->forwarded = same(origin->clusterMagnet->forwarded);

    // Both are read while the node and the grid still know the old part.
    const bool wasSelected = IsSelected(old), isActive = build_Holder.Holds(old);
    SetPartUnselected(old);
    part.object().SetParent(old.object().parent());
    SetPartTransparentRender(part, isActive);
    node.part = &part;
    // Follows the exchange, so that the grid takes up the new part and drops the old one.
    Grid(isActive ? GridType::ActiveGrid : GridType::InactiveGrid).Refresh();
    if (wasSelected) SetPartSelected(part);
    // Last, since its magnets, parent and selection are read up to this point.
    old.DestroyPart(DestroyReason::Intentional, {.playEffect = false, .splitJointGroup = false, .immediate = true});
}

void PartBuilder::UpdateAllowMultipleAssemblies(bool allow) {
    // When allowed, all waiting assemblies move into the build. When not, the first stays and the
    // rest go: of three roots, the second and third wait.
    auto moved = allow ? inactive_Holder.TakeRoots() : build_Holder.TakeRoots(1);
    // If nothing moves, the undo history is kept.
    if (moved.empty()) return;
    for (auto& root : moved) {
        LetGoOf(*root);
        PutInto(allow ? GridType::ActiveGrid : GridType::InactiveGrid, std::move(root));
    }
    staging->ProcessPlacement();
    // The recorded steps rest on the assemblies as they stood before the move, so they can't be
    // played back any more.
    UndoManager::Clear();
    BuildManager::main->warnings->UpdateWarnings(build_Holder.nodes());
}

void PartBuilder::Clear() {
    // Selection and press are let go while their parts still exist.
    ClearSelected();
    ClearPress();
    // The holder is emptied first, so that it no longer has the branch while that is being
    // destroyed.
    if (drag_Holder.rootNode) DestroyBranch(std::exchange(drag_Holder.rootNode, nullptr));
    for (BuildHolder* grid : {&build_Holder, &inactive_Holder}) {
        // Runs over a copy of the list, so that a change to it during the destruction can't upset
        // the loop.
        for (const Part* part : std::vector(grid->parts())) part->object().DestroyNow();
        grid->Clear();
    }
}

void PartBuilder::OnDestroyed() {
    // Frees the nodes now and doesn't wait for the destructor of the builder.
    build_Holder = {};
    inactive_Holder = {};
    drag_Holder = {};
}
