#pragma once

#include "core/Promise.h"
#include "protocol/enumerations/Items.h"
#include "screens/GuidedViewModel.h"

#include <vector>

namespace Palvo {

class Armory;
class EventSoundHandler;
class IAlertIconService;
class IArmyProvider;
class ITextProvider;
class ITutorialService;
class Navigator;

// The part of the barracks that presents cards which the player has found: one after another, each once.
// Until then it cannot be recruited.
class NewCardsViewModel : public GuidedViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, BlockUI, false) // a card is presented
    PROPERTY(int, NewTroop, 0)
    PROPERTY(bool, IsSpell, false)
    PROPERTY(QString, NewTroopName)
    PROPERTY(QString, NewTroopTitleText)
    PROPERTY(QString, NewTroopDescriptionText)
public:
    struct Needs {
        Palvo::Armory& Armory;
        IArmyProvider& ArmyProvider;
        IAlertIconService& AlertIconService;
        ITextProvider& TextProvider;
        ITutorialService& TutorialService;
        Palvo::Navigator& Navigator;
        EventSoundHandler& Sounds;
    };
    explicit NewCardsViewModel(const Needs& needs)
        : GuidedViewModel(needs.TutorialService), _cardNeeds(needs) {}

    bool CanShowNewCardAnimation = true;     // tutorials choose the moment
    Event<> NewCardAnimationFinishedHandler; // after each card, and once more after the last

    Q_INVOKABLE void CheckNewCards();
    Q_INVOKABLE void MakeRecruitAvailable();
    Q_INVOKABLE void OnCardAnimationFinished();
    Q_INVOKABLE void PlayNewTroopSound(); // as its card is shown

protected:
    // Finds out which of the player's cards the barracks have not presented yet.
    void GatherNewCards();
    bool IsNew(ItemTypeEnum card) const;
    void StopShowingCards();
    virtual void MakeAvailable(ItemTypeEnum card) = 0;

private:
    bool MayShowCards() const;
    void ShowNextCard();
    void ShowTexts(ItemTypeEnum card);

    Needs _cardNeeds;
    std::vector<ItemTypeEnum> _newCards;
};

} // namespace Palvo
