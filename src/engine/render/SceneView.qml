import QtQuick
import QtQuick3D

// The three-dimensional world behind the screens. SceneMirror fills it.
View3D {
    id: view

    property real pixelsPerUnit: 40
    property real shrink: 1 // how much smaller than the scene everything is drawn
    property vector3d cameraPosition
    property quaternion cameraRotation
    property real headroom: 4 // of what stands higher than that, the part near the lower edge is not seen
    property color sky: "#8fd3ea"
    readonly property Node world: world

    anchors.fill: parent
    camera: camera

    environment: SceneEnvironment {
        backgroundMode: SceneEnvironment.Color
        clearColor: view.sky
        antialiasingMode: SceneEnvironment.MSAA
        antialiasingQuality: SceneEnvironment.High
    }
    // It shows no perspective, because it looks from so far away. An orthographic camera would do, but for the
    // shadows: the renderer fits them to what is seen only if the camera has an angle.
    PerspectiveCamera {
        id: camera

        readonly property real distance: 3000 // from the ground in the middle of the picture
        readonly property real heightSeen: view.height * view.shrink / view.pixelsPerUnit
        readonly property vector3d back: view.cameraRotation.times(Qt.vector3d(0, 0, 1))
        readonly property real slope: Math.max(back.y, 0.1)
        // The ground at the upper edge, and what stands on it at the lower one.
        readonly property real depth: heightSeen / 2 * Math.sqrt(1 - slope * slope) / slope + view.headroom

        position: view.cameraPosition.times(view.shrink)
                      .plus(back.times(distance - view.cameraPosition.y * view.shrink / slope))
        rotation: view.cameraRotation
        fieldOfView: 2 * Math.atan(heightSeen / 2 / distance) * 180 / Math.PI
        clipNear: distance - depth - world.ahead
        clipFar: distance + depth
    }
    SceneLight {
        // From the left, wherever the camera looks.
        eulerRotation: Qt.vector3d(-54, view.cameraRotation.toEulerAngles().y - 70, 0)
        color: "#fff1dc"
        brightness: 0.9
        ambientColor: "#a69a9c" // warm: what is cream stays so in the shade
        castsShadow: true
        shadowFactor: 90
        shadowFilter: 1.4
        // The dense screen of a phone would show the steps of a coarse one.
        shadowMapQuality: Screen.devicePixelRatio > 1 ? Light.ShadowMapQualityHigh : Light.ShadowMapQualityMedium
        shadowMapFar: 60
        shadowBias: 0.001
    }
    Node {
        id: world

        readonly property real ahead: 12
        // Before all that could hide something, without another place on the screen.
        readonly property vector3d nearer: view.cameraRotation.times(Qt.vector3d(0, 0, ahead / view.shrink))

        scale: Qt.vector3d(view.shrink, view.shrink, view.shrink)

        readonly property PrincipledMaterial material: PrincipledMaterial {
            roughness: 1
            specularAmount: 0
        }
    }
}
