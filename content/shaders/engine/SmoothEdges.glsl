// Rounds off the stairs along edges of a finished picture: cheaper than drawing every pixel several times.
// Follows each edge to both of its ends; how far away they are tells how much of the other side belongs in here.
#property texture _MainTex
#depth off
#include "FullScreen.glsl"

float Brightness(vec3 colour) { return dot(colour, vec3(0.3, 0.59, 0.11)); }
float At(vec2 place) { return Brightness(textureLod(_MainTex, place, 0).rgb); }

// Steps until the edge ends, and whether it ends on our own side of it. Looks 1, 2, 4, 7 and 12 steps away at most.
vec2 FollowTo(vec2 place, vec2 way, float edge, float contrast, int looks) {
    float steps = 0, difference = 0;
    vec2 jump = vec2(1, 0);
    for (int i = 0; i < looks; ++i) {
        steps += jump.x;
        jump = vec2(jump.x + jump.y, jump.x);
        difference = At(place + way * steps) - edge;
        if (abs(difference) >= contrast) break;
    }
    return vec2(steps, difference);
}

void main() {
    vec2 pixelSize = 1.0 / textureSize(_MainTex, 0), right1 = vec2(pixelSize.x, 0), up1 = vec2(0, pixelSize.y);
    float middle = At(coordinates), right = At(coordinates + right1), left = At(coordinates - right1);
    float above = At(coordinates + up1), below = At(coordinates - up1);
    float brightest = max(max(max(right, left), max(above, below)), middle);
    float contrast = brightest - min(min(min(right, left), min(above, below)), middle);
    // Where processors draw, only loops end early: most of the picture has no edges to follow.
    int looks = contrast < max(0.04, brightest * 0.1) ? 0 : 5;
    if (looks == 0) discard;

    bool lies = abs(above + below - 2 * middle) > abs(left + right - 2 * middle);  // or stands
    vec2 across = lies ? vec2(0, pixelSize.y) : vec2(pixelSize.x, 0), along = pixelSize - across;
    float one = lies ? above : right, other = lies ? below : left;
    float side = abs(one - middle) > abs(other - middle) ? 1 : -1, beyond = side > 0 ? one : other;

    vec2 edge = coordinates + across * (0.5 * side);
    float level = (middle + beyond) / 2, enough = abs(middle - beyond) / 4;
    vec2 forth = FollowTo(edge, along, level, enough, looks), back = FollowTo(edge, -along, level, enough, looks);
    vec2 nearer = forth.x < back.x ? forth : back;
    bool endsHere = (nearer.y < 0) != (middle < level);  // else the stair belongs to the neighbour
    float shift = endsHere ? 0.5 - nearer.x / (forth.x + back.x) : 0;
    float lonely = abs((right + left + above + below) / 4 - middle) / max(contrast, 0.001);
    shift = max(shift, 0.5 * smoothstep(0, 1, lonely) * smoothstep(0, 1, lonely));
    pixel = textureLod(_MainTex, coordinates + across * (side * shift), 0);
}
