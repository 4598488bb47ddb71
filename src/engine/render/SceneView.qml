import QtQuick
import QtQuick3D

// The three-dimensional world behind the screens. SceneMirror fills it.
View3D {
    id: view

    property real pixelsPerUnit: 40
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

        position: view.cameraPosition
        rotation: view.cameraRotation
        horizontalMagnification: view.pixelsPerUnit
        verticalMagnification: view.pixelsPerUnit
        clipNear: 1
        clipFar: 300
    }
    DirectionalLight {
        eulerRotation: Qt.vector3d(-50, -20, 0)
        color: "#fff2d8"
        ambientColor: "#8088a0"
        castsShadow: true
        shadowFactor: 40
        shadowMapQuality: Light.ShadowMapQualityHigh
        shadowMapFar: 160
        shadowBias: 0.01
    }
    Node {
        id: world

        readonly property PrincipledMaterial material: PrincipledMaterial {
            roughness: 1
            specularAmount: 0
        }
    }
}
