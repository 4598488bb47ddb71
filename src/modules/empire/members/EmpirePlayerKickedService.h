#pragma once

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
class Travel;
struct UpdateEmpireCommandSignal;

// Tells the player, once, that an empire has removed them or does not want them. Its badges leave with them.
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
    };
    explicit EmpirePlayerKickedService(const Needs& needs) : _needs(needs) {}

    void Initialize() override;
    void TellAll(); // whatever there is to tell

private:
    void CheckPlayerKicked(const std::string& empireId);
    void TellAndLeadAway();
    void LeadAway();
    Promise<bool> TellOfKick(); // whether there was one, as the next
    Promise<bool> TellOfRejection();
    Promise<bool> Tell(AlertTypeEnum alert, const std::string& titleKey, const std::string& bodyKey,
                       const std::string& title, const std::string& body);

    const Needs _needs;
    bool _isReasonExpected = false; // the player is out, and has not heard why
};

} // namespace Palvo
