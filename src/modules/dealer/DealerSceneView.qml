import QtQuick
import QtQuick3D

// The world around the card dealer's cart, under the sky of a late evening.
View3D {
    id: view

    property real shrink: 1 // how much smaller than the scene everything is drawn
    property real reach: 700
    property real fieldOfView: 30
    property real pixelsPerUnit // of a world without perspective
    property vector3d cameraPosition
    property quaternion cameraRotation
    property color sky
    property color fog
    property real fogDensity
    property color light
    property quaternion lightRotation
    property color ambient
    readonly property Node world: world

    anchors.fill: parent
    camera: camera

    environment: SceneEnvironment {
        backgroundMode: SceneEnvironment.Transparent
        antialiasingMode: SceneEnvironment.MSAA
        antialiasingQuality: SceneEnvironment.High
    }
    Rectangle {
        z: -1
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: "#251a52" }
            GradientStop { position: 0.34; color: "#5a3a92" }
            GradientStop { position: 0.62; color: "#c0679c" }
            GradientStop { position: 0.8; color: "#f2a07e" }
        }

        Repeater {
            model: 46
            Rectangle {
                required property int index
                readonly property real size: 1.5 + 2.5 * (index * 0.618 % 1)

                x: parent.width * (index * 0.7549 % 1)
                y: parent.height * 0.5 * (index * 0.5698 % 1)
                width: size
                height: size
                radius: size / 2
                color: "#fff6e0"
                opacity: 0.9 - 1.5 * y / parent.height
            }
        }
        Rectangle {
            x: parent.width * 0.76
            y: parent.height * 0.13
            width: parent.width * 0.13
            height: width
            radius: width / 2
            color: "#fff0c8"
        }
    }
    PerspectiveCamera {
        id: camera

        position: view.cameraPosition.times(view.shrink)
        rotation: view.cameraRotation
        fieldOfView: view.fieldOfView
        clipNear: 8 * view.shrink
        clipFar: view.reach * view.shrink
    }
    SceneLight {
        rotation: view.lightRotation
        color: view.light
        ambientColor: view.ambient
        castsShadow: true
        shadowFactor: 55
        shadowMapQuality: Light.ShadowMapQualityMedium
        shadowMapFar: 250 * view.shrink
        shadowBias: 0.0005
    }
    Node {
        id: world

        scale: Qt.vector3d(view.shrink, view.shrink, view.shrink)

        readonly property PrincipledMaterial material: PrincipledMaterial {
            roughness: 1
            specularAmount: 0
        }
    }
}
