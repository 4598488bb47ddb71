#include "modules/base/overlays/bubbles/CitizenResourceCollectionBubbleViewModel.h"

#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/great_hall/CitizenCollectionViewModel.h"
#include "protocol/enumerations/Items.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IGreatHallProvider.h"

namespace Palvo {

CitizenResourceCollectionBubbleViewModel::CitizenResourceCollectionBubbleViewModel(const Needs& needs)
    : BuildingBubbleViewModel(needs.Bubble), _needs(needs) {
    needs.GreatHall.OnNextCitizenAvailableAtChanged.Subscribe(
        this, &CitizenResourceCollectionBubbleViewModel::OnAvailable);
    needs.GreatHall.GetNextCitizenAvailableAt().Then(this, [this](DateTime at) { OnAvailable(at); });
    needs.GreatHall.Claims.OnChanged.Subscribe(this, [this] { Watch(); });
    needs.LocallyCollected.Subscribe(this, [](ItemTypeEnum type) {
        if (type == ItemTypeEnum::Citizen) AttributionEvents::Log("Collected.Citizen");
    });
}

void CitizenResourceCollectionBubbleViewModel::OnAvailable(DateTime at) {
    _nextCitizenAvailableAt = at;
    Watch();
}

bool CitizenResourceCollectionBubbleViewModel::IsDue() const {
    return _nextCitizenAvailableAt && *_nextCitizenAvailableAt <= PalvoTime::UtcNow() &&
           !_needs.Collection.IsClaiming() && !_needs.Tutorial.IsInTutorial();
}

void CitizenResourceCollectionBubbleViewModel::OnCollectButtonPressed() {
    _needs.Collection.Claim().Catch(this, [](const std::exception&) {}); // the player has been told
}

} // namespace Palvo

#include "moc_CitizenResourceCollectionBubbleViewModel.cpp"
