// Which parts of the build belong together as copies of each other, and the copies of the branch in hand.
// SymmetryPlacement knows where copies go.
#pragma once

#include <optional>
#include <unordered_map>

#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"
#include "game/screens/build/symmetry/SymmetryOrigin.h"
#include "game/screens/build/tree/MagnetConnection.h"

class BuildSymmetry : public Component {
public:
    // What the player has chosen for the next part
    static constexpr int SymmetryCounts[] = {1, 2, 3, 4, 6, 8};
    SymmetryMode mode() const { return choice.mode; }
    int SymmetryCount() const { return choice.count; }
    bool Active() const { return choice.count > 1; }
    void SetConfiguration(SymmetryMode mode, int count, bool showMessage);  // a count that isn't offered becomes 1
    Event<> onConfigurationChanged;

    // Whoever takes up a part with copies has the choice of their group, until he puts it down. Put aside, the part
    // keeps it for the next time.
    void TakeOverChoice(BuildNode& held);
    void KeepChoiceFor(const BuildNode& putAside);
    void GiveBackChoice();

    // Groups. Their order counts: "CL:0" names the first one's cluster point.
    std::vector<std::unique_ptr<SymmetryOrigin>> symmetryOrigins;
    SymmetryOrigin* LookupOriginDirect(const BuildNode& node) const;
    void AddOrigin(std::unique_ptr<SymmetryOrigin> origin);
    void Dissolve(SymmetryOrigin& origin);  // its members go on alone
    void Forget(BuildNode& branch);         // it leaves all groups; what only held parts of it is gone

    std::vector<ClusterMagnet*> GetFreeClusters() const;  // in the active grid, with nothing below the engines

    std::vector<SymmetryOriginSave> SaveSymmetryOrigins(const std::vector<BuildNode*>& nodes) const;
    void LoadSymmetryOrigins(const std::vector<SymmetryOriginSave>& saves, const std::vector<BuildNode*>& nodes);

    // Copies. A part on one member of a group has its counterparts on the others.
    struct Registered {
        SymmetryOrigin* origin;
        BuildNode* node;        // the nearest member of a group: the part itself or one above it
        std::vector<int> path;  // from there down to the part
    };
    std::optional<Registered> FindRegisteredAncestor(BuildNode& node) const;
    // In order, beginning after the part itself, up to the first place that holds no part of its kind.
    std::vector<BuildNode*> GetCounterparts(BuildNode& node) const;
    std::vector<Part*> GetSymmetricalParts(const Part& part) const;  // without itself; none for what waits aside

    // How a part hangs on its parent
    static AttachMode GetAttachMode(const BuildNode& node);
    static std::optional<MagnetConnection> TryGetAttachData(BuildNode& node);

    // The branch in hand: copies of it show where they would go.
    void CreateAndCacheDuplicates(const BuildNode& branch, std::optional<int> count = {});
    std::vector<std::pair<Part*, Magnet*>> DisplayCachedDuplicates(const MagnetConnection& connection);  // their points
    void HideCachedDuplicates();
    void DestroyDuplicates();
    std::vector<Part*> GetCachedDuplicateParts_Roots() const;  // of those that show
    std::vector<Part*> GetCachedDuplicateParts_All() const;

    // The branch is placed: its copies, ready to be attached.
    struct PlacedCopy {
        MagnetConnection connection;
        std::unique_ptr<BuildNode> branch;
    };
    std::vector<PlacedCopy> ProcessPlacement(const MagnetConnection& connection);
    void JoinCopies(BuildNode& branch, const std::vector<BuildNode*>& copies);  // once all hang in the tree

    // Repeats an edit: for each radial copy with the axis and angle from the part to it, or for the mirror image,
    // and last for the part itself, without an axis.
    void ProcessModification(BuildNode& node,
                             const std::function<void(BuildNode&, const Double3& axis, double angle)>& radial,
                             const std::function<void(const SymmetryOrigin&, BuildNode&)>& mirror) const;

    void Clear();

private:
    struct CachedDuplicate {
        Ref<SceneObject> holder;
        std::unique_ptr<BuildNode> rootNode;
    };
    std::unique_ptr<BuildNode> Clone(const BuildNode& source) const;
    void CopyGroups(BuildNode& source, BuildNode& copy);

    bool FollowGroup(const SymmetryOrigin* group);

    struct Choice {
        SymmetryMode mode = SymmetryMode::Radial;
        int count = 1;
        bool operator==(const Choice&) const = default;
    } choice;
    std::optional<Choice> chosenBeforeFollowing;  // while the branch in hand hangs on a group
    std::optional<Choice> chosenBeforeHolding;    // while it has another choice than the player
    std::optional<Choice> choiceOfHeld;           // while it comes from a group
    std::unordered_map<const BuildNode*, Choice> choicesAside;
    static Choice ChoiceOf(const SymmetryOrigin& group);
    std::optional<Choice> ChoiceFor(BuildNode& held) const;
    std::unordered_map<const BuildNode*, SymmetryOrigin*> nodeOrigins;
    std::vector<CachedDuplicate> cachedDuplicates;
};
