// The ground around the launch site as it is seen, until that of the whole planet is drawn. It follows the planet's
// heights.
#pragma once

class Planet;
class SceneObject;

struct LaunchLand {
    static SceneObject& AddTo(SceneObject& site, const Planet& planet);
};
