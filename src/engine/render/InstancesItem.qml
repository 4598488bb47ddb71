import QtQuick
import QtQuick3D

// All instances of one mesh that are drawn in the same way.
Model {
    id: item

    property bool isClear: false
    property bool isGlowing: false

    visible: false
    materials: isGlowing && parent.glowing ? parent.glowing : isClear ? parent.clear || clear : parent.material

    readonly property PrincipledMaterial clear: PrincipledMaterial {
        roughness: 1
        specularAmount: 0
        alphaMode: PrincipledMaterial.Blend
    }
}
