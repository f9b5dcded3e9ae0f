// An astronaut's figure alone: it moves as its animator says, without a body or a world.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"
#include "game/ships/astronauts/figure/AstronautDesign.h"
#include "game/ships/astronauts/figure/AstronautFigure.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"
#include "tests/engine/TestScene.h"

class FigureTest : public SceneTest {
protected:
    FigureTest() {
        Physics::Start();
        Animator::Start();
        RunFrames(1);
    }
    Double3 PlaceOf(const char* bone) { return AstronautFigure::FindBone(model, bone)->transform.position(); }

    AstronautSuitModel& model = AstronautFigure::AddTo(scene.Add("astronaut"), true);
    AstronautAnimator& moves = *model.object().Get<AstronautAnimator>();
};
