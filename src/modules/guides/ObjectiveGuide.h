#pragma once

#include "core/Frames.h"
#include "screens/events/IObjectiveGuideService.h"

#include <functional>
#include <vector>

namespace Palvo {

class AlertIconViewModel;
class BaseViewButtonViewModel;
class BaseViewStateSignal;
class ErrorNotices;
class GameStateSignal;
class IBaseProvider;
class MappingStateSignal;
class WorldButtonViewModel;
enum class BaseViewState : int32_t;
enum class GameState : int32_t;
enum class MappingState : int32_t;

// What every guide needs: the screens, and the ways from one module into the other.
struct GuideServices {
    Palvo::Frames& Frames;
    GameStateSignal& Modules;
    MappingStateSignal& MapScreens;
    BaseViewStateSignal& BaseScreens;
    BaseViewButtonViewModel& WayToBase;
    WorldButtonViewModel& WayToMap;
    IBaseProvider& Base;
    ErrorNotices& Notices;
};

// A guide is a routine that lights one thing after the other, and waits until the player has got there:
//
//     co_await ReachBase();
//     Light(_needs.BuildButton.BuildButtonAlertIcon());
//     co_await UntilOn(BaseViewState::BuildMenu);
//
// What it lights is dark again as soon as it lights something else, or ends.
class ObjectiveGuide : public IObjectiveGuide, protected Owner {
public:
    explicit ObjectiveGuide(GuideServices& services) : _services(services) {}

    bool IsRunning() const final { return _isRunning; }
    void Run() final;
    void Stop() final;

protected:
    virtual Routine Lead() = 0;

    Routine ReachBase();
    Routine ReachMap();
    void ShowHome(); // the plain screen of the module that is on
    Routine Until(std::function<bool()> isReached);
    template <class Screen> Routine UntilOn(Screen screen) {
        return Until([this, screen] { return IsOn(screen); });
    }
    bool IsOn(BaseViewState screen) const;
    bool IsOn(MappingState screen) const;
    bool IsOn(GameState module) const;

    void Light(AlertIconViewModel& icon); // in place of what is lit
    void LightToo(AlertIconViewModel& icon, bool hasArrow = true);
    void AddLight(std::function<void()> putOut) { _lit.push_back(std::move(putOut)); }
    void Dim();
    void TellThatNothingIsLit(); // because there is nothing yet to which it could lead

    Owner* Way() { return &_way; } // what waits for the guide ends with it

private:
    GuideServices& _services;
    bool _isRunning = false;
    std::vector<std::function<void()>> _lit; // how each goes out
    Scope _way;
};

} // namespace Palvo
