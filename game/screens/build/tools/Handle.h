// What the player grabs in the building bay: shapes of one colour, drawn over everything.
#pragma once

#include <string>

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace Handle {
SceneObject& Add(SceneObject& parent, const std::string& shape, const Colour& colour);

// Grabbing, on the screen in pixels
Vector2 PixelOf(const Double3& place);                    // in the bay
float Reach();                                            // how far from a handle a press still takes it
float InverseLerp(Vector2 from, Vector2 to, Vector2 at);  // where `at` falls on the line: 0 at its start, 1 at its end
float DistanceTo(Vector2 from, Vector2 to, Vector2 at);   // from the line between both

float Pulse();                     // 0.85 to 1.25 and back, in four thirds of a second
double Steps(double value);        // the nearest whole number, halves to the even one
void PlayDragSound(double& last);  // at most every 0.03 s
}
