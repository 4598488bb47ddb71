#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class CardDealerStateSignal;
class ITextProvider;
class PromiseTimerRunner;
struct DrawnCard;

// The card that the player has drawn, and how many of its kind they hold of those that the next level takes.
// After a while, or a tap, it makes room for the next.
class PurchasedCardViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, CardType, 11) // an ItemTypeEnum
    PROPERTY(int, Rarity, 0)    // an ItemRarityTypeEnum
    PROPERTY(QString, CardTypeText)
    QUIET_PROPERTY(bool, IsCardNew, true)
    OWN_PROPERTY(int, CurrentCount, 0)
    OWN_PROPERTY(int, NextLevelCount, 1) // 0 if there is no next level
    COMPUTED(QString, CurrentOutOfMaxCount)
    COMPUTED(float, CurrentOutOfMaxPercent) // from 0 to 1
    COMPUTED(bool, ShouldShowCardUpgradeOverlay)
public:
    struct Needs {
        CardDealerStateSignal& Signal;
        ITextProvider& Texts;
        PromiseTimerRunner& Timers;
    };
    explicit PurchasedCardViewModel(const Needs& needs) : _needs(needs) {}

    void Show(const DrawnCard& card);
    void Hide() { _shown.Renew(); }
    Q_INVOKABLE void OnAnimationEnd(); // nothing more happens, or the player goes on

private:
    void AnnounceCount();

    const Needs _needs;
    Scope _shown;
};

} // namespace Palvo
