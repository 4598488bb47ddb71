VARYING vec4 paint;

void MAIN()
{
    // What is see-through fades with its alpha; else that is a glow, which needs no light.
    float glow = baseColor.a < 1.0 ? 0.0 : 1.0 - paint.a;
    BASE_COLOR = vec4(baseColor.rgb * (1.0 - glow), baseColor.a) * paint;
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
