import QtQuick
import QtQuick3D

// The world of the map: seen from a height, it ends in fog.
View3D {
    id: view

    property real shrink: 1 // how much smaller than the scene everything is drawn
    property real fieldOfView: 50
    property vector3d cameraPosition
    property quaternion cameraRotation
    property color sky
    property color fog
    property real fogDensity
    property color light
    property quaternion lightRotation
    property color ambient
    readonly property Node world: world
    // The player, whom it looks at from above: nothing may stand before them. It is 0 while it looks at
    // something else.
    readonly property vector3d direction: cameraRotation.times(Qt.vector3d(0, 0, -1))
    readonly property real sight: direction.y < -0.3 ? cameraPosition.y / -direction.y : 0
    readonly property vector3d towardsPlayer: direction.times(sight).plus(Qt.vector3d(0, 4, 0)).normalized()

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
        clipFar: 700 * view.shrink
        // Not culled: the bounds of instances are those of their mesh at the scene's origin.
    }
    DirectionalLight {
        rotation: view.lightRotation
        color: view.light
        ambientColor: view.ambient
        castsShadow: true // of what moves; the town has its own
        shadowFactor: 40
        shadowMapQuality: Light.ShadowMapQualityMedium
        shadowMapFar: 250 * view.shrink
        shadowBias: 0.0005
    }
    Node {
        id: world

        scale: Qt.vector3d(view.shrink, view.shrink, view.shrink)

        readonly property MapMaterial material: MapMaterial { scene: view }
        readonly property Component tinted: Component {
            MapMaterial { scene: view }
        }
    }
}
