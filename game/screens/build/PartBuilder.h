// The player's hands in the building bay: they take parts out of the list, pick up what lies there, show where it
// would hang, and put it down. Whatever they do keeps symmetry, stages, undo, warnings and selection in step.
//
// Its code lies in placing/: Selection, PartPicking, Dragging, Snapping, SurfaceSnapping, Attaching.
#pragma once

#include "engine/math/Rotation.h"
#include "engine/scene/ComponentType.h"
#include "game/screens/build/placing/ColliderRaycaster.h"
#include "game/screens/build/tree/BuildHolder.h"
#include "game/screens/build/tree/MagnetConnection.h"

class BuildStaging;
class BuildSymmetry;
class MagnetDrawer;
class PartPickMenu;
class ScreenInputs;
class WeldEffect;

class PartBuilder : public Component {
public:
    // What lies in the bay
    BuildHolder build_Holder, inactive_Holder;
    DragHolder drag_Holder;
    BuildHolder& Grid(GridType grid) { return grid == GridType::ActiveGrid ? build_Holder : inactive_Holder; }
    BuildNode* TryGetBranch(const Part& part) const;                    // in either grid
    BuildNode* TryGetBranchOrInactiveAssembly(const Part& part) const;  // of what waits aside, the root

    // What the scene brings
    Ref<BuildSymmetry> symmetry;
    Ref<BuildStaging> staging;
    Ref<MagnetDrawer> magnetDrawer;
    Ref<WeldEffect> weldEffect;
    Ref<PartPickMenu> pickMenu;
    Ref<ScreenInputs> screenInputs;

    // The pointer. Places are pixels.
    void ApplyInputs(bool blocked);  // once a frame; blocked: it holds a handle
    void TakeNewPart(const std::string& name, Vector2 position);
    void OnDrag(Vector2 position);
    void DropHeld(Vector2 position);
    bool IsHoldingPart(bool includePress) const { return drag_Holder.rootNode || (includePress && pressedPart); }
    void PutDown();                           // whatever is held, where it is now
    void RollHeld(bool toTheRight);           // by a quarter about its own length
    void TipHeld(const Double3& cameraSide);  // by a quarter; its top goes to that side of the camera's axes

    struct PartHit {
        Part* part;
        ColliderRaycaster::Hit hit;
    };
    enum class Among { Build, AllParts };  // also those that wait aside
    std::optional<PartHit> TryRaycastPart(Vector2 position, Among parts = Among::AllParts) const;

    // Selection, in the order in which it was made
    const std::vector<Part*>& selectedParts() const { return selection; }
    bool IsSelected(const Part& part) const;
    void PartTappedOn(Part& part);
    void OnEmptyClick();
    void SetPartSelected(Part& part);
    void SetPartUnselected(Part& part);
    void SelectAllParts();  // of the active grid
    void ClearSelected();
    void DestroyAllSelected();
    void ShowSelectionAnew();  // other parts are its copies now

    // Taking branches out of the bay and bringing them in
    std::unique_ptr<BuildNode> TakeOut(BuildNode& node);    // alone, without a record
    void DestroyBranch(std::unique_ptr<BuildNode> branch);  // one that was taken out
    void Reattach(const MagnetConnection& connection);      // with copies for the symmetry that is chosen now
    void ReplacePart(BuildNode& node, Part& part);          // a rebuilt one takes over all that the old one had
    void UpdateAllowMultipleAssemblies(bool allow);
    void Clear();

    static void SetBranchParent(BuildNode& branch, SceneObject& parent, bool collidersOn);
    static void OnAttach(BuildNode& node);  // its points are taken
    static void SetPartTransparentRender(Part& part, bool active);

    void OnDestroyed() override;

private:
    // Picking up
    void OnInputStart(Vector2 position, bool blocked);
    void PickUpPressedPart(Vector2 position);
    // Its copies go. What hung only on one of them falls, and so does what hung below its engine cluster.
    std::unique_ptr<BuildNode> PickUp(BuildNode& node);
    void DropFromCluster(BuildNode& engine);
    void DropWhatIsMissingOn(const BuildNode& held, BuildNode& copy);
    void Drop(BuildNode& node);
    void ClearPress() { pressedPart = nullptr; }

    // Following the pointer
    Double3 PointerPoint(Vector2 position) const;
    void FollowPointer(Vector2 position, bool pinFirstPart);
    void KeepAboveFloor();
    void StepAside();
    void ShowMarkers(const MagnetConnection* connection);
    void TurnHeld(const Double3& about);

    // Letting go
    void PlaceHeld(Vector2 position);
    void PutBack();  // as if it had never been picked up: a slow click moves nothing
    void DestroyHeld();
    void OnLetGo();

    // Snapping.cpp
    struct SnapSearch;
    std::optional<MagnetConnection> TrySnap(Vector2 position, bool pinFirstPart);
    void HangOn(MagnetConnection& point);

    // SurfaceSnapping.cpp
    std::optional<MagnetConnection> SnapToSurface(Vector2 position);
    void AlignToSurface(Part& target, const Double3& wantedDirection, const Double3& point, bool round);

    // Attaching.cpp
    void AttachWithCopies(MagnetConnection connection, std::unique_ptr<BuildNode> branch);
    BuildNode& Attach(const MagnetConnection& connection, std::unique_ptr<BuildNode> branch, bool first);
    BuildNode& PlaceAsNewRoot(std::unique_ptr<BuildNode> branch);
    BuildNode& PutInto(GridType grid, std::unique_ptr<BuildNode> root);

    // Selection.cpp
    void ShowSingleSelection(Part& part, bool on);
    void LetGoOf(BuildNode& branch);  // selection, tools and arrows

    std::vector<Part*> selection;

    Ref<Part> pressedPart;  // not yet picked up
    double pressTime = 0;   // game time
    Vector2 pressPosition{0};
    Vector2 lastPosition{0};  // of the pointer that holds a branch
    Double3 grabOffset;       // from the pointer to the held part's centre of mass
    Rotation holdRotation = NoRotation();
    bool isPickedUp = false;  // what is held was part of the bay
    bool wasTurned = false;   // since then
    double lastSurfaceSnapDistance = 0;
};
