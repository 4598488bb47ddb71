import QtQuick

LeaderboardPlace {
    by: "IntToEmpireSpritePicAdapter"
    onClicked: vm.OnVisitPressed()
}
