#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Lifecycle.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "stores/map/ICardDealerProvider.h"
#include "ui/AlertIconViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct CardDealerRetrieve;
struct CardPack;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class CardDealerStateSignal;
class DealerGreeting;
class ErrorNotices;
class IGreatHallProvider;
class IPlayerInventory;
class ITextProvider;
class Navigator;
class NewUnitDiscoveredViewModel;
class PromiseTimerRunner;
class PurchasedCardViewModel;
class Travel;
class TutorialCardDealerProvider;

// One of the cards that the player draws. It whirls, face down, until it is its turn.
class DrawnCardViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, CardType, 0) // an ItemTypeEnum
    PROPERTY(int, Rarity, 0)   // an ItemRarityTypeEnum
    PROPERTY(bool, IsNew, false)
    PROPERTY(bool, IsUpgradable, false)
    PROPERTY(float, Suspense, 0) // seconds before it turns: what is rare takes its time
    PROPERTY(bool, IsItsTurn, false)
public:
    void Show(const DrawnCard& card);
};

// What the dealer sells: a card, or five, for gold, and one for nothing now and then. The buttons rest while
// cards are drawn, and come back whatever becomes of it.
class BuyCardViewModel : public ViewModel, public ITickable {
    Q_OBJECT
    OWN_PROPERTY(int, CardPrice, 0) // in gold
    OWN_PROPERTY(int, CardPackPrice, 0)
    QUIET_PROPERTY(bool, CanAffordCardCost, false)
    QUIET_PROPERTY(bool, CanAffordCardPackCost, false)
    QUIET_PROPERTY(bool, MultiDrawButtonGrayed, true) // the great hall is too low
    QUIET_PROPERTY(bool, CanClickEitherButton, true)
    QUIET_PROPERTY(bool, IsDrawing, false) // also what the player left before it was answered
    QUIET_PROPERTY(bool, IsMenuShown, true)
    QUIET_PROPERTY(bool, IsWaitingIndicatorActive, false) // the server takes its time
    QUIET_PROPERTY(bool, IsSummonedCardDealer, false)
    QUIET_PROPERTY(QString, NextDrawTimerText) // what the countdown is for
    QUIET_PROPERTY(QString, CountdownText)     // empty once its time has come
    Q_PROPERTY(bool ShouldShowTutorialButton MEMBER _isForTutorial CONSTANT)
    Q_PROPERTY(Palvo::AlertIconViewModel* WorldButtonAlertIcon READ WorldButtonAlertIcon CONSTANT)
    OWNED_ROWS(DrawnCardViewModel, Cards)
public:
    struct Needs {
        ICardDealerProvider& Dealer;
        CardDealerStateSignal& Signal;
        DealerGreeting& Greeting;
        PurchasedCardViewModel& PurchasedCard;
        NewUnitDiscoveredViewModel& NewUnit;
        IPlayerInventory& Inventory;
        IGreatHallProvider& GreatHall;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
        PromiseTimerRunner& Timers;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit BuyCardViewModel(const Needs& needs) : BuyCardViewModel(needs, needs.Dealer, false) {}

    void Setup(const CardDealerRetrieve& dealer);
    void Tick() override;
    void OnOpened() {
        if (Cards().Count() == 0) ShowMenu(); // else the player has looked elsewhere during a draw
    }
    void ShowMenu(); // in place of whatever cards lie there
    void Leave();

    Q_INVOKABLE void OnDrawCardButtonClicked();
    Q_INVOKABLE void OnDrawMultiCardButtonPressed();
    Q_INVOKABLE void OnMappingButtonClicked();
    Q_INVOKABLE void OnCardsTapped(); // turns those that are left, or puts them away

protected:
    BuyCardViewModel(const Needs& needs, ICardDealerProvider& dealer, bool isForTutorial);

private:
    AlertIconViewModel* WorldButtonAlertIcon() const { return _worldIcon.get(); }
    void SetPrices(const OrderedMap<uint32_t, CardPack>& packs);
    void CountGold(const std::vector<Resource>& resources);
    bool IsFreeCardDue() const;

    void Draw(size_t count, int price, bool isFree, Promise<CardDraw> (ICardDealerProvider::*buy)());
    void Deal(size_t count);
    void OnDrawn(const CardDraw& draw);
    void PutAway();
    void TurnNext();
    void OnAllTurned();
    bool IsHere() const; // else the player looks at something else, such as the shop

    const Needs _needs;
    ICardDealerProvider& _dealer;
    bool _isForTutorial;
    const Owned<AlertIconViewModel> _worldIcon;
    DateTime _nextFreeCardTime, _expiresAt;
    int _gold = 0;
    bool _isVisited = false;
    std::vector<DrawnCard> _drawn;
    size_t _turned = 0;
    Scope _draw, _turning, _lock;
};

// The tutorial's first card costs nothing, and nobody leaves without it.
class TutorialBuyCardViewModel final : public BuyCardViewModel {
    Q_OBJECT
public:
    TutorialBuyCardViewModel(const Needs& needs, TutorialCardDealerProvider& dealer);
};

} // namespace Palvo
