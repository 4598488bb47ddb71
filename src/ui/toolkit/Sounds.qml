pragma Singleton
import Game.Toolkit

// Sounds by their names: see ViewSounds.h.
ViewSounds {}
