pragma Singleton
import QtQuick

// Runs while a page's scrim has only just gone: the next one finds the world dark.
Timer { interval: Theme.calm }
