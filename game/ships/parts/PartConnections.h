// Which parts hang together, and by which attachment points: in flight and in the building bay alike.
#pragma once

#include <optional>
#include <string>
#include <vector>

class Part;

// One connection as seen from one part. A side that joins by its surface has an empty reference.
struct ConnectedPartData {
    Part* connectedPart;
    std::string connectedMagnet, ownMagnet;
};

class PartConnections {
public:
    static std::vector<ConnectedPartData> GetConnections(Part& part);
    static std::vector<Part*> GetConnectedParts(Part& part);
    static std::vector<Part*> GetSymmetricalParts(Part& part);
    static int GetConnectionDistance(Part& from, Part& to);  // -1 when they don't hang together

    struct AtMagnet {
        Part* part = nullptr;
        bool otherIsSurface = false;
        int otherMagnetIndex = nothing;
        static constexpr int nothing = -1, surface = -2, unreadable = -3;
    };
    static AtMagnet GetPartAtMagnet(Part& part, int magnetIndex);

    // What the building bay answers for the parts lying there.
    struct BuildTree {
        virtual std::vector<ConnectedPartData> GetConnections(Part& part) const = 0;
        virtual std::vector<Part*> GetSymmetricalParts(Part& part) const = 0;

    protected:
        ~BuildTree() = default;
    };
    static inline const BuildTree* buildTree = nullptr;  // set while the building bay is open
};

// "N:3" names the fourth attachment point of a part.
class MagnetRefUtility {
public:
    static std::optional<int> TryParseIndex(const std::string& reference);
    static bool IsNone(const std::string& reference) { return reference.empty(); }
};
