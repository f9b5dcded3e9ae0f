// Lines of the map, from LineDrawer. Dashes and dots are equally long on the screen, however near the line is.
#keywords DASHED DOTTED
#queue 3020
#blend alpha
#depth test
#cull off

#fragment
in vec3 worldPosition;
in vec3 worldNormal;
in vec4 surfaceColour;
in vec2 surfaceCoordinates;
out vec4 pixel;

// Seen end on, a pattern would flicker: there it becomes its mean.
float Calm(float pattern, float share, float period, float step) {
    return mix(pattern, share, smoothstep(0.25, 0.6, step / period));
}

void main() {
    float along = surfaceCoordinates.x, across = abs(surfaceCoordinates.y * 2 - 1), step = max(fwidth(along), 1e-6);
    float shown = clamp((1 - across) / max(fwidth(surfaceCoordinates.y) * 2, 1e-6) + 0.15, 0, 1);
#ifdef DASHED
    const float period = 0.030, dash = 0.62;
    float middle = abs(fract(along / period) - 0.5) * period;
    shown *= Calm(clamp((dash * period * 0.5 - middle) / step + 0.5, 0, 1), dash, period, step);
#elif defined(DOTTED)
    const float period = 0.013, radius = 0.0024;
    vec2 place = vec2((fract(along / period) - 0.5) * period, across * radius);
    shown = Calm(clamp((radius - length(place)) / step + 0.5, 0, 1), 0.3, period, step);
#endif
    pixel = vec4(surfaceColour.rgb, min(surfaceColour.a * 1.6, 1) * shown);  // thin lines need more to be seen
}
