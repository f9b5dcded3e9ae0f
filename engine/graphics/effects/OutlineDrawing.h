// Puts the outlines that a camera sees into its finished picture.
#pragma once

class Camera;
class RenderTexture;

void DrawOutlines(const Camera& camera, const RenderTexture& picture);
