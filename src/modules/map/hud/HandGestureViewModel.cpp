#include "modules/map/hud/HandGestureViewModel.h"

#include "moc_HandGestureViewModel.cpp"
