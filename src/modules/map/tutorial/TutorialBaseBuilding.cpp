#include "modules/map/tutorial/TutorialBaseBuilding.h"

#include "api/records/map/MapEntity.h"
#include "core/Log.h"
#include "modules/map/MappingState.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

namespace Palvo {

// The battle is fought in the player's own base.
void TutorialBaseBuilding::OnClicked() {
    _playerBaseInfoProvider.GetBaseSummary()
        .Then(this,
              [this](const Ref<MapEntitySummary>& own) {
                  _baseInfoSignal.Fire(BaseInfoOf(*own, EntryIntentEnum::EnemyBaseView));
                  _services.State.Fire(MappingState::TutorialDynamic);
              })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "TutorialBaseBuilding.OnClicked() Getting player base failed!");
        });
}

} // namespace Palvo
