/*
 * Readies a part after loading and answers for its attachment points, texts, use and outline.
 * Initialize links the modules to the part, starts them, and only then sorts the points into lists
 * by role. Those lists hold pointers into magnetData, so that vector must not be resized or
 * reordered afterwards without a new SetupMagnets.
 */
#include "game/ships/parts/Part.h"

#include <algorithm>

#include "engine/fields/TextForms.h"
#include "engine/graphics/effects/Outline.h"
#include "engine/math/NumberText.h"

DEFINE_FIELDS(Part, displayName, description, bulletPoints, displayNameKey, descriptionKey, bulletPointsKey, mass,
              centerOfMass, density, impactTolerance, magnetData, hasAttachableSurface, roundAttachAngle,
              useSnapToReceiverHelper, onPartUsed, isShield, heatTolerance)
COMPONENT(Part)

void Part::Initialize() {
    // Comes before the modules start, because some of them, such as MassCalculator, use the part
    // at once.
    for (I_HasPart* module : GetModules<I_HasPart>()) module->part = this;
    std::vector<IInitializePartModule*> waiting = GetModules<IInitializePartModule>();
    // The highest priority starts first, and equal ones keep the order in which they were found.
    std::ranges::stable_sort(waiting, std::greater(), &IInitializePartModule::InitializePriority);
    for (IInitializePartModule* module : waiting) module->Initialize();
    modules.Clear();  // some bring others
    SetupMagnets();
    SetupColliders();
}

void Part::SetupMagnets() {
    _magnets.clear(), _surfaceAttach_Receive.clear();
    _attachToSurfaceData = nullptr;
    for (Magnet& magnet : magnetData) {
        // The roles are flags, so a point of type 3 lands in the regular list and can be the
        // surface point too. Of several surface points the first one counts.
        if (magnet.Is(Regular)) _magnets.push_back(&magnet);
        if (magnet.Is(AttachToSurface) && !_attachToSurfaceData) _attachToSurfaceData = &magnet;
        if (magnet.Is(SurfaceAttachReceive)) _surfaceAttach_Receive.push_back(&magnet);
    }
}

Magnet* Part::GetMagnetByRef(const std::string& reference) {
    const std::string_view text = reference;
    int index;
    // Both "N:2" and "2" lead to the third point. Text that is no number, or an index outside
    // magnetData, gives null.
    if (!ReadNumberText(text.starts_with("N:") ? text.substr(2) : text, index)) return nullptr;
    return index >= 0 && index < int(magnetData.size()) ? &magnetData[index] : nullptr;
}

std::string Part::GetMagnetRef(const Magnet* magnet) const {
    // Compares addresses, so only a point that lives in this part's own magnetData has a
    // reference.
    for (std::size_t i = 0; i < magnetData.size(); ++i)
        if (&magnetData[i] == magnet) return "N:" + std::to_string(i);
    return "";
}

void Part::InvokeAttachedPartsChangedCallbacks() {
    for (I_AttachedPartsChanged* module : object().GetAllBelow<I_AttachedPartsChanged>(true))
        module->AttachedPartsChanged();
}

namespace {
std::string TextOf(const TranslationVariable& key, const std::string& plain) {
    return key.HasKey() ? key.Field().ToString() : plain;
}
}

std::string Part::GetDisplayName() const {
    return TextOf(displayNameKey, displayName.empty() ? "$" + object().name : displayName);
}
std::string Part::GetDescription() const { return TextOf(descriptionKey, description); }
std::string Part::GetBulletPoints() const { return TextOf(bulletPointsKey, bulletPoints); }

void Part::ActivatePart(Part& part) {
    PartEventHolder holder;
    part.onPartUsed.Run(holder);
    holder.action();
}

void Part::ActivateParts(const std::vector<Part*>& parts) {
    const std::vector<Ref<Part>> called(parts.begin(), parts.end());  // one use can be the end of the next part
    // A part that is to go at the end of the step still exists here, hence the test of destroyed
    // as well.
    for (auto part = called.rbegin(); part != called.rend(); ++part)
        if (*part && !(*part)->destroyed) ActivatePart(**part);
}

void Part::SetSelection(bool selected) {
    if (selected) EnsureOutlineExists();
    // Counts the selectors: after two have selected and one lets go, the level is 1 and the
    // outline stays. One release too many leaves it at 0.
    selectionLevel = std::max(0, selectionLevel + (selected ? 1 : -1));
    if (Outline* outline = object().Get<Outline>()) outline->SetEnabled(selectionLevel > 0);
}

Outline& Part::EnsureOutlineExists() {
    if (Outline* outline = object().Get<Outline>()) return *outline;
    Outline& made = object().Add<Outline>();
    // Finds the outline through the object, so it must have been added by now.
    ResetOutline();
    return made;
}

void Part::ResetOutline() {
    Outline* outline = object().Get<Outline>();
    if (!outline) return;
    outline->colour = {};
    outline->width = 6;
    outline->SetEnabled(false);
}
