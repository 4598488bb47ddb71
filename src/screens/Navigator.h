#pragma once

#include "core/Promise.h"
#include "foundation/contracts/GameState.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Palvo {

// The screens of one module, by their names.
class IScreenHost {
public:
    virtual ~IScreenHost() = default;
    virtual GameState Module() const = 0;
    virtual bool Open(std::string_view screen) = 0; // false if it has no such screen
    virtual void GoBack() = 0;
    virtual void ReturnTo(std::string_view screen) { Open(screen); }
    virtual void GoHome() = 0;
    // Whether the player came from another of its screens: who has just entered the module did not.
    virtual bool HasWayBack() const { return true; }
    virtual std::string CurrentScreen() const = 0;
    virtual bool MayLeave() const { return true; }        // else the player would lose something
    virtual bool HoldsSomething() const { return false; } // they would lose by leaving, but not by a popup
    virtual bool IsFighting() const { return false; }
};

// Leads through the screens of whichever module is on, for those who do not know the modules:
//
//     _navigator.Open("InAppPurchaseShop");
//     _navigator.Back();
class Navigator final {
public:
    explicit Navigator(GameStateSignal& gameState) : _gameState(gameState) {}

    void Open(std::string_view screen); // a module without this screen stays where it is
    // To the screen from which the player came, or for who came from another module, to this one.
    void Back(std::string_view otherwise = {});
    // To a screen from which the player came, though a visit elsewhere lies between: it does not lead here
    // again.
    void ReturnTo(std::string_view screen);
    void Home();                       // to the module's own first screen
    std::string CurrentScreen() const; // empty outside the game
    // For what the player has asked for outside the game, such as a link: it may not lead them out of a
    // battle.
    bool MayLeave() const;
    // For what comes by itself, which waits until then: whether it may cover the page, as news do. It may not
    // in a battle, nor while the player writes.
    bool MayBeInterrupted() const;
    // ... or open another one in its place, as a celebration does: nor while they hold a new building.
    bool MayBeLedAway() const;
    bool IsFighting() const;
    bool IsOn(std::string_view screen) const { return CurrentScreen() == screen; }
    PlayerPlace Here() const { return _gameState.Here(); } // for whoever leads the player on after a wait
    void LeaveHere() { _gameState.LeaveHere(); }           // a popup over a screen opens, or closes

    // The page keeps the player until the server has answered. If that takes long, they are let out all the
    // same: see WayOutViewModel.
    template <class T> void KeepUntil(const Promise<T>& answer) {
        _keeper = Here();
        if (std::exchange(_awaited, answer.Core()) == answer.Core())
            return; // the player has come back for it
        _answer = answer.Then(nullptr, [] { return true; }).Catch(nullptr, [](const std::exception_ptr&) {
            return false;
        });
        _prize = {};
    }
    // ... with what they have bought, drawn or won, of which they hear also elsewhere.
    template <class T> void KeepForPrize(const Promise<T>& prize) {
        KeepUntil(prize);
        _prize = _answer;
    }
    bool IsKept() const { return !_keeper.IsLeft() && _answer.IsPending(); }
    const Promise<bool>& Prize() const { return _prize; } // whether it has come, or could not be had
    // For whoever lets the player go: whether they are where this one will be seen.
    const void* AwaitedPrize() const { return _awaited.get(); }
    bool Shows(const void* prize) const { return !_keeper.IsLeft() && _awaited.get() == prize; }

    void Add(IScreenHost& host) { _hosts.push_back(&host); }
    void Remove(IScreenHost& host) { std::erase(_hosts, &host); }

private:
    IScreenHost* Host() const;

    GameStateSignal& _gameState;
    std::vector<IScreenHost*> _hosts;
    Promise<bool> _answer, _prize;
    std::shared_ptr<const void> _awaited; // the same, as it was promised
    PlayerPlace _keeper;
};

} // namespace Palvo
