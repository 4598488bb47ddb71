#pragma once

namespace Palvo {

class Footprints;
class ICountLerpController;
class IDialogService;
class ILocationService;
class IMapConfigurationProvider;
class IModels;
class IPlayableRadius;
class ITextProvider;
class ITileEntityProvider;
class ITutorialService;
class IVfxProvider;
class MapCamera;
class MappingStateSignal;
class PromiseTimerRunner;
class VisualSet;
class WorldObjects;

// What everything that stands on the map needs.
struct MapBuildingServices {
    ILocationService& Location;
    MapCamera& Camera;
    Palvo::Footprints& Footprints;
    MappingStateSignal& State;
    ITutorialService& Tutorial;
    IPlayableRadius& Radius;
    ITileEntityProvider& Entities;
    IDialogService& Dialogs;
    ITextProvider& Texts;
    ICountLerpController& CountLerp;
    IMapConfigurationProvider& Look;
    IVfxProvider& Vfx;
    IModels& Models;
    WorldObjects& Objects;
    VisualSet& Visuals;
    PromiseTimerRunner& Timers;
};

} // namespace Palvo
