#pragma once

#include "core/Container.h"
#include "core/Lifecycle.h"
#include "core/Owned.h"
#include "core/Owner.h"
#include "foundation/contracts/IDialogService.h"

#include <deque>
#include <optional>

namespace Palvo {

class ActionSheetViewModel;
class AlertViewModel;
class DialogServiceUIViewModel;
class GameStateSignal;
class IPlayerInventory;
class ISoundProvider;
class ISoundService;
class ITime;
class ITutorialService;
class PromiseTimerRunner;
class ViewModel;
struct DisplayNextAlertSignal;

// Shows dialogs by their view models. Alerts wait for each other; everything else shows at once.
class BindingDialogService final : public IDialogService, public ITickable, private Owner {
public:
    BindingDialogService(DialogServiceUIViewModel& dialogs, DisplayNextAlertSignal& displayNextAlertSignal,
                         ITime& time, ISoundService& soundService, ISoundProvider& soundProvider,
                         Lazy<IPlayerInventory> playerInventory, PromiseTimerRunner& timers,
                         GameStateSignal& modules, Lazy<ITutorialService> tutorial);

    Promise<> ShowText(const std::string& message, float timeOnScreen, bool aboveLoadingScreen,
                       float position) override;
    Promise<> ShowText(const std::string& message, float timeOnScreen, Color textColor,
                       bool aboveLoadingScreen, float position) override;
    Promise<> ShowText(const std::string& message, float timeOnScreen, Color textColor, Color outlineColor,
                       bool aboveLoadingScreen, float position) override;
    Promise<> DismissShowText() override;
    Promise<bool> ShowAchievement(const std::string& message, uint32_t tier, float timeOnScreen) override;
    Promise<> ShowCharacterText(const std::vector<CharacterTextPage>& characterTextPages) override;
    Promise<> ShowNextCharacterText() override;
    using IDialogService::DisplayAlert;
    Promise<bool> DisplayAlert(const std::string& title, const std::string& message,
                               const std::string& acceptButton, const std::string& cancelButton,
                               bool aboveLoadingScreen) override;
    Promise<> DisplayAlert(const std::string& title, const std::string& message,
                           const std::string& acceptButton, bool aboveLoadingScreen) override;
    Promise<bool> DisplayAlert(const std::string& title, const std::string& message, bool isDecision,
                               bool aboveLoadingScreen) override;
    Promise<> DisplayException(const std::exception_ptr& exception, bool aboveLoadingScreen) override;
    Promise<std::string> ShowInputFieldAlert(const std::string& title, const std::string& message,
                                             const std::string& placeHolder, bool canCancel,
                                             bool aboveLoadingScreen, TextInputType contentType,
                                             int characterLimit, const std::string& defaultText) override;
    Promise<DialogActionType>
    DisplayActionSheet(const std::string& title, const std::string& message,
                       const std::vector<std::shared_ptr<IActionSheetButton>>& actionSheetButtons) override;

    void Tick() override;

private:
    using Buttons = std::vector<std::shared_ptr<IActionSheetButton>>;

    template <class T> T& Keep(Owned<T> dialog);
    // Takes a dialog off the screen, and deletes it once its view has had the time to leave.
    void Close(ViewModel& dialog);
    void PlayPop();

    AlertViewModel& MakeAlert(const std::string& title, const std::string& message, bool aboveLoadingScreen);
    // Accepting is true. The alert closes before the answer is heard.
    Promise<bool> Ask(AlertViewModel& alert);
    void DisplayNextAlert();
    void AddChoice(ActionSheetViewModel& sheet, const std::shared_ptr<IActionSheetButton>& button,
                   const Promise<DialogActionType>& answer);
    Promise<bool> ShowAchievementNow(const std::string& message, uint32_t tier, float timeOnScreen,
                                     bool hasCollection);

    DialogServiceUIViewModel& _dialogs;
    ITime& _time;
    ISoundService& _soundService;
    ISoundProvider& _soundProvider;
    Lazy<IPlayerInventory> _playerInventory;
    PromiseTimerRunner& _timers;

    std::vector<Owned<ViewModel>> _kept; // everything that is shown, waits or leaves
    std::deque<AlertViewModel*> _nextAlertViewModels;
    float _showTextCurTimeOnScreen = 0;
    std::optional<Promise<>> _showTextPromise;
    bool _isShowingAchievement = false;
};

} // namespace Palvo
