#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Ref.h"
#include "modules/empire/chest/EmpireCityEventButtonViewModel.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct EventDetails;
struct RevoltDetails;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class EmpireCityStateSignal;
class EmpireDetailsChatViewModel;
class GameStateSignal;
class IAlertIconService;
class IEmpireCityService;
class IEmpireService;
class ShopButtonViewModel;
class Travel;
struct UpdateEmpireCommandSignal;

using AlertIconFactory = Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>;

// Leads from the city back to the map.
class CityWorldButtonViewModel final : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIcon CONSTANT)
public:
    CityWorldButtonViewModel(Travel& travel, const AlertIconFactory& icons);

    AlertIconViewModel* AlertIcon() const { return _alertIcon.get(); }
    Q_INVOKABLE void OnWorldButtonPressed();

private:
    Travel& _travel;
    const Owned<AlertIconViewModel> _alertIcon;
};

// Opens the empire itself: its members, and who wants to become one.
class EmpireDetailsButtonViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, EmpireFlagId, 0)
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIcon CONSTANT)
public:
    EmpireDetailsButtonViewModel(EmpireCityStateSignal& state, const AlertIconFactory& icons,
                                 IEmpireCityService& city, UpdateEmpireCommandSignal& updated);

    AlertIconViewModel* AlertIcon() const { return _alertIcon.get(); }
    Q_INVOKABLE void OnButtonPressed();

private:
    EmpireCityStateSignal& _state;
    const Owned<AlertIconViewModel> _alertIcon;
};

// Opens the chat, for those whose rank may read it.
class EmpireChatPopupButtonViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, CanViewChat, false)
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIcon CONSTANT)
public:
    struct Needs {
        EmpireCityStateSignal& State;
        GameStateSignal& GameState;
        IEmpireCityService& City;
        IAlertIconService& Alerts;
        Lazy<EmpireDetailsChatViewModel> Chat;
        AlertIconFactory Icons;
    };
    explicit EmpireChatPopupButtonViewModel(const Needs& needs);

    AlertIconViewModel* AlertIcon() const { return _alertIcon.get(); }
    void Setup();
    Q_INVOKABLE void OnButtonPressed();

private:
    const Needs _needs;
    const Owned<AlertIconViewModel> _alertIcon;
};

// Shown while members vote on their emperor.
class EmpireRevoltButtonViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(Palvo::DateTime, TimeLeft) // until the vote ends; never set without one
    COMPUTED(double, SecondsLeft)
    COMPUTED(bool, HasRevolt)
    COMPUTED(bool, IsOffset) // it makes room for the button of an event
public:
    EmpireRevoltButtonViewModel(EmpireCityStateSignal& state, IEmpireService& empires,
                                IAlertIconService& alerts);

    Q_INVOKABLE void OnButtonPressed();

private:
    void Announce();

    EmpireCityStateSignal& _state;
    IAlertIconService& _alerts;
    Ref<RevoltDetails> _revolt; // or none, as the event
    Ref<EventDetails> _event;
};

// What the player can do from the city.
class CityHudViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(Palvo::CityWorldButtonViewModel*, WorldButton)
    PROPERTY(Palvo::ShopButtonViewModel*, ShopButton)
    PROPERTY(Palvo::EmpireDetailsButtonViewModel*, EmpireDetailsButton)
    PROPERTY(Palvo::EmpireChatPopupButtonViewModel*, ChatButton)
    PROPERTY(Palvo::EmpireRevoltButtonViewModel*, RevoltButton)
    PROPERTY(Palvo::EmpireCityEventButtonViewModel*, EventButton)
public:
    CityHudViewModel(Palvo::CityWorldButtonViewModel& worldButton, Palvo::ShopButtonViewModel& shopButton,
                     Palvo::EmpireDetailsButtonViewModel& detailsButton,
                     Palvo::EmpireChatPopupButtonViewModel& chatButton,
                     Palvo::EmpireRevoltButtonViewModel& revoltButton,
                     Palvo::EmpireCityEventButtonViewModel& eventButton)
        : _valueWorldButton(&worldButton), _valueShopButton(&shopButton),
          _valueEmpireDetailsButton(&detailsButton), _valueChatButton(&chatButton),
          _valueRevoltButton(&revoltButton), _valueEventButton(&eventButton) {}
};

} // namespace Palvo
