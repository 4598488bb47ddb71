#pragma once

#include "screens/Navigator.h"

namespace Palvo {

// A module in which every screen can be opened. It remembers the way that led to the present one.
struct FakeScreenHost : IScreenHost {
    GameStateSignal Modules;
    Palvo::Navigator Navigator{Modules};
    std::vector<std::string> Way{"Home"};
    bool IsAtStake = false; // what the player would lose by leaving
    bool IsHolding = false; // a building
    bool IsInFight = false;

    explicit FakeScreenHost(GameState module = GameState::MappingView) {
        Modules.SetCurrentState(module);
        Navigator.Add(*this);
    }
    GameState Module() const override { return Modules.CurrentState(); }
    bool Open(std::string_view screen) override { return Way.emplace_back(screen), true; }
    void GoBack() override {
        if (Way.size() < 2) return;
        Way.pop_back();
        Modules.LeaveHere();
    }
    void GoHome() override { Way.resize(1); }
    std::string CurrentScreen() const override { return Way.back(); }
    bool MayLeave() const override { return !IsAtStake; }
    bool HoldsSomething() const override { return IsHolding; }
    bool IsFighting() const override { return IsInFight; }
};

} // namespace Palvo
