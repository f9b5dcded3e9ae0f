// The light that comes from all around: sky, air and sunlit ground, drawn into a cube from time to time. Surfaces take
// their soft light and their reflections from it. Its sky is seen by nothing else.
#pragma once

#include <functional>
#include <memory>

#include "engine/graphics/Lighting.h"
#include "engine/scene/ComponentType.h"

class Material;
class Planet;
class RenderTexture;
struct SkyView;

class AmbientLighting : public Component {
public:
    static inline Ref<AmbientLighting> main;
    AmbientLighting() { main = this; }

    enum class UpdateMode { UseGameSettings, FullRecalc, PerFrame };
    UpdateMode updateMode = UpdateMode::UseGameSettings;
    bool updateRealtime = true;
    double updateInterval = 3;  // seconds between two renewals, which take a face of the cube a frame

    // What surrounds the view, once for each picture
    void SetSkyboxTemplate(const std::shared_ptr<Material>& sky);
    void SetPlanetData(Planet& planet, const SkyView& view, const Vector3& groundColor);  // the ground in full sun
    void Update(double exposure, bool hurries);  // hurries: time flies, so renew it all in each frame
    void Recalculate();                          // all at once: the view is somewhere else

    // While the action runs, everything is lit by another sky. Works in every scene.
    static void SetTemporaryReplacement(const std::shared_ptr<Material>& sky, const std::function<void()>& action);

    void OnDestroyed() override;

    // Light of a sky by directions, from small pictures of a cube's faces: four floats a pixel.
    using Faces = std::array<std::vector<glm::vec4>, 6>;
    static AmbientProbe ProjectToHarmonics(const Faces& faces);

private:
    void RunSlice();
    void StartReadback();

    std::shared_ptr<Material> display;
    std::shared_ptr<RenderTexture> shown, drawn;  // reflections are taken from the first until the second is whole
    Faces faces;
    AmbientProbe probe, target;
    int sliceFace = -1, pendingFaces = 0;
    double lastUpdateTime = -1000, lastDrawnTime = -1000;
};
