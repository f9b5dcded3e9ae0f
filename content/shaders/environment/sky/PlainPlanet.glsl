// Ground, sea and clouds without any of their beauty: tells whose fault it is that something is slow or wrong.
#queue transparent
#blend alpha
#depth test
#cull off
#property colour _Color #8899AA
#fragment
out vec4 pixel;
void main() { pixel = vec4(_Color.rgb * 0.5, 0.4); }
