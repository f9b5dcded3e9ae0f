// What a part module can be to the rest of the game. A module is a component on a part or below it;
// it takes on any of these, and Part::GetModules finds it by them.
#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/Event.h"

class Component;
class Part;
class PartMenu;
class Rocket;

// What the listeners of a part's use leave behind, to be done when all have heard of it.
struct PartEventHolder {
    Event<> action;
};

struct SavedValue;
using SavedValues = std::vector<SavedValue>;

// Saved variables, from the module's table (SavedValues.h). What is missing or can't be read leaves the template's
// value.
class I_PartVariables {
public:
    using Texts = std::vector<std::optional<std::string>>;  // in the order of the keys

    std::vector<std::string> Keys();
    std::vector<std::pair<std::string, std::string>> Values();  // each with its key, in the same order
    virtual void SetValues(const Texts& texts);                 // a module that acts on new ones does it here
    virtual void ValuesMissing() {}                             // the record was written before the module existed

protected:
    virtual SavedValues Saved() = 0;
    ~I_PartVariables() = default;
};

// Set up with its part, highest priority first, after the saved variables are in place.
class IInitializePartModule {
public:
    virtual void Initialize() = 0;
    virtual int InitializePriority() const { return 0; }

protected:
    ~IInitializePartModule() = default;
};

class I_HasPart {
public:
    Part* part = nullptr;  // its own, which outlives it; given right before Initialize

protected:
    ~I_HasPart() = default;
};

class I_HasRocket {
public:
    Ref<Rocket> rocket;  // given whenever a rocket takes a new set of parts

protected:
    ~I_HasRocket() = default;
};

// Told when the rocket shows or hides its parts.
class I_PartLoadListener {
public:
    virtual void Load(bool loaded) = 0;

protected:
    ~I_PartLoadListener() = default;
};

// Told at once when its part breaks or is taken out of the building bay.
class I_PartDestroyed {
public:
    virtual void PartDestroyed() = 0;

protected:
    ~I_PartDestroyed() = default;
};

// Told when parts were attached to its part or came off.
class I_AttachedPartsChanged {
public:
    virtual void AttachedPartsChanged() = 0;

protected:
    ~I_AttachedPartsChanged() = default;
};

// Rows in the part menu. Low priorities stand first.
class I_PartMenu {
public:
    virtual int MenuPriority() const = 0;

protected:
    ~I_PartMenu() = default;
};

// Draws for itself alone.
class I_PartMenuDrawer : public I_PartMenu {
public:
    virtual void Draw(PartMenu& menu) = 0;

protected:
    ~I_PartMenuDrawer() = default;
};

// Draws once for all modules of its class on the selected parts, provided their merge keys are equal.
class I_PartMenu_MultiplesBase : public I_PartMenu {
public:
    virtual void DrawMerged(const std::vector<Component*>& modules, PartMenu& menu) = 0;
    virtual std::string MergeKey() const { return ""; }

protected:
    ~I_PartMenu_MultiplesBase() = default;
};

template <class T> class I_PartMenu_Multiples : public I_PartMenu_MultiplesBase {
public:
    virtual void Draw(const std::vector<T*>& modules, PartMenu& menu) = 0;
    void DrawMerged(const std::vector<Component*>& modules, PartMenu& menu) final {
        std::vector<T*> typed;
        for (Component* module : modules) typed.push_back(static_cast<T*>(module));
        Draw(typed, menu);
    }

protected:
    ~I_PartMenu_Multiples() = default;
};
