import QtQuick
import QtQuick3D

// One mesh of the scene. Those with the colours of their mesh share a material.
Model {
    id: item

    property color tint: "white"
    property vector3d glow
    property var own: null

    materials: [own || parent.material]
    onTintChanged: colour()
    onGlowChanged: colour()

    function colour(): void {
        if (!own) own = (parent.tinted || tinted).createObject(item);
        own.baseColor = tint;
        if (own.emissiveFactor !== undefined) own.emissiveFactor = glow; // not every world has it
        own.alphaMode = tint.a < 1 ? PrincipledMaterial.Blend : PrincipledMaterial.Default;
    }

    readonly property Component tinted: Component {
        PrincipledMaterial {
            roughness: 1
            specularAmount: 0
        }
    }
}
