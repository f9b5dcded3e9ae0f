// A star on a square that faces the eye: its glowing disc, or the glow around it that lies in the eye.
#keywords FLARE
#queue transparent
#blend add
#depth test
#cull off
#property colour _EmissionColor #FFFFFF
#property colour _Color #FFFFFF
#property float _LightIntensity 1
#property float _Size 5
#property float _Wide 0

#vertex
out vec2 place;
void main() {
    place = vertexPosition.xy * 2;
    gl_Position = worldToScreen * vec4(ObjectToWorld(vertexPosition), 1);
}

#fragment
in vec2 place;
out vec4 pixel;

void main() {
    float away = length(place) * _Size, edge = 1 - smoothstep(0.8, 1, length(place));  // in radii of the star
#ifdef FLARE
    float glow = mix(exp(-max(away - 1, 0) * 1.1), 1.6 * exp(-away * 0.33) + 0.3 * exp(-away * 0.08), _Wide);
    pixel = vec4(_Color.rgb * (_LightIntensity * glow * edge), 1);
#else
    float disc = smoothstep(1.04, 0.96, away), rim = sqrt(max(1 - away * away, 0));
    pixel = vec4(_EmissionColor.rgb * (disc * (0.7 + 0.3 * rim)), 1);
#endif
}
