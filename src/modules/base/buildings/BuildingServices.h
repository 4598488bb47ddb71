#pragma once

#include "core/Container.h"
#include "core/Ref.h"

namespace Palvo {

class BaseViewStateSignal;
class BuildingCompanions;
class BuildingModels;
class IBaseProvider;
class IBaseViewer;
class IBuildingTypeProvider;
class ICountLerpController;
class IDestroyer;
class IDialogService;
class IEditHandles;
class IPlayerProduction;
class ISettings;
class ISoundProvider;
class ISoundService;
class ITextProvider;
class IUpgradeProvider;
class IVfxProvider;
class Navigator;
class PromiseTimerRunner;
class WorldObjects;
struct AudioClip;
struct SoundsEffects;
struct ToggleResourceBubbleSignal;
struct UpdatedActiveBoostsSignal;

// What every building of the base view needs.
struct BuildingServices {
    Container& Services;
    IBaseViewer& BaseViewer;
    IBaseProvider& BaseProvider;
    IBuildingTypeProvider& BuildingTypes;
    BuildingModels& Models;
    WorldObjects& Objects;
    IVfxProvider& Vfx;
    ISoundProvider& Sounds;
    ISoundService& SoundService;
    IDialogService& Dialogs;
    ITextProvider& Texts;
    ISettings& Settings;
    IDestroyer& Destroyer;
    ICountLerpController& CountLerp;
    PromiseTimerRunner& Timers;
    IPlayerProduction& Production;
    Lazy<IUpgradeProvider> UpgradeProvider;
    Lazy<IEditHandles> EditHandles;
    Lazy<BuildingCompanions> Companions;
    BaseViewStateSignal& StateSignal;
    Palvo::Navigator& Navigator;
    ToggleResourceBubbleSignal& ToggleBubbles;
    UpdatedActiveBoostsSignal& ActiveBoostsUpdated;

    void PlaySound(Owner* owner, Ref<AudioClip> SoundsEffects::*sound);
};

} // namespace Palvo
