// One part of a rocket: what every part has, and the way to the modules that make it a tank, an engine, a door.
// Made from a template by PartsLoader. Tonnes, metres in the part's own frame, degrees of heat.
#pragma once

#include <memory>

#include "engine/scene/Template.h"
#include "game/ships/parts/Magnet.h"
#include "game/ships/parts/ModuleCache.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/heat/HeatHolder.h"
#include "game/tools/localisation/TranslationVariable.h"

class Outline;
class PartWater;
class ReentryColliders;
class Renderer;
class Rocket;
enum class DestroyReason : int;

// Crash speeds that a part survives, in m/s.
enum class LowMediumHigh { Low = 5, Medium = 10, High = 15 };
NAMED_VALUES(LowMediumHigh, Low, Medium, High)

struct DestroyOptions {
    bool playEffect = true;       // fire and a bang
    bool splitJointGroup = true;  // what it held together flies apart
    bool immediate = false;       // else at the end of this step
};

class Part final : public HeatHolder {
public:
    // From the template
    std::string displayName, description, bulletPoints;  // shown where no key is set
    TranslationVariable displayNameKey, descriptionKey, bulletPointsKey;
    float mass = std::numeric_limits<float>::quiet_NaN();  // tanks and boosters keep it up to date
    Vector3 centerOfMass{0};
    float density = 0.5f;  // for floating
    LowMediumHigh impactTolerance = LowMediumHigh::Medium;
    std::vector<Magnet> magnetData;  // in the order that references count
    bool hasAttachableSurface = false, roundAttachAngle = false, useSnapToReceiverHelper = false;
    StoredActions onPartUsed;  // operations that take a PartEventHolder
    bool isShield = false;
    ::HeatTolerance heatTolerance = ::HeatTolerance::Mid;

    int symmetryIndex = -1;  // parts of one symmetry group share it
    bool destroyed = false;

    void Initialize();  // once, when the saved variables of its modules are in place

    // Modules by class or interface, on the part and below it, switched off or not. Looked up once for each type:
    // modules that come or go later are not noticed.
    template <class T> const std::vector<T*>& GetModules() const;
    template <class T> int GetModuleCount() const { return int(GetModules<T>().size()); }
    template <class T> T* GetModule() const { return GetModules<T>().empty() ? nullptr : GetModules<T>().front(); }

    // Attachment points. A reference is "N:" and the place in magnetData; no point is an empty text.
    Magnet* GetMagnetByRef(const std::string& reference);
    std::string GetMagnetRef(const Magnet* magnet) const;
    std::vector<Magnet*> _magnets;                // the regular ones
    Magnet* _attachToSurfaceData = nullptr;       // by which it sticks to a surface, if it can
    std::vector<Magnet*> _surfaceAttach_Receive;  // those that receive such parts
    void InvokeAttachedPartsChangedCallbacks();

    // Texts
    std::string GetDisplayName() const;
    std::string GetDescription() const;
    std::string GetBulletPoints() const;

    // Use: staging and the part menu
    static void ActivatePart(Part& part);
    static void ActivateParts(const std::vector<Part*>& parts);  // the last one first

    // End
    void DestroyPart(DestroyReason reason, DestroyOptions options = {});
    bool IsHeatShield() const override { return isShield; }
    float HeatTolerance() const override;
    void OnOverheat(bool detachFirst) override { OnOverheat(*this, detachFirst); }
    void OnOverheat(HeatHolder& holder, bool detachFirst);  // the part itself or a heat module in it

    // Shape
    float GetPartSize() const;                    // across the largest collider, 0 without any
    std::vector<Renderer*> visualMeshes() const;  // all that the player sees of it, switched off or not
    void SetCollidersEnabled(bool enabled);
    std::shared_ptr<ReentryColliders> reentryCollider;  // what the hot air meets. In a world only, like the next
    std::shared_ptr<PartWater> waterCollider;           // what floats

    // Outline. Each selector takes back only its own highlight.
    void SetSelection(bool selected);
    int SelectionLevel() const { return selectionLevel; }
    Outline& EnsureOutlineExists();  // hidden until someone shows it
    void ResetOutline();             // white and hidden

    static const FieldList& Fields();

private:
    void SetupMagnets();
    void SetupColliders();
    Rocket* FindRocket() const;

    int selectionLevel = 0;

    mutable ModuleCache modules;
};

template <class T> const std::vector<T*>& Part::GetModules() const {
    return modules.Get<T>([this] { return object().GetAllBelow<T>(true); });
}
