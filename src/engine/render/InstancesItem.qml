import QtQuick
import QtQuick3D

// All instances of one mesh. Those that are see-through form an item of their own.
Model {
    id: item

    property bool isClear: false

    castsShadows: false
    visible: false
    materials: isClear ? clear : parent.material

    readonly property PrincipledMaterial clear: PrincipledMaterial {
        roughness: 1
        specularAmount: 0
        alphaMode: PrincipledMaterial.Blend
    }
}
