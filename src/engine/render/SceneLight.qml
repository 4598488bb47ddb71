import QtQuick
import QtQuick3D

// Light that casts soft shadows. What a scene says of them holds before Qt 6.8. Since then they are measured in the scene
// and no longer in their map, and the figures below suit all scenes.
DirectionalLight {
    id: light

    Component.onCompleted: if ("pcfFactor" in light) Object.assign(light, {
        shadowMapFar: 5000, // as far as the camera sees
        shadowFactor: 90,
        shadowBias: 0.3,
        softShadowQuality: Light.PCF8,
        pcfFactor: 0.05
    })
}
