/*
 * Builds a rocket out of copied pictures of a blueprint's parts. Fill creates each part, has
 * AddCopy take over its renderers, and destroys it again. AddTo floats the result before the
 * title's camera, and StandOn sets it on a given ground.
 */
#include "game/screens/home/ShowcaseRocket.h"

#include "engine/fields/Json.h"
#include "engine/files/Files.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "game/ships/blueprint/BuildSave.h"
#include "game/ships/parts/Part.h"
#include "game/space/environment/site/LaunchSite.h"
#include "game/tools/core/files/JsonWrapper.h"

namespace {
// In the scene: before the camera, above the planet's edge; nearer the middle of an upright screen
const Double3 place(67, 7, -26), uprightPlace(53, 1, -14.5);
const Double3 nose(-0.58, 0.75, -0.27);  // where it points: away to the right
// AddTo lowers the body by this much, so that the rocket turns about its middle and not about its
// foot.
constexpr double middle = 6;             // of the rocket, above its foot

void AddCopy(SceneObject& rocket, const Renderer& shown) {
    SceneObject& piece = rocket.AddChild(shown.object().name);
    piece.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = shown.mesh;
        renderer.materials = shown.materials;
    });
    piece.transform.SetPose(shown.transform().position(), shown.transform().rotation());
    piece.transform.SetLocalScale(shown.transform().scale());
}

// Its foot is at the object's place.
void Fill(SceneObject& body) {
    const FilePath file((Files::Content() / "blueprints/First orbit.json").string());
    // A blueprint that can't be loaded counts as an empty one: the rocket is then there, but has
    // no pieces.
    for (const PartSave& save : JsonWrapper::TryLoad<BuildSave>(file).value_or(BuildSave()).parts) {
        Part& part = save.CreatePart();
        part.object().ForEachBelow<Renderer>([&](const Renderer& renderer) { AddCopy(body, renderer); });
        part.object().DestroyNow();
    }
}
}

SceneObject& ShowcaseRocket::AddTo(Scene& scene) {
    SceneObject &rocket = scene.Add("Rocket"), &body = rocket.AddChild("Body");
    // Filled before it is moved, so that the pieces, being its children, move along with it.
    Fill(body);
    body.transform.SetLocalPosition({0, -middle, 0});
    // The nose is normalized because its length is about 0.99, not 1.
    rocket.transform.SetPose(Screen::IsPortrait() ? uprightPlace : place, FromTo(Double3::up, nose.normalized()));
    return rocket;
}

void ShowcaseRocket::StandOn(SceneObject& ground, const Double3& place) {
    SceneObject& body = ground.AddChild("Rocket");
    Fill(body);
    body.transform.SetLocalPosition(place);
    body.transform.SetLocalScale(Double3::one / LaunchSite::unit);
}
