// Which samples of this pixel something covers that is only partly there, in an even pattern.
int SamplesOf(float part) {
    ivec2 a = ivec2(gl_FragCoord.xy), b = ivec2(a.x ^ a.y, a.y);
    float grain = ((b.x & 1) * 8 + (b.y & 1) * 4 + (b.x & 2) + (b.y >> 1 & 1) + 0.5) / 16;
    int samples = 0;
    for (int i = 0; i < gl_NumSamples; ++i) samples |= int(part > (i + grain) / gl_NumSamples) << i;
    return samples;
}
