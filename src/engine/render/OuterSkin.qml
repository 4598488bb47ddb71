import QtQuick
import QtQuick3D

// Lets the player see through a body that fades, but not into it: drawn before the body's colours, and without any
// of its own, it leaves only what is nearest of them.
Model {
    id: skin

    required property Model body // its parent
    // So many cells farther than the body it seems to be: it is drawn before all limbs, but after other bodies behind.
    property real lead: 1

    geometry: body.geometry
    instancing: body.instancing
    // What is clear is drawn from far to near, and the square of a bias counts as distance.
    depthBias: -Math.sqrt(body.depthBias * body.depthBias - lead)
    castsShadows: false

    // Of the body's own kind: the same shader puts both at the same depth, and is there already.
    Component.onCompleted: materials = [(body.parent.tinted || plain).createObject(skin, {
        baseColor: "#00ffffff",
        alphaMode: PrincipledMaterial.Blend,
        depthDrawMode: Material.AlwaysDepthDraw
    })]

    readonly property Component plain: Component {
        PrincipledMaterial {
            roughness: 1
            specularAmount: 0
        }
    }
}
