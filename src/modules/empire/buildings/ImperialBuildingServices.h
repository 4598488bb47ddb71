#pragma once

#include "core/Container.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo {

class EmpireCityStateSignal;
class IAlertIconService;
class IDialogService;
class ISoundProvider;
class ISoundService;
class ITextProvider;
class IVfxProvider;
class PromiseTimerRunner;
class WorldObjects;
class WorldOverlays;
struct ImperialBuildingPressedSignal;

// What the buildings of the city need.
struct ImperialBuildingServices {
    WorldObjects& Objects;
    WorldOverlays& Overlays;
    EmpireCityStateSignal& State;
    ImperialBuildingPressedSignal& Pressed;
    IVfxProvider& Vfx;
    ISoundProvider& Sounds;
    ISoundService& SoundService;
    ITextProvider& Texts;
    IDialogService& Dialogs;
    IAlertIconService& Alerts;
    PromiseTimerRunner& Timers;
    Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
};

} // namespace Palvo
