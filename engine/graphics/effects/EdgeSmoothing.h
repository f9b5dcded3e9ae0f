// Rounds off the stairs along edges of a finished picture, for machines on which it costs too much
// to draw every pixel several times.
#pragma once

class RenderTexture;

void SmoothEdges(const RenderTexture& picture);
