#pragma once

#include "modules/empire/IEmpireCityScreen.h"
#include "screens/Navigator.h"

namespace Palvo {

// The player is back from the base of a member: their profile opens over the members, as they have left it.
class MemberProfileScreen final : public IEmpireCityScreen {
public:
    explicit MemberProfileScreen(Navigator& navigator) : _navigator(navigator) {}

    EmpireCityState State() const override { return EmpireCityState::EmpireDetailPlayerProfile; }
    bool IsPassing() const override { return true; }
    void Enter(EmpireCityState) override {
        _navigator.Open("EmpireDetail");
        _navigator.Open("ProfileStats");
    }

private:
    Navigator& _navigator;
};

} // namespace Palvo
