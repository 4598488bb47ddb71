#include "modules/base/overlays/TutorialOverlays.h"

#include "moc_TutorialOverlays.cpp"
