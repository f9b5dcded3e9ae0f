/*
 * Measures three costs: loading the part library, building a rocket of 100 parts and running one
 * physics pass over its engines and thrusters. BigRocket sets up the scene, the library and an
 * empty rocket once; AddParts and RemoveParts then fill and empty it, so that the set-up stays out
 * of the measured loops.
 */
#include <benchmark/benchmark.h>

#include "engine/frame/Frame.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Scene.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "game/ships/parts/fuel/ResourceManager.h"
#include "game/ships/parts/heat/HeatManager.h"
#include "game/ships/rockets/Rocket.h"

namespace {
void LoadLibrary(benchmark::State& state) {
    // DoNotOptimize keeps the compiler from dropping a result that nobody uses.
    for (auto _ : state) benchmark::DoNotOptimize(PartsLoader::LoadAllParts());
}

// A stack of 100 parts: tanks, thrusters and an engine, four times five
class BigRocket {
public:
    BigRocket() {
        Frame::Reset();
        Scene& scene = Scenes::New("Bench");
        library.LoadAllPartsNow();
        object = &scene.Add("rocket");
        rocket = &object->Add<Rocket>();
        // No loader is at work here, so the rocket's links to its body and managers are set by
        // hand before any part is added.
        rocket->rb = object->Add<RigidBody>();
        rocket->resourceManager = object->Add<ResourceManager>();
        rocket->heatManager = object->Add<HeatManager>();
    }

    void AddParts() {
        const char* const names[] = {"Medium_Tank", "RCS_Tank", "Thruster_Block", "Short_Tank", "Main_Engine"};
        JointGroup group;
        for (int i = 0; i < 100; ++i) {
            // i % 5 walks through the names again and again, which gives 20 parts of each kind.
            Part& part = library.CreatePart(names[i % 5]);
            part.object().SetParent(object, Keep::LocalPose);
            // Runs before the new part is added to the list, so back() is still the part before
            // it. The first part has none, which leaves 99 joints.
            if (i) group.joints.push_back({group.parts.back(), &part, "N:1", "N:0"});
            group.parts.push_back(&part);
        }
        rocket->SetJointGroup(std::move(group));
    }
    void RemoveParts() {
        // Destroys at once, as no frame runs between two passes of the benchmark.
        for (Part* part : rocket->jointGroup.parts) part->object().DestroyNow();
        rocket->SetJointGroup({});
    }

    PartsLoader library;
    SceneObject* object;
    Rocket* rocket;
};

void CreateRocketOf100Parts(benchmark::State& state) {
    BigRocket big;
    for (auto _ : state) {
        big.AddParts();
        // Only the building is timed. The removal is needed so that each pass starts with an empty
        // rocket.
        state.PauseTiming();
        big.RemoveParts();
        state.ResumeTiming();
    }
}

void PhysicsPassOf100Parts(benchmark::State& state) {
    BigRocket big;
    big.AddParts();
    // The flow model and the lists of modules stay the same while the parts do, so they are made
    // once, outside the measured loop.
    big.rocket->resourceManager->BuildFlowModel(*big.rocket);
    const auto engines = big.rocket->GetModules<EngineModule>();
    const auto thrusters = big.rocket->GetModules<RcsModule>();
    for (auto _ : state) {
        // Set anew in each pass, so that an engine switched off in one does not make the next
        // cheaper.
        for (EngineModule* engine : engines) engine->engineOn = true;
        big.rocket->resourceManager->RunFlow(engines, {}, thrusters);
        for (EngineModule* engine : engines) engine->RunFixedUpdate(0.001f, 0);  // never runs dry
        for (RcsModule* block : thrusters) block->RunFixedUpdate(*big.rocket->rb, 0);
    }
}

BENCHMARK(LoadLibrary)->Name("parts/load the library")->Unit(benchmark::kMillisecond);
BENCHMARK(CreateRocketOf100Parts)->Name("parts/create a rocket of 100 parts")->Unit(benchmark::kMillisecond);
BENCHMARK(PhysicsPassOf100Parts)->Name("parts/physics pass of 100 parts")->Unit(benchmark::kMicrosecond);
}
