#pragma once

#include "screens/trade/TradeShopViewModel.h"

namespace Palvo {

class ICraftingService;
class ISoundProvider;
class ISoundService;
class Navigator;
class PromiseTimerRunner;
struct SpellInfoViewModelSetupSignal;

// The spell lab, where potions are brewed from what the player has gathered.
class SpellLabViewModel final : public TradeShopViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsBrewing, false) // for as long as it sounds like it
public:
    struct Needs {
        ICraftingService& Crafting;
        SpellInfoViewModelSetupSignal& ShowSpell;
        Palvo::Navigator& Navigator;
        ISoundProvider& Sounds;
        ISoundService& SoundService;
        PromiseTimerRunner& Timers;
        TradeShopViewModel::Needs Shop;
    };
    explicit SpellLabViewModel(const Needs& needs);

    void OnOpened();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    Promise<TradeBonusViewModel::RegisterAd> Brew(ItemTypeEnum spell, int amount);
    void PlayBrewing();
    void OnRefused(const std::exception_ptr& error) override;

    const Needs _needs;
};

} // namespace Palvo
