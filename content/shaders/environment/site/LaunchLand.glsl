// The coast around the launch site: the land of the planet with its hills, sand and a line of foam.
// The sea belongs to the planet, and so does all of it seen from above the clouds.
#queue cutout
#property float _PlanetRadius 318550
#property float _LandSeen 1
#include "Noise.glsl"
#include "PlanetGround.glsl"
#include "GroundLight.glsl"
#include "ShapeSurface.glsl"

void main() {
    vec2 place = shapePosition.xz;
    float height = shapePosition.y + dot(place, place) / (2 * _PlanetRadius), away = length(place);
    float wave = Noise(place / 25 + clockTime.x * 0.15) * 0.5 + 0.25 * sin(clockTime.x * 0.5);
    if (height < 0.1 * wave - 0.25 || Random(gl_FragCoord.xy) >= _LandSeen) discard;

    vec3 ground = normalize(vec3(place, -_PlanetRadius));
    vec3 paint = LandPaint(ground, _PlanetRadius, length(worldPosition));
    paint *= 1 - 0.3 * smoothstep(20, 90, height) * smoothstep(3000, 800, length(worldPosition));
    float coast = smoothstep(3000, 2000, away);
    paint = mix(paint, vec3(0.58, 0.50, 0.33), smoothstep(3.2, 1.8, height + 0.6 * wave) * coast);
    paint = mix(paint, vec3(0.75, 0.76, 0.74), smoothstep(0.3, 0.05, height - 0.1 * wave) * coast);
    vec3 up = normalize(worldPosition + cameraPosition.xyz - planetCentre.xyz);
    Surface surface = Surface(worldPosition, normalize(worldNormal), paint, 0, 0);
    float sunHeight = dot(up, dirToSun.xyz);
    vec3 ambient = mix(AmbientLight(surface.normal), Skylight(sunHeight, 1), smoothstep(1500, 9000, away));
    Fade(LitBy(Sunlight(sunHeight) * sunShare, ambient, surface, surfaceLayer, ShadeHere(DistanceOf(gl_FragCoord.z), surface.normal)));
}
