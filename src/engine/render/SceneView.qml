import QtQuick
import QtQuick3D

// The three-dimensional world behind the screens. SceneMirror fills it.
View3D {
    id: view

    property real pixelsPerUnit: 40
    property real shrink: 1 // how much smaller than the scene everything is drawn
    property vector3d cameraPosition
    property quaternion cameraRotation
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
    OrthographicCamera {
        id: camera

        // Far enough for what stands nearest: without perspective the picture is the same.
        position: view.cameraPosition.times(view.shrink)
                      .plus(view.cameraRotation.times(Qt.vector3d(0, 0, 1)).times(20))
        rotation: view.cameraRotation
        horizontalMagnification: view.pixelsPerUnit / view.shrink
        verticalMagnification: view.pixelsPerUnit / view.shrink
        clipNear: 1
        clipFar: 300
    }
    DirectionalLight {
        // From the left, wherever the camera looks.
        eulerRotation: Qt.vector3d(-54, view.cameraRotation.toEulerAngles().y - 70, 0)
        color: "#fff2d8"
        ambientColor: "#8088a0"
        castsShadow: true
        shadowFactor: 40
        shadowMapQuality: Light.ShadowMapQualityHigh
        shadowMapFar: 90
        shadowBias: 0.001
    }
    Node {
        id: world

        // Before all that could hide something, without another place on the screen.
        readonly property vector3d nearer: view.cameraRotation.times(Qt.vector3d(0, 0, 12 / view.shrink))

        scale: Qt.vector3d(view.shrink, view.shrink, view.shrink)

        readonly property PrincipledMaterial material: PrincipledMaterial {
            roughness: 1
            specularAmount: 0
        }
    }
}
