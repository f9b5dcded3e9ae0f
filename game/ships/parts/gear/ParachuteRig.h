// One canopy with its lines: a point that hangs on the part by a rope of fixed length. The air holds it back, and while
// the rope is taut, that pulls at the rocket. Its state is kept in the scene's coordinates; metres, seconds, tonnes,
// kN.
#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"

class LineStrip;
class Renderer;

class ParachuteRig final : public Component {
public:
    // From the template
    bool drogue = false;
    Ref<SceneObject> attachment;       // where the rope begins
    Ref<SceneObject> animationScaler;  // turned and scaled: the canopy unfolds
    Ref<SceneObject> canopy;           // below it, at the end of the rope
    Ref<LineStrip> strings, stringsBase;
    Ref<Renderer> meshRenderer;
    float width = 2;  // radius of the open canopy
    int stringCount = 24;
    float stringBaseLength = 5;  // from the part to where the lines part
    float maxLength = 25;

    // Where it is now
    Double3 attachmentWorldPos, canopyWorldPos;
    std::optional<Double3> canopyWorldVel;  // none: it has just come out

    double WorldWidth() const;  // grows as it unfolds

    // What all canopies of a part meet in one physics step
    struct Surroundings {
        Double3 gravity;
        double seconds;
        std::function<Double3(const Double3& velocity)> getAirflowSpeed;  // against the air
        float airDensity;
        bool attached;
        std::function<void(const Double3& force)> applyForce;           // on the rocket
        std::function<double(const Double3& place)> heightAboveGround;  // only while the rocket stands
    };
    // What a stage asks of one canopy
    struct Stage {
        float targetSize, growthRate;  // of the whole, and per second
        double canopyMass, dragMultiplier;
        bool drogueLook = false;
    };

    void SetShown(bool shown);
    bool IsShown() const;
    void Deploy(int index, const Transform& part);
    void Place(int index, int count, double size, const Double3& attachPoint, const Double3& velocity,
               const Transform& part);
    void Step(const Stage& stage, const Double3& anchorVelocity, const Surroundings& around);
    void PushApart(double strength, double seconds);  // from all others of its kind
    void ShiftBy(const Double3& offset, bool isVelocityOffset);
    void ApplyToScene();

    void Layout();  // lines from the canopy's edge to one point

    void OnEnabled() override;
    void OnDisabled() override;

    static const FieldList& Fields();

private:
    void Hold(const Stage& stage, const Double3& anchorVelocity, double pull, const Surroundings& around);
    void LieDown(const Double3& anchorVelocity, const Surroundings& around);
    Double3 SlopeBelow(const Double3& up, const Double3& ahead, const Surroundings& around) const;
    void SetSize(double x, double y);
    void Flutter(bool drogueLook, double size);
    void PositionStrings();
    std::vector<Ref<ParachuteRig>>& Others() const;

    static inline std::vector<Ref<ParachuteRig>> drogueInstances, primaryInstances;
};
