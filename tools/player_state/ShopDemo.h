#pragma once

#include "api/records/shop/Shop.h"
#include "core/Container.h"
#include "core/Errors.h"
#include "core/Frames.h"
#include "engine/contracts/IHttpTransport.h"
#include "stores/shop/IInAppPurchaseProvider.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "ui/tests/FakeDialogService.h"

#include <iostream>

namespace Palvo {

// Prints what the player is asked, and answers as the demonstration wants.
struct PrintedDialogs : FakeDialogService {
    bool Decision = true;

    using FakeDialogService::DisplayAlert;
    Promise<bool> DisplayAlert(const std::string& title, const std::string& message,
                               const std::string& acceptButton, const std::string& cancelButton,
                               bool) override {
        std::cout << "[" << title << "] " << message << "  -> " << (Decision ? acceptButton : cancelButton)
                  << std::endl;
        return Promise<bool>::Resolved(Decision);
    }
    Promise<bool> DisplayAlert(const std::string& title, const std::string& message, bool, bool) override {
        std::cout << "[" << title << "] " << message << std::endl;
        return Promise<bool>::Resolved(Decision);
    }
};

// Buys for money, with every kind of bad luck, and lets a builder pass run out. The server's log tells of
// each payment.
class ShopDemo : private Owner {
public:
    ShopDemo(Container& services, PrintedDialogs& dialogs, std::string control, std::string player)
        : _services(services), _dialogs(dialogs), _control(std::move(control)), _player(std::move(player)) {
        _services.Resolve<ISubscriptionProvider>().OnSubscriptionUpdated.Subscribe(this,
                                                                                   [this] { PrintPass(); });
    }

    Routine Play() {
        using Offer = InAppPurchaseTypeEnum;
        co_await Buy("Runes", Offer::HandfulOfRunes);
        _dialogs.Decision = false;
        co_await Buy("Runes, but the player cancels", Offer::HandfulOfRunes);
        _dialogs.Decision = true;
        co_await Tell("player?id=" + _player + "&offers=0");
        co_await Buy("An offer that has ended", Offer::BundleOne);
        co_await Tell("fault?lost=1000");
        co_await Buy("Runes, without a connection", Offer::HandfulOfRunes);
        co_await Tell("fault?off=all");
        co_await Tell("fault?mute=1000&path=store/purchases");
        co_await Buy("Runes, and the connection breaks after paying", Offer::HandfulOfRunes);
        co_await Tell("fault?off=all");
        co_await Settled("The store", _services.Resolve<IInAppPurchaseProvider>().Setup());
        co_await Buy("A builder pass", Offer::SubscriptionBuilder);
        co_await Tell("player?id=" + _player + "&pass=5");
        co_await Settled("The pass, which now ends in five seconds",
                         _services.Resolve<ISubscriptionProvider>().Setup());
        co_await Seconds{8};
    }

private:
    Promise<> Buy(const std::string& what, InAppPurchaseTypeEnum offer) {
        return Settled(what, _services.Resolve<IInAppPurchaseProvider>().Purchase(offer));
    }
    Promise<> Settled(const std::string& what, const Promise<>& answer) {
        return answer.Then(this, [what] { std::cout << "$ " << what << ": done" << std::endl; })
            .Catch(this, [what](const std::exception& error) {
                std::cout << "$ " << what << ": " << error.what() << std::endl;
            });
    }
    Promise<> Tell(const std::string& what) {
        std::cout << "> " << what << std::endl;
        return _services.Resolve<IHttpTransport>().Send({.Url = _control + what}).WithoutValue();
    }
    void PrintPass() {
        _services.Resolve<ISubscriptionProvider>()
            .HasSubscription(SubscriptionTypeEnum::BuilderPass)
            .Then(this, [](bool hasPass) {
                std::cout << "builders: " << (hasPass ? "two, with the pass" : "one") << std::endl;
            });
    }

    Container& _services;
    PrintedDialogs& _dialogs;
    const std::string _control;
    const std::string _player;
};

} // namespace Palvo
