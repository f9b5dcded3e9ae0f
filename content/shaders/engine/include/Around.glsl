// The mean of four places around one: enough to make a picture half as large, or soft.
vec4 Around(sampler2D picture, vec2 coordinates, vec2 reach) {
    return (texture(picture, coordinates - reach) + texture(picture, coordinates + reach * vec2(1, -1)) +
            texture(picture, coordinates + reach * vec2(-1, 1)) + texture(picture, coordinates + reach)) / 4;
}
