// The tints of all biomes, four each, for GroundColour.glsl. The corners hand them over: see SteadyAir.glsl.
#property vector[24] _BiomeTints
#ifdef CARD
#define tints _BiomeTints
#elif defined(VERTEX)
flat out vec3 tints[24];
void HandOverTints() {
    for (int i = 0; i < 24; ++i) tints[i] = _BiomeTints[i].rgb;
}
#define HAND_OVER HandOverTints();
#else
flat in vec3 tints[24];
#endif
