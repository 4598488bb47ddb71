#pragma once

#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Items.h"
#include "screens/resource_bars/FullResourceOverlayViewModel.h"

namespace Palvo {

// What comes out of a crate, one thing at a time. The crate writes it; its view tells of taps and of the ends
// of its movements.
class LootCrateViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, LootType, 0)  // ItemTypeEnum
    PROPERTY(int, LootValue, 0) // that was found, or how many cards the player has
    QUIET_PROPERTY(int, FoundCount, 0)
    PROPERTY(int, TotalLootInventory, 0)    // of the bar
    QUIET_PROPERTY(int, FilledInventory, 0) // to which that rises
    PROPERTY(int, LootCapacity, 0)          // of the bar, or the cards that the next level takes
    PROPERTY(int, LootCount, 0)             // things still to come
    PROPERTY(QString, CardNameString)
    PROPERTY(bool, IsCard, false)
    PROPERTY(bool, IsNewCard, false)
    QUIET_PROPERTY(bool, IsVeiled, false) // a new unit is to be seen once it has been presented
    QUIET_PROPERTY(QString, CrateName)
    QUIET_PROPERTY(bool, IsOnStage, false)  // else the world still fades
    QUIET_PROPERTY(bool, HidesWorld, false) // the page is there, and the crate may come
    PROPERTY(bool, IsClosed, true)          // the first tap opens it
    PROPERTY(bool, ShowBubble, false)
    PROPERTY(bool, ShowArrow, false)
    PROPERTY(bool, ShowCardUpgradableOverlay, false)
    PROPERTY(bool, ShowFullResourceOverlay, false)
    COMPUTED(bool, IsMaxed)
    COMPUTED(QString, CardCountString)
    COMPUTED(bool, CardCanUpgrade)
    COMPUTED(bool, ShowNewCardDialog)
    TRIGGER(ResourceEnterTrigger)
    TRIGGER(ResourceExitTrigger)
    TRIGGER(RemoveBarTrigger)
    Q_PROPERTY(
        Palvo::FullResourceOverlayViewModel* FullResourceOverlayViewModel READ FullResourceOverlay CONSTANT)
public:
    explicit LootCrateViewModel(Palvo::FullResourceOverlayViewModel& fullResourceOverlay)
        : _fullResourceOverlay(fullResourceOverlay) {}

    Palvo::FullResourceOverlayViewModel* FullResourceOverlay() const { return &_fullResourceOverlay; }
    Event<> OnNextTapEvent, ResourceRemovedEvent, BarHiddenEvent, CardDisplayedEvent;

    void OnPropertyChanged(const std::string& propertyName) override;

    Q_INVOKABLE void OnNextTap() { OnNextTapEvent.Raise(); }
    Q_INVOKABLE void ResourceRemoved() { ResourceRemovedEvent.Raise(); }
    Q_INVOKABLE void BarHidden() { BarHiddenEvent.Raise(); }
    Q_INVOKABLE void CardDisplayed() { CardDisplayedEvent.Raise(); }
    Q_INVOKABLE void UpgradeBannerAnimationEnd() { SetShowCardUpgradableOverlay(false); }
    Q_INVOKABLE void FullResourceBannerAnimationEnd() { SetShowFullResourceOverlay(false); }

private:
    Palvo::FullResourceOverlayViewModel& _fullResourceOverlay; // says which building to upgrade
};

} // namespace Palvo
