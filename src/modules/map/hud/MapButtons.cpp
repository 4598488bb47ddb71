#include "modules/map/hud/MapButtons.h"

#include "moc_MapButtons.cpp"
