#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/map/IMapScreen.h"

#include <string>

namespace Palvo::Communication::Protobuf {
enum class AlertTypeEnum : int32_t;
}

namespace Palvo {

class IAlertIconService;
class IDialogService;
class IEmpireService;
class ITextProvider;
class MainUIViewModel;
class PlainScreenViewModel;
class Travel;

// Leads members of an empire into its city. The others hear why they have none, and look for one.
class EmpiresScreen final : public IMapScreen {
public:
    struct Needs {
        IEmpireService& Empires;
        IAlertIconService& Alerts;
        Palvo::Travel& Travel;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        MainUIViewModel& Main;
        PlainScreenViewModel& Browser;
    };
    explicit EmpiresScreen(const Needs& needs) : _needs(needs) {}

    MappingState State() const override { return MappingState::EmpiresView; }
    void Enter(MappingState previous) override;
    void Exit(MappingState) override { _visit.Renew(); }

private:
    void Tell(Communication::Protobuf::AlertTypeEnum alert, const std::string& titleKey,
              const std::string& bodyKey, const std::string& title, const std::string& body);

    const Needs _needs;
    Scope _visit;
};

} // namespace Palvo
