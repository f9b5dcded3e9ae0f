// Smoke, fire, dust and spray: soft pictures that face the eye, lit by sun, sky and all lamps around them.
#queue 3050
#blend premultiplied
#depth test
#cull off
#property texture _Sheet black
#property vector _Up 0 1 0
#property cube _GroundLUT
#property vector _WorldOffset
#property vector _PlainGround 0.4 0.4 0.4

#vertex
#include "Light.glsl"
struct Sprite {
    vec4 place;   // from the eye; metres in which it fades before solid things
    vec4 across;  // half a width; cell of the sheet
    vec4 up;      // half a height; kind of sprite
    vec4 colour;  // and cover
    vec4 more;    // glow, 1 when it only adds light, 1 when it takes the ground's colour
};
layout(std430) readonly buffer Sprites { Sprite sprites[]; };

out vec2 sheet;
out float away;
flat out vec3 sunWay;  // ways along the sprite's own axes, z towards the eye
flat out vec3 lampWay;
flat out vec3 upWay;
flat out vec3 sunColour;  // lights, with the sprite's colour
flat out vec3 lampColour;
flat out vec3 skyBelow;
flat out vec3 skyAbove;
flat out vec3 glow;
flat out vec4 shape;  // cover, fading, evenness of sunlight, 1 for soft sprites
flat out vec2 through;  // sunlight that comes through towards the eye; 1 when it only adds light

// All lamps as one way and one light
void SumLamps(vec3 place, float size, out vec3 way, out vec3 light) {
    way = vec3(0), light = vec3(0);
    for (int i = 0; i < lightCounts.x; ++i) {
        vec3 to = lamps[i].position.xyz - place;
        float square = dot(to, to) + size * size, part = square * lamps[i].position.w * lamps[i].position.w;
        if (lamps[i].position.w == 0 || part >= 1) continue;
        vec3 towards = to * inversesqrt(square);
        float fade = (1 - part * part) * (1 - part * part) / (1 + 25 * part), edge = lamps[i].direction.w;
        if (edge >= -1) fade *= smoothstep(edge, mix(edge, 1, 0.35), -dot(towards, lamps[i].direction.xyz));
        vec3 shine = lamps[i].light.rgb * fade;
        shine /= 1 + max(shine.r, max(shine.g, shine.b)) / 2;  // right beside a fire, smoke still has a shape
        way += towards * (shine.r + shine.g + shine.b);
        light += shine;
    }
    way = normalize(way + vec3(0, 1e-5, 0));
}

void main() {
    // Eight corners: what is empty in all pictures costs nothing
    const vec2 ring[8] = vec2[](vec2(-1, -0.5), vec2(-0.5, -1), vec2(0.5, -1), vec2(1, -0.5), vec2(1, 0.5), vec2(0.5, 1),
                                vec2(-0.5, 1), vec2(-1, 0.5));
    Sprite sprite = sprites[gl_VertexID / 18];
    int triangle = gl_VertexID % 18 / 3, which = gl_VertexID % 3;
    vec2 corner = ring[which == 0 ? 0 : triangle + which];
    vec3 place = sprite.place.xyz + sprite.across.xyz * corner.x + sprite.up.xyz * corner.y;
    gl_Position = worldToScreen * vec4(place, 1);
    away = dot(place, vec3(worldToView[0].z, worldToView[1].z, worldToView[2].z));
    int cell = int(sprite.across.w), kind = int(sprite.up.w);
    sheet = (vec2(cell & 3, cell >> 2) + 0.5 + corner * (0.5 - 0.5 / 128.0)) * 0.25;

    vec3 x = normalize(sprite.across.xyz), y = normalize(sprite.up.xyz), z = cross(x, y);
    if (kind != 3) {  // clouds look round from everywhere, however thin their picture lies
        z = -normalize(sprite.place.xyz);
        y = normalize(cross(z, x) * sign(dot(cross(z, x), y) + 1e-6));
    } else if (dot(z, sprite.place.xyz) > 0) z = -z;
    mat3 toSprite = transpose(mat3(x, y, z));

    vec3 colour = sprite.colour.rgb;
    if (sprite.more.z > 0) {  // what lies towards (x, y, z) from the planet's middle is found at (-x, -y, z)
        vec3 from = sprite.place.xyz + cameraPosition.xyz + _WorldOffset.xyz;
        vec3 ground = textureLod(_GroundLUT, from * vec3(-1, -1, 1), 0).rgb * 1.75;
        colour *= dot(ground, vec3(1)) > 0.01 ? ground : _PlainGround.rgb;  // black: its pictures are on their way
    }
    vec3 way, light;
    SumLamps(sprite.place.xyz, length(sprite.across.xyz), way, light);
    sunWay = toSprite * sunDirection.xyz;
    lampWay = toSprite * way;
    upWay = toSprite * _Up.xyz;
    sunColour = colour * sunLight.rgb;
    lampColour = colour * light;
    skyBelow = colour * AmbientLight(-_Up.xyz);
    skyAbove = colour * AmbientLight(_Up.xyz);
    glow = colour * sprite.more.x;
    bool soft = kind <= 1;
    shape = vec4(sprite.colour.a, 1 / sprite.place.w, kind == 1 ? 0.5 : kind == 6 ? 1 : 0, soft ? 1 : 0);
    through = vec2(1.2 * pow(max(dot(normalize(sprite.place.xyz), sunDirection.xyz), 0), 6), sprite.more.y);
}

#fragment
#include "ScreenDepth.glsl"
in vec2 sheet;
in float away;
flat in vec3 sunWay;
flat in vec3 lampWay;
flat in vec3 upWay;
flat in vec3 sunColour;
flat in vec3 lampColour;
flat in vec3 skyBelow;
flat in vec3 skyAbove;
flat in vec3 glow;
flat in vec4 shape;
flat in vec2 through;
out vec4 pixel;

void main() {
    vec4 look = textureLod(_Sheet, sheet, 0);
    float before = DistanceOf(texelFetch(screenDepth, ivec2(gl_FragCoord.xy), 0).r) - away;
    float cover = look.a * shape.x * clamp(before * shape.y, 0, 1);
    if (cover < 0.002) discard;
    vec3 n = vec3(look.xy * 2 - 1, 0);
    n.z = sqrt(max(1 - dot(n.xy, n.xy), 0));
    float thickness = look.b;
    float sun = mix(clamp(dot(n, sunWay) * 0.6 + 0.4, 0, 1), 0.72, shape.z);
    float lamp = clamp(dot(n, lampWay) * 0.55 + 0.45, 0, 1);
    vec3 light = mix(skyBelow, skyAbove, dot(n, upWay) * 0.5 + 0.5) +
                 sunColour * (0.85 * sun + through.x * (1 - thickness)) + lampColour * lamp;
    float burns = min(glow.r + glow.g + glow.b, 1);
    vec3 hot = mix(vec3(0.75, 0.26, 0.1), vec3(1.25), smoothstep(0.25, 1, thickness * (0.35 + 0.65 * n.z)));
    vec3 fire = glow * mix(vec3(1), hot, shape.w);
    pixel = vec4((light * (1 - burns) + fire) * cover, cover * mix(1, 0.55, burns) * (1 - through.y));
}
