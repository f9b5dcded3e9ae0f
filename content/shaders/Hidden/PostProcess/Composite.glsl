// Adds the glow and grades the picture: from light without limit to what a screen can show.
#keywords BLOOM_ON GRADE_ON TONEMAP_ACES CONTRAST_ON GAMMA_ON
#property texture _MainTex
#property texture _BloomTex black
#property float _BloomIntensity 0.8
#property colour _BloomTint #FFFFFF
#property float _Exposure 1
#property float _Contrast 1
#property float _Saturation 1
#property float _Gamma 1
#property colour _ColorFilter #FFFFFF
#depth off
#include "FullScreen.glsl"
#include "Film.glsl"

// Less than the eye sees, enough that soft gradients don't fall into steps.
float Grain() { return fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) - 0.5; }

void main() {
    vec4 seen = texture(_MainTex, coordinates);
    vec3 light = seen.rgb;
#ifdef BLOOM_ON
    light += texture(_BloomTex, coordinates).rgb * _BloomTint.rgb * _BloomIntensity;
#endif
#ifdef GRADE_ON
    light *= _Exposure * _ColorFilter.rgb;
#ifdef TONEMAP_ACES
    light = Film(light);
#endif
#ifdef CONTRAST_ON
    light = pow(max(light, 0) / 0.18, vec3(_Contrast)) * 0.18;
#endif
    light = max(mix(vec3(dot(light, vec3(0.2126, 0.7152, 0.0722))), light, _Saturation), 0);
#ifdef GAMMA_ON
    light = pow(light, vec3(1 / _Gamma));
#endif
#endif
    pixel = vec4(light + Grain() * (0.002 + 0.01 * light), seen.a);
}
