import QtQuick
import QtQuick3D

// The colours of the mesh, in light and fog.
CustomMaterial {
    property var scene
    property color baseColor: "white"
    property vector3d emissiveFactor // of its colours that shine by themselves
    property int alphaMode: PrincipledMaterial.Default
    property color fogColor: scene.fog
    property real fogDensity: scene.fogDensity / scene.shrink
    property real parcelWidth: 7.6437 * scene.shrink

    shadingMode: CustomMaterial.Shaded
    vertexShader: "MapMaterial.vert"
    fragmentShader: "MapMaterial.frag"
    sourceBlend: alphaMode === PrincipledMaterial.Blend ? CustomMaterial.One : CustomMaterial.NoBlend
    destinationBlend: alphaMode === PrincipledMaterial.Blend ? CustomMaterial.OneMinusSrcAlpha : CustomMaterial.NoBlend
}
