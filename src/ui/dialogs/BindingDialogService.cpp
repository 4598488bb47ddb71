#include "ui/dialogs/BindingDialogService.h"

#include "api/records/inventory/ItemTypes.h"
#include "api/records/inventory/Resource.h"
#include "core/Errors.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/dialogs/AchievementViewModel.h"
#include "ui/dialogs/ActionSheetButtons.h"
#include "ui/dialogs/ActionSheetViewModel.h"
#include "ui/dialogs/AlertViewModel.h"
#include "ui/dialogs/DialogServiceUIViewModel.h"
#include "ui/dialogs/DisplayNextAlertSignal.h"

#include <algorithm>
#include <utility>

namespace Palvo {
namespace {

QString Shown(const std::string& text) { return QString::fromStdString(text); }

QColor Shown(Color color) { return QColor::fromRgbF(color.R, color.G, color.B, color.A); }

} // namespace

BindingDialogService::BindingDialogService(DialogServiceUIViewModel& dialogs,
                                           DisplayNextAlertSignal& displayNextAlertSignal, ITime& time,
                                           ISoundService& soundService, ISoundProvider& soundProvider,
                                           Lazy<IPlayerInventory> playerInventory, PromiseTimerRunner& timers,
                                           GameStateSignal& modules, Lazy<ITutorialService> tutorial)
    : _dialogs(dialogs), _time(time), _soundService(soundService), _soundProvider(soundProvider),
      _playerInventory(std::move(playerInventory)), _timers(timers) {
    displayNextAlertSignal.Subscribe(this, [this] { DisplayNextAlert(); });
    // What somebody says in the base is not for the map. Tutorials lead through both, and what is said while
    // the game starts is read where it leads.
    modules.Subscribe(
        this, [this, tutorial = std::move(tutorial), before = GameState::Init](GameState next) mutable {
            const GameState left = std::exchange(before, next);
            if (left == GameState::Init || left == GameState::AuthenticationView || tutorial->IsInTutorial())
                return;
            _dialogs.CharacterTextViewModel().Pages.clear();
        });
}

template <class T> T& BindingDialogService::Keep(Owned<T> dialog) {
    T& kept = *dialog;
    _kept.push_back(std::move(dialog));
    return kept;
}

void BindingDialogService::Close(ViewModel& dialog) {
    constexpr float longestExit = 1;
    _dialogs.RemoveView(dialog);
    _timers.Wait(this, longestExit).Then(this, [this, &dialog] {
        std::erase_if(_kept, [&](const Owned<ViewModel>& kept) { return kept.get() == &dialog; });
    });
}

// The toast

Promise<> BindingDialogService::ShowText(const std::string& message, float timeOnScreen,
                                         bool aboveLoadingScreen, float position) {
    return ShowText(message, timeOnScreen, Color::White(), aboveLoadingScreen, position);
}

Promise<> BindingDialogService::ShowText(const std::string& message, float timeOnScreen, Color textColor,
                                         bool aboveLoadingScreen, float position) {
    return ShowText(message, timeOnScreen, textColor, Color::Black(), aboveLoadingScreen, position);
}

Promise<> BindingDialogService::ShowText(const std::string& message, float timeOnScreen, Color textColor,
                                         Color outlineColor, bool aboveLoadingScreen, float position) {
    PopupTextViewModel& toast = _dialogs.PopupTextViewModel();
    toast.SetText(Shown(message));
    toast.SetTextColor(Shown(textColor));
    toast.SetOutlineColor(Shown(outlineColor));
    toast.SetPosition(position);
    toast.SetTransparency(1);
    toast.SetAboveLoadingScreen(aboveLoadingScreen);
    _showTextCurTimeOnScreen = timeOnScreen;

    const Promise<> gone;
    if (const auto replaced = std::exchange(_showTextPromise, gone)) replaced->Resolve();
    toast.SetIsActive(true);
    toast.SetOnTextChangedTrigger(true);
    PlayPop();
    return gone;
}

void BindingDialogService::PlayPop() {
    _soundProvider.SoundsEffects().Then(this, [this](const Ref<SoundsEffects>& sounds) {
        if (sounds->AlertDialogPopSound) _soundService.PlayEffect(sounds->AlertDialogPopSound);
    });
}

Promise<> BindingDialogService::DismissShowText() {
    if (_showTextCurTimeOnScreen <= 0) return Promise<>::Rejected(Error("Show text is already dismissed"));
    _showTextCurTimeOnScreen = 0;
    return Promise<>::Resolved();
}

void BindingDialogService::Tick() {
    PopupTextViewModel& toast = _dialogs.PopupTextViewModel();
    if (!toast.GetIsActive()) return;
    try {
        if (toast.GetTransparency() <= 0) {
            toast.SetIsActive(false);
            if (const auto gone = std::exchange(_showTextPromise, std::nullopt)) gone->Resolve();
        } else if (_showTextCurTimeOnScreen > 0) {
            _showTextCurTimeOnScreen -= _time.DeltaTime();
        } else {
            toast.SetTransparency(std::max(toast.GetTransparency() - _time.DeltaTime(), 0.f));
        }
    } catch (...) {
        Log::Exception(std::current_exception(), "BindingDialogService.Tick()");
    }
}

// Alerts

AlertViewModel& BindingDialogService::MakeAlert(const std::string& title, const std::string& message,
                                                bool aboveLoadingScreen) {
    AlertViewModel& alert = Keep(MakeOwned<AlertViewModel>());
    alert.SetTitle(Shown(title));
    alert.SetMessage(Shown(message));
    alert.SetAboveLoadingScreen(aboveLoadingScreen);
    return alert;
}

Promise<bool> BindingDialogService::Ask(AlertViewModel& alert) {
    const Promise<bool> answer;
    const auto answerWith = [this, &alert, answer](bool isAccepted) {
        if (alert.GetIsExiting()) return; // the player tapped twice
        alert.SetIsExiting(true);
        _dialogs.SetAlertViewExiting(true);
        Close(alert);
        answer.Resolve(isAccepted);
    };
    alert.OnAcceptClickedAction = [answerWith] { answerWith(true); };
    if (alert.GetIsCancelEnabled()) alert.OnCancelClickedAction = [answerWith] { answerWith(false); };

    const QList<ViewModel*>& shown = _dialogs.GetActiveViews();
    const bool hasAlert = std::any_of(
        shown.begin(), shown.end(), [](ViewModel* dialog) { return qobject_cast<AlertViewModel*>(dialog); });
    if (hasAlert || _dialogs.GetAlertViewExiting())
        _nextAlertViewModels.push_back(&alert);
    else
        _dialogs.AddView(alert);
    return answer;
}

void BindingDialogService::DisplayNextAlert() {
    if (!_dialogs.GetAlertViewExiting()) return;
    if (!_nextAlertViewModels.empty()) {
        _dialogs.AddView(*_nextAlertViewModels.front());
        _nextAlertViewModels.pop_front();
    }
    _dialogs.SetAlertViewExiting(false);
}

Promise<bool> BindingDialogService::DisplayAlert(const std::string& title, const std::string& message,
                                                 const std::string& acceptButton,
                                                 const std::string& cancelButton, bool aboveLoadingScreen) {
    AlertViewModel& alert = MakeAlert(title, message, aboveLoadingScreen);
    alert.SetAcceptButtonText(Shown(acceptButton));
    alert.SetCancelButtonText(Shown(cancelButton));
    return Ask(alert);
}

Promise<> BindingDialogService::DisplayAlert(const std::string& title, const std::string& message,
                                             const std::string& acceptButton, bool aboveLoadingScreen) {
    AlertViewModel& alert = MakeAlert(title, message, aboveLoadingScreen);
    alert.SetAcceptButtonText(Shown(acceptButton));
    alert.SetIsCancelEnabled(false);
    return Ask(alert).WithoutValue();
}

Promise<bool> BindingDialogService::DisplayAlert(const std::string& title, const std::string& message,
                                                 bool isDecision, bool aboveLoadingScreen) {
    if (isDecision) return DisplayAlert(title, message, "Yes", "No", aboveLoadingScreen);
    return DisplayAlert(title, message, "OK", aboveLoadingScreen).Then(this, [] { return true; });
}

Promise<> BindingDialogService::DisplayException(const std::exception_ptr& exception,
                                                 bool aboveLoadingScreen) {
    return DisplayAlert("Look, an Exception!", FullText(exception), "OK", aboveLoadingScreen);
}

Promise<std::string> BindingDialogService::ShowInputFieldAlert(
    const std::string& title, const std::string& message, const std::string& placeHolder, bool canCancel,
    bool aboveLoadingScreen, TextInputType contentType, int characterLimit, const std::string& defaultText) {
    AlertViewModel& alert = MakeAlert(title, message, aboveLoadingScreen);
    alert.SetAcceptButtonText("OK");
    alert.SetIsCancelEnabled(canCancel);
    alert.SetShowInputField(true);
    alert.SetContentType(Shown(ToString(contentType)));
    alert.SetCharacterLimit(characterLimit);
    alert.SetPlaceHolderText(Shown(placeHolder));
    alert.SetInputText(Shown(defaultText));
    return Ask(alert).Then(this, [&alert](bool isAccepted) {
        if (!isAccepted) throw UserCanceledException();
        return alert.GetInputText().toStdString();
    });
}

// Action sheets

Promise<DialogActionType> BindingDialogService::DisplayActionSheet(const std::string& title,
                                                                   const std::string& message,
                                                                   const Buttons& actionSheetButtons) {
    const auto find = [&](DialogActionType type) -> std::shared_ptr<IActionSheetButton> {
        for (const auto& button : actionSheetButtons)
            if (button->ActionType() == type) return button;
        return nullptr;
    };
    const Promise<DialogActionType> answer;
    ActionSheetViewModel& sheet = Keep(MakeOwned<ActionSheetViewModel>());
    sheet.SetTitle(Shown(title));
    sheet.SetMessage(Shown(message));
    const auto accept = find(DialogActionType::Accept);
    sheet.SetAcceptButtonActive(bool(accept));
    sheet.SetAcceptButtonText(accept ? Shown(accept->Text()) : QString());
    const auto cancel = find(DialogActionType::Cancel);
    sheet.SetCancelButtonText(cancel ? Shown(cancel->Text()) : QString());
    if (cancel)
        sheet.SetOnCancelClickedAction([this, &sheet, cancel, answer] {
            if (!answer.IsPending()) return;
            answer.Resolve(DialogActionType::Cancel);
            cancel->PressButton();
            Close(sheet);
        });
    for (const auto& button : actionSheetButtons)
        if (button->ActionType() == DialogActionType::Custom) AddChoice(sheet, button, answer);
    _dialogs.AddView(sheet);
    return answer;
}

void BindingDialogService::AddChoice(ActionSheetViewModel& sheet,
                                     const std::shared_ptr<IActionSheetButton>& button,
                                     const Promise<DialogActionType>& answer) {
    const bool isAccepted = sheet.GetAcceptButtonActive();
    const auto confirm = [this, &sheet, button, answer, isAccepted] {
        if (!answer.IsPending()) return;
        answer.Resolve(isAccepted ? DialogActionType::Accept : DialogActionType::Custom);
        button->PressButton();
        Close(sheet);
    };
    auto choice = MakeOwned<ActionSheetButtonViewModel>(nullptr);
    const auto select = [&sheet, entry = choice.get(), confirm] {
        if (sheet.SelectedButton) sheet.SelectedButton->SetSelected(false);
        entry->SetSelected(true);
        sheet.SelectedButton = entry;
        sheet.SetOnAcceptClickedAction(confirm);
    };
    choice->Button = std::make_shared<CustomButton>(
        isAccepted ? std::function<void()>(select) : std::function<void()>(confirm), button->Text());
    if (const auto* explained = dynamic_cast<const ExplainedButton*>(button.get())) {
        choice->SetIcon(QString::fromStdString(explained->Icon));
        choice->SetLine(Shown(explained->Line));
    }
    sheet.AddButton(std::move(choice));
}

// Achievements

Promise<bool> BindingDialogService::ShowAchievement(const std::string& message, uint32_t tier,
                                                    float timeOnScreen) {
    if (_isShowingAchievement)
        return _timers.While(this, [this] { return _isShowingAchievement; })
            .Then(this, [this] { return _timers.Wait(this, 0.25f); })
            .Then(this, [=, this] { return ShowAchievement(message, tier, timeOnScreen); });

    _isShowingAchievement = true;
    return _playerInventory->GetResourceItem(ResourceItemTypeEnum::ObjectivePoint)
        .Then(this, [](const Resource& points) { return points.ResourceValue >= points.ResourceMaxCapacity; })
        .Catch(this, [](const std::exception_ptr&) { return false; })
        .Then(this,
              [=, this](bool hasCollection) {
                  return ShowAchievementNow(message, tier, timeOnScreen, hasCollection);
              })
        .Finally(this, [this] { _isShowingAchievement = false; });
}

Promise<bool> BindingDialogService::ShowAchievementNow(const std::string& message, uint32_t tier,
                                                       float timeOnScreen, bool hasCollection) {
    AchievementViewModel& toast = Keep(MakeOwned<AchievementViewModel>());
    toast.SetText(Shown(message));
    toast.SetTier(tier);
    toast.SetHasCollection(hasCollection);
    const auto isCollected = std::make_shared<bool>(false);
    toast.OnCollect.Subscribe(this, [isCollected] { *isCollected = true; });
    _dialogs.AddView(toast);

    const float end = _time.Time() + timeOnScreen;
    return _timers.Until(this, [this, isCollected, end] { return *isCollected || _time.Time() >= end; })
        .Then(this, [this, &toast, isCollected] {
            Close(toast);
            return *isCollected;
        });
}

// Dialogues

Promise<> BindingDialogService::ShowCharacterText(const std::vector<CharacterTextPage>& characterTextPages) {
    CharacterTextViewModel& dialogue = _dialogs.CharacterTextViewModel();
    const bool isAdded = !_dialogs.GetActiveViews().contains(&dialogue);
    if (isAdded) _dialogs.AddView(dialogue);
    dialogue.Pages.insert(dialogue.Pages.end(), characterTextPages.begin(), characterTextPages.end());
    dialogue.ShowFirstPage();
    return _timers.Until(this, [&dialogue] { return dialogue.Pages.empty(); })
        .Then(this, [this, &dialogue, isAdded] {
            if (isAdded) _dialogs.RemoveView(dialogue);
        });
}

Promise<> BindingDialogService::ShowNextCharacterText() {
    CharacterTextViewModel& dialogue = _dialogs.CharacterTextViewModel();
    if (dialogue.Pages.empty()) return Promise<>::Rejected(Error("No more Character Text pages to display."));
    dialogue.ShowNextPage();
    return Promise<>::Resolved();
}

} // namespace Palvo
