/*
 * Turns the part templates into a checked list and makes parts by copying from it. LoadAllPartsNow
 * fills both the list and the index by name; until it has run, Find knows no part. The public ways
 * to create a part meet in the private CreatePart, which copies, scales, restores and initialises
 * in that order. Duplicates take the way through PartSave instead, so that they keep their saved
 * variables.
 */
#include "game/ships/parts/PartsLoader.h"

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "engine/scene/Scene.h"
#include "game/ships/blueprint/PartSave.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartCheck.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(PartsLoader)

namespace {
// Held back are inactive templates, those whose name ends in " Base", and those with a file of the
// same name in parts/Test.
bool IsForPlayers(const Part& part) {
    const std::string& name = part.object().name;
    return part.object().activeSelf() && !name.ends_with(" Base") &&
           !std::filesystem::exists(Files::Content() / "parts/Test" / (name + ".json"));
}
}

void PartsLoader::OnCreated() { main = this; }
void PartsLoader::OnDestroyed() {
    // A loader that has registered since then stays in place.
    if (main == this) main = nullptr;
}

std::vector<Part*> PartsLoader::LoadAllParts() {
    std::vector<Part*> sound;
    for (Part* part : Template::LoadAll<Part>(Files::Content() / "parts")) {
        if (!IsForPlayers(*part)) continue;
        // One complaint is enough to leave the part out, but each is logged.
        const std::vector<std::string> complaints = PartCheck::SetUp(*part);
        for (const std::string& complaint : complaints) Log::Error("Part " + part->object().name + " " + complaint);
        if (complaints.empty()) sound.push_back(part);
    }
    return sound;
}

void PartsLoader::LoadAllPartsNow() {
    templates = LoadAllParts();
    byName.clear();
    // The first of two equal names wins; the second stays in the list, though Find never returns
    // it.
    for (Part* part : templates)
        if (!byName.emplace(part->object().name, part).second) Log::Error("Two parts are named " + part->object().name);
}

Part* PartsLoader::Find(const std::string& name) const {
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

Part& PartsLoader::CreatePart(const std::string& name, const SetUp& setUp) const {
    if (const Part* known = Find(name)) return CreatePart(*known, false, setUp);
    MsgDrawer::ShowMsg(Loc::Unknown_Part_Replaced().Inject(name, "part"));
    const Part* placeholder = Find(placeholderName);
    if (!placeholder) throw std::runtime_error("There is no part " + name + ", and no placeholder for it");
    return CreatePart(*placeholder, true, setUp);
}

Part& PartsLoader::CreatePart(const Part& from, const SetUp& setUp) { return CreatePart(from, false, setUp); }

Part& PartsLoader::CreatePart(const Part& from, bool isPlaceholder, const SetUp& setUp) {
    SceneObject& object = from.object().Copy(Scenes::Active());
    object.transform.SetLocalScale({partScale, partScale, partScale});
    Part& part = *object.Get<Part>();
    // Has to come before Initialize, where modules work from restored values: CrewModule, for one,
    // derives the part's mass from its seats there.
    if (setUp) setUp(part, isPlaceholder);
    part.Initialize();
    return part;
}

std::vector<Part*> PartsLoader::DuplicateParts(const std::vector<Part*>& parts) {
    std::vector<Part*> copies;
    for (const Part* part : parts) copies.push_back(&PartSave(*part).CreatePart());
    return copies;
}
