pragma Singleton
import Game.Toolkit

// How numbers and times are written: see ValueAdapters.h.
ValueAdapters {}
