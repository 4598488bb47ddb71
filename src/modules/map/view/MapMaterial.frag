VARYING vec4 paint;

// From 0 to 1: how much a house is in the way, at the camera itself or before the player.
float Hindrance()
{
    if (VAR_WORLD_POSITION.y < low) return 0.0;
    vec3 way = VAR_WORLD_POSITION - CAMERA_POSITION;
    float far = length(way);
    float aside = length(way - towardsPlayer * dot(way, towardsPlayer));
    float before = smoothstep(5.0, 8.0, (sight - far) / low) * (1.0 - smoothstep(2.5, 4.5, aside / low));
    return max(before * 0.8, 1.0 - smoothstep(8.0, 10.0, far / low));
}

void MAIN()
{
    float noise = fract(52.9829189 * fract(dot(floor(FRAGCOORD.xy), vec2(0.06711056, 0.00583715))));
    if (noise < Hindrance()) discard;

    // What is see-through fades with its alpha; else that is a glow, which needs no light.
    float glow = baseColor.a < 1.0 ? 0.0 : 1.0 - paint.a;
    BASE_COLOR = vec4(baseColor.rgb * (1.0 - glow), baseColor.a); // times that of the mesh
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
