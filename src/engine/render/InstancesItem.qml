import QtQuick
import QtQuick3D

// All instances of one mesh that are drawn in the same way.
Model {
    id: item

    property bool isClear: false
    property bool isFaded: false // to let the player see what stands behind
    property bool isGlowing: false

    visible: false
    materials: isGlowing && parent.glowing ? parent.glowing : isClear ? parent.clear || clear : parent.material
    depthBias: isFaded ? -100 : 0 // after all else that is clear, which its skin would hide
    Component.onCompleted: if (isFaded) skin.createObject(item)

    // Before the limbs of all bodies: what draws many at once has no place of its own among what is clear.
    readonly property Component skin: Component { OuterSkin { body: item; lead: 1000 } }
    readonly property PrincipledMaterial clear: PrincipledMaterial {
        roughness: 1
        specularAmount: 0
        alphaMode: PrincipledMaterial.Blend
    }
}
