#pragma once

#include "modules/map/ground/GroundCells.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"
#include "modules/map/ground/Streets.h"

namespace Palvo {

// A rectangle that looks somewhere: with its first side as the front.
struct Plot {
    Vector2 Front; // the middle of that side
    Vector2 Back;  // from there to the other side, of length 1
    float Width = 0, Depth = 0;

    Vector2 Along() const { return {Back.Y, -Back.X}; }
    Vector2 Middle() const { return Front + Back * (Depth / 2); }
    MapFeature::Line Outline() const;
};
Plot PlotOf(const MapFeature::Line& outline);

// Puts what the look's rules say in the place of a tile's buildings: rows of houses of the size that people
// know, each with its door towards the nearest street, a path to it and a yard behind; and buildings by which
// people know their quarter. Those with the tag "stays" give way to nothing that stands beside them.
void BuildUp(MapFeatures& features, const BuildingRules& rules, const Streets& streets, GroundCells& cells,
             float tileWidth);

} // namespace Palvo
