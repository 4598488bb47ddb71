import QtQuick
import QtQuick3D

// One mesh of the scene. Those with the colours of their mesh share a material.
Model {
    id: item

    // These stay as it is made with them: the renderer never forgets in what manner it has drawn something.
    property bool isTinted: false
    property bool isClear: false
    property bool isFaded: false // to let the player see what stands behind
    property bool shinesThrough: false

    property color tint: "white"
    property vector3d glow
    property var own: null

    materials: [own || parent.material]
    depthBias: isFaded ? -100 : 0 // after all else that is clear, which its skin would hide
    onTintChanged: if (own) own.baseColor = tint
    onGlowChanged: if (own && own.emissiveFactor !== undefined) own.emissiveFactor = glow // not every world has it

    Component.onCompleted: {
        if (isTinted) {
            const alphaMode = isClear ? PrincipledMaterial.Blend : PrincipledMaterial.Default;
            own = (parent.tinted || tinted).createObject(item, { alphaMode: alphaMode });
        }
        if (shinesThrough) _shine = shine.createObject(parent);
        if (isFaded) skin.createObject(item);
    }

    readonly property Component skin: Component { OuterSkin { body: item } }

    // It is seen through whatever stands before it: a copy that is nearer to the eye covers the same pixels.
    // That holds without perspective, where the world tells what nearer is.
    property Model _shine: null
    Component.onDestruction: if (_shine) _shine.destroy()

    readonly property Component shine: Component {
        Model {
            visible: item.visible
            geometry: item.geometry
            position: item.position.plus(item.parent.nearer)
            rotation: item.rotation
            scale: item.scale
            castsShadows: false
            receivesShadows: false
            materials: [item.own || item.parent.material]
        }
    }
    readonly property Component tinted: Component {
        PrincipledMaterial {
            roughness: 1
            specularAmount: 0
        }
    }
}
