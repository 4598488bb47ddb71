VARYING vec4 paint;

void MAIN()
{
    paint = COLOR;
    COLOR = vec4(1.0); // some versions of Qt would paint the mesh with it once more
}
