// The cameras of a flight somewhere in the real solar system, without a rocket.
#pragma once

#include "engine/files/Files.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/environment/PlanetHolder.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"
#include "tests/engine/graphics/TestPicture.h"

// Sets up a world view, its cameras and an environment around the planets on disk, and puts the
// eye wherever a test asks. The constructor needs its order: the planetarium becomes the main one
// and the world view exists before Place uses them, and Place comes before the environment is
// created. The destructor resets the frame while the planetarium still lives, then clears the
// global pointer to it.
class SpaceTest : public PictureTest {
protected:
    SpaceTest() {
        camera.object().SetActive(false);
        Planetarium::main = &planetarium;
        scene.Add("View").Add<WorldView>();
        cameras = WorldCameras::AddTo(scene);
        environment = scene.Add("Environment").Add<WorldEnvironment>();
        Place(0, 0);
        environment->CreateEnvironment(*cameras->worldCamera->cam, *cameras->scaledWorldCamera);
    }
    ~SpaceTest() override {
        Frame::Reset();
        Planetarium::main = nullptr;
    }

    void Place(double worldTime, double height) { Place(worldTime, height, earth, {0.1, 0, -1}); }
    // Up needs no unit length, since it is normalised here. Above 5000 the location is made
    // relative to the target: a height of 20 stays as given, 120000 is converted.
    void Place(double worldTime, double height, Planet& planet, const Double3& up) {
        time.worldTime = worldTime;
        planetarium.UpdatePlanetLocations(worldTime);
        Location view{worldTime, &planet, true, up.normalized() * (planet.radius + height), {}};
        WorldView::main->SetViewLocation(height > 5000 ? view.ToTargetRelative(false) : view);
        const Double3 here = WorldView::main->viewLocation.pos, north = Double3::Cross(here, Double3::up);
        cameras->worldCamera->cam->transform().SetPose(WorldView::FromPlanet_Pos(here),
                                                       LookRotation(north - here.normalized() * 0.2, here));
    }

    // Declared before earth, which refers into it.
    Planetarium planetarium{Files::Content() / "planets"};
    Planet& earth = planetarium.GetPlanet("Earth");
    TimewarpManager time;
    Ref<WorldCameras> cameras;
    Ref<WorldEnvironment> environment;
};
