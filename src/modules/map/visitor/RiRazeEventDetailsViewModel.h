#pragma once

#include "api/records/events/Events.h"
#include "core/Container.h"
#include "core/Promise.h"
#include "engine/views/ViewModel.h"
#include "modules/map/MappingState.h"
#include "screens/inventory/PlayerInventoryEntryInfoPopupViewModel.h"
#include "stores/Deadline.h"

#include <QVariantList>

namespace Palvo {

class ErrorNotices;
class IEventsProvider;
class IMapper;
class IResponseHandler;
class ITextProvider;
class PromiseTimerRunner;

// The visitor's event: what he is looking for, how much of it the player has found, and the prizes, of which
// one can be taken in the end.
class RiRazeEventDetailsViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Title)
    QUIET_PROPERTY(QString, Description)
    QUIET_PROPERTY(int, TimeFeathersCollected, 0)
    QUIET_PROPERTY(int, MaxTimeFeathers, 0)
    QUIET_PROPERTY(bool, ShowCounterBar, false) // the player takes part
    QUIET_PROPERTY(QVariantList, Prizes)        // of each the kind of item and how many
    QUIET_PROPERTY(int, SelectedSlot, 0)        // from 1; none is 0
    QUIET_PROPERTY(bool, PrizePopupVisible, false)
    QUIET_PROPERTY(QString, PrizePopupTitle)
    QUIET_PROPERTY(bool, InfoPopupVisible, false)
    PROPERTY(Palvo::PlayerInventoryEntryInfoPopupViewModel*, PlayerInventoryEntryInfoPopupViewModel)
public:
    struct Needs {
        MappingStateSignal& Signal;
        IEventsProvider& Events;
        Lazy<IMapper> Map;
        ErrorNotices& Notices;
        ITextProvider& Texts;
        IResponseHandler& Responses;
        Palvo::PlayerInventoryEntryInfoPopupViewModel& ItemInfo;
        PromiseTimerRunner& Timers;
    };
    explicit RiRazeEventDetailsViewModel(const Needs& needs);

    MappingState ExitIntent = MappingState::Default; // where the way out leads
    void Setup();

    Q_INVOKABLE void OnExitButtonPressed();
    Q_INVOKABLE void OnPrizeInfoButtonPressed() { SetInfoPopupVisible(true); }
    Q_INVOKABLE void OnInfoPopupExitButtonPressed() { SetInfoPopupVisible(false); }
    Q_INVOKABLE void OnPrizeInfoPressed(int slot); // from 1
    Q_INVOKABLE void OnSelectPrize(int slot) { SetSelectedSlot(slot); }
    Q_INVOKABLE void OnClaimButtonPressed();

private:
    Promise<> Read();
    void Show(const std::vector<Ref<EventItem>>& events);
    void SetupTexts(int32_t most);
    void Accept();
    void Forget();

    const Needs _needs;
    Ref<EventItem> _event; // or none
    std::vector<uint32_t> _prizeIds;
    Scope _texts;
    Deadline _change{_needs.Timers};
};

} // namespace Palvo
