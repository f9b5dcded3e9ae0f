/*
 * Runs a fairing as a part: makes its segments and drag modules, sums its mass, and saves and
 * reads its shape. splitState steers all of this, telling a whole fairing from one opened and from
 * a single piece. Initialize goes by it when it chooses the drag module and the number of
 * segments, so saved values belong in before that. Later changes go through UpdateMeshesAndMass,
 * meshes first, because the mass is summed from what building them weighed.
 */
#include "game/ships/parts/shapes/fairing/FairingModule.h"

#include "game/ships/aero/DragCoverArea.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/SurfaceAttachFlag.h"

COMPONENT(FairingModule)
COMPONENT(FairingForce)

void FairingModule::Initialize() {
    profile.baseRadius = baseRadius;
    // The profile gets at least one layer: a base radius of 2 gives one that is 2.5 wide and 1
    // high.
    if (profile.points.empty()) profile.points.push_back({1.25f * baseRadius, 0.5f * baseRadius});
    MakeSegments();
    if (splitState >= 0) {
        // A piece is an open sheet without a round outline, so its drag goes by the mesh.
        // Otherwise the outline serves both the drag and the area that is covered.
        object().Add<MeshDragModule>();
    } else {
        profileDrag = object().Add<ProfileDragModule>();
        object().Add<DragCoverArea>().area = profileDrag;
    }
    UpdateMeshesAndMass();
}

// What sticks to the shell would hang in the air once it has opened.
void FairingModule::MakeSegments() {
    if (!segmentHolder) {
        segmentHolder = object().AddChild("segments");
        // Raised to the top of the base, so heights in the profile count from there.
        segmentHolder->transform.SetLocalPosition({0, baseHeight, 0});
        segmentHolder->Add<SurfaceAttachFlag>().canSurfaceAttach = false;
    }
    // Segments are only added up to this number. Ones already there stay, and UpdateMeshes hides
    // those not needed.
    const int count = splitState == Opened ? 0 : splitState >= 0 ? 1 : segmentCount;
    while (int(segments.size()) < count)
        segments.push_back({segmentHolder->AddChild("Segment"), segmentHolder->AddChild("Edges")});
}

void FairingModule::AddPoint(float width, float height) {
    profile.points.push_back({width, height});
    UpdateMeshesAndMass();
}

void FairingModule::UpdateMeshesAndMass() {
    UpdateMeshes(false);
    UpdateMass();
}

void FairingModule::UpdateMass() {
    // A piece has left the base behind and weighs only its shell.
    double mass = splitState >= 0 ? 0 : baseMass;
    // Places are summed by weight and divided at the end: 2 at height 0.5 and 1 at height 2 give 3
    // / 3 = 1.
    Double3 moment = (Double3(baseCenterOfMass) + Double3(0, baseHeight, 0)) * mass;
    if (splitState != Opened)
        for (const Segment& segment : segments) {
            mass += segment.mass;
            moment += segment.moment;
        }
    part->mass = float(mass);
    // Without mass there is nothing to divide by, so the former centre stays.
    if (mass > 0) part->centerOfMass = moment / mass;
}

// What stands inside the shell keeps no wind away from it.
void FairingModule::AttachedPartsChanged() {
    for (Magnet& magnet : part->magnetData)
        if (magnet.direction.y > 0) {
            magnet.SetOccupied(magnet.occupied);
            // Set after SetOccupied, and only while the shell is whole.
            if (splitState == Whole) magnet.occupiedArea = Magnet::notGiven;
        }
}

// The second segment is the one taken away for a look inside. With a single segment there is none
// to remove, so the answer is false.
bool FairingModule::ShowsInterior() const { return segments.size() > 1 && !segments[1].shell->activeSelf(); }
void FairingModule::SetInterior(bool shown) {
    if (segments.size() > 1) segments[1].shell->SetActive(!shown);
}

namespace {
std::string WriteLayers(const std::vector<FairingProfile::Point>& layers) {
    std::string text;
    for (const FairingProfile::Point& point : layers)
        text += (text.empty() ? "" : ";") + ExactText(point.width) + "," + ExactText(point.height);
    return text;
}

// Layers without a size are left out.
std::vector<FairingProfile::Point> ReadLayers(std::string_view text) {
    std::vector<FairingProfile::Point> layers;
    for (std::size_t from = 0; from < text.size();) {
        // Without a comma the search gives npos, and a comma of the next layer lies past the end;
        // both fail the test below. So "1.5,2;x;1,3" gives two layers.
        const std::size_t end = std::min(text.find(';', from), text.size()), comma = text.find(',', from);
        FairingProfile::Point point;
        if (comma < end && ReadNumberText(text.substr(from, comma - from), point.width) &&
            ReadNumberText(text.substr(comma + 1, end - comma - 1), point.height) && std::isfinite(point.width) &&
            std::isfinite(point.height) && point.width > 0 && point.height > 0)
            layers.push_back(point);
        from = end + 1;
    }
    return layers;
}
}

SavedValues FairingModule::Saved() {
    return {{"points", [this] { return WriteLayers(profile.points); },
             [this](const std::string& text) {
                 // A text without one usable layer leaves the present layers, so the profile does
                 // not become empty.
                 if (const auto layers = ReadLayers(text); !layers.empty()) profile.points = layers;
             }},
            {"cone_mode", [this] { return std::string(TextForm<ConeMode>::Write(profile.coneMode)); },
             [this](const std::string& text) { profile.SetConeMode(TextForm<ConeMode>::Read(text)); }},
            SavedNumber("cone_height", profile.coneHeight),
            SavedChoice("segment_count", segmentCount, 1, 12),
            SavedChoice("split_state", splitState, Opened, 11)};
}

void FairingModule::SetValues(const Texts& texts) {
    const int before = splitState;
    I_PartVariables::SetValues(texts);
    // The table reads mode and height one by one, so a cone without height can be noticed only
    // once both are in.
    if (profile.coneMode != ConeMode::None && profile.coneHeight <= 0) profile.SetConeMode(profile.coneMode);
    // A piece must be one of the existing segments. Each value is checked alone against its own
    // range, so split_state 5 with segment_count 4 gets this far and the former state returns.
    if (splitState >= segmentCount) splitState = before;
}

SavedValues FairingForce::Saved() { return {SavedShare("split_force_percent", detachForcePercent)}; }
