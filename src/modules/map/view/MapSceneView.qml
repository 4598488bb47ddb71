import QtQuick
import QtQuick3D

// The world of the map: seen from a height, it ends in fog.
View3D {
    id: view

    property real shrink: 1 // how much smaller than the scene everything is drawn
    property real reach: 700
    property real fieldOfView: 50
    property vector3d cameraPosition
    property quaternion cameraRotation
    property color sky
    property color fog
    property real fogDensity
    property color light
    property quaternion lightRotation
    property color ambient
    property bool hasShadowMap: false
    readonly property Node world: world

    anchors.fill: parent
    camera: camera

    environment: SceneEnvironment {
        backgroundMode: SceneEnvironment.Color
        clearColor: view.sky
        antialiasingMode: SceneEnvironment.MSAA
        antialiasingQuality: SceneEnvironment.High
    }
    PerspectiveCamera {
        id: camera

        position: view.cameraPosition.times(view.shrink)
        rotation: view.cameraRotation
        fieldOfView: view.fieldOfView
        clipNear: 8 * view.shrink
        clipFar: view.reach * view.shrink
        // Not culled: the bounds of instances are those of their mesh at the scene's origin.
    }
    SceneLight {
        rotation: view.lightRotation
        color: view.light
        ambientColor: view.ambient
        castsShadow: view.hasShadowMap // not above the map: patches on the ground look the same from there
        shadowFactor: 40
        shadowMapQuality: Light.ShadowMapQualityMedium
        shadowMapFar: 250 * view.shrink
        shadowBias: 0.0005
    }
    Node {
        id: world

        scale: Qt.vector3d(view.shrink, view.shrink, view.shrink)

        readonly property MapMaterial material: MapMaterial { scene: view }
        // Of what is see-through, or fades, by the colours of its instances.
        readonly property MapMaterial clear: MapMaterial {
            scene: view
            baseColor: Qt.rgba(1, 1, 1, 0.999)
            alphaMode: PrincipledMaterial.Blend
        }
        readonly property MapMaterial glowing: MapMaterial {
            scene: view
            baseColor: Qt.rgba(1, 1, 1, 0.999)
            emissiveFactor: Qt.vector3d(1, 1, 1)
            alphaMode: PrincipledMaterial.Blend
        }
        readonly property Component tinted: Component {
            MapMaterial { scene: view }
        }
    }
}
