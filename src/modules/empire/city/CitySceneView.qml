import QtQuick

// The empire's city, whose hill is higher than any building of a base.
SceneView { headroom: 14 }
