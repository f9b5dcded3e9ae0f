// Keeps the stages of the build in step with its parts. By itself it stages them as StageOrder says; what the player
// has moved by hand keeps its place against the part above it. What is taken off and put back, as deep as before,
// returns to its stage.
#pragma once

#include <utility>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/ships/staging/StagingData.h"

class BuildNode;
class StageEditor;

class BuildStaging : public Component {
public:
    BuildStaging();  // listens to the part menu

    StagingData target;
    Ref<StageEditor> editor;

    void Clear() { SetTarget({}); }
    void SetTarget(StagingData stages);
    void SetShown(bool shown);

    void ProcessPlacement();                       // something was attached, or set up anew
    void BeforePickup();                           // notes where everything stands
    void ProcessPickup(const BuildNode& branch);   // its groups remember where the player moved them
    void ProcessDestroy(const BuildNode& branch);  // it is gone for good

private:
    struct Entry;
    struct Rebuild;
    struct Noted {
        Ref<Part> part;
        std::pair<int, int> order;  // what it was staged by
        int stage;
    };
    std::vector<std::vector<Noted>> pickUps;  // the last ones: parts are often put aside in between

    void RemoveParts(const BuildNode& branch, bool forGood);
};
