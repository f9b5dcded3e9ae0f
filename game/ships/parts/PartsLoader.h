// Knows every part template and makes all parts. Lives in the base scene.
#pragma once

#include <functional>
#include <map>

#include "engine/scene/ComponentType.h"

class Part;

class PartsLoader : public Component {
public:
    static inline PartsLoader* main = nullptr;
    static constexpr double partScale = 1.25;  // of parts against their templates
    static constexpr const char* placeholderName = "Placeholder_Part";

    // Templates, in order of name. Each was checked: a broken one is reported and left out.
    static std::vector<Part*> LoadAllParts();
    void LoadAllPartsNow();
    const std::vector<Part*>& parts() const { return templates; }
    Part* Find(const std::string& name) const;

    // Restores the saved variables of a new part, before its modules are initialised.
    using SetUp = std::function<void(Part&, bool isPlaceholder)>;

    // A name that no template has gives the placeholder part, and a message.
    Part& CreatePart(const std::string& name, const SetUp& setUp = {}) const;
    static Part& CreatePart(const Part& from, const SetUp& setUp = {});
    static std::vector<Part*> DuplicateParts(const std::vector<Part*>& parts);  // with what they remember

    void OnCreated() override;
    void OnDestroyed() override;

private:
    static Part& CreatePart(const Part& from, bool isPlaceholder, const SetUp& setUp);
    std::vector<Part*> templates;
    std::map<std::string, Part*> byName;
};
