#pragma once

#include "core/Owner.h"
#include "screens/IScreen.h"

namespace Palvo {

class EmpirePlayerKickedService;
class EmpireViewModel;
class IEmpireService;
class MainUIViewModel;
class Travel;

// Leads members of an empire into its city. The others hear why they have none, and look for one.
class EmpiresScreen final : public IScreen {
public:
    struct Needs {
        IEmpireService& Empires;
        EmpirePlayerKickedService& Kicked;
        Palvo::Travel& Travel;
        MainUIViewModel& Main;
        EmpireViewModel& Browser;
    };
    explicit EmpiresScreen(const Needs& needs) : _needs(needs) {}

    std::string_view Name() const override { return "EmpiresView"; }
    void Enter(std::string_view previous) override;
    void Exit(std::string_view) override { _visit.Renew(); }

private:
    const Needs _needs;
    Scope _visit;
};

} // namespace Palvo
