#pragma once

#include "engine/views/ViewModel.h"
#include "stores/PaidCommand.h"

namespace Palvo {

class ErrorNotices;
class IDialogService;
class IPlayerInventory;
class IRateService;
class ISettings;
class ITextProvider;
class Navigator;
class PromiseTimerRunner;
struct IApiClientPlayer;

// Asks how the player likes the game: those who do for a word in the store, the others for what is wrong.
class RateGameViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, CanInteract, true)
    QUIET_PROPERTY(int, AmountOfStars, 0)
public:
    struct Needs {
        IDialogService& Dialogs;
        ITextProvider& Texts;
        IRateService& Rating;
        IApiClientPlayer& Api;
        IPlayerInventory& Inventory;
        ErrorNotices& Notices;
        ISettings& Settings;
        Palvo::Navigator& Navigator;
        PromiseTimerRunner& Timers;
    };
    explicit RateGameViewModel(const Needs& needs) : _needs(needs) {}

    void OnOpened();
    Q_INVOKABLE void OnStarPressed(int amount);
    Q_INVOKABLE void OnLaterButtonPressed();
    Q_INVOKABLE void OnSubmitButtonPressed();

private:
    void AskForFeedback(const std::string& message);
    void Reward();
    void Finish();

    Needs _needs;
    PaidCommand<> _gifts;
};

} // namespace Palvo
