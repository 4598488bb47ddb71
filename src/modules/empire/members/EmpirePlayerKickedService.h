#pragma once

#include "core/DateTime.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "core/Promise.h"

#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class AlertTypeEnum : int32_t;
}

namespace Palvo {

class GameStateSignal;
class IAlertIconService;
class IDialogService;
class IEmpireCityService;
class IEmpireService;
class ITextProvider;
class PromiseTimerRunner;
class Travel;
struct UpdateEmpireCommandSignal;

// Tells the player, once, that an empire has removed them or does not want them. Its badges leave with them.
// Who is in a base, perhaps in a battle, hears of it when they come back to the map.
class EmpirePlayerKickedService final : public IInitializable, private Owner {
public:
    struct Needs {
        IEmpireCityService& City;
        IEmpireService& Empires;
        IAlertIconService& Alerts;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        UpdateEmpireCommandSignal& Updated;
        GameStateSignal& GameState;
        Palvo::Travel& Travel;
        PromiseTimerRunner& Timers;
    };
    explicit EmpirePlayerKickedService(const Needs& needs) : _needs(needs) {}

    void Initialize() override;
    void TellAll(); // whatever there is to tell

private:
    void CheckPlayerKicked(const std::string& empireId);
    void TellAndLeadAway();
    bool IsOnMapOrInCity() const;
    void LeadAway();
    void LeadOutOfCity();
    Promise<bool> TellOfKick(); // whether there was one, as the next
    Promise<bool> TellOfRejection();
    Promise<bool> Tell(AlertTypeEnum alert, const std::string& titleKey, const std::string& bodyKey,
                       const std::string& title, const std::string& body);

    const Needs _needs;
    DateTime _reasonExpectedUntil; // the player is out, and has not heard why
    Scope _telling;
};

} // namespace Palvo
