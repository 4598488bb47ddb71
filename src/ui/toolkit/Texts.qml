pragma Singleton
import Game.Toolkit

// Texts by their keys: `text: Texts.of("FriendEntry.FriendsSince", [vm.Date])`. A text with marks stands in a
// MarkupText, which takes the arguments itself.
AssetBundleText {
    function of(key, args, fallback) {
        revision; // read again when texts have come
        return find(key, args || [], fallback || "");
    }
}
