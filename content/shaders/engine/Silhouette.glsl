// One plain colour over the whole shape of a thing, whatever stands before it.
#property colour _Color
#depth off
#cull off
#fragment
out vec4 pixel;
void main() { pixel = vec4(_Color.rgb, 1); }
