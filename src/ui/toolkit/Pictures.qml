pragma Singleton
import Game.Toolkit

// Pictures with a changed look: see ViewPictures.h.
ViewPictures {}
