import QtQuick

// A place of the loot league, which may be free still.
LeaderboardPlace {
    picture: 0
    name: vm.Username || (vm.IsPlayer ? "You" : "Nobody yet")
    icon: "round-star"
    amount: Adapters.IntToNumberString(vm.StarsCollected)
}
