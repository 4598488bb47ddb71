import QtQuick
import QtQuick3D

// One mesh of the scene. Those with the colours of their mesh share a material.
Model {
    id: item

    property color tint: "white"
    property vector3d glow
    property var own: null
    // What has been see-through never shows as solid again, so there are two.
    property var _solid: null
    property var _clear: null

    materials: [own || parent.material]
    onTintChanged: colour()
    onGlowChanged: colour()

    function colour(): void {
        if (tint.a < 1)
            own = _clear = _clear || make(PrincipledMaterial.Blend);
        else if (!Qt.colorEqual(tint, "white") || glow.length() > 0)
            own = _solid = _solid || make(PrincipledMaterial.Default);
        else
            own = null;
        if (!own) return;
        own.baseColor = tint;
        if (own.emissiveFactor !== undefined) own.emissiveFactor = glow; // not every world has it
    }
    function make(alphaMode: int): var {
        return (parent.tinted || tinted).createObject(item, { alphaMode: alphaMode });
    }

    // It is seen through whatever stands before it: a copy that is nearer to the eye covers the same pixels.
    // That holds without perspective, where the world tells what nearer is.
    property bool shinesThrough: false
    property Model _shine: null // stays: the renderer never forgets one

    onShinesThroughChanged: if (shinesThrough && !_shine && parent.nearer) _shine = shine.createObject(parent)
    Component.onDestruction: if (_shine) _shine.destroy()

    readonly property Component shine: Component {
        Model {
            visible: item.visible && item.shinesThrough
            geometry: item.geometry
            position: item.shinesThrough ? item.position.plus(item.parent.nearer) : Qt.vector3d(0, 0, 0)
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
