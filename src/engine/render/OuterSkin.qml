import QtQuick
import QtQuick3D

// Lets the player see through a body that fades, but not into it: drawn before the body's colours, and without any
// of its own, it leaves only what is nearest of them.
Model {
    id: skin

    required property Model body // its parent

    geometry: body.geometry
    // What is clear is drawn from far to near, and the square of a bias counts as distance. So this seems to stand a
    // cell farther away than the body: it is drawn before all limbs, but after other bodies behind.
    depthBias: -Math.sqrt(body.depthBias * body.depthBias - 1)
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
