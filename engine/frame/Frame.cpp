/*
 * Runs a frame in a fixed order: clocks, input and queued work, then the physics steps that are
 * due, frame callbacks, animation, late callbacks, layout and drawing. Physics time that does not
 * fill a whole step is carried to the next frame in Clock::sinceStep. Services are optional, and
 * an exception from one is logged so that the rest of the frame still runs.
 */
#include "engine/frame/Frame.h"

#include "engine/frame/Clock.h"
#include "engine/log/Log.h"
#include "engine/scene/Callbacks.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/Task.h"

Frame::Services Frame::services;
std::vector<std::function<bool()>> Frame::quitHandlers;
std::vector<std::function<void()>> Frame::quitNotices;

namespace {
void Call(const std::function<void()>& service, const char* name) {
    if (!service) return;
    try {
        service();
    } catch (const std::exception& error) { Log::Exception(error, name); }
}

void AdvanceClocks(double seconds) {
    ++Clock::frame;
    Clock::unscaledFrameStep = seconds;
    Clock::unscaledTime += seconds;
    // The limit grows with time scales above 1 but does not shrink below 0.1. A frame of 0.5 s
    // counts as 0.1 at scale 1 and as 0.2 at scale 2; the unscaled clock gets the full 0.5.
    Clock::frameStep =
        std::min(seconds * Clock::timeScale, std::max(Clock::longestFrame, Clock::longestFrame * Clock::timeScale));
    Clock::time += Clock::frameStep;
}
}

void Frame::Run(double seconds) {
    AdvanceClocks(seconds);
    Call(services.readInput, "input");
    Call(Tasks::RunMainThreadQueue, "main-thread queue");
    Call(services.reportReadBacks, "read-back");
    Scenes::AdvanceLoads();

    RunPhysicsSteps();

    Callbacks::Run(CallbackKind::Frame);
    Tasks::RunDue(Tasks::Moment::NextFrame);
    Call(services.animate, "animation");
    Callbacks::Run(CallbackKind::LateFrame);
    Scenes::FinishLoads();
    EndMarked();

    Call(services.layOut, "layout");
    if (drawing) Call(services.draw, "drawing");
    Tasks::RunDue(Tasks::Moment::EndOfFrame);
}

void Frame::RunPhysicsSteps() {
    // Held frames add nothing to the time owed, so letting go is not followed by a burst of steps.
    if (physicsHolds > 0) return;
    double& owed = Clock::sinceStep;
    owed += Clock::frameStep;
    // A hair of slack, so that 0.02 s of frames really are one step.
    for (; owed >= Clock::stepLength - 1e-9 && physicsHolds == 0; owed -= Clock::stepLength) {
        // With 0.05 s owed, two steps run and 0.01 stays. A step's time is taken off after its
        // body, so callbacks still see it in sinceStep. A hold taken in here lets this step finish
        // and stops the next.
        Callbacks::Run(CallbackKind::PhysicsStep);
        Call(services.moveBodies, "bodies");
        Call(services.reportContacts, "contacts");
        Tasks::RunDue(Tasks::Moment::PhysicsStep);
        EndMarked();
    }
}

void Frame::EndMarked() {
    Sweep::Run();
    Tasks::StopOrphans();
}

bool Frame::AskToQuit() {
    // The first refusal ends the asking: later handlers are not called and no notice goes out.
    for (const auto& agrees : quitHandlers)
        if (!agrees()) return false;
    // Set before the notices, so that they already see it.
    quitting = true;
    for (const auto& notice : quitNotices) notice();
    return true;
}

void Frame::Reset() {
    // Scenes and tasks end while the services are still in their places.
    Scenes::Clear();
    Tasks::StopAll();
    services = {};
    quitHandlers.clear();
    quitNotices.clear();
    quitting = false;
    physicsHolds = 0;
    drawing = true;
    Clock::sinceStep = Clock::time = Clock::frameStep = Clock::unscaledTime = Clock::unscaledFrameStep = 0;
    Clock::timeScale = 1;
    // It counts on instead of returning to 0: ExtraDraw compares frame numbers, and a repeated one
    // would make old drawings look current.
    ++Clock::frame;  // whatever was noted for one frame is over
}
