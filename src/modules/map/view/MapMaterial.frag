VARYING vec4 paint;

// The parcels, as the chequer of a base: 1 on every second one, -1 between, and 0 where nobody could tell.
float chequer()
{
    vec2 place = VAR_WORLD_POSITION.xz / parcelWidth;
    vec2 wave = abs(fract(place * 0.5 + 0.25) - 0.5) - 0.25;
    vec2 side = clamp(wave * 2.0 / max(fwidth(place), 0.001), -1.0, 1.0);
    return -side.x * side.y;
}

void MAIN()
{
    // What is see-through fades with its alpha; else that is a glow, which needs no light. Lawns have more.
    float glow = baseColor.a < 1.0 ? 0.0 : max(1.0 - paint.a, 0.0);
    float light = 1.0 - glow;
    if (paint.a > 1.5) light += 0.05 * chequer();
    BASE_COLOR = vec4(baseColor.rgb * light, baseColor.a) * paint;
    EMISSIVE_COLOR = paint.rgb * (baseColor.rgb * glow + emissiveFactor);
    METALNESS = 0.0;
    ROUGHNESS = 1.0;
    SPECULAR_AMOUNT = 0.0;
}

void POST_PROCESS()
{
    float depth = fogDensity * distance(CAMERA_POSITION, VAR_WORLD_POSITION);
    COLOR_SUM.rgb = mix(fogColor.rgb, COLOR_SUM.rgb, exp(-depth * depth * depth));
    COLOR_SUM.a = baseColor.a < 1.0 ? baseColor.a * paint.a : 1.0;
    COLOR_SUM.rgb *= pow(COLOR_SUM.a, 2.2); // its share, once the sum has become a colour of the screen
}
