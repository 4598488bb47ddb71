import QtQuick

LeaderboardPlace { by: "IntToEmpireSpritePicAdapter" }
