/*
 * Builds a planted flag from a scene object, a place and a model, and keeps it in the world's list
 * of flags while it is enabled. One WorldLocation serves both the player side and the
 * StaticObject, so the two can't disagree about where it stands.
 */
#include "game/ships/players/Flag.h"

#include "engine/scene/Scene.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/world/WorldView.h"
#include "game/space/world/places/StaticObject.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(Flag)

Flag& Flag::New() {
    SceneObject& object = WorldView::main->object().scene().Add("Flag");
    // Inactive until the references below are set, so that OnEnabled doesn't enter a half-built
    // flag in the list.
    object.SetActive(false);
    Flag& made = object.Add<Flag>();
    made.location = object.Add<WorldLocation>();
    made.staticObject = object.Add<StaticObject>();
    made.staticObject->location = made.location;
    made.staticObject->holder = object.AddChild("Holder");
    AddShape(*made.staticObject->holder, Shapes::Get("Flag"));
    object.SetActive(true);
    return made;
}

void Flag::OnEnabled() {
    if (WorldSimulation::main) WorldSimulation::main->Add(*this);
}
void Flag::OnDisabled() {
    if (WorldSimulation::main) WorldSimulation::main->Remove(*this);
}

void Flag::Leave(Crew) { object().Destroy(); }
std::string Flag::DisplayName() const { return Loc::Flag(); }
SceneObject* Flag::GetControlTransform() const { return staticObject->holder.get(); }
bool Flag::IsLoaded() const { return staticObject && staticObject->holder && staticObject->holder->IsActive(); }

const Trajectory& Flag::GetTrajectory() {
    // Made anew from the present place at each call. It is kept in a member because a reference
    // goes out, and the next call overwrites it.
    standing = Trajectory(location->Value());
    return standing;
}
