VARYING vec4 paint;

void MAIN()
{
    paint = COLOR;
}
